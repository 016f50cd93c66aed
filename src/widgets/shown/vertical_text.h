#pragma once
#include "platform/base.h"
#include "platform/ui/text.h"

namespace Korvath {

// Writes from top to bottom, in columns from right to left. Sizes and distances are layout units.
class VerticalText : public Component {
 public:
  void SetInputText(const std::string& input);
  void SetGrayScale(bool gray);
  void DestroyTextObject();

  void OnCreated() override {
    if (!text.empty()) SetInputText(text);
  }

 private:
  ui::Text& MakeCharacter(std::size_t index, std::string_view character);

  std::string text = scene("text", "");  // until it is given another
  int nFontSize = scene("nFontSize", 20);
  platform::Color colorFont = scene("colorFont", platform::Color{});
  std::string textFont = scene["textFont"];
  int nIntervalVertical = scene("nIntervalVertical", 0);      // between the characters of a column
  int nIntervalHorizontal = scene("nIntervalHorizontal", 1);  // from column to column, in font sizes

  bool bUseOutline = scene("bUseOutline", false);
  platform::Color colorOutline = scene("colorOutline", platform::Color{});
  platform::Vec2 outlineDistance = scene("outlineDistance", platform::Vec2{1, -1});
  bool bUseShadow = scene("bUseShadow", false);
  platform::Color colorShadow = scene("colorShadow", platform::Color{});
  platform::Vec2 shadowDistance = scene("shadowDistance", platform::Vec2{1, -1});
  bool isAddOutLineScript = scene("isAddOutLineScript", false);  // a double black outline where there is none

  bool isDownArrange = scene("isDownArrange", false);  // columns grow upwards, from the last character

  std::vector<Ref<ui::Text>> m_textList;  // without line breaks
};

}  // namespace Korvath
