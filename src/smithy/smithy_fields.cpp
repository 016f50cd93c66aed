/*
 * Fills the display parts of the smithy windows: a list filtered by job, a piece's values, a cost,
 * and a row of rune slots. The owner hands data to a Show method, which replaces what stood there
 * before. The list and the rune row report presses back as indexes counted from 0, so the owner
 * can find the matching data in what it passed. Resources and money are compared with what
 * UserService holds at the time of the call, while the owned number of a material comes with the
 * cost itself.
 */
#include "smithy/smithy_fields.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

constexpr platform::Color kWhite;

const platform::Part<SmithyListField> list;
const platform::Part<SmithyPerformanceField> performance;
const platform::Part<SmithyResourceField> resources;
const platform::Part<SmithyRuneField> runes;

// Index 0 is resource1 and index 3 is resource4; `at` throws for a larger one. The amounts are
// read anew on every call, so colours set earlier stay as they were until Show runs again.
i64 Held(std::size_t resource) {
  const Models::UserResource& own = *UserService::Instance()->resource;
  return std::array{own.resource1, own.resource2, own.resource3, own.resource4}.at(resource);
}

// Numbers of the server's texts, never the texts themselves, become paths.
i64 Id(const std::string& text) {
  // Text that is no number becomes 0, so the path is then built for id 0.
  return platform::ToInteger<i64>(text).value_or(0);
}

}  // namespace

platform::SpritePtr RuneSprite(const std::string& iconId) {
  return AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetRuneIconPath(Id(iconId)));
}

platform::SpritePtr EquipmentSprite(i64 iconId) {
  return AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetEquipmentIconPath(iconId));
}

// --- The list.

void SmithyListField::OnCreated() {
  // A new part needs other entries, so it is only reported to the owner. A new job is a filter
  // over the entries already held, so Fill can answer it alone.
  partTabs->onChange.Add(this, [this](int part) { onChangePart(part); });
  jobTabs->onChange.Add(this, [this](int) { Fill(); });
}

void SmithyListField::Show(std::vector<Entry> list) {
  entries = std::move(list);
  Fill();
}

// Rebuilds the buttons from `entries` and always ends in Select, so onSelect fires on each refill,
// even when the same place is chosen again.
void SmithyListField::Fill() {
  constexpr i64 kFirstJob = 101;
  // The job tabs stand for consecutive ids: tab 0 is job 101, tab 2 is job 103.
  const i64 job = kFirstJob + jobTabs->Chosen();
  scrollPager->AllChildDestroy();
  // The map must be emptied together with the pager, or Select would go on to address buttons that
  // were just destroyed.
  buttons.clear();
  for (int place = 0; place < std::ssize(entries); ++place) {
    // Skipped entries still use up their place. With jobs 102, 0 and 101 under tab 0, the buttons
    // get places 1 and 2, and onSelect reports those and not 0 and 1.
    if (entries[place].jobId != 0 && entries[place].jobId != job) continue;
    const Ref<EquipmentButton> button = buttonPrefab.Create();
    button->Setup(entries[place]);
    button->onClickEvent.Add(this, [this, place] {
      // Pressing the chosen button again does not fire onSelect a second time.
      if (place != selected) Select(place);
    });
    scrollPager->SetChild(button->object);
    buttons.emplace(place, button);
  }
  scrollPager->FillPage(emptyIconPrefab);
  scrollPager->SetForcePageOne();
  emptyText->SetActive(buttons.empty());
  // The map is sorted by place, so its first key is the earliest entry that passed the filter.
  Select(buttons.empty() ? -1 : buttons.begin()->first);
}

void SmithyListField::Select(int place) {
  selected = place;
  for (const auto& [at, button] : buttons) button->SetSelected(at == place);
  onSelect(place);
}

