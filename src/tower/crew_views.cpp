#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "tower/tower_widgets.h"
#include "widgets/heroes/card_detail_window.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

// Only heroes can be lent to the tower.
class BattleTowerCardIcon : public CardIconBase {
 public:
  bool CanJoin() const { return isHero; }
  Event<>& OnHold() { return OnLongPress(button->object); }

  void Setup(const Shared<Models::Card>& card) override {
    CardIconBase::Setup(card);
    lockedIcon->SetActive(cardInfo->locked);
    noLockedIcon->SetActive(!cardInfo->locked);
    SetFull(false);
  }
  // Nobody else can join; those who never can stay grey.
  void SetFull(bool isFull) { SetGrayOut(isFull || !isHero); }

 protected:
  bool ShowsState() const override { return false; }
  bool TakesClicks() const override { return isHero; }
  void OnSetupCard() override {
    constexpr i64 kFirstJob = 101;
    isHero = cardInfo->cardType != Models::Card::Constants::CardTypeSynthesis && cardInfo->jobId >= kFirstJob;
  }

 private:
  Ref<Object> lockedIcon = scene["lockedIcon"];
  Ref<Object> noLockedIcon = scene["noLockedIcon"];
  bool isHero = true;
};

// The values of a hero in the crew, below the small tile that the pointer is on.
class BattleTowerCardDetailWindow : public CardDetailWindow {
 public:
  void PointAt(const Object& tile) {
    constexpr float kEdge = 504;
    const float half = object.Size().x / 2, x = tile.WorldPosition().x;
    const platform::Vec3 here = object.WorldPosition();
    object.SetWorldPosition({std::clamp(x, half - kEdge, kEdge - half), here.y, here.z});
    arrow->SetWorldPosition({x, arrow->WorldPosition().y, here.z});
  }

 private:
  Ref<Object> arrow = scene["arrow"];
};

namespace {

using platform::Format;

// The heroes who go to the castle this week are chosen.
class BattleTowerSelectCardView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  static constexpr int kMost = 20, kColumns = 8, kFewest = 8;

  void Show();
  void ShowMark(const Ref<BattleTowerCardIcon>& icon);
  void ShowChoice();
  void Choose(const List<Models::BattleTowerCrew>& crew);
  void Toggle(const Shared<Models::Card>& hero);
  Step Recommend();
  void Confirm();
  void OpenDetail(const Shared<Models::Card>& hero);
  Shared<Models::Card> Find(i64 cardSeqId) const;
  bool IsChosen(const Models::Card& hero) const {
    return std::ranges::find(chosen, hero.cardSeqId) != chosen.end();
  }

