/*
 * Sets up texts from values in the layout: wording by language id, colour by index, and outlines.
 * The components do this when they start, and their update or Init methods can also be called
 * directly.
 */
#include "widgets/shown/text_widgets.h"

#include "platform/objects/object_builder.h"
#include "services/language_service.h"

namespace Korvath {

namespace {

const platform::Part<TextSetter> textSetter;
const platform::Part<TextSettingEx> textSetting;
const platform::Part<MultiOutLine> multiOutLine;
const platform::Part<AddOutLine> addOutLine;

}  // namespace

void TextSetter::OnStarted() {
  // Fetches the text again whenever the language changes.
  LanguageService::Instance()->Changed.Add(this, [this] { UpdateText(); });
  UpdateText();
}

void TextSetter::SetTextId(std::string id) {
  textId = std::move(id);
  UpdateText();
}

void TextSetter::UpdateText() {
  Get<ui::Text>()->text = LanguageService::Instance()->Text(textId);
}

TextSettingEx::TextSettingEx() {
  if (!ColorParams.empty()) return;
  // Used only when the layout lists no colours. The order must match the Colors enum, whose values
  // index this list.
  ColorParams = {"#ffffff", "#000000", "#ee0000", "#8c8cff", "#cdb948",
                 "#a7a7a7", "#fff949", "#a600cf", "#6b028e"};
}

void TextSettingEx::OnStarted() {
  if (isAutoChange) Init();
}

void TextSettingEx::Init() {
  const Ref<ui::Text> text = Get<ui::Text>();
  // A negative setColor becomes a huge index and fails the range check below.
  const std::size_t index = setColor;
  if (!text || index >= ColorParams.size()) return;
  if (const auto color = platform::ParseColor(ColorParams[index])) text->color = *color;
}

void AddOutLine::OnStarted() {
  // VerticalText calls Init right after adding this component; the flag keeps the start from
  // adding a second pair of outlines.
  if (!isSet) Init();
}

void AddOutLine::Init() {
  for (const float distance : {1.1f, 0.9f}) object.Add<ui::Outline>().distance = {distance, -distance};
  isSet = true;
}

}  // namespace Korvath
