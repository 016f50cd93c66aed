#include "stage/popup_message.h"

#include "platform/object_builder.h"
#include "platform/ui/button.h"
#include "stage/popup_background.h"

namespace Korvath {

namespace {

constexpr std::pair<const char*, PopupMessage::Type> kTypes[] = {{"None", PopupMessage::None},
                                                                 {"Yes", PopupMessage::Yes},
                                                                 {"No", PopupMessage::No},
                                                                 {"Ok", PopupMessage::Ok},
                                                                 {"Cancel", PopupMessage::Cancel}};

const platform::Part<PopupMessage> part;

}  // namespace

void PopupMessage::Show(const std::string& message, int types, Callback<void(Type)> buttonAction,
                        Callback<void()> backAction, std::optional<platform::Vec2> windowSize) {
  text->text = message;
  for (const auto& [name, type] : kTypes) {
    const Ref<Object> child = buttonRoot->Child(name);
    if (!child) continue;
    const Ref<ui::Button> button = child->Get<ui::Button>();
    button->pressed.RemoveAll();
    child->SetActive((types & type) != 0);
    if (!child->IsActive()) continue;
    button->OnPress(this, [buttonAction, type = type] { buttonAction(type); });
    if (const Ref<ui::Text> label = child->GetBelow<ui::Text>()) {
      label->text = name;
    } else {
      button->text = name;
    }
  }

  const Ref<PopupBackground> background = object.GetBelow<PopupBackground>();
  background->OnClick.RemoveAll();
  background->CloseOnClick = !backAction;
  background->OnClick.Add(std::move(backAction));
  if (windowSize) window->SetSize(*windowSize);
}

}  // namespace Korvath
