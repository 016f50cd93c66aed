/*
 * Reads one set of values for the browser and one for phones, and applies the fitting one to the
 * object. The Read functions put the build's prefix before a field's name and pass the field's own
 * default along. BasePlatformSwitcher chooses the set in OnCreated and hands it to the derived
 * SetParameter, which does the work. For the activator and the layouter, GetParameter reads the
 * object's present state back into the same structure.
 */
#include "widgets/shown/platform_switchers.h"

#include "platform/drawing/renderer.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<PlatformActivator> platformActivator;
const platform::Part<PlatformLayouter> platformLayouter;
const platform::Part<PlatformScroller> platformScroller;

}  // namespace

PlatformActivatorParameter PlatformActivatorParameter::Read(const std::string& build) {
  PlatformActivatorParameter read;
  read.Active = scene(build + "Active", read.Active);
  return read;
}

PlatformActivator::ActiveParameter PlatformActivator::GetParameter() const {
  ActiveParameter now;
  now.Active = object.IsActive();
  return now;
}

PlatformLayouterParameter PlatformLayouterParameter::Read(const std::string& build) {
  // Starts from the defaults, which stand in for fields that a layout does not give; without
  // "spScale", for example, the scale on phones is 1 in all three directions.
  PlatformLayouterParameter read;
  read.Position = scene(build + "Position", read.Position);
  read.Rotation = scene(build + "Rotation", read.Rotation);
  read.Scale = scene(build + "Scale", read.Scale);
  read.SizeDelta = scene(build + "SizeDelta", read.SizeDelta);
  read.AnchorMin = scene(build + "AnchorMin", read.AnchorMin);
  read.AnchorMax = scene(build + "AnchorMax", read.AnchorMax);
  read.Pivot = scene(build + "Pivot", read.Pivot);
  return read;
}

// What stands in the world instead of a canvas has a place only.
bool PlatformLayouter::HasRectangle() const {
  // A Renderer on the object is the sign that it stands in the world. Both SetParameter and
  // GetParameter branch on this, so they agree on which fields count.
  return !Get<platform::Renderer>();
}

void PlatformLayouter::SetParameter(const LayoutParameter& parameter) {
  object.SetRotation(parameter.Rotation);
  object.SetScale(parameter.Scale);
  // Without a rectangle, Position is the full local position, and size, anchors and pivot are
  // ignored.
  if (!HasRectangle()) {
    object.SetLocalPosition(parameter.Position);
    return;
  }
  // With a rectangle, x and y are set apart from the depth, which SetPosition does not take.
  object.SetPosition(parameter.Position.Flat());
  object.SetZ(parameter.Position.z);
  object.SetAnchors(parameter.AnchorMin, parameter.AnchorMax);
  object.SetSizeDelta(parameter.SizeDelta);
  object.SetPivot(parameter.Pivot);
}

PlatformLayouter::LayoutParameter PlatformLayouter::GetParameter() const {
  LayoutParameter now;
  now.Rotation = object.Rotation();
  now.Scale = object.Scale();
  now.Position = object.LocalPosition();
  if (!HasRectangle()) return now;
  // Replaces the local position read above with the pair that SetParameter writes for rectangles,
  // so that the result can be passed back to it. For objects in the world the remaining fields
  // keep their defaults.
  now.Position = {object.Position(), object.Z()};
  now.SizeDelta = object.SizeDelta();
  now.AnchorMin = object.AnchorMin();
  now.AnchorMax = object.AnchorMax();
  now.Pivot = object.Pivot();
  return now;
}

PlatformScrollerParameter PlatformScrollerParameter::Read(const std::string& build) {
  PlatformScrollerParameter read;
  read.Horizontal = scene(build + "Horizontal", read.Horizontal);
  read.Vertical = scene(build + "Vertical", read.Vertical);
  read.VerticalFit = scene(build + "VerticalFit", read.VerticalFit);
  read.PagerEnable = scene(build + "PagerEnable", read.PagerEnable);
  read.FlickEnable = scene(build + "FlickEnable", read.FlickEnable);
  return read;
}

// Horizontal and Vertical free the dragging directions, PagerEnable shows the arrows together with
// the page number, and FlickEnable is passed on separately. The arrows and the page number are
// optional in a layout, hence the null checks.
void PlatformScroller::SetParameter(const ScrollParameter& parameter) {
  scrollPager->ScrollRect()->horizontal = parameter.Horizontal;
  scrollPager->ScrollRect()->vertical = parameter.Vertical;
  contentSizeFitter->fitsHeight = parameter.VerticalFit;
  for (const Ref<ui::Button>& button : {scrollPager->LeftButton(), scrollPager->RightButton()}) {
    if (button) button->object.SetActive(parameter.PagerEnable);
  }
  if (pageNumRoot) pageNumRoot->SetActive(parameter.PagerEnable);
  scrollPager->FlickEnable = parameter.FlickEnable;
}

}  // namespace Korvath
