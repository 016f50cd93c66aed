/*
 * Types a line of story text into the window over time. ShowText starts a tween that counts up to
 * the number of letters CountLetters finds, and each step shows what Beginning cuts off at that
 * count. Marks in angle brackets take no typing time, as both functions read them through MarkAt.
 */
#include "story/text_manager.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"

namespace Korvath::Talk {

namespace {

namespace tween = platform::tween;

constexpr float kSecondsALetter = 0.03f;
constexpr int kLongName = 11;

const platform::Part<TextManager> manager;

std::size_t LetterBytes(std::string_view text) {
  // The text must hold at least one byte, as an empty one still gives 1. Bytes of the form
  // 10xxxxxx continue a UTF-8 letter, so a three-byte letter gives 3 and is never cut in two.
  std::size_t bytes = 1;
  while (bytes < text.size() && (static_cast<unsigned char>(text[bytes]) & 0xC0) == 0x80) ++bytes;
  return bytes;
}

// The mark that a text begins with; a "<" that nothing closes is a letter.
std::string_view MarkAt(std::string_view text) {
  if (!text.starts_with('<')) return {};
  const std::size_t end = text.find('>');
  return end == std::string_view::npos ? std::string_view() : text.substr(0, end + 1);
}

}  // namespace

int TextManager::CountLetters(std::string_view line) {
  int letters = 0;
  while (!line.empty()) {
    const std::string_view mark = MarkAt(line);
    if (mark.empty()) ++letters;
    line.remove_prefix(mark.empty() ? LetterBytes(line) : mark.size());
  }
  return letters;
}

std::string TextManager::Beginning(std::string_view line, int letters) {
  std::string shown;
  std::vector<std::string_view> open;
  while (!line.empty()) {
    const std::string_view mark = MarkAt(line);
    // Marks after the last letter still get through, as only a further letter breaks off. One
    // letter of "<b>Hi</b>" gives "<b>H", and the loop below adds "</b>".
    if (mark.empty() && letters-- == 0) break;
    if (mark.starts_with("</")) {
      if (!open.empty()) open.pop_back();
    } else if (!mark.empty()) {
      // The bare name is kept for the closing mark: "<color=red>" leaves "color".
      open.push_back(mark.substr(1, mark.find_first_of(" =>") - 1));
    }
    const std::size_t length = mark.empty() ? LetterBytes(line) : mark.size();
    shown += line.substr(0, length);
    line.remove_prefix(length);
  }
  while (!open.empty()) {
    shown += platform::Format("</{0}>", open.back());
    open.pop_back();
  }
  return shown;
}

void TextManager::ShowText(const Arguments& arguments, const std::string& text, Done done) {
  typing.Kill();
  nextIcon->SetActive(false);
  scriptText->text.clear();
  if (text.empty()) {
    SetName("");
    return done();
  }
  // Without a first argument the name of the previous speaker stays.
  if (!arguments[0].IsNothing()) SetName(arguments[0]["card_name"].ToString());
  const int letters = CountLetters(text);
  typing =
      tween::Value(this, 0, static_cast<float>(letters), static_cast<float>(letters) * kSecondsALetter,
                   [this, text](float shown) { scriptText->text = Beginning(text, static_cast<int>(shown)); })
          .Then(this, [this, text, done = std::move(done)] {
            scriptText->text = text;
            nextIcon->SetActive(true);
            done();
          });
}

void TextManager::SetName(const std::string& name) {
  characterName->text = name;
  // Marks don't count towards the length, so shrinking starts at twelve visible letters.
  characterName->style.bestFit = CountLetters(name) > kLongName;
  characterName->object.SetActive(!name.empty());
}

void TextManager::Initialize() {
  typing.Kill();
  scriptText->style.phrases = false;  // no word jumps to the next line while it is typed
  SetName("");
  scriptText->text.clear();
  nextIcon->SetActive(false);
}

}  // namespace Korvath::Talk
