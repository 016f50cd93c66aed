#pragma once
#include "platform/base.h"
#include "platform/objects/tween.h"
#include "platform/ui/text.h"

namespace Korvath {

// Gives its text what the player's language has for an id.
// Waits for a layout that names it.
class TextSetter : public Component {
 public:
  const std::string& TextId() const { return textId; }
  void SetTextId(std::string id);
  void UpdateText();

  void OnStarted() override;

 private:
  std::string textId = scene["textId"];
};

// Gives its text one of the game's colours.
class TextSettingEx : public Component {
 public:
  enum Colors : int {
    BASIC_WHITE = 0,
    BASIC_BLACK = 1,
    DOWN_VALUE = 2,
    UP_VALUE = 3,
    PARAM_LABEL = 4,
    BASIC_GRAY = 5,
    WARNING_YELLOW = 6,
    MAGIC_LIGHT_PURPLE = 7,
    MAGIC_DARK_PURPLE = 8,
  };

  bool isAutoChange = scene("isAutoChange", false);
  Colors setColor = scene("setColor", BASIC_WHITE);
  std::vector<std::string> ColorParams = scene["ColorParams"];

  TextSettingEx();
  void OnStarted() override;
  void Init();
};

// An outline in eight directions.
class MultiOutLine : public ui::Outline8 {};

// Waits for a layout that names it.
struct TweenMultiOutLineCA {
  static platform::TweenOf<platform::Color> Add(const Object& object, float duration, platform::Color color) {
    return platform::tween::Color(*object.Get<MultiOutLine>(), color, duration);
  }
};

// A double black outline.
class AddOutLine : public Component {
 public:
  Ref<ui::Text> txt = scene.Neighbour();

  void OnStarted() override;
  void Init();

 private:
  bool isSet = false;
};

}  // namespace Korvath
