#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sound_service.h"
#include "contexts/bonds.h"
#include "net/commands/heroes.h"
#include "net/rpc_service.h"
#include "platform/object_builder.h"
#include "platform/scenes.h"
#include "stage/view_service.h"
#include "widgets/buttons.h"
#include "widgets/heroes/marks.h"
#include "widgets/scroll_pager.h"
#include "widgets/ui_character.h"

namespace Korvath {

namespace {

// A page of the book. Who has not been met yet is a blank one.
class CollectionCard : public Component {
 public:
  void Initialize(const JsonObject& card) {
    const bool isDisp = card["is_disp"].As<bool>();
    cardImage->object.SetActive(isDisp);
    newIcon->SetActive(isDisp && card["new"].As<bool>());
    tribeIcon->object.SetActive(isDisp && card["card_type"].As<i64>() == 1);
    button->SetInteractable(isDisp);
    nameText->text = isDisp ? card["card_name"].ToString() : "？";
    if (!isDisp) return;
    tribeIcon->ChangeTexture(card["tribe"].ToString());
    cardImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetCardIconLPath(
        card["card_id"].As<i64>(), card["rarity"].As<i64>(), card["color_type"].As<i32>()));
  }
  const Ref<ui::Button>& Button() const { return button; }

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Image> cardImage = scene["cardImage"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<TribeIcon> tribeIcon = scene["tribeIcon"];
  Ref<Object> newIcon = scene["newIcon"];
};
const platform::Part<CollectionCard> collectionCard;

// Everybody whom the player has met.
class CardCollectionView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    closeButton->OnPress(this, [] { ChangeView<CollectionViewContext>(); });
    tabs->onChange.Add(this, [this](int tab) { StartStep(ShowTab(tab)); });
    co_await ShowTab(0);
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  // As the server numbers them: the first generation, the later ones, villains, and others.
  static constexpr i32 kClasses[] = {1, 5, 0, 4};

  Step ShowTab(int tab) {
    const JsonDictionary answer =
        co_await Ask(Commands::CardBook::GetCards(kClasses[tab]), "英傑情報の取得に失敗しました。");
    std::vector<JsonObject> cards;
    for (const auto& [job, list] : answer) {
      for (const JsonObject& card : list.Collection()) cards.push_back(card);
    }
    std::ranges::stable_sort(cards, {},
                             [](const JsonObject& card) { return card["display_order"].As<i64>(); });
    noticeText->text = tab == 3   ? ""
                       : tab == 2 ? "情報を確認したい悪霊を選択してください"
                                  : "情報を確認したい英傑を選択してください";
    SoundService::Instance()->PlaySe("_10670001");
    scrollPager->AllChildDestroy();
    pages.clear();
    std::vector<JsonObject> known;
    std::ranges::copy_if(cards, std::back_inserter(known),
                         [](const JsonObject& card) { return card["is_disp"].As<bool>(); });
    for (const JsonObject& card : cards) {
      const Ref<CollectionCard> page = cardTemplate.Create();
      page->Initialize(card);
      page->Button()->OnPress(this, [this, known, card] { StartStep(OpenPage(known, card)); });
      pages.emplace_back(page, card);
      scrollPager->SetChild(page->object);
    }
    scrollPager->SetForcePageOne();
  }

  Step OpenPage(std::vector<JsonObject> known, JsonObject card) {
    const auto detail = std::make_shared<CardCollectionDetailViewContext>();
    const auto chosen = std::ranges::find_if(known, [&](const JsonObject& one) {
      return one["card_id"].ToString() == card["card_id"].ToString();
    });
    detail->index = static_cast<int>(chosen - known.begin());
    detail->cards = known;
    co_await ShowUntilClosed(detail);
    for (const auto& [page, seen] : pages) page->Initialize(seen);  // what was new has been read
  }

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<TabRow> tabs = scene["tabs"];
  Ref<ui::Text> noticeText = scene["noticeText"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<CollectionCard> cardTemplate = scene["cardTemplate"];
  std::vector<std::pair<Ref<CollectionCard>, JsonObject>> pages;
};

// One of them: what he looks like in each mood, and what is told of him.
class CardCollectionDetailView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<CardCollectionDetailViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (context->cards.empty()) co_return;
    prevButton->OnPress(this, [this] { Turn(-1); });
    nextButton->OnPress(this, [this] { Turn(1); });
    voiceButton->OnPress(this, [this] { Speak(); });
    for (std::size_t at = 0; at < expressions.size(); ++at) {
      expressions[at]->OnPress(this,
                               [this, at] { uiCharacter->ChangePatternAsyncForCardCollection(kFaces[at]); });
    }
    Turn(0);
  }

 private:
  static constexpr const char* kFaces[] = {"normal", "joy", "anger", "sorrow", "lose"};

  const JsonObject& Card() const { return context->cards[static_cast<std::size_t>(context->index)]; }

  void Turn(int by) {
    const int count = static_cast<int>(context->cards.size());
    context->index = (context->index + by + count) % count;
    const JsonObject& card = Card();
    const i64 id = card["card_id"].As<i64>();
    const bool isHero = card["card_type"].As<i64>() == 1;
    voice = 0;
    uiCharacter->ShowCharacterForCardCollection(id, "normal");
    nameText->text = card["card_name"].ToString();
    messageText->text = card["message"].ToString();
    descriptionText->text = card["description"].ToString();
    illustratorText->text = isHero ? "絵：" + card["illustrator"].ToString() : "";
    voiceActorText->text = isHero ? "声：" + card["voice_actor"].ToString() : "";
    for (const Ref<ui::Button>& face : expressions) face->object.SetActive(isHero);
    voices.clear();
    for (const JsonObject& line : card["voices"].Collection()) {
      if (line["is_released"].As<bool>()) voices.push_back(line);
    }
    voiceButton->object.SetActive(!voices.empty());
    if (card["new"].As<bool>()) {
      card.Dictionary().Set("new", false);
      RpcService::Instance()->Call(Commands::CardBook::ResetNew(static_cast<i32>(id)));
    }
  }

  // The next of his lines.
  void Speak() {
    const JsonObject line = voices[voice++ % voices.size()];
    messageText->text = line["description"].ToString();
    SoundService::Instance()->LoadAndPlay_Voice(Card()["card_id"].As<i64>(), line["voice_name"].As<i64>());
  }

  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  std::array<Ref<ui::Button>, 5> expressions = scene["expressions"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Text> descriptionText = scene["descriptionText"];
  Ref<ui::Text> illustratorText = scene["illustratorText"];
  Ref<ui::Text> voiceActorText = scene["voiceActorText"];
  Ref<ui::Button> voiceButton = scene["voiceButton"];
  Ref<ui::Button> prevButton = scene["prevButton"];
  Ref<ui::Button> nextButton = scene["nextButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<CardCollectionDetailViewContext> context;
  std::vector<JsonObject> voices;  // those that the player may hear
  std::size_t voice = 0;
};

const platform::Screen<CardCollectionView> cardCollectionView("CardCollectionView");
const platform::Screen<CardCollectionDetailView> detailView("CardCollectionDetailView");

}  // namespace

}  // namespace Korvath
