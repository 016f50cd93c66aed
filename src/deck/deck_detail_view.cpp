#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/deck.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "records/deck.h"
#include "records/master_service.h"
#include "services/error_service.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/deck/deck_widgets.h"
#include "widgets/deck/leader_card.h"
#include "widgets/deck/strategy_list.h"

namespace Korvath {

class CardForChangeLeader : public LeaderCard {
 public:
  void Setup(const Models::Card& hero) {
    LeaderCard::Setup(hero);
    soulText->text = platform::Format("魂 {0}/{1}", hero.soul, hero.maxSoul);
    experienceText->text = std::to_string(hero.exp);
    expGuage->SetExpInfo(hero.exp - hero.startExp, hero.nextExp - hero.startExp);
  }

 private:
  Ref<ui::Text> soulText = scene["soulText"];
  Ref<ui::Text> experienceText = scene["experienceText"];
  Ref<ExpGuage> expGuage = scene["expGuage"];
};

// What a hero of the deck can do once the power has gathered.
class CardForSpecialSkills : public Component {
 public:
  void Setup(const Models::Card& hero) {
    characterIcon->sprite = AssetBundleService::LoadAsset<Sprite>(
        ImageHelper::GetCardIconLPath(hero.cardId, hero.rarity, hero.colorType));
    jobIcon->Show(hero);
    squadIcon->ChangeTexture(hero.deckIndex + 1);
    const auto& skills = MasterService::Instance()->Get<Queries::SpecialSkills>().rows;
    const auto skill = std::ranges::find_if(
        skills, [&](const auto& each) { return each->specialSkillId == hero.specialSkillId; });
    known->SetActive(skill != skills.end());
    if (skill == skills.end()) return;
    tribeIcon->object.SetActive(hero.generation == 2 || hero.generation == 3);
    tribeIcon->SetTribeInfo(std::to_string((*skill)->tribe), std::to_string((*skill)->parent1Tribe),
                            std::to_string((*skill)->parent2Tribe), std::to_string(hero.generation));
    specialSkillName->text = (*skill)->specialSkillName;
    specialSkillPoint->text = std::to_string((*skill)->specialSkillPoint);
    specialSkillDescription->text = (*skill)->description;
  }

 private:
  Ref<ui::Image> characterIcon = scene["characterIcon"];
  Ref<JobMark> jobIcon = scene["jobIcon"];
  Ref<SquadIcon> squadIcon = scene["squadIcon"];
  Ref<Object> known = scene["known"];
  Ref<TribeSetIcon> tribeIcon = scene["tribeIcon"];
  Ref<ui::Text> specialSkillName = scene["specialSkillName"];
  Ref<ui::Text> specialSkillPoint = scene["specialSkillPoint"];
  Ref<ui::Text> specialSkillDescription = scene["specialSkillDescription"];
};

namespace {

// What a deck fights with: its strategy, its leader, the special skills of all.
class DeckDetailView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  enum PopupStatus : int { ChangeStrategy, ChangeLeader, ShowSpecialSkills };

  void ShowHeroes();
  Step SetLeader(i64 slot);
  Step SetStrategy(i32 strategyId);

  Ref<TabRow> tabs = scene["tabs"];
  std::array<Ref<Object>, 3> pages = scene["pages"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<StrategyList> strategies = scene["strategies"];
  Ref<Object> leaders = scene["leaders"];
  Template<CardForChangeLeader> leaderPrefab = scene["leaderPrefab"];
  Ref<Object> skills = scene["skills"];
  Template<CardForSpecialSkills> skillPrefab = scene["skillPrefab"];

  std::shared_ptr<DeckDetailViewContext> context;
  Shared<Models::Deck> deckInfo;
  bool isDirty = false;
  StepHandle changing;
};

Step DeckDetailView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<DeckDetailViewContext>();
  deckInfo = New<Models::Deck>(
      co_await Ask(Commands::Deck::Get(context->deckIndex), "部隊情報の取得に失敗しました。"));
  co_await strategies->Load();
  const auto show = [this](int tab) {
    for (int page = 0; page < std::ssize(pages); ++page) pages[page]->SetActive(page == tab);
  };
  tabs->onChange.Add(this, show);
  tabs->Choose(ShowSpecialSkills);
  show(ShowSpecialSkills);
  closeButton->OnPress(this, [this] {
    RemoveSelf();
    context->callback(isDirty);
  });
  strategies->onChoose.Add(this, [this](i64 strategyId) {
    if (!changing.IsRunning()) changing = StartStep(SetStrategy(static_cast<i32>(strategyId)));
  });
  strategies->Show(deckInfo->strategyId);
  ShowHeroes();
}

void DeckDetailView::ShowHeroes() {
  leaders->DestroyChildren();
  skills->DestroyChildren();
  for (const auto& hero : deckInfo->cards) {
    const Ref<CardForChangeLeader> leader = leaderPrefab.Create(leaders);
    leader->Setup(*hero);
    const bool canLead = context->deckIndex != 0 || !hero->provisional;
    leader->eventClick.Add(this, [this, canLead, slot = hero->slot] {
      if (canLead && !changing.IsRunning()) changing = StartStep(SetLeader(slot));
    });
    skillPrefab.Create(skills)->Setup(*hero);
  }
}

Step DeckDetailView::SetLeader(i64 slot) {
  constexpr i64 kLeads = 10200002;
  deckInfo = New<Models::Deck>(
      co_await Ask(Commands::Deck::SetLeader(context->deckIndex, slot), "部隊情報の取得に失敗しました。"));
  isDirty = true;
  for (const auto& hero : deckInfo->cards) {
    if (hero->leader) SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, kLeads);
  }
  ShowHeroes();
}

Step DeckDetailView::SetStrategy(i32 strategyId) {
  const JsonObject answer =
      co_await RpcService::Instance()->CallWait(Commands::Deck::SetStrategy(context->deckIndex, strategyId));
  if (answer.IsPrimitive()) {
    ErrorService::ShowError(ErrorCode::Default, "戦術変更に失敗しました。");
    co_return;
  }
  deckInfo->strategyId = std::to_string(strategyId);
  isDirty = true;
  strategies->Show(deckInfo->strategyId);
}

const platform::Part<CardForChangeLeader> leader;
const platform::Part<CardForSpecialSkills> skill;
const platform::Screen<DeckDetailView> screen("DeckDetailView");

}  // namespace

}  // namespace Korvath
