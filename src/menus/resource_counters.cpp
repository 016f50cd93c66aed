#include "menus/resource_counters.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/user_service.h"

namespace Korvath {

using platform::ToText;

namespace {

constexpr i64 kLongest = 9'999'999'999;
constexpr float kTooltipWidth = 150, kDigitWidth = 20, kTooltipEdge = 70;
constexpr std::size_t kFittingDigits = 4;

const platform::Part<ExpTooltipWindow> expTooltipWindow;
const platform::Part<ResourcesIndicator> resourcesIndicator;
const platform::Part<PlayerLevelIndicator> playerLevelIndicator;

void Cover(Object& bar, double part) {
  const platform::Vec3 scale = bar.Scale();
  bar.SetScale({static_cast<float>(std::clamp(part, 0.0, 1.0)), scale.y, scale.z});
}

}  // namespace

void ExpTooltipWindow::Setup(i64 current, i64 max) {
  haveExpText->text = ToText(current);
  maxExpText->text = ToText(max);
  const std::size_t digits = haveExpText->text.size();
  const float width = digits <= kFittingDigits ? kTooltipWidth : digits * kDigitWidth + kTooltipEdge;
  BaseWindow->object.SetSize({width, BaseWindow->object.Size().y});
}

void ResourceIndicator::Refresh(i64 current, i64 max) {
  curreent = current;
  this->max = max;
  if (isOverButton) tooltip->Setup(current, max);
  resourceText->text = ToText(current);
  gageImage->sprite = max != 0 && current > max ? limitSprite : normalSprite;
  const bool isGauge = max != 0 && current != 0;
  Cover(*resourceBar, isGauge ? 1 - static_cast<double>(current) / static_cast<double>(max) : 1);
}

void ResourceIndicator::OnPointerEnter(ui::PointerEvent&) {
  if (std::exchange(isOverButton, true)) return;
  tooltip->Setup(curreent, max);
}

void ResourcesIndicator::Initialize(const Models::UserResource& resource) {
  moneyText->text = GetResourceText(resource.money);
  battleCoinText->text = GetResourceText(resource.battleCoin);
  magicText->text = ToText(i64{resource.magic});
  indicators[0]->Refresh(resource.resource1, resource.maxResource1);
  indicators[1]->Refresh(resource.resource2, resource.maxResource2);
  indicators[2]->Refresh(resource.resource3, resource.maxResource3);
  indicators[3]->Refresh(resource.resource4, resource.maxResource4);
}

std::string ResourcesIndicator::GetResourceText(i64 value) {
  return value > kLongest ? ToText(kLongest) + "+" : ToText(value);
}

void TooltipPlayerExp::Setup() {
  const Models::UserStatus& status = *UserService::Instance()->status;
  maxLvText->text = ToText(status.exp) + "/" + ToText(status.nextExp);
}

void PlayerLevelIndicator::Initialize(const Models::UserStatus& status) {
  if (nextExp == status.nextExp && nowExp == status.exp) return;
  nameText->text = status.commonName();
  lvText->text = ToText(status.level);
  nextExp = status.nextExp;
  nowExp = status.exp;
  startExp = status.startExp;
  const double start = startExp, have = std::max(0.0, nowExp - start), need = std::max(0.0, nextExp - start);
  Cover(*lvBarImage, have != 0 && need != 0 ? 1 - have / need : 1);
  tooltipPyalerExp->Setup();
}

}  // namespace Korvath
