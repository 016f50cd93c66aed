/*
 * Shows one card out of a list that the context brings, with its picture, texts, voice lines and
 * ways to further screens. The list and the index in that context are what the methods share: Turn
 * moves the index, then Initialize fills in what depends on the card, and RefreshContent chooses
 * between the description and the voice rows. The picture keeps the lit face itself and hands it
 * on when the zoom is opened. Two smaller screens, for the enlarged figure and for the histories
 * of birth, work from contexts of their own.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/bonds.h"
#include "core/config_service.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "records/card_helper.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/figures/ui_character.h"
#include "widgets/heroes/marks.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

namespace {

// The picture. Five lamps tell which of the hero's five faces it shows; each touch lights the next.
class CardCollectionDetailCard : public Component {
 public:
  void ShowTexture(i64 id, i64 rarity);
  const char* Expression() const { return kFaces[lit]; }

  void OnCreated() override;

 private:
  // The order is that of the lamps. The same words go to the figure and to the zoom screen as the
  // name of the expression, so they must stay what those know.
  static constexpr std::array<const char*, 5> kFaces = {"normal", "joy", "anger", "sorrow", "lose"};

  void Light(std::size_t lamp);

  Ref<UICharacterFull> uiCharacter = scene["uiCharacter"];
  Ref<ui::Button> button = scene["button"];
  std::array<Ref<ui::Image>, 5> expressionLumps = scene["expressionLumps"];
  platform::SpritePtr lightOnSprite = scene["lightOnSprite"];
  platform::SpritePtr lightOffSprite = scene["lightOffSprite"];
  std::size_t lit = 0;
};
const platform::Part<CardCollectionDetailCard> detailCard;

void CardCollectionDetailCard::OnCreated() {
  Light(0);
  button->OnPress(this, [this] {
    // After the fifth face, (4 + 1) % 5 gives 0 and the round begins again at "normal". Light has
    // to come first, because Expression reads the lamp that it sets.
    Light((lit + 1) % kFaces.size());
    uiCharacter->ChangePatternAsyncForCardCollection(Expression());
  });
}

void CardCollectionDetailCard::Light(std::size_t lamp) {
  lit = lamp;
  for (std::size_t at = 0; at < expressionLumps.size(); ++at)
    expressionLumps[at]->sprite = at == lit ? lightOnSprite : lightOffSprite;
}

// The lit face is not reset here: if "anger" is lit when the page turns, the next hero is shown
// with "anger" too.
void CardCollectionDetailCard::ShowTexture(i64 id, i64 rarity) {
  uiCharacter->ShowCharacterForCardCollection(id, Expression());
  // Rarity 5 has the effect "rare", 3 and 4 have "normal". For any other, 6 included, the effect
  // is stopped, since the card shown before may have left one running on the same figure.
  if (rarity >= 3 && rarity <= 5) {
    uiCharacter->PlayEffect(rarity == 5 ? "rare" : "normal");
  } else {
    uiCharacter->StopEffect();
  }
  // An evil card has no faces to choose from, so its lamps vanish and touching the picture does
  // nothing.
  const bool hasFaces = !CardHelper::CardIdInfo(id).IsEvil();
  for (const Ref<ui::Image>& lamp : expressionLumps) lamp->object.SetActive(hasFaces);
  button->SetInteractable(hasFaces);
}

// A line that the hero says to a player who is close enough to him.
class CollectionVoice : public Component {
 public:
  // The description is shown in both cases; is_released decides which icon stands by it and
  // whether the button can be pressed.
  void Initialize(const JsonObject& voice, i64 cardId) {
    const bool isReleased = voice["is_released"].As<bool>();
    voiceCondition->text = voice["description"].ToString();
    playIcon->SetActive(isReleased);
    unreleasedIcon->SetActive(!isReleased);
    button->SetInteractable(isReleased);
    // The two numbers are copied into the handler, so it does not need the voice's record once the
    // row has been set up.
    button->OnPress(this, [cardId, name = voice["voice_name"].As<i64>()] {
      SoundService::Instance()->LoadAndPlay_Voice(cardId, name);
    });
  }

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<Object> playIcon = scene["playIcon"];
  Ref<Object> unreleasedIcon = scene["unreleasedIcon"];
  Ref<ui::Text> voiceCondition = scene["voiceCondition"];
};
const platform::Part<CollectionVoice> collectionVoice;

// A hero of the book: what he looks like in each mood, and what is told of him.
class CardCollectionDetailView : public ViewBase, public ui::DragHandler {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnEndDrag(ui::PointerEvent& event) override;

 private:
  // The place is checked by at, so an index outside the list fails instead of reading past its
  // end. The list must not be empty when this is called.
  const JsonObject& Card() const { return context->cards.at(static_cast<std::size_t>(context->index)); }
  void Turn(int direction);
  void Initialize();
  void RefreshContent();
  Step ShowName(i64 id);
  void OpenZoom();
  void OpenMessages();
  void OpenHistory();

  Ref<CardCollectionDetailCard> characterImage = scene["characterImage"];
  Ref<ui::Image> characterName = scene["characterName"];
  Ref<TribeIcon> tribeIcon = scene["tribeIcon"];
  Ref<JobIcon> jobIcon = scene["jobIcon"];
  Ref<ui::Text> message = scene["message"];
  Ref<ui::Text> description = scene["description"];
  Ref<ui::Text> illustrator = scene["illustrator"];
  Ref<ui::Text> voiceActor = scene["voiceActor"];
  Ref<Object> detailContent = scene["detailContent"];
  Ref<Object> voiceContent = scene["voiceContent"];
  Ref<ScrollPager> voicePager = scene["voicePager"];
  Template<CollectionVoice> voiceTemplate = scene["voiceTemplate"];
  Ref<ui::Button> zoomButton = scene["zoomButton"];
  Ref<ui::Button> voiceButton = scene["voiceButton"];
  Ref<ui::Button> messageButton = scene["messageButton"];
  Ref<ui::Button> historyButton = scene["historyButton"];
  Ref<ui::Button> pagerLeft = scene["pagerLeft"];
  Ref<ui::Button> pagerRight = scene["pagerRight"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<CardCollectionDetailViewContext> context;
  platform::Vec2 namePlace;
  // The load of the name picture now under way, kept so that turning the page can stop it.
  StepHandle naming;
  bool isVoice = false;
};

Step CardCollectionDetailView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<CardCollectionDetailViewContext>();
  closeButton->OnPress(this, [this] { RemoveSelf(); });
  // The close button is already connected, so that even a page without cards can be left.
  // Everything after this line relies on there being a card.
  if (context->cards.empty()) co_return;
  // Taken once, before Initialize moves the name for the first time. Read any later, it could
  // already contain the shift for a missing tribe.
  namePlace = characterName->object.Position();
  pagerLeft->object.SetActive(context->isShowPagerButtons);
  pagerRight->object.SetActive(context->isShowPagerButtons);
  Initialize();
  RefreshContent();
  zoomButton->OnPress(this, [this] { OpenZoom(); });
  messageButton->OnPress(this, [this] { OpenMessages(); });
  historyButton->OnPress(this, [this] { OpenHistory(); });
  voiceButton->OnPress(this, [this] {
    isVoice = !isVoice;
    RefreshContent();
  });
  pagerLeft->OnPress(this, [this] { Turn(-1); });
  pagerRight->OnPress(this, [this] { Turn(1); });
}

// However slowly the page is dragged, it turns; but not by what stays on the picture.
void CardCollectionDetailView::OnEndDrag(ui::PointerEvent& event) {
  constexpr float kShortest = 50;
  if (!IsPhone() || context->cards.empty()) return;
  const platform::Vec2 way = event.position - event.pressPosition;
  const Object& picture = characterImage->object;
  // The right edge of the picture, reckoned from its middle.
  const float edge = picture.WorldPosition().x + picture.Size().x / 2;
  // The drag's right end. To the left, way.x is negative and taking it away leads back to the
  // start: an end at 300 with a way of -80 gives 380, which counts if the edge is at 350. To the
  // right, the end itself is the rightmost point.
  const float rightmost = event.World().x - std::min(way.x, 0.0f);
  // The way must be at least 50 long and more across than down. (-60, 20) is about 63 long and
  // turns to the next card; (40, 40) is about 57 long but is refused, as neither side is greater.
  if (way.Length() < kShortest || std::abs(way.x) <= std::abs(way.y) || rightmost <= edge) return;
  Turn(way.x < 0 ? 1 : -1);
}

// To the next one by their order, round and round; empty places are passed over.
void CardCollectionDetailView::Turn(int direction) {
  // Multiplying by the direction turns the order about, so that one search for the nearest greater
  // value serves both ways.
  const auto orderOf = [&](std::size_t at) {
    return direction * context->cards[at]["display_order"].As<i64>();
  };
  const i64 now = direction * Card()["display_order"].As<i64>();
  std::optional<std::size_t> next, first;
  for (std::size_t at = 0; at < context->cards.size(); ++at) {
    if (!context->cards[at]["is_disp"].As<bool>()) continue;
    // first is the lowest of all shown cards and next the lowest above the present one. With
    // orders 10, 20 and 30, going on from 30 finds no next and falls back to 10; going back from
    // 10 compares -10, -20 and -30, and falls back to 30. Among equal orders the later place in
    // the list wins.
    if (!first || orderOf(at) <= orderOf(*first)) first = at;
    if (orderOf(at) > now && (!next || orderOf(at) <= orderOf(*next))) next = at;
  }
  // Not one card is on display, so the page stays where it is.
  if (!first) return;
  context->index = static_cast<int>(next.value_or(*first));
  Initialize();
  RefreshContent();
}

void CardCollectionDetailView::Initialize() {
  const JsonObject& card = Card();
  const i64 id = card["card_id"].As<i64>();
  constexpr i64 kSpirit = 2;
  const bool isHero = card["card_type"].As<i64>() != kSpirit;
  characterImage->ShowTexture(id, card["rarity"].As<i64>());
  // The former load is stopped first. Otherwise a name picture that arrives late could be put on
  // the page of another hero.
  naming.Stop();
  naming = StartStep(ShowName(id));
  // Without a tribe the name begins where its mark would stand.
  const float room = isHero ? 0 : tribeIcon->object.Size().x;
  // Reckoned from namePlace and not from where the name is now, so that shifts do not add up as
  // pages are turned.
  characterName->object.SetPosition({namePlace.x - room, namePlace.y});
  for (const Ref<Object>& part : {Ref<Object>(&tribeIcon->object), Ref<Object>(&jobIcon->object),
                                  Ref<Object>(&illustrator->object), Ref<Object>(&voiceActor->object),
                                  Ref<Object>(&voiceButton->object), Ref<Object>(&historyButton->object)})
    part->SetActive(isHero);
  tribeIcon->ChangeTexture(card["tribe"].ToString());
  jobIcon->ChangeTexture(card["job_id"].ToString());
  // The button depends on the key being in the record, whatever is stored under it.
  messageButton->object.SetActive(isHero && card.Dictionary().ContainsKey("messages"));
  // Among the founders a history opens only where is_get_reborn is not 0; in the other lists it
  // can be opened for each hero.
  historyButton->SetInteractable(!context->isGeneration1 || card["is_get_reborn"].As<i64>() != 0);
  message->text = card["message"].ToString();
  description->text = card["description"].ToString();
  illustrator->text = "絵：" + card["illustrator"].ToString();
  voiceActor->text = "声：" + card["voice_actor"].ToString();
  // The page of a spirit has no voice button, so a player who came to it from the voices could not
  // switch back. RefreshContent has to run after this to show the change.
  if (!isHero) isVoice = false;
  if (std::to_string(id).ends_with(CardHelper::CardIdInfo::Generation1)) return;  // everybody knows them
  // First the list behind loses its mark, then the server is told. Nothing here waits for the
  // answer.
  context->resetNewIconAction(id);
  RpcService::Instance()->Call(Commands::CardBook::ResetNew(static_cast<i32>(id)));
}

Step CardCollectionDetailView::ShowName(i64 id) {
  // The old name is hidden while the new one loads, and it comes back only if there is a picture.
  // The native size is set afterwards, because it depends on the sprite.
  characterName->object.SetActive(false);
  characterName->sprite =
      co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(ImageHelper::GetCollectionCardName(id));
  characterName->object.SetActive(characterName->sprite != nullptr);
  characterName->SetNativeSize();
}

void CardCollectionDetailView::RefreshContent() {
  // The rows go on each refresh, also when the description is about to be shown, so that no lines
  // of the former hero are left behind.
  voicePager->AllChildDestroy();
  voiceContent->SetActive(isVoice);
  detailContent->SetActive(!isVoice);
  voiceButton->isChosen = isVoice;
  if (!isVoice) return;
  for (const JsonObject& voice : Card()["voices"].Collection()) {
    const Ref<CollectionVoice> row = voiceTemplate.Create();
    row->Initialize(voice, Card()["card_id"].As<i64>());
    voicePager->SetChild(row->object);
  }
  // The rows are new, so the page reached among the old ones no longer means anything.
  voicePager->SetForcePageOne();
}

void CardCollectionDetailView::OpenZoom() {
  const auto zoom = std::make_shared<CardCollectionDetailZoomViewContext>();
  zoom->cardId = Card()["card_id"].As<i64>();
  // The zoom opens with the face that is lit now, not with the normal one.
  zoom->expression = characterImage->Expression();
  ViewService::Instance()->AddModalView(zoom);
}

void CardCollectionDetailView::OpenMessages() {
  const auto messages = std::make_shared<MessageCollectionViewContext>();
  messages->card = Card();
  ViewService::Instance()->AddModalView(messages);
}

void CardCollectionDetailView::OpenHistory() {
  const auto history = std::make_shared<CardCollectionDetailHistoryViewContext>();
  history->histories = Card()["histories"].Collection();
  ViewService::Instance()->AddModalView(history);
}

// The whole figure, as large as the screen.
class CardCollectionDetailZoomView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<CardCollectionDetailZoomViewContext>();
    // Started without being awaited: both buttons below are connected while the figure may still
    // be loading.
    uiCharacter->ShowCharacterAsync(context->cardId, context->expression);
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    zoomButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> zoomButton = scene["zoomButton"];
};

// When the hero was born, and of whom.
class CardCollectionDetailHistoryView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<CardCollectionDetailHistoryViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    // With no births the text stands alone, as the loop then makes no rows.
    noneText->SetActive(context->histories.Count() == 0);
    for (const JsonObject& birth : context->histories) {
      const Ref<CollectionHistory> row = rowTemplate.Create();
      row->Initialize(birth);
      scrollPager->SetChild(row->object);
    }
    scrollPager->SetForcePageOne();
    co_return;
  }

 private:
  // It has to stand before rowTemplate, whose type names it. OnViewDidLoad above may use it
  // already, because the bodies of methods are read with the whole class known.
  class CollectionHistory : public Component {
   public:
    void Initialize(const JsonObject& birth) {
      date->text = birth["create_at"].ToString();
      parentTribeIcon1->ChangeTexture(birth["parent_tribe_id_1"].ToString());
      parentTribeIcon2->ChangeTexture(birth["parent_tribe_id_2"].ToString());
      parentName1->text = birth["parent_card_name_1"].ToString();
      parentName2->text = birth["parent_card_name_2"].ToString();
      possessionIcon->SetActive(birth["is_have"].As<bool>());
    }

   private:
    Ref<ui::Text> date = scene["date"];
    Ref<TribeIcon> parentTribeIcon1 = scene["parentTribeIcon1"];
    Ref<TribeIcon> parentTribeIcon2 = scene["parentTribeIcon2"];
    Ref<ui::Text> parentName1 = scene["parentName1"];
    Ref<ui::Text> parentName2 = scene["parentName2"];
    Ref<Object> possessionIcon = scene["possessionIcon"];
  };

  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<CollectionHistory> rowTemplate = scene["rowTemplate"];
  Ref<Object> noneText = scene["noneText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<CardCollectionDetailView> detailView("CardCollectionDetailView");
const platform::Screen<CardCollectionDetailZoomView> zoomView("CardCollectionDetailZoomView");
const platform::Screen<CardCollectionDetailHistoryView> historyView("CardCollectionDetailHistoryView");

}  // namespace

}  // namespace Korvath
