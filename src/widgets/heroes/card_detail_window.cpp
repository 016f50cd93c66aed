#include "widgets/heroes/card_detail_window.h"

#include <algorithm>

#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "records/card.h"

namespace Korvath {

namespace {

const platform::Part<CardDetailWindow> part;

}  // namespace

void CardDetailWindow::Setup(const Shared<Models::Card>& info) {
  object.SetActive(info != nullptr);
  if (!info) return;
  nameText->text = info->cardName;
  levelText->text = platform::Format("Lv.{0}", info->level);
  if (soulText) soulText->text = platform::Format("魂 {0}/{1}", info->soul, info->maxSoul);
  hpText->text = std::to_string(info->maxHp);
  atackText->text = std::to_string(info->attack);
  matackText->text = std::to_string(info->mattack);
  defenseText->text = std::to_string(info->defense);
  mdefenseText->text = std::to_string(info->mdefense);
  criticalText->text = platform::Format("{0}%", info->critical);
  evasionText->text = platform::Format("{0}%", info->evasion);
}

void CardDetailWindow::PutAt(platform::Vec3 corner) {
  constexpr float kHalfWidth = 508, kHalfHeight = 284;
  const platform::Vec2 size = object.Size();
  object.SetPivot({0, 1});
  object.SetWorldPosition({std::clamp(corner.x, -kHalfWidth, kHalfWidth - size.x),
                           std::clamp(corner.y, size.y - kHalfHeight, kHalfHeight), corner.z});
}

}  // namespace Korvath