  Ref<SwitchableImage> backgroundImage = scene["backgroundImage"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Text> cardCountText = scene["cardCountText"];
  Ref<Object> smallCardListImage = scene["smallCardListImage"];
  Template<BattleTowerCardSmallIcon> smallIcon = scene["smallIcon"];
  Template<Object> freePlace = scene["freePlace"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<BattleTowerCardIcon> cardIcon = scene["cardIcon"];
  Template<Object> emptyIcon = scene["emptyIcon"];
  Ref<ui::Button> autoButton = scene["autoButton"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<BattleTowerCardDetailWindow> cardDetailWindow = scene["cardDetailWindow"];

  std::shared_ptr<BattleTowerSelectCardViewContext> context;
  List<Models::Card> heroes;
  std::vector<i64> chosen;                      // in this order
  std::vector<Ref<BattleTowerCardIcon>> icons;  // nothing for who is still far away
  StepHandle asking;
};

Step BattleTowerSelectCardView::OnViewDidLoad(ViewLoadEvent event) {
  const std::string failed = "一覧の取得に失敗しました";
  context = event.GetContext<BattleTowerSelectCardViewContext>();
  backgroundImage->ChangeTexture(context->deckBackgroundId);
  closeButton->OnPress(this, [] { ChangeView<BattleTowerViewContext>(); });
  autoButton->OnPress(this, [this] {
    if (!asking.IsRunning()) asking = StartStep(Recommend());
  });
  okButton->OnPress(this, [this] { Confirm(); });
  cardDetailWindow->object.SetActive(false);
  heroes = List<Models::Card>::Of();
  for (const JsonObject& hero : co_await AskList(Commands::CardBox::GetCardsAll(), failed)) {
    heroes->push_back(New<Models::Card>(hero.Dictionary()));
  }
  auto crew = List<Models::BattleTowerCrew>::Of();
  for (const JsonObject& member : co_await AskList(Commands::BattleTower::GetCrew(), failed)) {
    crew->push_back(New<Models::BattleTowerCrew>(member.Dictionary()));
  }
  const Models::UserStatus& user = *UserService::Instance()->status;
  cardCountText->text = Format("{0}/{1}", user.cardCount, user.maxCardCount);
  if (user.cardCount > user.maxCardCount) cardCountText->color = {1, 0, 0, 1};
  sortFilterButton->RestoreCard(SaveDataKeys::SelectFilterSortBattleTowerSelectCard,
                                {this, [this] { Show(); }});
  Show();
  Choose(crew);
}

Shared<Models::Card> BattleTowerSelectCardView::Find(i64 cardSeqId) const {
  const auto found =
      std::ranges::find_if(heroes, [&](const auto& hero) { return hero->cardSeqId == cardSeqId; });
  return found == heroes.end() ? nullptr : *found;
}

void BattleTowerSelectCardView::Show() {
  const List<Models::Card> shown = sortFilterButton->Arrange(heroes);
  icons.assign(shown.size(), nullptr);
  scrollPager->SetChildren(
      this, cardIcon, shown.size(), [this, shown](const Ref<BattleTowerCardIcon>& icon, int index) {
        const Shared<Models::Card>& hero = shown[index];
        icons[index] = icon;
        icon->SetupCard(hero);
        icon->Setup(nullptr);
        icon->SetEventClick(
            {this, [this](const Ref<CardIconBase>& clicked) { Toggle(clicked->GetCardInfo()); }});
        if (icon->CanJoin()) {
          icon->OnHold().Add(this, [this, hero] { OpenDetail(hero); });
        }
        ShowMark(icon);
      });
  int cells = static_cast<int>(icons.size());
  for (; cells < kFewest || cells % kColumns != 0; ++cells) scrollPager->SetChild(*emptyIcon.Create());
  scrollPager->SetForcePageOne();
  ShowChoice();
}

// --- The choice.

void BattleTowerSelectCardView::ShowMark(const Ref<BattleTowerCardIcon>& icon) {
  icon->SetSelectFrameActive(IsChosen(*icon->GetCardInfo()));
  icon->SetFull(std::ssize(chosen) >= kMost);
}

void BattleTowerSelectCardView::ShowChoice() {
  for (const Ref<BattleTowerCardIcon>& icon : icons) {
    if (icon) ShowMark(icon);
  }
  okButton->SetInteractable(!chosen.empty());
  cardDetailWindow->object.SetActive(false);
  smallCardListImage->DestroyChildren();
  for (const i64 id : chosen) {
    const Shared<Models::Card> hero = Find(id);
    const Ref<BattleTowerCardSmallIcon> icon = smallIcon.Create(smallCardListImage);
    icon->Setup(*hero);
    icon->eventClick.Add(this, [this, hero] { Toggle(hero); });
    icon->eventLongPress.Add(this, [this, hero] { OpenDetail(hero); });
    icon->eventMouseOver.Add(this, [this, hero, icon](bool isOver) {
      cardDetailWindow->Setup(isOver ? hero : nullptr);
      if (isOver) cardDetailWindow->PointAt(icon->object);
    });
  }
  for (auto free = std::ssize(chosen); free < kMost; ++free) freePlace.Create(smallCardListImage.Get());
}

void BattleTowerSelectCardView::Toggle(const Shared<Models::Card>& hero) {
  if (std::erase(chosen, hero->cardSeqId) == 0) {
    if (std::ssize(chosen) >= kMost) return;
    chosen.push_back(hero->cardSeqId);
  }
  ShowChoice();
}

void BattleTowerSelectCardView::Choose(const List<Models::BattleTowerCrew>& crew) {
  chosen.clear();
  for (const auto& member : crew) {
    if (Find(member->cardSeqId) && std::ssize(chosen) < kMost) chosen.push_back(member->cardSeqId);
  }
  ShowChoice();
}

Step BattleTowerSelectCardView::Recommend() {
  auto crew = List<Models::BattleTowerCrew>::Of();
  for (const JsonObject& member :
       co_await AskList(Commands::BattleTower::GetRecommended(), "一覧の取得に失敗しました")) {
    crew->push_back(New<Models::BattleTowerCrew>(member.Dictionary()));
  }
  Choose(crew);
}

void BattleTowerSelectCardView::Confirm() {
  const auto check = std::make_shared<BattleTowerCheckSelectCardViewContext>();
  static_cast<TowerFloor&>(*check) = *context;
  check->selectCardInfoList = List<Models::Card>::Of();
  for (const i64 id : chosen) check->selectCardInfoList->push_back(Find(id));
  ViewService::Instance()->AddModalView(check);
}

void BattleTowerSelectCardView::OpenDetail(const Shared<Models::Card>& hero) {
  OpenHero(hero, heroes, {this, [this](const List<Models::Card>& changed, bool isDirty) {
                            if (!isDirty) return;
                            for (const auto& news : changed) {
                              for (Shared<Models::Card>& known : heroes) {
                                if (known->cardSeqId == news->cardSeqId) known = news;
                              }
                            }
                            const int page = scrollPager->GetPageNum();
                            Show();
                            scrollPager->SetPage(std::min(page, scrollPager->GetMaxPageNum()));
                          }});
}

// The last word before they are gone for a week.
class BattleTowerCheckSelectCardView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<BattleTowerCheckSelectCardViewContext>();
    okButton->OnPress(this, [this] {
      if (!sending.IsRunning()) sending = StartStep(Send());
    });
    cancelButton->OnPress(this, [this] { RemoveSelf(); });
    for (const auto& hero : context->selectCardInfoList) smallIcon.Create(cardSetGrid)->Setup(*hero, false);
    co_return;
  }

 private:
  Step Send() {
    std::vector<i64> ids;
    for (const auto& hero : context->selectCardInfoList) ids.push_back(hero->cardSeqId);
    const JsonCollection crew =
        co_await AskList(Commands::BattleTower::SetCrew(ids), "派遣隊の設定に失敗しました");
    for (const JsonObject& member : crew) {
      for (const auto& hero : context->selectCardInfoList) {
        if (hero->cardSeqId == member["card_seq_id"].As<i64>()) hero->hp = member["hp"].As<i64>();
      }
    }
    const auto formation = std::make_shared<BattleTowerFormationViewContext>();
    static_cast<TowerFloor&>(*formation) = *context;
    formation->cardList = context->selectCardInfoList;
    ViewService::Instance()->ChangeView(formation);
  }

  Ref<Object> cardSetGrid = scene["cardSetGrid"];
  Template<BattleTowerCardSmallIcon> smallIcon = scene["smallIcon"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
  std::shared_ptr<BattleTowerCheckSelectCardViewContext> context;
  StepHandle sending;
};

const platform::Part<BattleTowerCardIcon> icon;
const platform::Part<BattleTowerCardDetailWindow> detail;
const platform::Screen<BattleTowerSelectCardView> selection("BattleTowerSelectCardView");
const platform::Screen<BattleTowerCheckSelectCardView> check("BattleTowerCheckSelectCardView");

}  // namespace

}  // namespace Korvath
