/*
 * Fills the pictures of equipment and runes and handles their press. GearIcon takes the press for
 * both kinds, asks the derived icon whether anybody listens, and then plays the sound and passes
 * it on.
 */
#include "widgets/equipment/equipment_icons.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "platform/objects/object_builder.h"
#include "services/sound_service.h"

namespace Korvath {

namespace {

constexpr const char* kClickSound = Sounds::kDecide;

const platform::Part<EquipmentLevelIcon> levelIcon;
const platform::Part<AllUnitEquipmentsIcon> equipmentIcon;
const platform::Part<AllUnitRuneIcon> runeIcon;

}  // namespace

void EquipmentIcon::Setup(const Shared<Models::Equipments>& equipment) {
  // No equipment is allowed here and hides the level; AllUnitEquipmentsIcon::Setup reads its
  // equipment unchecked and must be given one.
  const bool hasLevel = equipment && equipment->equipmentLevel > 0;
  levelIcon->object.SetActive(hasLevel);
  if (hasLevel) levelIcon->ChangeTexture(i64{equipment->equipmentLevel});
}

void GearIcon::OnCreated() {
  selectFrame->SetActive(false);
  iconButton->OnPress(this, [this] {
    // Without a listener the press makes no sound either.
    if (!HasClick()) return;
    SoundService::Instance()->PlaySe(kClickSound);
    Click();
  });
}

void AllUnitEquipmentsIcon::Setup(const Shared<Models::Equipments>& equipment) {
  equipmentsInfo = equipment;
  iconImage->sprite =
      AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetEquipmentIconPath(equipment->iconId));
  levelIcon->object.SetActive(equipment->equipmentLevel > 0);
  levelIcon->ChangeTexture(i64{equipment->equipmentLevel});
}

void AllUnitRuneIcon::Setup(const Shared<Models::Rune>& rune) {
  runeInfo = rune;
  const i64 iconId = JsonObject(rune->iconId).As<i32>();  // never the server's text itself
  iconImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetRuneIconPath(iconId));
}

}  // namespace Korvath
