#include "deck/jewels.h"

#include <numeric>

#include "contexts/deck.h"
#include "contexts/expedition.h"
#include "contexts/shop.h"
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/buttons/wake_later.h"

namespace Korvath {

namespace {

const platform::Part<DeckSelectJewel> part;

}  // namespace

void DeckSelectJewel::OnCreated() {
  buyButton->OnPress(this, [this] { onClickBuyEvent(); });
  for (int row = 0; row < Rows; ++row) {
    for (int index = 0; index < std::ssize(buttons[row]); ++index) {
      buttons[row][index]->OnPress(this,
                                   [this, row, index] { OnRiseRubyClick(static_cast<Row>(row), index); });
    }
  }
  ShowRow(Sortie, 0);
}

void DeckSelectJewel::ShowRow(Row row, int places) {
  rows[row]->SetActive(places > 0);
  for (int index = 0; index < std::ssize(buttons[row]); ++index) {
    buttons[row][index]->object.SetActive(index < places);
  }
}

void DeckSelectJewel::Setup(const Shared<Models::QuestJewel>& jewels) {
  data = jewels;
  held = static_cast<int>(std::ranges::count_if(jewels->jewels, [](const auto& jewel) {
    return jewel->status == Models::QuestJewel::Constants::JewelTypeFull;
  }));
  Show();
}

void DeckSelectJewel::NeedForSortie(int count) {
  needed = std::min(count, static_cast<int>(buttons[Sortie].size()));
  for (const Row row : {Money, Exp, Boxes}) ShowRow(row, 0);
  ShowRow(Sortie, needed);
  staked[Sortie] = std::min(needed, held);
  Show();
}

int DeckSelectJewel::Total() const {
  return std::accumulate(staked.begin(), staked.end(), forSkip);
}

int DeckSelectJewel::Free() const {
  return std::max(held - Total(), 0);
}

bool DeckSelectJewel::Stake(const std::array<int, Rows>& wanted, int left) {
  if (std::accumulate(wanted.begin(), wanted.end(), forSkip + left) > held) return false;
  staked = wanted;
  Show();
  return true;
}

bool DeckSelectJewel::HoldForSkip(int count) {
  if (count > Free() + forSkip) return false;
  forSkip = count;
  Show();
  return true;
}

// Rows fill from their first place and empty from their last, whichever is pressed.
void DeckSelectJewel::OnRiseRubyClick(Row row, int index) {
  if (index < staked[row]) {
    --staked[row];
  } else if (Free() > 0) {
    ++staked[row];
  } else {
    return;
  }
  Show();
  onClickRuby();
  TutorialService::Instance()->OnCheckPoint();
}

// What is staked is taken from the last ones.
void DeckSelectJewel::Show() {
  for (int slot = 0; slot < kSlots; ++slot) {
    const i64 status = slot < std::ssize(data->jewels) ? data->jewels[slot]->status
                                                       : Models::QuestJewel::Constants::JewelTypeNon;
    haveRubys[slot]->sprite = slotSprites[std::clamp<i64>(status, 0, 3)];
    const bool isStaked = slot < held && slot >= held - Total();
    haveRubys[slot]->material = isStaked ? platform::Material::Named("grey") : nullptr;
  }
  for (int row = 0; row < Rows; ++row) {
    for (int index = 0; index < std::ssize(buttons[row]); ++index) {
      const bool isSet = index < staked[row];
      buttons[row][index]->image->sprite = isSet ? setImage : unsetImage;
      buttons[row][index]->SetPictures(isSet ? ui::StatePictures() : unsetPictures);
    }
  }
  const bool isMissing = staked[Sortie] < needed;
  needJewelWarningText->object.SetActive(isMissing);
  jewelMaxWarningText->object.SetActive(IsFull() && !isMissing);
  buyButton->SetInteractable(!IsFull());
}

// --- More of them, at once.

namespace {

class BuyRubyPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  struct Offer : platform::SceneRecord {
    Ref<ui::Text> needMagicText = scene["needMagicText"];
    Ref<ui::Text> beforeHaveMagicText = scene["beforeHaveMagicText"];
    Ref<ui::Text> afterHaveMagicText = scene["afterHaveMagicText"];
    Ref<ui::Button> decisionButton = scene["decisionButton"];
  };

  Step ShowPrices();
  static void Show(const Offer& offer, i64 price, i64 held);
  Step Recover(bool all);

  std::vector<Offer> offers = scene["offers"];  // one, and all
  Ref<ui::Button> buyButton = scene["buyButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<BuyRubyPopUpContext> context;
  Shared<Models::QuestJewel> jewels = New<Models::QuestJewel>();
  StepHandle recovering;
};

Step BuyRubyPopUp::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<BuyRubyPopUpContext>();
  for (const bool all : {false, true}) {
    WakeLater(offers[all].decisionButton);
    offers[all].decisionButton->OnPress(this, [this, all] {
      if (!recovering.IsRunning()) recovering = StartStep(Recover(all));
    });
  }
  buyButton->OnPress(this, [this] { BuyMagic(this, [this] { StartStep(ShowPrices()); }); });
  closeButton->OnPress(this, [this] { RemoveSelf(); });
  co_await ShowPrices();
}

Step BuyRubyPopUp::ShowPrices() {
  jewels->SetRecovery(co_await Ask(Commands::Quest::GetQuestBetNeedMagic()));
  const i64 held = UserService::Instance()->resource->magic;
  Show(offers[0], jewels->recovery->recoveryNeedMagic, held);
  Show(offers[1], jewels->recovery->fullRecoveryNeedMagic, held);
}

void BuyRubyPopUp::Show(const Offer& offer, i64 price, i64 held) {
  const bool isEnough = held >= price;
  offer.needMagicText->text = std::to_string(price);
  offer.beforeHaveMagicText->text = platform::Format("{0}<color=red>(-{1})</color>", held, price);
  offer.afterHaveMagicText->text =
      isEnough ? std::to_string(held - price) : "<color=red>不足しています</color>";
  offer.decisionButton->SetInteractable(isEnough);
}

Step BuyRubyPopUp::Recover(bool all) {
  const i64 price = all ? jewels->recovery->fullRecoveryNeedMagic : jewels->recovery->recoveryNeedMagic;
  const JsonDictionary answer = co_await Ask(all ? Commands::Quest::QuestBetFullRecovery(price)
                                                 : Commands::Quest::QuestBetRecovery(price));
  if (answer.GetObject("is_change").As<bool>()) {
    // One has grown back meanwhile, and the price with it.
    const i64 now = answer.GetObject("use_magic").As<i64>();
    if (now < 1) {
      const auto notice = std::make_shared<MessageBoxViewContext>();
      notice->message = "紫玉はもう回復しています。";
      co_await ShowUntilClosed(notice);
    } else {
      const auto warning = std::make_shared<ChangeNeedMagicWarningPopUpContext>();
      warning->beforeText = price;
      warning->afterText = now;
      co_await ShowUntilClosed(warning);
    }
  } else {
    context->hasBought = true;
  }
  RemoveSelf();
}

const platform::Screen<BuyRubyPopUp> screen("BuyRubyPopUp");

}  // namespace

}  // namespace Korvath
