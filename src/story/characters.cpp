/*
 * Moves the heroes of a talk on and off the stage and keeps them in step with the spoken text. A
 * command such as EnterCharacter starts the text and a movement together. Each of them adds one to
 * owed and gives it back through InvokeCallback, and the last to end calls finished, the command's
 * completion. The characters map holds who is present by card id; a hero on the way out has
 * already left it. FinishAnimation cuts the running text and movement short.
 */
#include "story/characters.h"

#include "contexts/story.h"
#include "platform/objects/object_builder.h"

namespace Korvath::Talk {

namespace {

namespace tween = platform::tween;
namespace ease = platform::ease;
using platform::Vec3;

constexpr platform::Color kListens{0.6f, 0.6f, 0.6f, 1};
// kLargeHeight is kHeight with kLargeOffset added: -300 - 165 = -465. Change them together, or
// large heroes stand at one height and come and go by another.
constexpr float kColumn = 240, kHeight = -300, kLargeHeight = -465;
constexpr float kOuterSide = 1000, kOuterTop = 770, kOuterBottom = -1230, kLargeOffset = -165;
constexpr float kFastExit = 0.5f;

const platform::Part<TalkCharacter> hero;
const platform::Part<CharacterManager> manager;

// Those whose pictures are larger than the others'.
bool IsLarge(const Arguments& arguments) {
  constexpr i64 kLarge[] = {29000002, 30400000, 30500000, 30600000, 50200000};
  return std::ranges::find(kLarge, CharacterManager::GetCardId(arguments)) != std::end(kLarge);
}

// The side on which a hero comes or goes; nothing for one who fades.
char Direction(const Arguments& arguments) {
  // The first letters of the four names differ, so one character is enough. '\0' counts as false,
  // which lets callers test for a side and read it in one condition.
  const std::string name = arguments[1].ToString();
  return name == "left" || name == "right" || name == "top" || name == "bottom" ? name[0] : '\0';
}

FacePattern Expression(const Arguments& arguments) {
  const FacePattern face = UICharacter::String2Pattern(arguments[2].ToString());
  // A negative value stands for a name that gives no pattern, and the hero then looks normal.
  return static_cast<int>(face) < 0 ? FacePattern::Normal : face;
}

}  // namespace

void CharacterManager::ShowText(const Arguments& arguments, const std::string& text, Done done) {
  // Counted before the text starts, so that a text which ends at once still finds its share.
  ++owed;
  finished = std::move(done);
  textManager->ShowText(arguments, text, {this, [this] { InvokeCallback(); }});
  if (!text.empty() && arguments[0].IsDictionary()) {
    // A position in arguments[3] tells that the speaker is about to enter. EnterCharacter calls
    // this before it adds the hero to the map, so a lookup alone would miss a newcomer.
    DarkenCharacter(arguments[0]["card_id"].ToString(), !arguments[3].IsNothing());
  }
}

void CharacterManager::DarkenCharacter(const std::string& speaker, bool isAboutToEnter) {
  // A speaker who is not on the stage dims nobody: all the heroes get the default colour.
  const bool isHeard = isAboutToEnter || characters.contains(speaker);
  for (const auto& [id, hero] : characters) {
    hero->piece->ChangeSubColor(isHeard && id != speaker ? kListens : platform::Color(), 0);
  }
}

void CharacterManager::ChangeExpression(const Arguments& arguments) {
  const auto hero = characters.find(arguments[0]["card_id"].ToString());
  if (hero != characters.end()) hero->second->picture->ChangePattern(Expression(arguments));
}

void CharacterManager::EnterCharacter(const Arguments& arguments, const std::string& text, Done done) {
  // The movement's share, taken before ShowText adds its own. From 0, owed goes to 2; the end of
  // the text makes it 1 and the end of the movement 0, and only then is done called. Without this
  // line, a text that ends at once would complete the command too early.
  ++owed;
  ShowText(arguments, text, std::move(done));
  // For a new id this makes an empty entry, which is filled below.
  Ref<TalkCharacter>& hero = characters[arguments[0]["card_id"].ToString()];
  if (hero) {
    Put(hero, arguments);
    // A hero already present changes place and face without a movement, so that share is given
    // back at once.
    return InvokeCallback();
  }
  hero = character.Create(&object);
  // Put comes first because it sets the final place. The animation reads that place, moves the
  // hero outside and leads back to it.
  Put(hero, arguments);
  const float seconds = Seconds(arguments);
  const Done entered = {this, [this] { InvokeCallback(); }};
  if (const char direction = Direction(arguments)) {
    const Vec3 place = hero->object.LocalPosition(), from = Outside(*hero, direction, place);
    hero->object.SetLocalPosition(from);
    playing = tween::LocalPosition(hero->object, place, seconds).Ease(ease::SineOut).Then(entered);
  } else {
    hero->object.GetOrAdd<ui::CanvasGroup>()->alpha = 0;
    playing = tween::Alpha(hero->object, 1, seconds).Ease(ease::SineOut).Then(entered);
  }
}

// The place is a column, and from "1" to "5" how far in front: "l2".
void CharacterManager::Put(const Ref<TalkCharacter>& hero, const Arguments& arguments) {
  hero->picture->ShowCharacter(GetCardId(arguments), Expression(arguments));
  const std::string position = arguments[3].ToString();
  const char column = position.empty() ? '\0' : position.front();
  // "l2" gives x = -240 and "r2" gives 240; another letter or an empty position gives the middle.
  hero->object.SetLocalPosition({column == 'l' ? -kColumn : column == 'r' ? kColumn : 0, kHeight, 0});
  if (IsLarge(arguments)) {
    hero->object.SetSize(largeSize);
    hero->object.SetLocalPosition({hero->object.LocalPosition().x, kLargeHeight, 0});
  }
  // Turns the last character into a depth from 0: "l2" gives 1. A position without such a digit,
  // like "r", gives 0.
  const int depth =
      position.empty() || position.back() < '1' || position.back() > '5' ? 0 : position.back() - '1';
  // Limited to the children there are: a hero alone on the stage gets slot 0 whatever the digit
  // says.
  const int slot = std::min(depth, static_cast<int>(object.ChildCount()) - 1);
  if (slot == 2) {
    hero->object.MoveLast();
  } else {
    hero->object.SetSiblingIndex(static_cast<std::size_t>(slot));
  }
}

// Where a hero stands who cannot be seen yet, or any more.
Vec3 CharacterManager::Outside(const TalkCharacter& hero, char direction, Vec3 place) const {
  // Put writes exactly this constant for a large hero, so the height tells the sizes apart. Only
  // large heroes add half their size to the distance: one 600 wide leaves to the left at -1000 -
  // 300 = -1300, the others at -1000.
  const bool isLarge = place.y == kLargeHeight;
  const platform::Vec2 size = isLarge ? hero.object.Size() : platform::Vec2{};
  const float down = isLarge ? kLargeOffset : 0;
  switch (direction) {
    case 'l':
      return {-kOuterSide - size.x / 2, place.y, 0};
    case 'r':
      return {kOuterSide + size.x / 2, place.y, 0};
    case 't':
      return {place.x, kOuterTop + down + size.y / 2, 0};
    // Stands for 'b', as callers come here only with a side that Direction has given.
    default:
      return {place.x, kOuterBottom + down - size.y / 2, 0};
  }
}

void CharacterManager::ExitCharacter(const Arguments& arguments, const std::string& text, Done done) {
  // The share of the whole exit, however many heroes leave; the single timer at the end gives it
  // back.
  ++owed;
  ShowText(arguments, text, std::move(done));
  const bool isFast = TalkViewContext::state.playMode == TalkState::PlayMode::Fast;
  const bool isAll = arguments[0].ToString() == "all";
  const std::string id = arguments[0]["card_id"].ToString();
  // Stays 0 when nobody matches. The timer is started all the same, so the command still
  // completes.
  float seconds = 0;
  for (auto at = characters.begin(); at != characters.end();) {
    if (!isAll && at->first != id) {
      ++at;
      continue;
    }
    if (isFast) {
      at->second->object.Destroy();
    } else {
      seconds = Seconds(arguments);
      Leave(at->second, arguments);
    }
    at = characters.erase(at);  // the same hero may come back before this picture is gone
  }
  platform::After(this, isFast ? kFastExit : seconds, [this] { InvokeCallback(); });
}

void CharacterManager::Leave(const Ref<TalkCharacter>& hero, const Arguments& arguments) {
  const float seconds = Seconds(arguments);
  // Holds its own reference to the hero, because the caller erases the map entry right after this
  // and the picture must last until the movement ends.
  const Done left = {this, [hero] { hero->object.Destroy(); }};
  if (const char direction = Direction(arguments)) {
    const Vec3 to = Outside(*hero, direction, hero->object.LocalPosition());
    playing = tween::LocalPosition(hero->object, to, seconds).Ease(ease::CubicIn).Then(left);
  } else {
    playing = tween::Alpha(hero->object, 0, seconds).Ease(ease::CubicIn).Then(left);
  }
}

void CharacterManager::FinishAnimation(Done done) {
  // With nothing running, done is dropped uncalled. Otherwise it takes the place of the completion
  // stored before, which is then not called.
  if (!IsBusy()) return;
  finished = std::move(done);
  platform::Tween moving = std::exchange(playing, {});  // the next line may start another
  textManager->FinishStream();
  moving.Skip();
}

void CharacterManager::InvokeCallback() {
  // Guards against a callback that arrives when nothing is owed any more.
  if (owed > 0) --owed;
  // The slot is emptied before the call, since the completion may itself start the next command
  // and store a new one there.
  if (owed == 0) std::exchange(finished, {})();
}

void CharacterManager::Clear() {
  // Takes the children and not just the entries of the map, so that pictures still on their way
  // out go too.
  object.DestroyChildren();
  characters.clear();
}

Pieces CharacterManager::All() const {
  Pieces all;
  // Heroes who are leaving are not included, as ExitCharacter has already erased them.
  for (const auto& [id, hero] : characters) all.push_back(hero->piece);
  return all;
}

Pieces CharacterManager::Find(const std::string& id) const {
  const auto found = characters.find(id);
  // Someone who is not present gives an empty list, so callers can treat one hero like many.
  return found == characters.end() ? Pieces() : Pieces{found->second->piece};
}

}  // namespace Korvath::Talk
