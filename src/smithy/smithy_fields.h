#pragma once
#include <map>

#include "contexts/equipment.h"
#include "widgets/buttons/buttons.h"
#include "widgets/equipment/equipment_icons.h"
#include "widgets/heroes/parameters.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

// What can be made or engraved: one kind of equipment for one job, page by page.
class SmithyListField : public Component {
 public:
  struct Entry {
    i64 iconId = 0, jobId = 0;  // job 0: for all
    i32 level = 0;
    bool isFull = false;  // no rune has room there
  };

  Event<int> onChangePart;  // its owner then shows what there is of it
  Event<int> onSelect;      // the place in what was shown; -1 when nothing is there for the job

  void Show(std::vector<Entry> list);
  void Update(int place, const Entry& entry);
  int Part() const { return partTabs->Chosen(); }

  void OnCreated() override;

 private:
  class EquipmentButton;

  void Fill();
  void Select(int place);

  Ref<TabRow> partTabs = scene["partTabs"];
  Ref<TabRow> jobTabs = scene["jobTabs"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<EquipmentButton> buttonPrefab = scene["buttonPrefab"];
  Template<Object> emptyIconPrefab = scene["emptyIconPrefab"];
  Ref<Object> emptyText = scene["emptyText"];

  std::vector<Entry> entries;
  std::map<int, Ref<EquipmentButton>> buttons;
  int selected = -1;
};

class SmithyListField::EquipmentButton : public Component {
 public:
  Event<> onClickEvent;

  void Setup(const Entry& entry);
  void SetSelected(bool selected) { stateImage->SetActive(selected); }

  void OnCreated() override;

 private:
  Ref<ui::Button> iconButton = scene["iconButton"];
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<EquipmentLevelIcon> levelIcon = scene["levelIcon"];
  Ref<Object> soubiImage = scene["soubiImage"];  // it is full
  Ref<Object> stateImage = scene["stateImage"];  // it is the chosen one
};

// The values of a piece that exists, or of one that could be made.
class SmithyPerformanceField : public Component {
 public:
  void Show(const Models::Recipe::Parameter& level);
  void Show(const Models::Equipments& piece);
  void ShowAttributes(bool shown) { attribute->SetActive(shown); }

 private:
  using Attributes = std::vector<AllUnitComponet::AttributeData>;
  void Show(const std::array<i64, 7>& abilities, const Attributes& attacks, const Attributes& defences);

  std::array<Ref<ui::Text>, 7> abilityTexts = scene["abilityTexts"];
  Ref<Object> attribute = scene["attribute"];
  Ref<Object> attributeAttackContent = scene["attributeAttackContent"];
  Ref<Object> noAttackText = scene["noAttackText"];
  Ref<Object> attributeDefenceContent = scene["attributeDefenceContent"];
  Template<AllUnitTooltipAttributeIconSet> attributePrefab = scene["attributePrefab"];
};

// What something costs; what the player lacks of it is red.
class SmithyResourceField : public Component {
 public:
  void Show(const SmithyCost& cost);

  static bool HasResources(const SmithyCost& cost);
  static bool HasMoney(const SmithyCost& cost);
  static bool HasMaterials(const SmithyCost& cost);
  // As the server wants to hear what the player was told.
  static JsonDictionary Assumed(const SmithyCost& cost);

 private:
  class MaterialData;

  std::array<Ref<ui::Text>, 4> resourceTexts = scene["resourceTexts"];
  Ref<Object> moneyObj = scene["moneyObj"];
  Ref<ui::Text> quantityText = scene["quantityText"];
  Template<MaterialData> needMaterialPrefab = scene["needMaterialPrefab"];
  Ref<Object> needMaterialContent = scene["needMaterialContent"];
};

class SmithyResourceField::MaterialData : public Component {
 public:
  void Setup(const Models::Recipe::Material& material);

 private:
  Ref<ui::Image> materialImage = scene["materialImage"];
  Ref<ui::Text> materialNameText = scene["materialNameText"];
  Ref<ui::Text> dataText = scene["dataText"];
};

// A piece's places for runes.
class SmithyRuneField : public Component {
 public:
  Event<int> onClickEvent;

  void Show(const Models::Equipments& piece);
  void SetRune(int slot, const std::string& iconId);
  void Select(int slot);  // -1: none

 private:
  class RuneButton;

  Template<RuneButton> runePrefab = scene["runePrefab"];
  Ref<Object> runeContent = scene["runeContent"];
  std::vector<Ref<RuneButton>> runeList;
};

class SmithyRuneField::RuneButton : public Component {
 public:
  Event<> onClickEvent;

  void SetRune(const std::string& iconId);
  void SetSelected(bool selected) { selectImage->SetActive(selected); }

  void OnCreated() override;

 private:
  Ref<ui::Button> runeButton = scene["runeButton"];
  Ref<ui::Image> runeImage = scene["runeImage"];
  Ref<Object> selectImage = scene["selectImage"];
};

platform::SpritePtr RuneSprite(const std::string& iconId);
platform::SpritePtr EquipmentSprite(i64 iconId);

}  // namespace Korvath
