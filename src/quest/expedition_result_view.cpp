/*
 * Fills the result screen from the finish record in its context: texts, rewards, sound, pictures
 * and heroes, and then lets the ship sail in. The next button opens a modal view of the heroes on
 * the same record. That view calls back here, either to close this screen or to note in the shared
 * context that the player wants to go again.
 */
#include "assets/sounds.h"
#include "contexts/expedition.h"
#include "contexts/results.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "quest/expedition_window.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/figures/uv_animation_tester.h"

namespace Korvath {

namespace {

// The heroes are back from an expedition: what their ship has brought home.
class ExpeditionResultView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void Fill(const Ref<Object>& row, const Shared<Models::ExpeditionFinish::Resource>& resources);
  void OnClickNextButton();

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Text> userExpText = scene["userExpText"];
  Ref<ui::Text> cardExpText = scene["cardExpText"];
  Ref<SwitchableImage> result = scene["result"];
  Ref<SwitchableImage> sea = scene["sea"];
  Ref<Object> ship = scene["ship"];
  Ref<ui::Image> sail = scene["sail"];
  std::array<Ref<Object>, 3> crew = scene["crew"];
  Template<Development::HeroFigure> heroPrefab = scene["heroPrefab"];
  Ref<Object> items = scene["items"];
  Ref<Object> bonuss = scene["bonuss"];
  Template<ExpeditionRewardModel> resultItemPrefab = scene["resultItemPrefab"];
  Ref<ui::Button> nextButton = scene["nextButton"];
  // Kept beyond loading, because the next button reads it later and the opener of this screen
  // learns from its isAgain how it ended.
  std::shared_ptr<ExpeditionResultViewContext> context;
};

Step ExpeditionResultView::OnViewDidLoad(ViewLoadEvent event) {
  // Indexed by resultId. Entry 0 is never played, and an id outside the table makes no sound.
  constexpr std::string_view kSounds[] = {"", Sounds::kExpeditionFailed, Sounds::kExpeditionDone,
                                          Sounds::kExpeditionGreat};
  constexpr int kInARow = 6;
  context = event.GetContext<ExpeditionResultViewContext>();
  const Models::ExpeditionFinish& finish = *context->expeditionFinish;
  titleText->text = finish.expeditionName;
  userExpText->text = std::to_string(finish.playerExp);
  cardExpText->text = std::to_string(finish.cardExp);
  Fill(items, finish.prizeResource);
  for (const auto& prize : finish.getPrizes)
    resultItemPrefab.Create(items)->Setup(0, prize->iconId, prize->quantity, prize->itemName);
  Fill(bonuss, finish.bonusResource);
  // Must follow the real rewards, as it counts what the row holds. The items get two rows of six
  // and the bonuses one: five items leave seven places to fill, two bonuses leave four.
  ExpeditionRewardModel::FillUp(resultItemPrefab, items, 2 * kInARow);
  ExpeditionRewardModel::FillUp(resultItemPrefab, bonuss, kInARow);
  if (finish.resultId > 0 && finish.resultId < std::ssize(kSounds))
    SoundService::Instance()->PlaySe(kSounds[finish.resultId]);
  result->ChangeTexture(finish.resultId);
  sea->ChangeTexture(finish.resultId);
  if (finish.resultId == Models::ExpeditionFinish::Constants::ExpeditionResultFailure)
    sail->material = platform::Material::Named("grey");
  // Stops at the shorter of both lists, so a fourth hero is not shown and two heroes leave the
  // third place empty. An entry without a card leaves its place empty, too.
  for (std::size_t at = 0; at < std::min(crew.size(), finish.growthCardList.size()); ++at) {
    const Shared<Models::Card>& hero = finish.growthCardList[at]->card;
    if (hero) heroPrefab.Create(crew[at])->player->Play(hero, true, "idle", 0, 30);
  }
  // Read before the tween moves the ship, so that it ends where the layout put it: an anchorage of
  // 100 means a start at -540.
  const float anchorage = ship->LocalPosition().x;
  platform::tween::LocalX(*ship, anchorage, 1.2f).From(anchorage - 640).Ease(platform::ease::CubicOut);
  // The result comes down like a stamp, from 1.8 times its size.
  platform::tween::ScaleXY(result->object, 1, 0.3f).From({1.8f, 1.8f}).Ease(platform::ease::CubicIn);
  nextButton->OnPress(this, [this] { OnClickNextButton(); });
  // Nothing is awaited here; this is what makes the body a coroutine that can return a Step.
  co_return;
}

void ExpeditionResultView::Fill(const Ref<Object>& row,
                                const Shared<Models::ExpeditionFinish::Resource>& resources) {
  // An expedition may come without this part, and the row then gets nothing from here.
  if (!resources) return;
  const i64 amounts[] = {resources->resource1, resources->resource2, resources->resource3,
                         resources->resource4};
  for (int number = 1; number <= std::ssize(amounts); ++number) {
    // The place in the list is the number of the resource, from 1. Amounts of 0, 50, 0 and 10 make
    // two entries: number 2 with 50 and number 4 with 10.
    if (amounts[number - 1] != 0) resultItemPrefab.Create(row)->Setup(number, 0, amounts[number - 1], {});
  }
}

void ExpeditionResultView::OnClickNextButton() {
  const auto heroes = std::make_shared<QuestResultDeckViewContext>();
  heroes->eWindowType = QuestResultDeckViewContext::WindowType::Expedition;
  heroes->expeditionFinishInfo = context->expeditionFinish;
  heroes->onCloseEvent = {this, [this] { RemoveSelf(); }};
  heroes->startDeckSelectEvent = {this, [this](const Ref<ViewBase>& view) {
                                    // Set before the view goes, so that the opener finds it when
                                    // it goes on after this screen has closed.
                                    context->isAgain = true;
                                    ViewService::Instance()->RemoveView(view);
                                  }};
  ViewService::Instance()->AddModalView(heroes);
}

const platform::Screen<ExpeditionResultView> screen("ExpeditionResultView");

}  // namespace

}  // namespace Korvath
