/*
 * Lets heroes go in return for money and lapis lazuli, several at once or a single one.
 * CardSaleBulkView redraws its frames and totals whenever the chooser reports a change, and opens
 * CardSaleCheckBulkView over itself with the chosen heroes. Both check views derive from Farewell,
 * which runs the request and the effect and calls back through OnLeaving and OnSold. After the
 * sale the bulk check closes and has the view beneath reload its box, while the single check moves
 * on to the list of heroes.
 */
#include "assets/sounds.h"
#include "contexts/bonds.h"
#include "contexts/growth.h"
#include "contexts/roster.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "records/card_box_all.h"
#include "records/card_growth.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/growth/card_chooser.h"
#include "widgets/growth/growth_widgets.h"
#include "widgets/heroes/card_box.h"

namespace Korvath {

namespace {

// The lapis lazuli and money that heroes leave behind when they go.
struct Legacy {
  explicit Legacy(const std::vector<Shared<Models::Card>>& cards)
      : lapisLazuli(cards, &Models::Card::saleLapisLazuli) {
    for (const Shared<Models::Card>& card : cards) money += card->price;
  }
  i64 money = 0;
  Models::LapisLazuliTotal lapisLazuli;
};

// Heroes who leave together.
class CardSaleBulkView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  // Sizes saleFrames and is also the limit given to the chooser, so a full choice just fits the
  // frames.
  static constexpr int kMaxSelectCardNum = 20;

  Step LoadBox();
  Step Reload();
  void Setup();
  void ShowChosen();
  void OnClickOkButton();

  Ref<ui::Button> closeButton = scene["closeButton"];
  std::array<Ref<SynthesisSmallCard>, kMaxSelectCardNum> saleFrames = scene["saleFrames"];
  Ref<ui::Text> money = scene["money"];
  Ref<ui::Text> lapisLazuli = scene["lapisLazuli"];
  Ref<ui::Text> priceText = scene["priceText"];
  Ref<ui::Text> lapisLazuliText = scene["lapisLazuliText"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<Object> selectMessage = scene["selectMessage"];  // there is room for more
  Ref<CardChooser> chooser = scene["chooser"];
  Ref<SynthesisCardTooltip> tooltipCardInfo = scene["tooltipCardInfo"];
  std::shared_ptr<CardSaleBulkViewContext> context;
};

Step CardSaleBulkView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<CardSaleBulkViewContext>();
  // The box is asked for only if the context brought none. It has to be there before the close
  // button is wired, because that handler reads through it.
  if (!context->cardBoxAll) co_await LoadBox();
  closeButton->OnPress(this, [this] {
    const auto list = std::make_shared<AllUnitViewContext>();
    list->cardBoxAll = context->cardBoxAll;
    // Looked up in the present box, which a reload after a sale may have replaced since the
    // context was made.
    list->selectCard = context->cardBoxAll->Newest(context->selectCard);
    list->cardType = context->cardType;
    ViewService::Instance()->ChangeView(list);
  });
  okButton->OnPress(this, [this] { OnClickOkButton(); });
  chooser->onChange.Add(this, [this] { ShowChosen(); });
  for (const Ref<SynthesisSmallCard>& frame : saleFrames) chooser->Serve(frame, tooltipCardInfo);
  Setup();
}

Step CardSaleBulkView::LoadBox() {
  context->cardBoxAll = co_await AskHeroes();
}

Step CardSaleBulkView::Reload() {
  co_await LoadBox();
  Setup();
}

// Runs at the start and again after a reload. ShowChosen comes after the chooser's setup, so that
// frames and totals follow the choice as it then stands.
void CardSaleBulkView::Setup() {
  money->text = std::to_string(UserService::Instance()->resource->money);
  lapisLazuli->text = std::to_string(UserService::Instance()->resource->lapisLazuli);
  chooser->Setup(context->cardBoxAll, nullptr, SaveDataKeys::SelectFilterSortCardSale, kMaxSelectCardNum);
  ShowChosen();
}

void CardSaleBulkView::ShowChosen() {
  const auto& chosen = chooser->Chosen();
  // Goes over the frames, not the choice: with 3 heroes chosen, frames 0 to 2 get them and frames
  // 3 to 19 are handed null.
  for (std::size_t at = 0; at < saleFrames.size(); ++at)
    saleFrames[at]->Setup(at < chosen.size() ? chosen[at] : nullptr);
  const Legacy legacy(chosen);
  priceText->text = legacy.money == 0 ? "--" : std::to_string(legacy.money);
  lapisLazuliText->text = legacy.lapisLazuli.number == 0 ? "--" : std::to_string(legacy.lapisLazuli.number);
  lapisLazuliText->color = legacy.lapisLazuli.color;
  okButton->SetInteractable(!chosen.empty());
  // Shown up to 19 chosen heroes and gone at 20.
  selectMessage->SetActive(std::ssize(chosen) < kMaxSelectCardNum);
}

void CardSaleBulkView::OnClickOkButton() {
  const auto check = std::make_shared<CardSaleCheckBulkViewContext>();
  check->saleCardList = chooser->Chosen();
  // Called from the check view's OnSold. Its cancel button only removes the view, so cancelling
  // starts no reload.
  check->closeWindow = {this, [this] { StartStep(Reload()); }};
  ViewService::Instance()->AddModalView(check);
}

// Both farewells: they rise, and leave their stones.
class Farewell : public ViewBase {
 protected:
  // In pictures of the effect, 30 a second.
  struct Course {
    const char* sound;
    // stay and end both count from the moment the sign appears, while rise is a length. With 30,
    // 10 and 80 the heroes stand for 1 s, rise for a third of a second, and the effect is over
    // after 80 / 30, about 2.7 s.
    int stay, rise, end;
  };

