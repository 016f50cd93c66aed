/*
 * Gives a story's strip its title and lets a press open that story, and turns a story's number
 * into a Chinese numeral.
 */
#include "story/story_icon.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<StoryIcon> icon;

}  // namespace

void StoryIcon::Initialize(const std::string& name, CollectionType type, std::string questId,
                           std::shared_ptr<ViewContext> next) {
  vText->SetInputText(name);
  button->OnPress(
      this, [story = std::make_shared<CollectionTalkViewContext>(type, std::move(questId), std::move(next))] {
        ViewService::Instance()->ChangeView(story);
      });
}

std::string GetStoryNumeral(const std::string& id) {
  constexpr const char* kNumerals[] = {"一", "二", "三",   "四",   "五",   "六",   "七",  "八",
                                       "九", "十", "十一", "十二", "十三", "十四", "十五"};
  const auto number = JsonObject(id).As<std::size_t>();
  // The table starts at one, so "3" takes entry 2, 三, while "0" and "16" give an empty text.
  return number >= 1 && number <= std::size(kNumerals) ? kNumerals[number - 1] : "";
}

}  // namespace Korvath
