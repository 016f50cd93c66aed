/*
 * Shows the player's special skills as a list of cards and decides which can be used. The view
 * hands its context to the list, which makes one card for each fighter on the "right" side. Each
 * card works out its own state from the fighter, the shared vitality and the record of uses left,
 * then greys itself or stays usable. A press travels back as a slot number through the callback
 * the view supplied, and the view closes itself before passing it on.
 */
#include "battle/special_skills.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "battle/engine.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "records/master_service.h"
#include "services/tutorial_service.h"

namespace Korvath::Battle {

namespace {

constexpr int kFullPower = 100;
constexpr platform::Color kAsleep{0.5f, 0.5f, 0.5f, 1};

const platform::Part<SpecialSkillCardIcon> icon;
const platform::Part<SpecialSkillList> list;

// Searches the master rows one by one and gives null when no row has the unit's skill id, so a
// caller must test the result before reading it.
Shared<Models::SpecialSkill> SkillOf(const Models::Unit& unit) {
  for (const auto& skill : MasterService::Instance()->Get<Queries::SpecialSkills>().rows) {
    if (skill->specialSkillId == unit.specialSkillId) return skill;
  }
  return nullptr;
}

}  // namespace

bool SpecialSkillCardIcon::Initialize(const Shared<Models::Unit>& unit, int vitality,
                                      const JsonDictionary& specialSkills, Callback<void(i64)> onPress) {
  cardImage->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconLPath(unit->cardId, unit->rarity, unit->colorType));
  textImage->sprite =
      AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetSpecialSkillNameSPath(unit->specialSkillId));
  squadIcon->ChangeTexture(unit->slot + 1);
  jobIcon->Setup(unit);
  const Shared<Models::SpecialSkill> skill = SkillOf(*unit);
  descriptionText->text = skill ? skill->description : "";
  valueText->text = platform::Format("秘術力：<color=yellow>{0}</color>",
                                     skill ? std::to_string(skill->specialSkillPoint) : "-");
  button->OnPress(this, [unit, onPress] { onPress(unit->slot); });

  // Uses left are keyed by the slot written as text, so slot 2 reads "2". A slot without an entry
  // does not count as used; only an entry of 0 does.
  const JsonObject left = specialSkills.GetObject(std::to_string(unit->slot));
  // Stun outranks use: a stunned fighter gets the disabled note but not the used one.
  const bool isUsed = !unit->isStun() && !left.IsNothing() && left.As<int>() == 0;
  const bool isOff = unit->isStun() || isUsed || !skill;
  // Testing isOff first also keeps a null skill from being read here. With vitality 30 and a cost
  // of 40 the card is short; at exactly 40 it is usable.
  const bool isShort = !isOff && vitality < skill->specialSkillPoint;
  disableText->SetActive(isOff);
  usedText->SetActive(isUsed);
  shortageText->SetActive(isShort);
  textImage->object.SetActive(!isOff && !isShort);
  Activate(!isOff && !isShort);
  return !isOff && !isShort;
}

// The notes say why it is grey, and keep their colour. Its own ground has a picture for that.
void SpecialSkillCardIcon::Activate(bool usable) {
  button->SetInteractable(usable);
  const auto notes = {usedText, disableText, shortageText};
  for (const Ref<ui::Image>& image : object.AllBelow<ui::Image>(false)) {
    // The card's own image and whatever lies below the three notes are passed over; the other
    // images found take the grey material, or lose it again when usable.
    if (&image->object != &object &&
        std::ranges::none_of(notes, [&](const Ref<Object>& note) { return image->object.IsBelow(*note); }))
      image->material = usable ? nullptr : platform::Material::Named("grey");
  }
  for (const Ref<ui::Text>& text : {descriptionText, valueText})
    text->color = usable ? platform::Color() : kAsleep;
}

void SpecialSkillList::Initialize(const BattleCouncilContext& context, const Callback<void(i64)>& onInvoke,
                                  Callback<void()> onRecovery) {
  std::vector<Ref<BattleUnit>> units = BattleEngine::Instance()->unitManager.GetAll("right");
  // The manager returns fighters in script order, while the cards should stand in slot order.
  std::ranges::stable_sort(units, {}, [](const Ref<BattleUnit>& unit) { return unit->model->slot; });
  for (const Ref<BattleUnit>& unit : units)
    cardPrefab.Create(layout)->Initialize(unit->model, context.Vital, context.SpecialSkills, onInvoke);
  // It fills the gauge and brings back what was used; nobody pays for neither.
  bool isAnyUsed = false;
  // At full vitality the button still works if at least one skill has 0 uses left.
  for (const auto& [slot, left] : context.SpecialSkills) isAnyUsed = isAnyUsed || left.As<int>() == 0;
  recoveryButton->OnPress(std::move(onRecovery));
  recoveryButton->SetInteractable(context.Vital < kFullPower || isAnyUsed);
}

namespace {

// The list in a window of its own.
class BattleSpecialSkillView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<BattleSpecialSkillViewContext>();
    list->Initialize(*context,
                     {this,
                      [this, context](i64 slot) {
                        RemoveSelf();
                        context->OnInvoke(slot);
                        // The checkpoint comes after the chosen skill has been handed over;
                        // recovery and cancel do not reach it.
                        BattleEngine::Instance()->OnCheckPoint();
                      }},
                     {this, [this, context] {
                        RemoveSelf();
                        context->OnRecovery();
                      }});
    cancelButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->OnCancel();
    });
    co_return;
  }

 private:
  Ref<SpecialSkillList> list = scene["list"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
};

const platform::Screen<BattleSpecialSkillView> screen("BattleSpecialSkillView");

}  // namespace

}  // namespace Korvath::Battle
