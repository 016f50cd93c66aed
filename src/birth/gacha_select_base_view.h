#pragma once
#include "birth/gacha_button.h"
#include "contexts/birth.h"
#include "net/rpc_command.h"
#include "platform/ui/toggle.h"
#include "records/item_box.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/equipment/equipment_icons.h"
#include "widgets/figures/ui_character.h"
#include "widgets/heroes/card_icon.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/pointer/hover.h"
#include "widgets/shown/vertical_text.h"

namespace Korvath {

// Two parents are chosen, and a hero is born of them. Each generation says who may be one, and how the
// server is asked.
class GachaSelectBaseView : public ViewBase {
 public:
  void OnViewDidAdd(ViewLoadEvent) override;

 protected:
  using Parents = std::array<Shared<Models::Card>, 2>;  // left and right

  // The book's pages that can be turned from the one of a parent.
  struct Pages {
    std::vector<JsonObject> cards;
    int index = 0;
  };

  // Once the heroes are loaded.
  Step Initialized(std::shared_ptr<GachaParentsContext> opened);
  void CreateFrameList(const List<Models::Card>& heroes);  // in this order
  void EmptyAll();
  static i32 StageOf(i32 tutorialId);  // -1 for one that the player has seen

  virtual i32 Generation() const = 0;
  virtual const char* GenerationName() const = 0;
  virtual i32 TutorialId() const = 0;
  virtual void ShowHeroes() = 0;
  virtual RpcCommand DrawCommand(const Parents& parents, i64 effectType, i64 magic) const = 0;
  virtual Pages FindPages(const Models::Card& parent) const = 0;

  List<Models::Card> cardList = List<Models::Card>::Of();
  bool isTutorial = false;
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> backButton = scene["backButton"];

 private:
  static constexpr int kNobody = -1;

  // A hero who may become a parent.
  class GachaCharFrame : public Component, public HoverHandler {
   public:
    using OnHero = Callback<void(Shared<Models::Card>)>;

    void SetData(const Shared<Models::Card>& hero);
    const Shared<Models::Card>& GetCard() const { return card; }
    void SetSelectFrameActive(bool active);  // chosen: it hears no touches
    void SetMouseOverFrameActive(bool active) { mouseOverFrame->SetActive(active); }
    OnHero eventClick, eventMouseOver, eventMouseOut;

    void OnCreated() override;
    void OnHover(bool isOver) override { Tell(isOver ? eventMouseOver : eventMouseOut); }

   private:
    void Tell(const OnHero& listener) const;

    Shared<Models::Card> card;
    Ref<ui::Button> frameButton = scene["frameButton"];
    Ref<ui::Image> cardImage = scene["cardImage"];
    Ref<VerticalText> charNameText = scene["charNameText"];
    Ref<Object> owned = scene["owned"];  // what only heroes have who are the player's own
    Ref<ui::Text> levelText = scene["levelText"];
    Ref<RaceIcon> raceIcon = scene["raceIcon"];
    Ref<GenerationIcon> generationIcon = scene["generationIcon"];
    Ref<JobMark> jobIconBase = scene["jobIconBase"];
    Ref<Object> selectFrame = scene["selectFrame"];
    Ref<Object> mouseOverFrame = scene["mouseOverFrame"];
  };

  // The place of one parent, with who is chosen for it or only pointed at.
  class GachaSelectedFrame : public Component {
   public:
    void SetData(const Shared<Models::Card>& hero, bool isChosen);
    const Ref<ui::Button>& DeleteButton() const { return deleteButton; }

    void OnCreated() override;

   private:
    Shared<Models::Card> cardInfo;
    Ref<UICharacter> character = scene["character"];
    Ref<Object> namePlate = scene["namePlate"];
    Ref<VerticalText> charNameText = scene["charNameText"];
    Ref<JobIcon> jobIcon = scene["jobIcon"];          // of the first generation, who have no rank
    Ref<JobMark> jobIconBase = scene["jobIconBase"];  // of the others
    Ref<TribeIcon> tribeIcon = scene["tribeIcon"];
    std::array<Ref<Object>, 2> runeIconBases = scene["runeIconBases"];
    Template<AllUnitRuneIcon> runeIconPrefab = scene["runeIconPrefab"];
    Ref<Object> owned = scene["owned"];
    Ref<ui::Text> levelText = scene["levelText"];
    Ref<ui::Button> skillListButton = scene["skillListButton"];
    Ref<ui::Button> deleteButton = scene["deleteButton"];
  };

  struct Side : SceneRecord {
    Ref<Object> glow = scene["glow"];  // the next hero comes here
    Ref<ui::Button> selectButton = scene["selectButton"];
    Ref<MouseOverArea> selectArea = scene["selectButton"];
    Ref<GachaSelectedFrame> frame = scene["frame"];
    Ref<ui::Button> charaDetailButton = scene["charaDetailButton"];
  };

  bool IsPair() const { return parents[0] && parents[1]; }
  bool IsParent(const Models::Card& hero) const;
  void Listen();
  void Pick(int side);
  void Point(const Shared<Models::Card>& hero);
  void Choose(const Shared<Models::Card>& hero);
  void Empty(int side);
  void Show();
  void GoBack();
  void OpenDetail(int side);

  i64 EffectType() const { return itemBox ? itemBox->itemId : 0; }
  void PickItem();
  void TakeItem(const JsonObject& item);
  Step GetNeedMagic(bool isGuided);
  void UpdateLocalNotification() const;
  Step OpenCheck();
  Step DrawStart();
  void ShowBorn(const Shared<Models::GachaDraw>& draw, const Parents& of) const;

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  platform::SpritePtr backGroundSprite = scene["backGroundSprite"];
  Ref<ui::Toggle> checkButton = scene["checkButton"];  // goes straight to the new hero
  Ref<ui::Text> selectMessageText = scene["selectMessageText"];
  std::vector<Side> sides = scene.List<Side>("sides", 2);
  Ref<Object> selectCharPopup = scene["selectCharPopup"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<GachaCharFrame> charFramePrefab = scene["charFramePrefab"];
  Template<Object> charEmptyFramePrefab = scene["charEmptyFramePrefab"];
  Ref<Object> emptyText = scene["emptyText"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<Object> noSelectPopup = scene["noSelectPopup"];
  Ref<GachaButton> gachaButton = scene["gachaButton"];
  Ref<Object> needMagicBase = scene["needMagicBase"];
  Ref<ui::Text> needMagicext = scene["needMagicext"];
  Ref<SwitchableImage> reifuEffect = scene["reifuEffect"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Button> itemSelectButton = scene["itemSelectButton"];

  Parents parents;
  int picking = kNobody;
  Shared<Models::Card> pointed;
  std::vector<Ref<GachaCharFrame>> smallFrameList;
  Shared<Models::ItemBox> itemBox;  // lights the way of the next birth
  i64 needMagic = 0, restTime = 0;
  StepHandle drawing;
};

}  // namespace Korvath
