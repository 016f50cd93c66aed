#include "assets/sounds.h"
#include "contexts/events.h"
#include "contexts/home.h"
#include "contexts/quest.h"
#include "events/welcome_words.h"
#include "net/commands/events.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/pointer/tooltip_shower.h"

namespace Korvath {

namespace {

constexpr const char *kStamped = Sounds::kSeal, *kPanelDone = Sounds::kSuccess;
constexpr i64 kLastPanel = 4;

bool IsBuilt(const Shared<Models::UserStatus::FacilityState>& building) {
  return building && building->state == "1";
}

void OpenQuests(QuestViewContext::StartWindowType window, int tabId = 0) {
  const auto context = std::make_shared<QuestViewContext>();
  context->eStartWindow = window;
  if (window == QuestViewContext::StartWindowType::Quest) {
    context->memory.emplace().partId = "0";
    context->memory->tabId = tabId;
  }
  ViewService::Instance()->ChangeView(context);
}

// Where a mission can be done. Nothing happens where the player cannot go yet.
void OpenDestination(i64 destination) {
  using Window = QuestViewContext::StartWindowType;
  const Models::UserStatus& user = *UserService::Instance()->status;
  const struct {
    const char* screen = "";
    bool isOpen = true;
  } screens[] = {{"", false},
                 {"FacilityView"},
                 {"PavilionView"},
                 {"GardenView", IsBuilt(user.garden)},
                 {"SmithyView", IsBuilt(user.smithy)},
                 {"", false},
                 {"StrategyView", IsBuilt(user.strategy)},
                 {"WorshipView"},
                 {"GachaView"},
                 {"GachaView"},
                 {"GachaView"},
                 {"CollectionView"},
                 {"CardCollectionView"},
                 {"CardLoveView"},
                 {"CardGiftSelectCardView", user.isCardGiftOpened},
                 {"ScenarioCollectionView"},
                 {"FormationView"},
                 {"AllUnitView"}};
  constexpr i64 kMainQuests = 18, kFestivals = 20, kExpeditions = 21, kLore = 22;
  if (destination >= 0 && destination < std::ssize(screens)) {
    if (screens[destination].isOpen) ViewService::Instance()->ChangeView(screens[destination].screen);
  } else if (destination >= kMainQuests && destination <= kFestivals) {
    OpenQuests(Window::Quest, static_cast<int>(destination - kMainQuests));
  } else if (destination == kExpeditions && user.isExpeditionOpened) {
    OpenQuests(Window::Expedition);
  } else if (destination == kLore && user.isCardQuestOpened) {
    OpenQuests(Window::Lore);
  }
}

// The town's opening: a stair of four panels, whose missions lead the player through the town.
class WelcomeMainPageView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override;

 private:
  class WelcomeMissionPanel : public Component {
   public:
    Event<const WelcomeMissionPanel&> onEnter;
    Event<> onExit;

    void Initialize(const JsonObject& data, bool isReceived);
    Step SetReceivedBadge();
    bool IsCompleted() const { return missionData["completed"].As<bool>(); }
    const JsonObject& Data() const { return missionData; }

    void OnCreated() override;

   private:
    Ref<ui::Button> button = scene["button"];
    Ref<ui::Text> mission = scene["mission"];
    Ref<ui::Text> progress = scene["progress"];
    Ref<SwitchableImage> prizeIcon = scene["prizeIcon"];
    Ref<ui::Text> quantity = scene["quantity"];
    Ref<Object> achievementBackground = scene["achievementBackground"];
    Ref<ui::Image> achievementIcon = scene["achievementIcon"];

    JsonObject missionData;
  };

  Step GetEventData();
  Step UpdatePanelMission();
  Step PresentPrize(std::size_t panel);
  Step ShowCompletePrizeReceivingInfo();
  Step ShowLastPrizes();
  void SetDifficulty(i64 panelId);
  void SetAvailable(bool available);
  void ShowToolTip(const WelcomeMissionPanel& panel);
  i64 PanelId() const { return missionInfo.GetObject("now_panel_id").As<i64>(); }

