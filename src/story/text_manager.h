#pragma once
#include "platform/objects/tween.h"
#include "platform/ui/text.h"
#include "story/stage.h"

namespace Korvath::Talk {

// Types what is said, letter by letter, with the speaker's name above it.
class TextManager : public Component {
 public:
  void ShowText(const Arguments& arguments, const std::string& text, Done done);
  // The whole line at once.
  void FinishStream() { typing.Skip(); }
  void Initialize();

  // The line up to that letter, all of its marks closed.
  static std::string Beginning(std::string_view line, int letters);
  static int CountLetters(std::string_view line);

 private:
  void SetName(const std::string& name);

  Ref<ui::Text> characterName = scene["characterName"];
  Ref<ui::Text> scriptText = scene["scriptText"];
  Ref<Object> nextIcon = scene["nextIcon"];
  platform::Tween typing;
};

}  // namespace Korvath::Talk
