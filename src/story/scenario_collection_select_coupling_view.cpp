/*
 * Shows pairs of heroes under three tabs, each tab reading its own group from the quests in the
 * context. Choosing a tab calls Initialize, which resets the pager and adds an icon for each pair
 * that has stories. An icon draws both heroes from the pair's first story, and its press passes on
 * the pair, the quests and the number of the tab. That number comes back later as toggleIndex, so
 * the view can reopen on the same group.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "menus/header.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "services/sound_service.h"
#include "story/story_icon.h"
#include "widgets/heroes/info_tab.h"
#include "widgets/heroes/marks.h"

namespace Korvath {

// The pairs whose stories have been seen, in three groups.
class ScenarioCollectionSelectCouplingView : public ViewBase {
 public:
  using Context = ScenarioCollectionSelectCouplingViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<Context>();
    // Stored before the tabs are wired, because Initialize reads the quests from this member
    // whenever a tab changes.
    quests = context->quests;
    backButton->OnPress(this, [] { ChangeView<ScenarioCollectionViewContext>(); });
    generationFilters->onChange.Add(this, [this](int tab) { Initialize(tab); });
    generationFilters->Choose(context->toggleIndex);
    // The first list is built here explicitly, from the same index that the tab row has just been
    // given.
    Initialize(context->toggleIndex);
    co_return;
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  class CouplingCardIcon : public Component {
   public:
    void Initialize(int tab, const JsonCollection& pair, const JsonDictionary& quests) {
      // Needs a pair with at least one story; the view leaves out empty ones before it makes an
      // icon. The fields of both heroes stand side by side in this one record.
      const JsonObject first = pair.At(0);
      Show(first, "1", cardImage1, tribeIcon1, cardName1);
      Show(first, "2", cardImage2, tribeIcon2, cardName2);
      const auto next = std::make_shared<ScenarioCollectionSelectCouplingQuestViewContext>();
      next->toggleIndex = tab;
      next->coupling = pair;
      next->quests = quests;
      button->OnPress(this, [next] { ViewService::Instance()->ChangeView(next); });
    }

   private:
    static void Show(const JsonObject& pair, const std::string& which, const Ref<ui::Image>& picture,
                     const Ref<TribeIcon>& tribe, const Ref<VerticalText>& name) {
      // The field names are put together from a stem and the hero's place in the pair: for "2"
      // they are card_id_2, rarity_2, color_type_2 and so on.
      picture->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetCardIconMPath(
          pair["card_id_" + which].As<std::int64_t>(), pair["rarity_" + which].As<std::int64_t>(),
          pair["color_type_" + which].As<std::int32_t>()));
      tribe->ChangeTexture(pair["tribe_" + which].ToString());
      name->SetInputText(pair["card_name_" + which].ToString());
    }

    Ref<ui::Button> button = scene.Neighbour();
    Ref<MouseOnImageManager> hover = scene.Neighbour();
    Ref<ui::Image> cardImage1 = scene["cardImage1"], cardImage2 = scene["cardImage2"];
    Ref<TribeIcon> tribeIcon1 = scene["tribeIcon1"], tribeIcon2 = scene["tribeIcon2"];
    Ref<VerticalText> cardName1 = scene["cardName1"], cardName2 = scene["cardName2"];
  };

  void Initialize(int tab) {
    // The order has to match the tabs: tab 0 reads generation_2, tab 1 generation_3 and tab 2
    // special.
    constexpr const char* kGroups[] = {"generation_2", "generation_3", "special"};
    scrollPager->Reset();
    // The pager is reset before this check, so a tab number outside 0 to 2 adds no icons and
    // leaves the "none" text as it was.
    if (tab < 0 || tab >= std::ssize(kGroups)) return;
    const JsonDictionary pairs = quests.GetObject(kGroups[tab]).Dictionary();
    none->object.SetActive(pairs.Count() == 0);
    for (const auto& [key, pair] : pairs) {
      // The icon reads the first story at once, so a pair without stories is passed over.
      if (pair.Collection().Count() > 0)
        AddIcon(scrollPager, couplingCardIconTemplate)->Initialize(tab, pair.Collection(), quests);
    }
  }

  Ref<Header> header = scene["header"];
  Ref<TabRow> generationFilters = scene["generationFilters"];
  Ref<ui::Text> none = scene["none"];
  Template<CouplingCardIcon> couplingCardIconTemplate = scene["couplingCardIconTemplate"];
  Ref<ScrollScenarioPager> scrollPager = scene["scrollPager"];
  Ref<ui::Button> backButton = scene["backButton"];
  JsonDictionary quests;
};

namespace {

const platform::Screen<ScenarioCollectionSelectCouplingView> screen("ScenarioCollectionSelectCouplingView");

}  // namespace

}  // namespace Korvath
