/*
 * Shows one hero in detail and leads on to everything that can alter him: gear, skills, runes,
 * synthesis, class change, rarity and sale. The context carries the card box, and LoadBox fetches
 * one when the opener gave none. After a change the hero and the box are updated first,
 * allCardList is drawn from the box again, and Setup redraws the screen. Close returns either to a
 * window's callback or to the hero list, depending on closeType.
 */
#include "contexts/bonds.h"
#include "contexts/growth.h"
#include "contexts/home.h"
#include "contexts/roster.h"
#include "menus/header.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/card_box_all.h"
#include "roster/card_info_panel.h"
#include "services/error_service.h"
#include "services/rpc_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/buttons/tooltip_button.h"
#include "widgets/events/event_pin.h"
#include "widgets/figures/ui_character.h"
#include "widgets/figures/uv_animation_tester.h"
#include "widgets/heroes/card_box.h"

namespace Korvath {

// One hero, large, and the ways to change him.
class AllUnitInfoView : public ViewBase {
 public:
  using Context = AllUnitInfoViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnUpdateByMailBox(const std::vector<std::string>& obtainTypes) override;

 private:
  // The last two are values of a badge's setId and pick the position in OnViewDidLoad; kBadges is
  // handed to EventPin::SetupAll.
  static constexpr i32 kBadges = 7, kUnderHeader = 1, kOverSynthesis = 2;

  Step LoadBox();
  void ShowShape();
  void BindButtons();
  void Setup();
  void SetupUvAnimator();
  Step ChangeGear(RpcCommand command);
  void OpenChange(CardInfoPanel::ViewState tab);
  void Take(const List<Models::Card>& heroes, const Shared<Models::Card>& hero);
  template <class GrowthView>
  void Grow();
  void OpenSale();
  void Close();

