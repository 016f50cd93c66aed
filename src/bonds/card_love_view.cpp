#include "assets/sound_service.h"
#include "bonds/hero_picker.h"
#include "contexts/bonds.h"
#include "contexts/home.h"
#include "core/save_data_service.h"
#include "net/commands/heroes.h"
#include "net/rpc_service.h"
#include "platform/object_builder.h"
#include "platform/scenes.h"
#include "stage/view_service.h"
#include "widgets/home_button_sub.h"
#include "widgets/vertical_text.h"

namespace Korvath {

namespace {

// Whose bonds are seen.
class CardLoveView : public HeroPicker {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const List<Models::Card> heroes = List<Models::Card>::Of();
    for (const JsonObject& hero : co_await AskList(Commands::CardBox::GetCardsAll()))
      heroes->push_back(New<Models::Card>(hero.Dictionary()));
    backButton->OnPress(this, [] { ChangeView<CollectionViewContext>(); });
    homeButton->Setup();
    homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
    okButton->OnPress(this, [this] {
      const auto detail = std::make_shared<CardLoveDetailViewContext>();
      detail->card = selectCardInfo;
      detail->cards = allCardList;
      ViewService::Instance()->AddModalView(detail);
    });
    Begin(heroes, nullptr, SaveDataKeys::SelectFilterSortCardLove);
  }

 private:
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
};

// One of the stories of a pair. It is tied shut until they are fond enough of each other.
class CardLoveDetailStory : public Component {
 public:
  void Setup(const JsonObject& story) {
    const bool isOpen = story["quest_opened"].As<bool>();
    storyName->SetInputText(story["quest_name"].ToString());
    unreleasedFrame->SetActive(!isOpen);
    needText->text = isOpen ? "" : "親密度" + story["need_love"].ToString();
  }

 private:
  Ref<VerticalText> storyName = scene["storyName"];
  Ref<Object> unreleasedFrame = scene["unreleasedFrame"];
  Ref<ui::Text> needText = scene["needText"];
};
const platform::Part<CardLoveDetailStory> storyPart;

// Two heroes, tied by a red thread.
class CardLoveDetailView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void Turn(int by);
  void SetupStories();

  Ref<UICharacterUp> leftCharacter = scene["leftCharacter"];
  Ref<UICharacterUp> rightCharacter = scene["rightCharacter"];
  Ref<ui::Text> leftName = scene["leftName"];
  Ref<ui::Text> rightName = scene["rightName"];
  Ref<Object> pair = scene["pair"];  // all that there is only with a partner
  Ref<Object> noneText = scene["noneText"];
  Ref<ui::Text> korvathdo = scene["korvathdo"];
  Ref<Object> storyContainer = scene["storyContainer"];
  Template<CardLoveDetailStory> cardLoveStoryTemplate = scene["cardLoveStoryTemplate"];
  Ref<ui::Button> characterPagerLeft = scene["characterPagerLeft"];
  Ref<ui::Button> characterPagerRight = scene["characterPagerRight"];
  Ref<ui::Text> characterCountText = scene["characterCountText"];
  Ref<ui::Button> backButton = scene["backButton"];
  std::shared_ptr<CardLoveDetailViewContext> context;
  JsonCollection currentList;
  int pos = 0;
};

Step CardLoveDetailView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<CardLoveDetailViewContext>();
  backButton->OnPress(this, [this] { RemoveSelf(); });
  if (!context->card) co_return;
  leftCharacter->ShowCard(context->card->cardId, context->card->rarity);
  leftName->text = context->card->cardName;
  currentList = co_await AskList(Commands::CardLove::GetLoveList(static_cast<i32>(context->card->cardId)),
                                 "英傑の取得に失敗しました。");
  characterPagerLeft->OnPress(this, [this] { Turn(-1); });
  characterPagerRight->OnPress(this, [this] { Turn(1); });
  SetupStories();
}

void CardLoveDetailView::Turn(int by) {
  const int count = static_cast<int>(currentList.Count());
  if (count == 0) return;
  pos = (pos + by + count) % count;
  SetupStories();
}

void CardLoveDetailView::SetupStories() {
  const std::size_t count = currentList.Count();
  pair->SetActive(count > 0);
  noneText->SetActive(count == 0);
  for (const Ref<Object>& part :
       {Ref<Object>(&characterPagerLeft->object), Ref<Object>(&characterPagerRight->object),
        Ref<Object>(&characterCountText->object)})
    part->SetActive(count > 1);
  if (count == 0) return;
  const JsonObject love = currentList.At(static_cast<std::size_t>(pos));
  characterCountText->text = platform::Format("英傑数 {0}/{1}", pos + 1, count);
  for (const Shared<Models::Card>& hero : context->cards) {
    const std::string id = std::to_string(hero->cardId);
    if (hero->cardId == context->card->cardId ||
        (id != love["card_id_1"].ToString() && id != love["card_id_2"].ToString()))
      continue;
    rightCharacter->ShowCard(hero->cardId, hero->rarity);
    rightName->text = hero->cardName;
  }
  korvathdo->text = std::to_string(love["card_love"].As<i64>());
  storyContainer->DestroyChildren();
  for (const JsonObject& story : love["quest_list"].Collection()) {
    const Ref<CardLoveDetailStory> strip = cardLoveStoryTemplate.Create(storyContainer);
    strip->object.MoveFirst();  // they are read from the right
    strip->Setup(story);
  }
}

const platform::Screen<CardLoveView> cardLoveView("CardLoveView");
const platform::Screen<CardLoveDetailView> cardLoveDetailView("CardLoveDetailView");

}  // namespace

}  // namespace Korvath
