#include "widgets/pointer/tooltip_shower.h"

#include "core/config_service.h"
#include "platform/objects/object_builder.h"
#include "platform/ui/arrange.h"
#include "stage/camera_service.h"

namespace Korvath {

namespace {

using platform::Vec2;

const platform::Part<TooltipShower> shower;
const platform::Part<TooltipShowerExist> showerExist;
const platform::Part<TooltipShowerStill> showerStill;

Vec2 PointerInWorld() {
  return CameraService::Instance()->UiCamera()->ScreenToWorld(ui::Pointer::Position()).Flat();
}

}  // namespace

void ShowTooltipOver(Object& tooltip, const Object& element) {
  constexpr float kGap = 6, kHalfWidth = 504, kHighest = 232;  // 8 stay free, and the header
  tooltip.SetActive(true);
  tooltip.MoveLast();
  if (const platform::Ref<ui::Arranger> fitter = tooltip.Get<ui::Arranger>()) fitter->ArrangeNow();
  const Vec2 size = tooltip.Size();
  platform::Vec3 place = element.WorldPosition();
  const float above = place.y + element.Size().y * (1 - element.Pivot().y) + kGap;
  const bool hasRoomAbove = above + size.y <= kHighest;
  tooltip.SetPivot({0.5f, hasRoomAbove ? 0.0f : 1.0f});
  place.y = hasRoomAbove ? above : above - element.Size().y - 2 * kGap;
  const float mostX = kHalfWidth - size.x / 2;
  place.x = std::clamp(place.x, -mostX, std::max(-mostX, mostX));
  tooltip.SetWorldPosition(place);
}

void TooltipShower::OnCreated() {
  if (m_tooltipWindow) SetUpWindow(m_tooltipWindow.Create(&object));
}

void TooltipShower::SetUpWindow(const Ref<Object>& parent, const Ref<Object>& window) {
  tooptipObject = window;
  window->SetParent(parent.Get());
  window->SetLocalPosition(m_viewPosition);
  window->SetActive(false);
}

void TooltipShower::SetPointDelegate(Callback<void()> onPointEnter) {
  m_eventOnPointEnter.RemoveAll();
  m_eventOnPointEnter.Add(std::move(onPointEnter));
}

void TooltipShower::Show(bool show) {
  m_bOnMouse = show;
  if (tooptipObject) tooptipObject->SetActive(show);
}

void TooltipShower::OnPointerEnter(ui::PointerEvent&) {
  Show(true);
  m_defaultPosition = object.WorldPosition().Flat();
  m_windowSize = object.Size();
  m_eventOnPointEnter();
}

void TooltipShower::OnUpdate() {
  if (!m_tooltipWindow || !m_bOnMouse) return;
  const Vec2 way = PointerInWorld() - m_defaultPosition;
  if (way.x > m_windowSize.x || way.y > m_windowSize.y) return Show(false);
  tooptipObject->SetLocalPosition(way + m_viewPosition);
}

void TooltipShowerExist::SetViewPosition(float x, float y) {
  m_viewPosition = {x, y};
  if (tooptipObject) tooptipObject->SetLocalPosition(m_viewPosition);
}

void TooltipShowerExist::SetTooltipObject(const Ref<Object>& tooltip) {
  tooptipObject = tooltip;
  SetViewPosition(m_viewPosition.x, m_viewPosition.y);
  if (tooltip) tooltip->SetActive(false);
}

void TooltipShowerExist::SetViewTutorial(bool on) {
  Show(false);
  isOnTooltip = on;
}

void TooltipShowerExist::Show(bool show) {
  if (!isOnTooltip) return;
  m_bOnMouse = show;
  if (tooptipObject) tooptipObject->SetActive(show);
}

void TooltipShowerExist::OnUpdate() {
  if (!isOnTooltip || !m_bOnMouse || !tooptipObject) return;
  const Object* around = tooptipObject->Parent();
  const Vec2 pointer = around ? around->WorldMap().Inverse().Apply(PointerInWorld()) : PointerInWorld();
  tooptipObject->SetLocalPosition(pointer + m_viewPosition);
}

void TooltipShowerStill::OnCreated() {
  SetTooltipActive(false);
  if (IsPhone()) button->OnPress(this, [this] { OnTap(); });
}

void TooltipShowerStill::SetTooltipActive(bool active) {
  isTooltipActive = active;
  tooltipObject->SetActive(active);
}

void TooltipShowerStill::OnTap() {
  // Those of neighbours would lie over each other.
  for (const Ref<TooltipShowerStill>& other : platform::All<TooltipShowerStill>()) {
    if (other != this && other->isTooltipActive) other->SetTooltipActive(false);
  }
  hiding.Stop();
  SetTooltipActive(!isTooltipActive);
  if (isTooltipActive)
    hiding = platform::After(this, Constants::TweeenTime, [this] { SetTooltipActive(false); });
}

void TooltipShowerStill::OnHover(bool isOver) {
  if (!IsPhone()) SetTooltipActive(isOver);
}

}  // namespace Korvath
