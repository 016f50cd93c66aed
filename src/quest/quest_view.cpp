#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/home.h"
#include "contexts/quest.h"
#include "core/coroutine_unifier.h"
#include "menus/header.h"
#include "menus/side_menu.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/ui/movie_player.h"
#include "quest/event_button.h"
#include "quest/expedition_window.h"
#include "quest/lore_window.h"
#include "quest/menu_window.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/events/event_banner.h"
#include "widgets/events/event_pin.h"

namespace Korvath {

namespace {

namespace tween = platform::tween;

constexpr int kThisView = 2;

// The map on which the player chooses where to go. What lies on it depends on the way that was taken:
// quests, expeditions or the heroes' own stories.
class QuestView : public ViewBase {
 public:
  using Context = QuestViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnUpdateByMailBox(const std::vector<std::string>&) override;

 private:
  Step SetQuestWindow();
  Step SetLoreWindow(std::optional<QuestSelectMemory> memory);
  Step SetupBadges();
  Step SetQuestMap(std::string key);
  void ChangeMap(const Shared<Models::QuestStage>& stage);
  void OnClickBackButton();
  template <class Target>
  void Leave() {
    SaveDataService::Instance()->Save();
    ChangeView<Target>();
  }

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  Ref<ui::MoviePlayer> air = scene["air"];  // what moves above the map
  Ref<Object> flag = scene["flag"];         // marks the chosen stage
  Ref<Header> header = scene["header"];
  Ref<Object> windowParent = scene["windowParent"];
  Template<MenuWindow> menuWindow = scene["menuWindow"];
  Template<ExpeditionMenuWindow> expeditionWindow = scene["expeditionWindow"];
  Template<LoreMenuWindow> loreWindow = scene["loreWindow"];
  Ref<HomeButtonSub> returnButton = scene["returnButton"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<EventFixBanner> eventFixBanner = scene["eventFixBanner"];
  Ref<Object> eventBadgeBase = scene["eventBadgeBase"];
  Template<EventPin> eventBadgePrefab = scene["eventBadgePrefab"];
  Ref<Object> eventButtonBase = scene["eventButtonBase"];
  Template<EventButton> eventButtonPrefab = scene["eventButtonPrefab"];
  Ref<SideMenu> sidemenu = scene["sidemenu"];

  std::shared_ptr<Context> context;
  Ref<MenuWindow> questWindow;
  Ref<ExpeditionMenuWindow> expeditions;
  Ref<LoreMenuWindow> stories;
  std::string wantedMap, shownMap;
};

Step QuestView::OnViewDidLoad(ViewLoadEvent event) {
  const LoadingTipsCover cover;
  context = event.GetContext<Context>();
  CoroutineUnifier loads(this);
  loads.Add(AssetBundleService::LoadAssetBundleAsync("QuestTitles"));
  co_await loads.Wait();
  flag->SetActive(false);
  eventFixBanner->object.SetActive(false);
  returnButton->Setup();
  returnButton->onClickEvent.Add(this, [this] { Leave<HomeViewContext>(); });
  backButton->OnPress(this, [this] { OnClickBackButton(); });
  const auto useItem = [this](const JsonObject& item) {
    if (questWindow) questWindow->UseItem(item);
  };
  header->onUseItemClose.Add(this, useItem);
  sidemenu->onUseItemClose.Add(this, useItem);

  if (context->eStartWindow == Context::StartWindowType::Expedition) {
    wantedMap = "bg_japan";
    StartStep(SetQuestMap(wantedMap));
    expeditions = expeditionWindow.Create(windowParent);
    co_await expeditions->Setup();
  } else if (context->eStartWindow == Context::StartWindowType::Lore) {
    co_await SetLoreWindow(context->memory);
  } else {
    co_await SetQuestWindow();
  }
  SoundService::Instance()->Play(stories ? BgmKeys::Story : BgmKeys::Map);
  co_await SetupBadges();
  if (questWindow) co_await EventButton::SetupAll(eventButtonPrefab, eventButtonBase, kThisView);
}

// The upper ones lie over the tabs of the quests; some of them are for beginners, up to a level.
Step QuestView::SetupBadges() {
  constexpr int kUpper = 4, kUpToLevel = 1;
  const Shared<Models::UserStatus> status = UserService::Instance()->status;
  const List<Models::UserStatus::EventBadge> badges = status->eventBadges;
  for (const auto& badge : badges) {
    if (badge->viewId != kThisView) continue;
    const bool isUpper = badge->setId == kUpper;
    if (isUpper && !questWindow) continue;
    const bool isForBeginners = isUpper && badge->generalId1 == kUpToLevel;
    if (isForBeginners && status->level > badge->generalId2) continue;
    co_await eventBadgePrefab.Create(eventBadgeBase)
        ->Setup(badge, platform::Vec2{0, isUpper ? 185.0f : 0.0f});
  }
}

Step QuestView::SetQuestWindow() {
  constexpr std::string_view kFixedEvent = "17020801";
  windowParent->DestroyChildren();
  questWindow = menuWindow.Create(windowParent);
  questWindow->changeMapEvent.Add(this,
                                  [this](const Shared<Models::QuestStage>& stage) { ChangeMap(stage); });
  questWindow->onClickFormationSelectEvent.Add(this, [] { SaveDataService::Instance()->Save(); });
  co_await questWindow->Setup(context->memory);
  for (const auto& banner : UserService::Instance()->status->eventBanners) {
    if (banner->eventId != kFixedEvent) continue;
    eventFixBanner->object.SetActive(true);
    co_await eventFixBanner->Setup(banner);
    break;
  }
}

Step QuestView::SetLoreWindow(std::optional<QuestSelectMemory> memory) {
  windowParent->DestroyChildren();
  stories = loreWindow.Create(windowParent);
  co_await stories->Setup(std::move(memory));
}

// --- The map belongs to the stage that was chosen last, however quickly.

void QuestView::ChangeMap(const Shared<Models::QuestStage>& stage) {
  constexpr float kFall = 24, kSeconds = 0.25f;
  flag->SetActive(static_cast<bool>(stage));
  wantedMap = stage ? stage->mapImage : questWindow->IsAtFestivals() ? "bg_festival" : "bg_town";
  StartStep(SetQuestMap(wantedMap));
  if (!stage) return;
  const auto x = static_cast<float>(stage->posX), y = static_cast<float>(stage->posY);
  flag->SetLocalPosition({x, y + kFall, 0});
  tween::LocalY(*flag, y, kSeconds).Ease(platform::ease::CubicIn);
}

Step QuestView::SetQuestMap(std::string key) {
  const SpritePtr picture =
      co_await AssetBundleService::LoadAssetAsync<Sprite>(ImageHelper::GetQuestMapPath(key));
  if (!picture || key != wantedMap || key == shownMap) co_return;
  backGroundImage->sprite = picture;
  air->Load(platform::Format("QuestMaps/{0}/{0}", key));
  shownMap = key;
}

void QuestView::OnClickBackButton() {
  if (questWindow && questWindow->OnBackButtonClick()) return;
  if (expeditions && expeditions->OnClickBack()) return;
  if (stories && stories->OnClickBack()) return;
  Leave<QuestSelectViewContext>();
}

// A present may have been a hero with stories.
void QuestView::OnUpdateByMailBox(const std::vector<std::string>&) {
  if (stories) StartStep(SetLoreWindow({}));
}

const platform::Screen<QuestView> screen("QuestView");

}  // namespace

}  // namespace Korvath