// The entry is replaced even when the job filter hides it, so the next Fill shows the new state. A
// visible button is redrawn in place, without a new selection or a return to page one. A place
// outside the list throws.
void SmithyListField::Update(int place, const Entry& entry) {
  entries.at(place) = entry;
  if (const auto button = buttons.find(place); button != buttons.end()) button->second->Setup(entry);
}

void SmithyListField::EquipmentButton::OnCreated() {
  stateImage->SetActive(false);
  iconButton->OnPress(this, [this] { onClickEvent(); });
}

void SmithyListField::EquipmentButton::Setup(const Entry& entry) {
  iconImage->sprite = EquipmentSprite(entry.iconId);
  // Set both ways, because Update calls Setup again on a button that already shows another level.
  levelIcon->object.SetActive(entry.level > 0);
  levelIcon->ChangeTexture(i64{entry.level});
  soubiImage->SetActive(entry.isFull);
}

// --- Values.

void SmithyPerformanceField::Show(const Models::Recipe::Parameter& level) {
  // Recipe lists name their attributes by a type from 0 to 6, and the enum value is one higher:
  // type 0 becomes 1, type 6 becomes 7. Entries with any other type are dropped.
  const auto read = [](const List<Models::Recipe::Attribute>& list) {
    Attributes attributes;
    for (const auto& one : list) {
      if (one->attributeType >= 0 && one->attributeType < 7)
        attributes.push_back(
            {static_cast<AllUnitComponet::eAttributeType>(one->attributeType + 1), one->value});
    }
    return attributes;
  };
  // The order of these seven must match abilityTexts and the other overload, since the values are
  // assigned by index alone.
  Show({level.hp, level.attack, level.mattack, level.critical, level.evasion, level.defense, level.mdefense},
       read(level.attributeAttackList), read(level.attributeDefenseList));
}

void SmithyPerformanceField::Show(const Models::Equipments& piece) {
  // A piece has a fixed field for each attribute, so the position gives the type: fire at index 0
  // becomes enum value 1, dark at index 6 becomes 7. Zeros are kept, unlike in a recipe that
  // leaves an attribute out.
  const auto all = [](const std::array<i64, 7>& values) {
    Attributes attributes;
    for (int type = 0; type < 7; ++type)
      attributes.push_back({static_cast<AllUnitComponet::eAttributeType>(type + 1), values[type]});
    return attributes;
  };
  Show({piece.hp, piece.attack, piece.mattack, piece.critical, piece.evasion, piece.defense, piece.mdefense},
       all({piece.attackFire, piece.attackWater, piece.attackWind, piece.attackThunder, piece.attackEarth,
            piece.attackHoly, piece.attackDark}),
       all({piece.defenseFire, piece.defenseWater, piece.defenseWind, piece.defenseThunder,
            piece.defenseEarth, piece.defenseHoly, piece.defenseDark}));
}

// Of the attacks only the first counts.
void SmithyPerformanceField::Show(const std::array<i64, 7>& abilities, const Attributes& attacks,
                                  const Attributes& defences) {
  for (std::size_t at = 0; at < abilities.size(); ++at)
    abilityTexts[at]->text = std::to_string(abilities[at]);
  attributeAttackContent->DestroyChildren();
  attributeDefenceContent->DestroyChildren();
  // Values of 0 are passed over: of 0, 12, 0, 5 only the 12 gets an icon. If none is above 0,
  // noAttackText appears instead.
  const auto attack = std::ranges::find_if(attacks, [](const auto& one) { return one.num > 0; });
  noAttackText->SetActive(attack == attacks.end());
  if (attack != attacks.end()) attributePrefab.Create(attributeAttackContent)->Setup(*attack);
  // Defences are not filtered, so those of value 0 get an icon too.
  for (const auto& defence : defences) attributePrefab.Create(attributeDefenceContent)->Setup(defence);
}

// --- Costs.

