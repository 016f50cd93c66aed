#include "battle/indicators.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "battle/stage.h"
#include "platform/objects/easing.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"
#include "platform/ui/arrange.h"

namespace Korvath::Battle {

namespace {

namespace tween = platform::tween;
using platform::Vec2;
using platform::Vec3;

const platform::Part<DamageSpawner> spawner;
const platform::Part<StatesIndicator> states;

// All of them come in a tenth of a second, stay for half a one, and are gone after 0.8.
constexpr float kIn = 0.1f, kStay = 0.5f, kOut = 0.2f, kRise = 12;

struct Colour {
  std::string_view attribute, digits, label;
};
constexpr Colour kColours[] = {
    {"fire", "red", "05"},   {"water", "blue", "06"}, {"thunder", "yellow", "02"}, {"earth", "orange", "03"},
    {"wind", "green", "07"}, {"holy", "white", "01"}, {"dark", "purple", "04"},    {"cure", "black", "cure"}};
constexpr Colour kPlain{"", "black", "00"};

const Colour& ColourOf(std::string_view attribute) {
  const auto* found = std::ranges::find(kColours, attribute, &Colour::attribute);
  return found == std::end(kColours) ? kPlain : *found;
}

// Rises and fades. Whoever dips first overshoots downwards.
void Leave(const Ref<ui::Image>& image, float overshoot = 0) {
  const float height = image->object.LocalPosition().y;
  tween::LocalY(image->object, height + kRise, kOut).Delay(kStay).Ease(platform::ease::BackIn(overshoot));
  tween::Alpha(*image, 0, kOut).Delay(kStay);
}

void Pop(const Ref<ui::Image>& image, float delay = 0) {
  image->object.SetScale({0, 0, 1});
  tween::ScaleXY(image->object, 1, kIn).From({3, 3}).Delay(delay).Then(image.Get(), [image, delay] {
    Leave(image, delay * 40);
  });
}

void DestroyAfter(const Ref<Object>& object, float seconds) {
  platform::After(object.Get(), seconds, [object] { object->Destroy(); });
}

}  // namespace

Ref<Object> DamageSpawner::Place(Vec3 position, float above) const {
  const Ref<Object> holder = &Object::Make("indicator", &object);
  holder->SetLocalPosition(BattleCamera::Instance()->GetUIPosition(position) + Vec3{0, above, 0});
  return holder;
}

std::vector<Ref<ui::Image>> DamageSpawner::Write(const Ref<Object>& holder, int value,
                                                 const std::function<platform::SpritePtr(char)>& digit) {
  constexpr float kOverlap = 0.6f;
  std::vector<Ref<ui::Image>> digits;
  float width = 0;
  for (const char character : std::to_string(value)) {
    const Ref<ui::Image> image = &Object::Make("digit", holder.Get()).Add<ui::Image>();
    image->sprite = digit(character);
    image->object.SetActive(static_cast<bool>(image->sprite));
    if (image->sprite) image->SetNativeSize();
    image->object.SetPosition({width, 0});
    width += image->object.Size().x * kOverlap;
    digits.push_back(image);
  }
  for (const Ref<ui::Image>& image : digits) {
    const Vec2 place = image->object.Position();
    image->object.SetPosition({place.x - (width - image->object.Size().x * kOverlap) / 2, 0});
  }
  return digits;
}

void DamageSpawner::SpawnDamage(Vec3 position, int value, bool critical, bool special,
                                std::string_view attribute) const {
  constexpr float kNext = 0.04f;
  const Colour& colour = ColourOf(attribute);
  const Ref<Object> number = Place(position, 40);
  if (!critical) number->SetScale({0.8f, 0.8f, 1});
  if (critical) SpawnLabel(position, 68, ImageHelper::GetCriticalLabelPath(colour.label));
  if (special) SpawnLabel(position, critical ? 10 : 12, ImageHelper::GetSpecialLabelPath(colour.label));
  float delay = 0;
  for (const Ref<ui::Image>& digit : Write(number, value, [&](char digit) {
         return AssetBundleService::LoadAsset<Sprite>(
             ImageHelper::GetDamageNumber(digit - '0', colour.digits));
       })) {
    Pop(digit, delay);
    delay += kNext;
  }
  DestroyAfter(number, delay - kNext + kIn + kStay + kOut);
}

// It lands, and a copy of it bursts outwards.
void DamageSpawner::SpawnLabel(Vec3 position, float above, const std::string& path) const {
  const Ref<Object> holder = Place(position, above);
  const Ref<ui::Image> label = image.Create(holder), burst = image.Create(holder);
  for (const Ref<ui::Image>& one : {label, burst}) {
    one->sprite = AssetBundleService::LoadAsset<Sprite>(path);
    if (one->sprite) one->SetNativeSize();
  }
  Pop(label);
  burst->object.SetActive(false);
  platform::After(&object, kIn, [burst] {
    if (!burst) return;
    burst->object.SetActive(true);
    tween::ScaleXY(burst->object, 5, kIn);
    tween::Alpha(*burst, 0, kIn);
  });
  DestroyAfter(holder, kIn + kStay + kOut);
}

void DamageSpawner::SpawnSoulDamage(Vec3 position, int value) const {
  const Ref<Object> holder = Place(position, 80);
  const Ref<ui::Text> text = soulText.Create(holder);
  text->text = platform::Format("{0, 4}", value);
  tween::LocalY(text->object, 0, kIn).From(-kRise).Then(text.Get(), [text] {
    tween::LocalY(text->object, kRise, kOut).Delay(kStay);
    tween::Alpha(*text, 0, kOut).Delay(kStay);
  });
  DestroyAfter(holder, kIn + kStay + kOut);
}

void DamageSpawner::SpawnRecovery(Vec3 position, int value, bool special) const {
  const Ref<Object> number = Place(position, 40);
  if (special) SpawnLabel(position, 10, ImageHelper::GetSpecialLabelPath(ColourOf("cure").label));
  for (const Ref<ui::Image>& digit : Write(number, value, [this](char digit) {
         const std::size_t at = digit - '0';
         return at < recoveryDigits.size() ? recoveryDigits[at] : nullptr;
       })) {
    digit->color.a = 0;
    tween::LocalY(digit->object, 0, kIn).From(-kRise);
    tween::Alpha(*digit, 1, kIn).Then(digit.Get(), [digit] { Leave(digit); });
  }
  DestroyAfter(number, kIn + kStay + kOut);
}

void DamageSpawner::SpawnAvoid(Vec3 position) const {
  const Ref<Object> holder = Place(position, 40);
  const Ref<ui::Image> mark = avoid.Create(holder);
  mark->color.a = 0;
  tween::ScaleXY(mark->object, 1, kIn).From({3, 3});
  tween::Alpha(*mark, 1, kIn).Then(mark.Get(), [mark] { Leave(mark); });
  DestroyAfter(holder, kIn + kStay + kOut);
}

// --- States.

void StatesIndicator::ResetStates(const List<std::string>& buffs, const List<std::string>& debuffs,
                                  const List<std::string>& badStates) {
  constexpr float kGap = 1;
  for (const Ref<ui::Image>& icon : std::exchange(icons, {})) icon->object.Destroy();
  SetStates(buffs, debuffs, badStates);
  // They close up before they reach the next fighter.
  const Ref<ui::Row> row = Get<ui::Row>();
  if (!row || icons.size() < 2) return;
  const float count = static_cast<float>(icons.size()), width = icons.front()->object.Size().x;
  row->spacing = std::min(kGap, (object.Size().x - count * width) / (count - 1));
}

void StatesIndicator::SetStates(const List<std::string>& buffs, const List<std::string>& debuffs,
                                const List<std::string>& badStates) {
  SetState("buff", buffs);
  SetState("debuff", debuffs);
  SetState("state", badStates);
}

void StatesIndicator::SetState(std::string_view type, const List<std::string>& states) {
  for (const std::string& state : states) {
    const Ref<ui::Image> icon = iconPrefab.Create(&object);
    icon->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetStateIcon(type, state));
    icons.push_back(icon);
  }
}

}  // namespace Korvath::Battle
