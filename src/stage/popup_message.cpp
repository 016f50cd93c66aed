/*
 * Sets up a message window whose answer buttons are chosen by a bit sum. Show walks the table of
 * answers, finds each button by name, and shows or hides it. Pressing an answer only runs
 * buttonAction, so closing the window is up to the caller.
 */
#include "stage/popup_message.h"

#include "platform/objects/object_builder.h"
#include "platform/ui/button.h"
#include "stage/popup_background.h"

namespace Korvath {

namespace {

struct Answer {
  const char* name;  // of the button's object
  PopupMessage::Type type;
  const char* words;
};
// The names must match the children of buttonRoot, or the answer is skipped.
constexpr Answer kAnswers[] = {{"None", PopupMessage::None, ""},
                               {"Yes", PopupMessage::Yes, "はい"},
                               {"No", PopupMessage::No, "いいえ"},
                               {"Ok", PopupMessage::Ok, "決定"},
                               {"Cancel", PopupMessage::Cancel, "やめる"}};

const platform::Part<PopupMessage> part;

}  // namespace

void PopupMessage::Show(const std::string& message, int types, Callback<void(Type)> buttonAction,
                        Callback<void()> backAction, std::optional<platform::Vec2> windowSize) {
  text->text = message;
  for (const auto& [name, type, words] : kAnswers) {
    const Ref<Object> child = buttonRoot->Child(name);
    if (!child) continue;
    const Ref<ui::Button> button = child->Get<ui::Button>();
    // Show may be called again on the same window, and without this the earlier handlers would
    // fire as well.
    button->pressed.RemoveAll();
    // For a sum of 5, Yes (1) and Ok (4) are shown, No (2) and Cancel (8) hidden. None is 0, so
    // its button is hidden for every sum.
    child->SetActive((types & type) != 0);
    if (!child->IsActive()) continue;
    button->OnPress(this, [buttonAction, type = type] { buttonAction(type); });
    // The words go to a text object below the button if there is one, otherwise to the button
    // itself.
    if (const Ref<ui::Text> label = child->GetBelow<ui::Text>()) {
      label->text = words;
    } else {
      button->text = words;
    }
  }

  const Ref<PopupBackground> background = object.GetBelow<PopupBackground>();
  background->OnClick.RemoveAll();
  // Must be read before the next line moves backAction away.
  background->CloseOnClick = !backAction;
  background->OnClick.Add(std::move(backAction));
  if (windowSize) window->SetSize(*windowSize);
}

}  // namespace Korvath