  // A derived view calls this once it knows its heroes; it gives both buttons their handlers. The
  // heroes are kept in leaving, from which Say takes the ids to sell.
  void Begin(const std::vector<Shared<Models::Card>>& cards, const Course& how) {
    leaving = cards;
    course = how;
    const Legacy legacy(cards);
    priceText->text = std::to_string(legacy.money);
    lapisLazuliText->text = std::to_string(legacy.lapisLazuli.number);
    lapisLazuliText->color = legacy.lapisLazuli.color;
    sign->SetActive(false);
    particle->SetActive(false);
    cancelButton->OnPress(this, [this] { RemoveSelf(); });
    saleButton->OnPress(this, [this] {
      // A second press while the first is still under way must not send the sale twice.
      if (!saying.IsRunning()) saying = StartStep(Say());
    });
  }
  bool IsLeaving() const { return saying.IsRunning(); }
  // Called when the sale has been answered, just before the effect is shown.
  virtual void OnLeaving() {}
  // Called last, after the effect and the window for the stones; the derived view leaves the
  // screen here.
  virtual void OnSold() = 0;

  std::vector<Shared<Models::Card>> leaving;

 private:
  static Step Wait(int frames) { co_await Seconds(static_cast<float>(frames) / kFlashFrameRate); }

  Step Say() {
    // Both buttons are shut off before the wait for the answer, so the player can neither confirm
    // again nor cancel halfway.
    saleButton->SetInteractable(false);
    cancelButton->SetInteractable(false);
    std::vector<i64> ids;
    for (const Shared<Models::Card>& card : leaving) ids.push_back(card->cardSeqId);
    const JsonDictionary answer = co_await Ask(Commands::CardBox::Sale(ids), "英傑の昇天に失敗しました");
    SoundService::Instance()->PlaySe(course.sound);
    OnLeaving();
    particle->SetActive(true);
    sign->SetActive(true);
    platform::tween::ScaleXY(*sign, 1, 0.4f).From({1.8f, 1.8f}).Ease(platform::ease::CubicOut);
    co_await Wait(course.stay);
    const float seconds = static_cast<float>(course.rise) / kFlashFrameRate;
    // Neither tween is waited for. They run during the Wait below, lifting the picture by 60 while
    // it fades out over the same time.
    platform::tween::LocalY(*rising, rising->LocalPosition().y + 60, seconds);
    platform::tween::Alpha(*rising, 0, seconds);
    // stay has already passed, so only the remainder is waited for: 80 - 30 = 50 pictures.
    co_await Wait(course.end - course.stay);
    // The window is skipped when the answer holds no such dictionary or nothing was added.
    // Otherwise OnSold has to wait until the player closes it.
    if (const JsonObject stones = answer.GetObject("lapis_lazuli"); stones.IsDictionary()) {
      const auto gain = std::make_shared<LapisLazuliGetViewContext>();
      gain->lapisLazuliInfo = New<Models::LapisLazuli>(stones.Dictionary());
      if (gain->lapisLazuliInfo->addQuantity > 0) co_await ShowUntilClosed(gain);
    }
    OnSold();
  }