void SmithyResourceField::Show(const SmithyCost& cost) {
  for (std::size_t at = 0; at < resourceTexts.size(); ++at) {
    resourceTexts[at]->text = std::to_string(cost.resources[at]);
    // Holding exactly the cost is enough, the same rule as in HasResources, so colour and check
    // agree.
    resourceTexts[at]->color = Held(at) >= cost.resources[at] ? kWhite : platform::look::kAlarm;
  }
  moneyObj->SetActive(cost.money > 0);
  quantityText->text = std::to_string(cost.money);
  quantityText->color = HasMoney(cost) ? kWhite : platform::look::kAlarm;
  needMaterialContent->DestroyChildren();
  for (const auto& material : cost.materials)
    needMaterialPrefab.Create(needMaterialContent)->Setup(*material);
}

bool SmithyResourceField::HasResources(const SmithyCost& cost) {
  for (std::size_t at = 0; at < cost.resources.size(); ++at) {
    if (Held(at) < cost.resources[at]) return false;
  }
  return true;
}

bool SmithyResourceField::HasMoney(const SmithyCost& cost) {
  return UserService::Instance()->resource->money >= cost.money;
}

// The owned numbers come from the cost, not from UserService, so they are as old as the cost
// object. A cost without materials passes.
bool SmithyResourceField::HasMaterials(const SmithyCost& cost) {
  return std::ranges::all_of(cost.materials, [](const auto& one) { return one->owned >= one->quantity; });
}

JsonDictionary SmithyResourceField::Assumed(const SmithyCost& cost) {
  // The keys count from 1 and the array from 0.
  return JsonDictionary::Of({{"resource_1", cost.resources[0]},
                             {"resource_2", cost.resources[1]},
                             {"resource_3", cost.resources[2]},
                             {"resource_4", cost.resources[3]}});
}

void SmithyResourceField::MaterialData::Setup(const Models::Recipe::Material& material) {
  constexpr i32 kMostShown = 9999;
  materialImage->sprite =
      AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(Id(material.materialId)));
  materialNameText->text = material.materialName;
  // Shows needed/owned, with the owned number capped: 3 needed and 12000 owned gives "3/9999+",
  // while exactly 9999 owned has no plus. The colour below uses the uncapped number.
  dataText->text = platform::Format("{0}/{1}{2}", material.quantity, std::min(material.owned, kMostShown),
                                    material.owned > kMostShown ? "+" : "");
  dataText->color = material.owned >= material.quantity ? kWhite : platform::look::kAlarm;
}

// --- Runes.

void SmithyRuneField::Show(const Models::Equipments& piece) {
  runeContent->DestroyChildren();
  runeList.clear();
  // slotCount decides how many buttons there are, and runeList may be shorter: 3 slots with one
  // rune give one icon and two empty slots.
  for (int slot = 0; slot < piece.slotCount; ++slot) {
    // The button has to be in runeList before SetRune, which looks it up with `at`.
    runeList.push_back(runePrefab.Create(runeContent));
    runeList.back()->onClickEvent.Add(this, [this, slot] { onClickEvent(slot); });
    SetRune(slot, slot < std::ssize(piece.runeList) ? piece.runeList[slot]->iconId : "");
  }
}

// Changes a single slot without rebuilding the row, so handlers and selection stay. A slot outside
// the row throws.
void SmithyRuneField::SetRune(int slot, const std::string& iconId) {
  runeList.at(slot)->SetRune(iconId);
}

void SmithyRuneField::Select(int slot) {
  for (int at = 0; at < std::ssize(runeList); ++at) runeList[at]->SetSelected(at == slot);
}

void SmithyRuneField::RuneButton::OnCreated() {
  selectImage->SetActive(false);
  runeButton->OnPress(this, [this] { onClickEvent(); });
}

void SmithyRuneField::RuneButton::SetRune(const std::string& iconId) {
  // An empty id means an empty slot: the image is hidden and no sprite is loaded.
  runeImage->object.SetActive(!iconId.empty());
  if (!iconId.empty()) runeImage->sprite = RuneSprite(iconId);
}

}  // namespace Korvath
