#pragma once
#include "assets/face_pattern.h"
#include "core/model.h"
#include "platform/ui/image.h"
#include "widgets/figures/keyed_lwf.h"

namespace Korvath {

// A hero's picture: the figure, and one of its faces laid over it.
class UICharacter : public Component {
 public:
  // Starts loading; `CheckLoad` tells when it is there. The last hero asked for is the one that is shown.
  void ShowCharacter(i64 cardId) { ShowCharacterAsync(cardId, FacePattern::Normal); }
  void ShowCharacterAsync(i64 cardId, FacePattern face);
  void ShowCharacterAsync(i64 cardId, std::string_view face) {
    ShowCharacterAsync(cardId, String2Pattern(face));
  }
  void ShowCharacterForCardCollection(i64 cardId, std::string_view face);
  // At once, from bundles that are loaded.
  void ShowCharacter(i64 cardId, FacePattern face);
  void ShowCharacterSync(i64 cardId, std::string_view face) { ShowCharacter(cardId, String2Pattern(face)); }

  void ChangePattern(FacePattern face);
  void ChangePattern(std::string_view face) { ChangePattern(String2Pattern(face)); }
  void ChangePatternAsync(std::string_view face);
  void ChangePatternAsyncForCardCollection(std::string_view face);

  void Clear();
  // True from then on, also where the hero has no picture.
  bool CheckLoad() const { return bLoad; }
  const Ref<ui::Image>& GetImage() const { return image; }

  platform::Color Tint() const { return image->material->tint; }
  void SetTint(platform::Color tint) { image->material->tint = tint; }
  platform::Color Additive() const { return image->material->additive; }
  void SetAdditive(platform::Color additive) { image->material->additive = additive; }

  // A face that does not exist for an unknown name.
  static FacePattern String2Pattern(std::string_view name);

  void OnCreated() override;

 private:
  Step InnerShowCharacterAsync(std::string path, std::string subPath);
  Step InnerSetSubAsync(std::string path);
  Step Turn(platform::PicturePtr face);
  void Set(const platform::PicturePtr& figure);
  void SetSub(const platform::PicturePtr& face) { image->material->subTexture = face; }
  platform::PicturePtr LoadedElsewhere(const std::string& path) const;

  bool isDebug =
      scene("isDebug", false);  // pictures that are in no bundle may have been loaded by their path
  platform::SpritePtr noImage = scene("noImage", platform::SpritePtr());  // in development builds
  Ref<ui::Image> image = scene.Neighbour();
  i64 currentId = 0;
  bool bLoad = false;
  StepHandle showing, changing;
};

// The large picture of the collection, with a movie that shows how rare the hero is.
class UICharacterFull : public Component {
 public:
  void ShowCharacterForCardCollection(i64 cardId, std::string_view face = "normal") {
    character->ShowCharacterForCardCollection(cardId, face);
  }
  void ChangePatternAsyncForCardCollection(std::string_view face) {
    character->ChangePatternAsyncForCardCollection(face);
  }
  void PlayEffect(std::string_view key);
  void StopEffect() { rareLwfObject->DestroyChildren(); }

 private:
  Ref<UICharacter> character = scene["character"];
  Ref<Object> rareLwfObject = scene["rareLwfObject"];
  Template<RareLwf> rareLwfTemplate = scene["rareLwfTemplate"];
};

// The bust, with what shines around it.
class UICharacterUp : public Component {
 public:
  void ShowCharacter(i64 cardId) { character->ShowCharacter(cardId); }
  void ChangePattern(FacePattern face) { character->ChangePattern(face); }
  // The hero with what shows how rare he is.
  void ShowCard(i64 cardId, i64 rarity, FacePattern face = FacePattern::Normal);
  bool CheckLoad() const { return character->CheckLoad(); }
  // "rare" or "normal"; any other key changes nothing.
  void PlayEffect(std::string_view key);
  void StopEffect() { ShowEffects(false, false); }

 private:
  void ShowEffects(bool hakketu, bool rare);

  Ref<UICharacter> character = scene["character"];
  Ref<Object> hakketuEffect1 = scene["hakketuEffect1"];
  Ref<Object> hakketuEffect2 = scene["hakketuEffect2"];
  Ref<Object> rareEffect = scene["rareEffect"];
};

}  // namespace Korvath
