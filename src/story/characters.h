#pragma once
#include "story/stage.h"
#include "story/text_manager.h"

namespace Korvath::Talk {

class TalkCharacter : public Component {
 public:
  Ref<UICharacter> picture = scene.Neighbour();
  Ref<StagePiece> piece = scene.Neighbour();
};

// The heroes on the stage. What one of them does and what is said meanwhile are done together: `done` runs
// when both have ended.
class CharacterManager : public Component {
 public:
  Ref<TextManager> textManager;

  void ShowText(const Arguments& arguments, const std::string& text, Done done);
  void ChangeExpression(const Arguments& arguments);
  void EnterCharacter(const Arguments& arguments, const std::string& text, Done done);
  void ExitCharacter(const Arguments& arguments, const std::string& text, Done done);
  // Ends at once what can be; then `done` runs in place of the present one.
  void FinishAnimation(Done done);
  bool IsBusy() const { return owed > 0; }
  void Clear();

  Pieces All() const;
  Pieces Find(const std::string& id) const;

  // 0 for a line that is about nobody.
  static i64 GetCardId(const Arguments& arguments) { return arguments[0]["card_id"].As<i64>(); }

 private:
  void DarkenCharacter(const std::string& speaker, bool isAboutToEnter);
  void Put(const Ref<TalkCharacter>& hero, const Arguments& arguments);
  void Leave(const Ref<TalkCharacter>& hero, const Arguments& arguments);
  platform::Vec3 Outside(const TalkCharacter& hero, char direction, platform::Vec3 place) const;
  void InvokeCallback();

  Template<TalkCharacter> character = scene["character"];
  platform::Vec2 largeSize = scene("largeSize", platform::Vec2{2408, 2170});
  std::map<std::string, Ref<TalkCharacter>> characters;  // by card id
  platform::Tween playing;
  Done finished;
  int owed = 0;
};

}  // namespace Korvath::Talk
