#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/quest_jewel.h"

namespace Korvath {

// The jewels that the player holds, and those staked on a sortie: on more money, experience or treasure, as
// the price of an event's stage, or to leave the battle out.
class DeckSelectJewel : public Component {
 public:
  enum Row : int { Money, Exp, Boxes, Sortie, Rows };
  static constexpr int kSlots = 8, kInARow = 2;

  Event<> onClickRuby;  // another stake
  Event<> onClickBuyEvent;

  void Setup(const Shared<Models::QuestJewel>& jewels);
  // An event's stage asks for so many; the rows for more of something are not there then.
  void NeedForSortie(int count);
  void ShowRow(Row row, int places);
  int Staked(Row row) const { return staked[row]; }
  int Held() const { return held; }
  int Free() const;
  bool IsFull() const { return held == kSlots; }
  // All or nothing; so many must be left then.
  bool Stake(const std::array<int, Rows>& wanted, int left = 0);
  bool HoldForSkip(int count);

  void OnCreated() override;

 private:
  void OnRiseRubyClick(Row row, int index);
  int Total() const;
  void Show();

  std::array<Ref<ui::Image>, kSlots> haveRubys = scene["haveRubys"];
  std::array<platform::SpritePtr, 4> slotSprites = scene["slotSprites"];  // empty, growing, held, none
  std::array<Ref<Object>, Rows> rows = scene["rows"];
  std::array<std::vector<Ref<ui::Button>>, Rows> buttons = {scene["riseMoneyRubys"], scene["riseExpRubys"],
                                                            scene["riseGetRubys"], scene["riseSortieRubys"]};
  platform::SpritePtr setImage = scene["setImage"];
  platform::SpritePtr unsetImage = scene["unsetImage"];
  ui::StatePictures unsetPictures = buttons[Money].at(0)->Pictures();
  Ref<ui::Button> buyButton = scene["buyButton"];
  Ref<ui::Text> jewelMaxWarningText = scene["jewelMaxWarningText"];
  Ref<ui::Text> needJewelWarningText = scene["needJewelWarningText"];

  Shared<Models::QuestJewel> data;
  std::array<int, Rows> staked{};
  int held = 0, forSkip = 0, needed = 0;
};

}  // namespace Korvath