  Ref<Object> bgBlack = scene["bgBlack"];
  Ref<Object> bgImage = scene["bgImage"];
  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<Header> header = scene["header"];
  Ref<CardInfoPanel> cardInfo = scene["cardInfo"];
  Ref<AllUnitInfoDetailPanel> detailPanel = scene["detailPanel"];
  Ref<TooltipButton> saleButton = scene["saleButton"];
  Ref<ui::Button> synthesisButton = scene["synthesisButton"];
  Ref<TooltipButton> classUpButton = scene["classUpButton"];
  Ref<TooltipButton> rarityUpButton = scene["rarityUpButton"];
  Ref<ui::Button> closeWindowButton = scene["closeWindowButton"];
  Ref<ui::Button> closeListButton = scene["closeListButton"];
  Ref<ui::Button> backWindowButton = scene["backWindowButton"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<Object> uvAnimatorContainer = scene["uvAnimatorContainer"];
  Template<Development::HeroFigure> uvAnimatorPrefab = scene["uvAnimatorPrefab"];
  Ref<Object> eventBadgeBase = scene["eventBadgeBase"];
  Template<EventPin> eventBadgePrefab = scene["eventBadgePrefab"];

  // Also holds the card box, so a reloaded box reaches the views opened from here through the same
  // pointer.
  std::shared_ptr<Context> context;
  Shared<Models::Card> selectCardInfo;
  // The box's cards of context->cardType. It has to be fetched again after each change to the box.
  List<Models::Card> allCardList;
  // Set by ChangeGear and Take and never cleared; Close passes it to closeWindow so the opener can
  // tell that something may have changed.
  bool isDirty = false;
  // The running gear request, kept so that BindButtons can refuse a second one.
  StepHandle changing;
};

namespace {

// What keeps the hero from it; nothing when it can be done.
std::string WhyNoClassUp(const Models::Card& hero) {
  // The tests run from "possible" to "already done" to "not yet", so the progress text is reached
  // only by a hero who has still to qualify.
  if (hero.canPromoto) return "";
  if (hero.jobRank > 1) return "陰陽転身は済んでいます";
  // The dark path is named only when law is 0 and chaos has begun. With law 0, chaos 3 and
  // maxChaos 10 the text ends in 3/10 for the dark path; with law 2 and chaos 3, or with both at
  // 0, it counts law against maxLaw.
  const bool isDark = hero.law == 0 && hero.chaos > 0;
  return platform::Format("図鑑の贈物で{0}の道が定まると転身できます（{1}/{2}）", isDark ? "陰" : "陽",
                          isDark ? hero.chaos : hero.law, isDark ? hero.maxChaos : hero.maxLaw);
}

std::string WhyNoRarityUp(const Models::Card& hero) {
  using Status = Models::Card::Constants;
  if (hero.canRarityUp == Status::RarityUpStatusCanUp) return "";
  // NoUp means that the class change must come first; any other status that is not CanUp is
  // reported as the end of awakening.
  return hero.canRarityUp == Status::RarityUpStatusNoUp ? "陰陽転身後に開放" : "これ以上の覚醒はできません";
}

// Projection for the comparison in ChangeGear. It dereferences the piece, so the lists compared
// there must hold no null entries.
i64 SeqIdOf(const Shared<Models::Equipments>& piece) {
  return piece->equipmentSeqId;
}

std::string WhyNoSale(const Models::Card& hero) {
  // The first obstacle found is the one shown: a main hero who is also locked is reported as the
  // main hero. Location 0 is the only one that permits a sale.
  if (hero.mainCard) return "お伽番とは別れられません";
  if (hero.locked) return "鍵がかかっています";
  if (hero.provisional) return "まだ仲間になっていません";
  return hero.location == 0 ? "" : "部隊や勤めから外すと、別れられます";
}

}  // namespace

Step AllUnitInfoView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  selectCardInfo = context->selectCard;
  // Setup and the button handlers dereference selectCardInfo, so loading must end here without a
  // hero.
  if (!selectCardInfo) {
    ErrorService::ShowError(-1, "カード情報が取得できませんでした。");
    co_return;
  }
  // The box must exist before the next line reads from it, whether it came with the context or
  // from LoadBox.
  if (!context->cardBoxAll) co_await LoadBox();
  allCardList = context->cardBoxAll->GetAllByCardType(context->cardType);
  ShowShape();
  BindButtons();
  Setup();
  // The event badges go only with the growth and sale buttons, which ShowShape has hidden in this
  // case.
  if (!context->subButtonEnable) co_return;
  co_await EventPin::SetupAll(eventBadgePrefab, eventBadgeBase, kBadges,
                              {this, [](const EventPin::EventBadge& badge) {
                                 return badge.setId == kUnderHeader     ? platform::Vec2{196, -252}
                                        : badge.setId == kOverSynthesis ? platform::Vec2{206, -615}
                                                                        : platform::Vec2();
                               }});
}

Step AllUnitInfoView::LoadBox() {
  context->cardBoxAll = co_await AskHeroes();
}

void AllUnitInfoView::OnUpdateByMailBox(const std::vector<std::string>& obtainTypes) {
  // Other kinds of mail leave the box as it is; only "card" leads to a new request.
  if (std::ranges::find(obtainTypes, "card") == obtainTypes.end()) return;
  // The lambda captures nothing and takes the view as a parameter. A coroutine keeps its
  // parameters in its own frame, whereas captures would live in this temporary lambda and be gone
  // once it first suspends.
  StartStep([](Ref<AllUnitInfoView> self) -> Step {
    co_await self->LoadBox();
    self->allCardList = self->context->cardBoxAll->GetAllByCardType(self->context->cardType);
  }(this));
}

// Three independent choices from the context: subButtonEnable governs the growth and sale buttons,
// closeType the way out, and bgType whether header, home button and picture appear or the black
// ground does.
void AllUnitInfoView::ShowShape() {
  const bool isInList = context->closeType == Context::CloseButtonType::List,
             hasGround = context->bgType == Context::BackgroundType::Image;
  synthesisButton->object.SetActive(context->subButtonEnable);
  for (const auto& button : {saleButton, classUpButton, rarityUpButton})
    button->object.SetActive(context->subButtonEnable);
  closeListButton->object.SetActive(isInList);
  backWindowButton->object.SetActive(isInList);
  closeWindowButton->object.SetActive(!isInList);
  header->object.SetActive(hasGround);
  bgImage->SetActive(hasGround);
  homeButton->object.SetActive(hasGround);
  bgBlack->SetActive(!hasGround);
}

void AllUnitInfoView::BindButtons() {
  saleButton->GetButton()->OnPress(this, [this] { OpenSale(); });
  synthesisButton->OnPress(this, [this] { Grow<SynthesisViewContext>(); });
  classUpButton->GetButton()->OnPress(this, [this] { Grow<ClassUpViewContext>(); });
  rarityUpButton->GetButton()->OnPress(this, [this] { Grow<RarityUpViewContext>(); });
  for (const auto& button : {closeWindowButton, closeListButton, backWindowButton})
    button->OnPress(this, [this] { Close(); });
  homeButton->Setup();
  homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });

  cardInfo->ClickChangeEvent.Add(this, [this](CardInfoPanel::ViewState tab) { OpenChange(tab); });
  // Both gear buttons share one guard: while a request runs, further presses are dropped, so two
  // replies cannot compete to replace the hero. The command is built at the press, from the hero
  // shown at that moment.
  const auto changeGear = [this](const auto& command) {
    if (!changing.IsRunning()) changing = StartStep(ChangeGear(command(selectCardInfo->cardSeqId)));
  };
  // Copies changeGear into the handler, because the local lambda ends with BindButtons while the
  // handler stays.
  cardInfo->ClickAutoEquipmentButtonEvent.Add(this, [=] { changeGear(Commands::CardBox::AutoEquip); });
  cardInfo->ClickUnEquipAllButtonEvent.Add(this, [=] { changeGear(Commands::CardBox::UnequipAll); });
  cardInfo->TurnEvent.Add(this, [this] { SetupUvAnimator(); });
}