  Ref<SwitchableImage> difficultyImage = scene["difficultyImage"];
  Ref<ui::Text> difficultyText = scene["difficultyText"];
  std::vector<Ref<WelcomeMissionPanel>> panels = scene["panels"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> descriptionButton = scene["descriptionButton"];
  Ref<ui::Button> storyButton = scene["storyButton"];
  Ref<ui::Text> toolTip = scene["toolTip"];
  Ref<Object> completePrizeImage = scene["completePrizeImage"];
  Ref<ui::Text> completePrizeFont = scene["completePrizeFont"];

  JsonDictionary missionInfo;
  std::vector<bool> isReceived;
};

// --- A mission.

void WelcomeMainPageView::WelcomeMissionPanel::OnCreated() {
  button->OnPress(this, [this] {
    if (!IsCompleted()) OpenDestination(missionData["destination"].As<i64>());
  });
  const Ref<MouseOverArea> area = button->object.GetOrAdd<MouseOverArea>();
  area->m_eventOnPointEnter.Add(this, [this] {
    if (!IsCompleted()) onEnter(*this);
  });
  area->m_eventOnPointExit.Add(this, [this] { onExit(); });
}

void WelcomeMainPageView::WelcomeMissionPanel::Initialize(const JsonObject& data, bool isReceived) {
  missionData = data;
  mission->text = WithLines(data["description"].ToString());
  progress->text = data["progress"].ToString() + "/" + data["threshold"].ToString();
  quantity->text = data["disp_word"].ToString();
  achievementBackground->SetActive(isReceived);
  button->SetInteractable(!IsCompleted());
  ShowWelcomePrize(data, prizeIcon);
}

Step WelcomeMainPageView::WelcomeMissionPanel::SetReceivedBadge() {
  constexpr float kFrom = 2.5f, kSeconds = 0.5f;
  SoundService::Instance()->PlaySe(kStamped);
  achievementBackground->SetActive(true);
  achievementIcon->object.SetScale({kFrom, kFrom, kFrom});
  platform::tween::ScaleXY(achievementIcon->object, 1, kSeconds).Ease(platform::ease::QuinticOut);
  co_await Seconds(kSeconds);
}

// --- The page.

Step WelcomeMainPageView::OnViewDidLoad(ViewLoadEvent) {
  closeButton->OnPress(this, [] { ChangeView<HomeViewContext>(); });
  descriptionButton->OnPress(this, [] { AddModalView<WelcomeDescriptionViewContext>(); });
  storyButton->OnPress(this, [] {
    const auto context = std::make_shared<QuestViewContext>();
    QuestSelectMemory& memory = context->memory.emplace();
    memory.partId = "12";
    memory.selectIdType = 2;
    memory.tabId = 2;
    ViewService::Instance()->ChangeView(context);
  });
  for (const Ref<WelcomeMissionPanel>& panel : panels) {
    panel->onEnter.Add(this, [this](const WelcomeMissionPanel& entered) { ShowToolTip(entered); });
    panel->onExit.Add(this, [this] { toolTip->object.SetActive(false); });
  }
  toolTip->object.SetActive(false);
  completePrizeImage->SetActive(false);
  SetAvailable(false);
  co_await GetEventData();
  SetDifficulty(PanelId());
  StartStep(UpdatePanelMission());
}

Step WelcomeMainPageView::GetEventData() {
  missionInfo = co_await Ask(Commands::Event16111701::GetEventData(), "祭事情報の取得に失敗しました。");
  const JsonCollection missions = missionInfo.GetObject("mission_datas").Collection();
  isReceived.assign(panels.size(), false);
  for (std::size_t i = 0; i < panels.size(); ++i) {
    panels[i]->object.SetActive(i < missions.Count());
    if (i >= missions.Count()) continue;
    isReceived[i] = missions.At(i)["received"].As<bool>();
    panels[i]->Initialize(missions.At(i), isReceived[i]);
  }
}

void WelcomeMainPageView::SetAvailable(bool available) {
  for (const Ref<ui::Button>& button : {closeButton, descriptionButton, storyButton})
    button->SetInteractable(available);
}

void WelcomeMainPageView::SetDifficulty(i64 panelId) {
  constexpr std::array<const char*, kLastPanel + 1> kNumbers = {"", "一", "二", "三", "四"};
  const std::string number = kNumbers[std::clamp<i64>(panelId, 0, kLastPanel)];
  difficultyImage->ChangeTexture(panelId);
  difficultyText->text = number;
  completePrizeFont->text = number + "の段 達成！";
  storyButton->object.SetActive(panelId > 1);
}

void WelcomeMainPageView::ShowToolTip(const WelcomeMissionPanel& panel) {
  toolTip->text = WithLines(panel.Data()["tool_tip"].ToString());
  toolTip->object.SetActive(true);
  ShowTooltipOver(toolTip->object, panel.object);
}

// Presents what has been done since the last visit, one mission after the other. Until then the page waits.
Step WelcomeMainPageView::UpdatePanelMission() {
  while (true) {
    SetAvailable(false);
    SetDifficulty(PanelId());
    co_await Seconds(1);
    const std::size_t count =
        std::min(panels.size(), missionInfo.GetObject("mission_datas").Collection().Count());
    bool isPanelDone = count > 0;
    for (std::size_t i = 0; i < count; ++i) {
      if (!panels[i]->IsCompleted()) {
        isPanelDone = false;
      } else if (!isReceived[i]) {
        isReceived[i] = true;
        co_await PresentPrize(i);
      }
    }
    if (!isPanelDone || missionInfo.GetObject("prizes").Collection().Count() == 0) break;
    co_await ShowCompletePrizeReceivingInfo();
    if (PanelId() >= kLastPanel) {
      co_await ShowLastPrizes();
      break;
    }
    const i64 done = PanelId();
    co_await GetEventData();
    if (PanelId() == done) break;  // the server knows no other; it would be presented for ever
  }
  SetAvailable(true);
}

Step WelcomeMainPageView::PresentPrize(std::size_t panel) {
  co_await panels[panel]->SetReceivedBadge();
  for (const JsonObject& entry : missionInfo.GetObject("prizes").Collection()) {
    if (entry["mission_id"].ToString() != panels[panel]->Data()["mission_id"].ToString()) continue;
    const auto context = std::make_shared<WelcomePrizeReceivingViewContext>();
    context->prize = entry;
    co_await ShowUntilClosed(context);
    co_return;
  }
}

Step WelcomeMainPageView::ShowCompletePrizeReceivingInfo() {
  constexpr float kFade = 0.5f, kShown = 2;
  SoundService::Instance()->PlaySe(kPanelDone);
  completePrizeImage->SetActive(true);
  platform::tween::Alpha(*completePrizeImage, 1, kFade).From(0);
  co_await Seconds(kFade + kShown);
  platform::tween::Alpha(*completePrizeImage, 0, kFade);
  co_await Seconds(kFade);
  completePrizeImage->SetActive(false);
}

Step WelcomeMainPageView::ShowLastPrizes() {
  co_await Seconds(1);
  const auto show = [](const char* title, const char* description, i64 iconId) {
    const auto context = std::make_shared<WelcomeAllCompleteViewContext>();
    context->prizeTitle = title;
    context->prizeDescription = description;
    context->iconId = iconId;
    return ShowUntilClosed(context);
  };
  co_await show("ホタリのぬいぐるみ", "ホタリを模したぬいぐるみ。\\n【面積】1×1", 40050011);
  co_await show("ユラノのぬいぐるみ", "ユラノを模したぬいぐるみ。\\n【面積】1×1", 40050012);
}

const platform::Screen<WelcomeMainPageView> screen("WelcomeMainPageView");

}  // namespace

}  // namespace Korvath
