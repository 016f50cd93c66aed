#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"
#include "records/quest_stage.h"
#include "widgets/pointer/hover.h"

// What can be reached in a stage, and what is given for it.
namespace Korvath {

class TargetModel : public Component {
 public:
  // Shows the target; whether it is reached.
  bool setup(const Shared<Models::QuestStage::Target>& target);
  // Without the colours in which the text is written elsewhere.
  void WhiteningText();

 private:
  int TYPE_NO_CLEAR = scene("TYPE_NO_CLEAR", 0);
  Ref<ui::Text> m_text = scene["m_text"];
  Ref<Object> m_goAchievement = scene["m_goAchievement"];
};

// A prize; its name is read under the pointer.
class AchievementModel : public Component, public HoverHandler {
 public:
  void setup(const Shared<Models::QuestStage::RankPrize>& prize, bool reached);

  void OnCreated() override { itemOnFrame->SetActive(false); }
  void OnHover(bool isOver) override { itemOnFrame->SetActive(isOver); }

 private:
  void Show(platform::SpritePtr picture, std::int64_t quantity, std::string name);

  Ref<Object> m_goAchievement = scene["m_goAchievement"];
  Ref<ui::Text> m_itemNumText = scene["m_itemNumText"];
  Ref<ui::Image> itemImage = scene["itemImage"];
  platform::SpritePtr moneySprite = scene["moneySprite"];
  platform::SpritePtr battleCoinSprite = scene["battleCoinSprite"];
  platform::SpritePtr magicSprite = scene["magicSprite"];
  Ref<Object> itemOnFrame = scene["itemOnFrame"];
  Ref<ui::Text> nameText = scene["nameText"];
};

}  // namespace Korvath