// Redraws everything that depends on the hero. It runs on load and again after each change, so it
// must bear repetition; handlers belong in BindButtons, where they are added once.
void AllUnitInfoView::Setup() {
  const Models::Card& hero = *selectCardInfo;
  uiCharacter->ShowCard(hero.cardId, hero.rarity);
  cardInfo->Setup(selectCardInfo);
  // Has to follow cardInfo->Setup on each redraw, as the panel has just been given the hero anew.
  if (context->isNoShowSoul) cardInfo->NoShowSoul();
  detailPanel->Setup(selectCardInfo);
  SetupUvAnimator();
  // An empty obstacle enables the button; any other text is handed to Sleep as the reason.
  const auto open = [](const Ref<TooltipButton>& button, const std::string& obstacle) {
    obstacle.empty() ? button->GetButton()->SetInteractable(true) : button->Sleep(obstacle);
  };
  open(classUpButton, WhyNoClassUp(hero));
  open(rarityUpButton, WhyNoRarityUp(hero));
  open(saleButton, WhyNoSale(hero));
}

void AllUnitInfoView::SetupUvAnimator() {
  // Clears the former figure first. Setup and TurnEvent both come through here, and without this
  // each pass would add one more figure to the container.
  uvAnimatorContainer->DestroyChildren();
  if (!cardInfo->ShowsFigure()) return;
  uvAnimatorPrefab.Create(uvAnimatorContainer)->player->Play(selectCardInfo, true, "idle", 0, 30);
}

// --- Changes.

Step AllUnitInfoView::ChangeGear(RpcCommand command) {
  const auto hero = New<Models::Card>(co_await Ask(std::move(command), "装備の設定に失敗しました"));
  // The reply yields a new Card, so pieces are compared by equipmentSeqId and not by pointer. The
  // order counts as well: pieces 5, 8 against 8, 5 are not equal.
  if (std::ranges::equal(hero->equipmentList, selectCardInfo->equipmentList, {}, SeqIdOf, SeqIdOf)) {
    const auto notice = std::make_shared<MessageBoxViewContext>();
    notice->message = "いまより良い装備は、見つかりませんでした。";
    ViewService::Instance()->AddModalView(notice);
  }
  isDirty = true;
  selectCardInfo = hero;
  // The box takes the new hero before the list is read from it, or allCardList would still hold
  // the old one.
  context->cardBoxAll->Replace(hero);
  allCardList = context->cardBoxAll->GetAllByCardType(context->cardType);
  Setup();
}

void AllUnitInfoView::OpenChange(CardInfoPanel::ViewState tab) {
  const auto change = std::make_shared<AllUnitChangeViewContext>();
  change->selectCard = selectCardInfo;
  change->cardAll = allCardList;
  change->bgKey = context->bgKey;
  change->viewState = tab;
  // AllUnitChangeView calls this on closing with its list and hero, and Take brings them into this
  // view.
  change->closeWindow = {this, [this](const List<Models::Card>& heroes, const Shared<Models::Card>& hero) {
                           Take(heroes, hero);
                         }};
  ViewService::Instance()->AddView(change);
}

void AllUnitInfoView::Take(const List<Models::Card>& heroes, const Shared<Models::Card>& hero) {
  isDirty = true;
  selectCardInfo = hero;
  // The list that comes back may hold crows or none; the box keeps its own.
  context->cardBoxAll->SetCardAll(heroes.Where([](const Shared<Models::Card>& each) {
    return each->cardType != Models::Card::Constants::CardTypeSynthesis;
  }));
  // Read back from the box, not taken from the argument, so the list is again limited to this
  // view's cardType.
  allCardList = context->cardBoxAll->GetAllByCardType(context->cardType);
  Setup();
}

// --- Ways on.

template <class GrowthView>
void AllUnitInfoView::Grow() {
  // GrowthView is the context of the next screen and needs the fields cardInfo, cardBoxAll and
  // cardType. The template may be defined below its use in BindButtons because the instantiations
  // are in this same source file.
  const auto growth = std::make_shared<GrowthView>();
  growth->cardInfo = selectCardInfo;
  growth->cardBoxAll = context->cardBoxAll;
  growth->cardType = context->cardType;
  ViewService::Instance()->ChangeView(growth);
}

void AllUnitInfoView::OpenSale() {
  const auto sale = std::make_shared<CardSaleCheckViewContext>();
  sale->saleCard = selectCardInfo;
  sale->cardBoxAll = context->cardBoxAll;
  sale->cardType = context->cardType;
  ViewService::Instance()->AddView(sale);
}

void AllUnitInfoView::Close() {
  if (context->closeType == Context::CloseButtonType::Window) {
    RemoveSelf();
    // Only this way out reports isDirty. The list below receives the box itself, which already
    // contains the changes.
    context->closeWindow(allCardList, isDirty);
    return;
  }
  const auto list = std::make_shared<AllUnitViewContext>();
  list->cardBoxAll = context->cardBoxAll;
  list->cardType = context->cardType;
  // Lets AllUnitView choose this hero again and scroll to him.
  list->selectCard = selectCardInfo;
  ViewService::Instance()->ChangeView(list);
}

namespace {

// One class serves two screen names; what differs between openings comes from the context.
const platform::Screen<AllUnitInfoView> screen("AllUnitInfoView"), detail("CharacterDetailView");

}  // namespace

}  // namespace Korvath
