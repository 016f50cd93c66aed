/*
 * Describes texts and images in JSON layouts and checks what the components then look like. A
 * layout is registered under the name of a component, and adding that component to an object
 * builds the parts and fills its members from it. Wrong values end in an exception that tells
 * where they stand, and a copied object must not share its material.
 */
#include "platform/drawing/look.h"

#include <gtest/gtest.h>

#include "platform/objects/frame.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"

namespace {

using platform::Color;
using platform::Layouts;
using platform::Object;
using platform::Ref;
using platform::Vec2;

// The members are filled by their initializers while the component is being added. Square brackets
// fetch a part by name; round ones read a value, with a default for a layout that lacks it.
struct LookTestCard : platform::Component {
  Ref<ui::Text> title = scene["title"];
  Ref<ui::Image> panel = scene["panel"];
  Ref<ui::Image> gauge = scene["gauge"];
  int level = scene("level", 0);
};

class LookTest : public testing::Test {
 protected:
  ~LookTest() override {
    object.Destroy();
    platform::Frame::Run();
  }
  Object& object = Object::Make("card");
};

TEST_F(LookTest, ALayoutDressesTextsAndImages) {
  // Has to be set before the component is added, because the members read it during construction.
  Layouts::Set("LookTestCard", R"({
    "title": {"text": "桜", "fontSize": 28, "align": "middleCenter", "bold": true, "bestFit": true, "color": "red",
              "with": {"Outline": {"effectColor": "#00ff0080", "distance": [2, -2]}, "Shadow": {}}},
    "panel": {"picture": "look/row", "color": "gold", "material": "grey"},
    "gauge": {"picture": "no such picture", "border": [1, 2, 3, 4], "fillFrom": "right", "fillAmount": 0.5}
  })");
  LookTestCard& card = object.Add<LookTestCard>();
  const ui::Text& title = *card.title;
  EXPECT_EQ(title.text, "桜");
  // The whole style is compared, so a field that the layout does not mention must have kept its
  // default.
  EXPECT_EQ(title.style,
            (platform::TextStyle{
                .size = 28, .align = platform::TextAlign::MiddleCenter, .bold = true, .bestFit = true}));
  EXPECT_EQ(title.color, Color(1, 0, 0, 1));
  const auto effects = title.object.AllBelow<ui::TextEffect>();
  // The lines below index the list, so the test stops here if the number is wrong.
  ASSERT_EQ(effects.size(), 2u);
  EXPECT_EQ(effects[0]->Settings(),
            (platform::TextEffect{platform::TextEffect::Kind::Outline, {0, 1, 0, 128 / 255.0f}, {2, -2}}));
  // An empty description still adds the effect, with its default settings.
  EXPECT_EQ(effects[1]->Settings(), platform::TextEffect{platform::TextEffect::Kind::Shadow});

  EXPECT_EQ(card.panel->sprite, platform::look::Get(platform::look::Part::Panel));
  EXPECT_EQ(card.panel->color, *platform::look::NamedColor("gold"));
  EXPECT_EQ(card.panel->material->look, platform::Material::Look::Grey);
  // An unknown picture is no error: the image shows the texture for missing ones, but with the
  // border from its own layout.
  EXPECT_EQ(card.gauge->sprite->Texture(), platform::look::Get(platform::look::Part::Missing)->Texture());
  EXPECT_EQ(card.gauge->sprite->Edges(), (platform::Border{1, 2, 3, 4}));
  EXPECT_EQ(card.gauge->fillFrom, platform::FillFrom::Right);
}

TEST_F(LookTest, AWrongValueIsRefusedWithItsPlace) {
  // The place begins with the names of the objects: both are called "card", hence the repetition.
  const std::pair<const char*, std::string> cases[] = {
      {R"({"title": {"align": "middle"}})", "card.card.title.align: \"middle\" is none of upperL"},
      {R"({"level": 1e300})", "card.card.level: expected a smaller number"}};
  for (const auto& [layout, fault] : cases) {
    Layouts::Set("LookTestCard", layout);
    Object& card = Object::Make("card", &object);
    try {
      card.Add<LookTestCard>();
      FAIL();
    } catch (const std::runtime_error& error) {
      // Only the beginning is compared, so the list of allowed values that follows may change.
      EXPECT_EQ(std::string(error.what()).substr(0, fault.size()), fault);
    }
  }
}

TEST_F(LookTest, ACopyLooksTheSameAndHasItsOwnMaterial) {
  ui::Image& image = object.Add<ui::Image>();
  image.color = {1, 0, 0, 0.5f};
  image.material = platform::Material::Named("grey");
  Object& copy = object.Copy(nullptr);
  const Ref<ui::Image> twin = copy.Get<ui::Image>();
  EXPECT_EQ(twin->color, image.color);
  EXPECT_EQ(twin->material->look, platform::Material::Look::Grey);
  // The same look in a different object, so a change to one material leaves the other image as it
  // is.
  EXPECT_NE(twin->material, image.material);
  // The destructor of the fixture destroys just the original, so the copy has to go here.
  copy.Destroy();
}

}  // namespace