  static constexpr float kFlashFrameRate = 30;
  Course course{};
  Ref<Object> particle = scene["particle"];
  Ref<Object> rising = scene["rising"];
  Ref<Object> sign = scene["sign"];
  Ref<ui::Text> priceText = scene["priceText"];
  Ref<ui::Text> lapisLazuliText = scene["lapisLazuliText"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
  Ref<ui::Button> saleButton = scene["saleButton"];
  StepHandle saying;
};

class CardSaleCheckBulkView : public Farewell {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<CardSaleCheckBulkViewContext>();
    for (const Shared<Models::Card>& card : context->saleCardList) {
      const Ref<SynthesisSmallCard> small = saleCardTemplate.Create(grid);
      small->Setup(card);
      // The small card is captured too, because the hint is placed by its position. No new hint
      // comes up once the heroes are leaving.
      small->eventMouseOver.Add(this, [this, small](const Shared<Models::Card>& pointed) {
        if (!IsLeaving()) ShowHint(*pointed, small->object);
      });
      small->eventMouseOut.Add(this, [this] { tooltipCardInfo->object.SetActive(false); });
    }
    Begin(context->saleCardList, {Sounds::kHeroesLeave, 30, 10, 80});
    co_return;
  }

 private:
  void OnSold() override {
    // Held apart from the view, so that closeWindow can be reached after RemoveSelf without going
    // through its members.
    const auto answered = context;
    RemoveSelf();
    answered->closeWindow();
  }
  // Under the upper rows, over the lower ones: whoever is pointed at stays in sight.
  void ShowHint(const Models::Card& card, const Object& small) {
    tooltipCardInfo->Setup(card);
    Object& hint = tooltipCardInfo->object;
    // Half of both heights puts hint and card edge to edge. With heights 200 and 100, away is 150:
    // a card at 80 gets its hint at -70, one at -40 gets it at 110. A row at exactly 0 counts as a
    // lower one.
    const float away = (hint.Size().y + small.Size().y) / 2, row = small.WorldPosition().y;
    hint.SetWorldPosition({hint.WorldPosition().x, row + (row > 0 ? -away : away), 0});
  }

  Ref<SynthesisCardTooltip> tooltipCardInfo = scene["tooltipCardInfo"];
  Ref<Object> grid = scene["grid"];
  Template<SynthesisSmallCard> saleCardTemplate = scene["saleCardTemplate"];
  std::shared_ptr<CardSaleCheckBulkViewContext> context;
};

class CardSaleCheckView : public Farewell {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<CardSaleCheckViewContext>();
    if (!context->saleCard) co_return;
    cardFrame->Setup(context->saleCard);
    cardInfo->Setup(*context->saleCard);
    Begin({context->saleCard}, {Sounds::kHeroLeaves, 44, 31, 106});
  }

 private:
  // Begin was given a single hero, so leaving[0] is the one who goes. His trustLevel picks the
  // voice: 49 plays 10190001, 50 plays 10190002.
  void OnLeaving() override {
    constexpr i64 kFond = 50;
    SoundService::Instance()->LoadAndPlay_Voice(leaving[0]->cardId,
                                                leaving[0]->trustLevel < kFond ? 10190001 : 10190002);
  }
  void OnSold() override {
    const auto list = std::make_shared<AllUnitViewContext>();
    list->cardBoxAll = context->cardBoxAll;
    list->cardType = context->cardType;
    // A box that came along still holds the sold hero, so he is taken out of both its lists before
    // the next view opens. He is matched by cardSeqId, the id the sale itself was sent with.
    if (context->cardBoxAll) {
      for (const List<Models::Card>& cards : {context->cardBoxAll->cards, context->cardBoxAll->crows}) {
        if (cards)
          std::erase_if(*cards, [&](const Shared<Models::Card>& card) {
            return card->cardSeqId == context->saleCard->cardSeqId;
          });
      }
    }
    ViewService::Instance()->ChangeView(list);
  }

  Ref<SynthesisSmallCard> cardFrame = scene["cardFrame"];
  Ref<SynthesisCardTooltip> cardInfo = scene["cardInfo"];
  std::shared_ptr<CardSaleCheckViewContext> context;
};

const platform::Screen<CardSaleBulkView> cardSaleBulkView("CardSaleBulkView");
const platform::Screen<CardSaleCheckBulkView> cardSaleCheckBulkView("CardSaleCheckBulkView");
const platform::Screen<CardSaleCheckView> cardSaleCheckView("CardSaleCheckView");

}  // namespace

}  // namespace Korvath
