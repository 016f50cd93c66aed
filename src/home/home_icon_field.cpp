#include "home/home_icon_field.h"

#include "platform/objects/object_builder.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/outside.h"

namespace Korvath {

namespace {

const platform::Part<HomeIconField> part;

}  // namespace

void HomeIconImage::OnCreated() {
  iconButton->image = iconImage;  // the button itself cannot be seen
  iconButton->OnPress(this, [this] { OnClickButton(); });
}

Step HomeIconImage::SetIcon() {
  if (iconData && !iconData->imgHash.empty()) co_await ShowOutsidePicture(iconImage, iconData->imgHash);
}

void HomeIconImage::OnClickButton() {
  if (!iconData) return;
  if (iconData->isPopup) {
    ViewService::Instance()->AddModalView(iconData->viewName);
  } else {
    ViewService::Instance()->ChangeView(iconData->viewName);
  }
}

StepHandle HomeIconField::Setup() {
  building.Stop();
  return building = StartStep(Build());
}

Step HomeIconField::Build() {
  const List<Models::UserStatus::IconData> icons = UserService::Instance()->status->icons;
  for (const Ref<Object>& place : iconParents) place->DestroyChildren();
  std::size_t used = 0;
  for (const auto& data : icons) {
    if (data->dispId != 0) continue;
    if (used == iconParents.size()) co_return;
    const Ref<HomeIconImage> icon = iconPrefab.Create(iconParents[used++]);
    icon->Setup(data);
    co_await icon->SetIcon();
  }
}

}  // namespace Korvath
