#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/expedition.h"
#include "net/commands/heroes.h"
#include "net/commands/quests.h"
#include "platform/drawing/look.h"
#include "platform/objects/scenes.h"
#include "records/expedition.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/deck/formation_widgets.h"

namespace Korvath {

namespace {

// Which deck sails, and how it will probably fare.
class DeckSelectExpeditionView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void ShowDecks(int index);
  void OnDeckChanged(int index);
  Step Estimate(int index);
  Step OnClickStartButton();

  Ref<DeckFigures> deckSelect3D = scene["deckSelect3D"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Image> titleImage = scene["titleImage"];
  Ref<DeckTabs> deckTabs = scene["deckTabs"];
  Ref<ui::Text> StrategyText = scene["StrategyText"];
  Ref<ui::Text> deckTotalLvText = scene["deckTotalLvText"];
  Ref<Object> expeditionObject = scene["expeditionObject"];
  Ref<Object> cardList = scene["cardList"];
  Ref<ui::Button> formationButton = scene["formationButton"];  // for a squad whose heroes keep it
  Template<DeckCard> deckCard = scene["deckCard"];
  Ref<FormationCharInfoPopup> heroInfo = scene["heroInfo"];
  Ref<ui::Text> conditionText = scene["conditionText"];
  Ref<ui::Text> expectText = scene["expectText"];
  Ref<ui::Text> needMoneyText = scene["needMoneyText"];
  Ref<ui::Text> warningText = scene["warningText"];
  Ref<Object> fire = scene["fire"];
  Ref<ui::Button> startButton = scene["startButton"];

  std::shared_ptr<DeckSelectExpeditionViewContext> context;
  List<Models::Deck> DeckDataList;
  int SelectDeckIndex = 0;
  StepHandle estimating, departing;
};

Step DeckSelectExpeditionView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<DeckSelectExpeditionViewContext>();
  const Models::ExpeditionModel& expedition = *context->expedition;
  co_await AssetBundleService::LoadAssetBundleAsync("ExpeditionTitles");
  titleImage->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetExpeditionTitleIconPath(JsonObject(expedition.expeditionId).As<i64>()));
  titleImage->SetNativeSize();
  for (const std::string& condition : expedition.conditions) conditionText->text += condition + "\n";
  needMoneyText->text = std::to_string(expedition.needMoney);
  heroInfo->Show(nullptr);
  deckSelect3D->eventMouseOver.Add(this, [this](const Shared<Models::Card>& hero) { heroInfo->Show(hero); });
  closeButton->OnPress(this, [this] { RemoveSelf(); });
  startButton->OnPress(this, [this] {
    if (!departing.IsRunning()) departing = StartStep(OnClickStartButton());
  });
  formationButton->OnPress(this, [this] {
    OpenFormation(SelectDeckIndex, {this, [this](const List<Models::Deck>& decks) {
                                      DeckDataList = decks;
                                      ShowDecks(SelectDeckIndex);
                                    }});
  });
  startButton->text = context->deckIndex >= 0 ? "再出撃" : "出撃";
  deckTabs->onClickEvent.Add(this, [this](int index) {
    SaveDataService::Instance()->SetValue(SaveDataKeys::SelectKeyDeckSelectTab, index);
    OnDeckChanged(index);
  });
  DeckDataList = List<Models::Deck>::Of();
  for (const JsonObject& deck : co_await AskList(Commands::Deck::GetAll())) {
    DeckDataList->push_back(New<Models::Deck>(deck.Dictionary()));
  }
  int index = context->deckIndex >= 0
                  ? context->deckIndex
                  : SaveDataService::Instance()->GetValue(SaveDataKeys::SelectKeyDeckSelectTab).As<int>();
  index = DeckAtHome(DeckDataList, index);
  ShowDecks(index);
}

void DeckSelectExpeditionView::ShowDecks(int index) {
  deckTabs->Setup(DeckDataList, index);
  OnDeckChanged(index);
  SoundService::Instance()->Play(BgmKeys::Map);
}

void DeckSelectExpeditionView::OnDeckChanged(int index) {
  SelectDeckIndex = index;
  const Shared<Models::Deck> deck = index < std::ssize(*DeckDataList) ? DeckDataList[index] : nullptr;
  deckSelect3D->Setup(deck);
  StrategyText->text = deck ? deck->strategyName : "";
  cardList->DestroyChildren();
  if (deck) {
    for (const auto& hero : deck->cards) {
      const Ref<DeckCard> card = deckCard.Create(cardList);
      card->Setup(hero, nullptr);
      card->eventMouseOver.Add(this, [this, hero](bool isOver) { heroInfo->Show(isOver ? hero : nullptr); });
    }
  }
  const std::string kept = WhatKeepsDeck(deck, Models::QuestStage());
  formationButton->object.SetActive(!kept.empty() && !IsOnExpedition(deck));
  const bool isPoor = UserService::Instance()->resource->money < context->expedition->needMoney;
  const std::string warning = isPoor                 ? "遠征必要界貨が不足しています！"
                              : IsOnExpedition(deck) ? "他の遠征に出撃中です！"
                                                     : kept;
  expeditionObject->SetActive(IsOnExpedition(deck));
  needMoneyText->color = isPoor ? platform::look::kAlarm : platform::Color();
  warningText->text = warning.empty() ? "出撃の準備ができています！" : warning;
  warningText->color = warning.empty() ? platform::Color() : platform::look::kAlarm;
  startButton->SetInteractable(warning.empty());
  fire->SetActive(warning.empty());
  deckSelect3D->SetUsable(warning.empty());
  expectText->text = "…";
  deckTotalLvText->text = "";
  estimating.Stop();
  if (deck && !deck->cards.empty()) estimating = StartStep(Estimate(index));
}

Step DeckSelectExpeditionView::Estimate(int index) {
  constexpr std::string_view kExpected[] = {"凶", "吉", "大吉"};  // failure, success, a great one
  const i64 id = JsonObject(context->expedition->expeditionId).As<i64>();
  const JsonDictionary answer = co_await Ask(Commands::Expedition::EstimateProbability(id, index));
  expectText->text = kExpected[std::clamp<i64>(answer.GetObject("probability").As<i64>(), 1, 3) - 1];
  deckTotalLvText->text = platform::Format("部隊合計Lv:{0}", answer.GetObject("total_level").As<i64>());
}

Step DeckSelectExpeditionView::OnClickStartButton() {
  constexpr i64 kOff = 10230001;
  if (co_await IsBoxFull()) co_return;
  const Models::ExpeditionModel& expedition = *context->expedition;
  for (const auto& hero : DeckDataList[SelectDeckIndex]->cards) {
    if (hero->leader) SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, kOff);
  }
  co_await AskList(Commands::Expedition::Depart(JsonObject(expedition.expeditionId).As<i64>(),
                                                SelectDeckIndex, expedition.needMoney));
  co_await SoundService::Instance()->WaitFinishPlayingSoundEffect(SoundService::VOICE_01);
  RemoveSelf();
  context->onStartEvent();
}

const platform::Screen<DeckSelectExpeditionView> screen("DeckSelectExpeditionView");

}  // namespace

}  // namespace Korvath
