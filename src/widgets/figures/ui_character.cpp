/*
 * Shows a figure with a face laid over it as the second texture of the image's material. Two steps
 * do the waiting: `showing` loads a whole hero, `changing` only swaps the face. Showing a hero
 * goes through `Clear`, which stops both, so a picture that comes late cannot land on the next
 * hero. The face is found by `currentId`, so a hero has to be shown before his face is changed.
 */
#include "widgets/figures/ui_character.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "core/config_service.h"
#include "platform/drawing/picture_store.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr platform::Color kInvisible{0, 0, 0, 0};

const platform::Part<UICharacter> uiCharacter;
const platform::Part<UICharacterFull> uiCharacterFull;
const platform::Part<UICharacterUp> uiCharacterUp;

}  // namespace

void UICharacter::OnCreated() {
  // Each picture needs a material of its own, since the face is kept in it; with a shared one, a
  // face would turn up on other heroes too.
  image->material = image->material ? image->material->Copy() : std::make_shared<platform::Material>();
  Clear();
}

void UICharacter::Clear() {
  showing.Stop();
  changing.Stop();
  currentId = 0;
  image->color = kInvisible;
  SetSub(nullptr);
}

void UICharacter::ShowCharacterAsync(i64 cardId, FacePattern face) {
  Clear();
  // Set after `Clear`, which puts it back to 0.
  currentId = cardId;
  showing = StartStep(InnerShowCharacterAsync(ImageHelper::GetCharacterFullPath(cardId, FacePattern::Base),
                                              ImageHelper::GetCharacterFullPath(cardId, face)));
}

void UICharacter::ShowCharacterForCardCollection(i64 cardId, std::string_view face) {
  Clear();
  currentId = cardId;
  showing =
      StartStep(InnerShowCharacterAsync(ImageHelper::GetCollectionCardImage(cardId, FacePattern::Base),
                                        ImageHelper::GetCollectionCardImage(cardId, String2Pattern(face))));
}

Step UICharacter::InnerShowCharacterAsync(std::string path, std::string subPath) {
  bLoad = false;
  // Both pictures are awaited before either is set, so that the figure is not seen first without
  // its face.
  const PicturePtr figure = co_await AssetBundleService::LoadAssetAsync<Picture>(path);
  const PicturePtr face = co_await AssetBundleService::LoadAssetAsync<Picture>(subPath);
  Set(figure ? figure : LoadedElsewhere(path));
  SetSub(face ? face : LoadedElsewhere(subPath));
  bLoad = true;
}

void UICharacter::ShowCharacter(i64 cardId, FacePattern face) {
  Clear();
  currentId = cardId;
  const std::string path = ImageHelper::GetCharacterFullPath(cardId, FacePattern::Base);
  const PicturePtr figure = AssetBundleService::LoadAsset<Picture>(path);
  Set(figure ? figure : LoadedElsewhere(path));
  // Reads `currentId`, which is set above. `Clear` has taken the old face away, so `Turn` has none
  // to keep and does not wait.
  ChangePattern(face);
  bLoad = true;
}

void UICharacter::Set(const PicturePtr& figure) {
  SpritePtr sprite = Sprite::Whole(figure);
  if (!sprite && ConfigService::Instance().General.IsDevelopment) sprite = noImage;
  // The image stays invisible, as `Clear` left it.
  if (!sprite) return;
  image->sprite = sprite;
  // Replaces the transparent colour from `Clear`, without which the sprite would not be seen.
  image->color = {};
  image->SetNativeSize();
}

void UICharacter::ChangePattern(FacePattern face) {
  const std::string path = ImageHelper::GetCharacterFullPath(currentId, face);
  const PicturePtr picture = AssetBundleService::LoadAsset<Picture>(path);
  // An older change that is still waiting would otherwise set its face after this one.
  changing.Stop();
  changing = StartStep(Turn(picture ? picture : LoadedElsewhere(path)));
}

// A figure is not drawn before its face can be, so it keeps the one it has until then.
Step UICharacter::Turn(PicturePtr face) {
  // The wait is only for one face following another. An empty `face` takes the old one away at
  // once.
  if (face && image->material->subTexture)
    co_await Until([&] { return platform::PictureStore::IsReady(*face); });
  SetSub(face);
}

void UICharacter::ChangePatternAsync(std::string_view face) {
  changing.Stop();
  changing = StartStep(InnerSetSubAsync(ImageHelper::GetCharacterFullPath(currentId, String2Pattern(face))));
}

void UICharacter::ChangePatternAsyncForCardCollection(std::string_view face) {
  changing.Stop();
  changing =
      StartStep(InnerSetSubAsync(ImageHelper::GetCollectionCardImage(currentId, String2Pattern(face))));
}

Step UICharacter::InnerSetSubAsync(std::string path) {
  const PicturePtr face = co_await AssetBundleService::LoadAssetAsync<Picture>(path);
  co_await Turn(face ? face : LoadedElsewhere(path));
}

PicturePtr UICharacter::LoadedElsewhere(const std::string& path) const {
  return isDebug ? AssetBundleService::LoadExternal(path) : nullptr;
}

// The place of the name in the list is the pattern: the third name gives 2, and an unknown one
// gives -1.
FacePattern UICharacter::String2Pattern(std::string_view name) {
  const auto found = std::ranges::find(FacePatternNames, name);
  return static_cast<FacePattern>(found == FacePatternNames.end() ? -1 : found - FacePatternNames.begin());
}

void UICharacterFull::PlayEffect(std::string_view key) {
  // The movie before is removed first, or the new one would be added beside it.
  StopEffect();
  rareLwfTemplate.Create(rareLwfObject)->ChangeAnimation(key);
}

void UICharacterUp::ShowCard(i64 cardId, i64 rarity, FacePattern face) {
  character->ShowCharacterAsync(cardId, face);
  // 3 and 4 shine as "normal" and 5 as "rare"; any other rarity turns off what an earlier card has
  // left on.
  if (rarity >= 3 && rarity <= 5) {
    PlayEffect(rarity == 5 ? "rare" : "normal");
  } else {
    StopEffect();
  }
}

void UICharacterUp::PlayEffect(std::string_view key) {
  // `ShowEffects` sets all three objects, so one key also turns off what belongs to the other.
  if (key == "rare") ShowEffects(true, false);
  if (key == "normal") ShowEffects(false, true);
}

void UICharacterUp::ShowEffects(bool hakketu, bool rare) {
  hakketuEffect1->SetActive(hakketu);
  hakketuEffect2->SetActive(hakketu);
  rareEffect->SetActive(rare);
}

}  // namespace Korvath
