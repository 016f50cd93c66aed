/*
 * Checks small widgets that are set up by a layout and then driven by a key, a number or plain
 * time: icons, digits, animators, fading groups and lights. Make registers the layout under the
 * widget's class name and then adds the widget, so the layout is in place when the component is
 * built. A test that calls Object::Make directly sets no layout of its own and gets the one that
 * ships with the program. Results are read from sprites, positions, animator states, alphas or the
 * pixels of a picture.
 */
#include <gmock/gmock.h>

#include "platform/text.h"
#include "platform/ui/canvas.h"
#include "support/client.h"
#include "widgets/figures/animator_objects.h"
#include "widgets/figures/change_alternately_anime.h"
#include "widgets/figures/ui_particle_system.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {
namespace {

using testing::ElementsAre;
using testing::Gt;

class KeyedWidgetsTest : public Client {
 protected:
  ~KeyedWidgetsTest() override {
    root.Destroy();
    platform::Layouts::Forget();
    // The animator's source is static, so it is taken away along with the layouts.
    platform::Animator::SetSource(nullptr);
  }
  template <class T>
  T& Make(const std::string& layout) {
    platform::Layouts::Set(platform::ClassOf<T>().name, layout);
    return Object::Make("widget", &root).Add<T>();
  }
  Object& root = Object::Make("root");
};

constexpr const char* kIcons =
    R"({"list": [{"key": "1", "sprite": "ring"}, {"key": "fire", "sprite": "spark"}]})";

TEST_F(KeyedWidgetsTest, AnUnknownKeyKeepsThePictureOrHidesATribe) {
  AttributeIcon& attribute = Make<AttributeIcon>(kIcons);
  attribute.ChangeTexture("fire");
  // Keys are case-sensitive: "Fire" is unknown, and the picture of "fire" stays.
  attribute.ChangeTexture("Fire");
  EXPECT_EQ(attribute.Image()->sprite, attribute.GetTexture("fire"));
  // A number is looked up as its decimal text, here the key "1".
  attribute.ChangeTexture(1);
  EXPECT_EQ(attribute.Image()->sprite, attribute.GetTexture("1"));

  RaceIcon& race = Make<RaceIcon>(kIcons);
  race.ChangeTexture("9");
  EXPECT_FALSE(race.object.IsActive());
  // A known key must also bring back an icon that an unknown one has hidden.
  race.ChangeTexture("1");
  EXPECT_TRUE(race.object.IsActive());
}

TEST_F(KeyedWidgetsTest, ShippedIconsHaveAPictureForEveryKey) {
  const auto expectAll = [&](const SwitchableImage& icon, const std::vector<std::string>& keys) {
    for (const std::string& key : keys) EXPECT_TRUE(icon.GetTexture(key)) << key;
    // With every key found, equal sizes mean that the shipped list has no entry beyond those named
    // here.
    EXPECT_EQ(icon.GetListSize(), keys.size());
  };
  expectAll(Object::Make("element", &root).Add<AttributeIcon>(),
            {"fire", "water", "wind", "thunder", "earth", "holy", "dark"});
  expectAll(Object::Make("tribe", &root).Add<RaceIcon>(), {"1", "2", "3"});
  std::vector<std::string> categories;
  // Two digits with a leading zero, from category01 to category11.
  for (int i = 1; i <= 11; ++i) categories.push_back(platform::Format("category{0:00}", i));
  expectAll(Object::Make("goods", &root).Add<CategoryIcon>(), categories);
}

TEST_F(KeyedWidgetsTest, WritesNumbersFromTheRight) {
  NumberIconManager& number =
      Make<NumberIconManager>(R"({"digit": {"list": [{"key": "0", "sprite": "ring"}]}})");
  const auto places = [&] {
    std::vector<float> found;
    for (const Ref<Object>& digit : number.object.Child("baseGrid")->Children()) {
      found.push_back(digit->LocalPosition().x);
    }
    return found;
  };
  number.Setup(305);
  // The units come first, at 18, and each higher digit stands 18 further left. 3 and 5 have no
  // sprite in this layout but still take their places.
  EXPECT_THAT(places(), ElementsAre(18, 0, -18));
  number.Setup(0);
  // Zero is written as one digit, and the two places left over from 305 are gone.
  EXPECT_THAT(places(), ElementsAre(18));
}

TEST_F(KeyedWidgetsTest, AnimationsAreTriggeredOnce) {
  platform::Animator::SetSource([](std::string_view) -> std::string {
    // Pressed and Kan last 9 seconds, far longer than the 0.2 waited before a state is read, so
    // only a trigger can end them here.
    return R"({"states": {"Idle": {}, "Pressed": {"length": 9}, "Kan": {"length": 9}},
               "transitions": [{"to": "Pressed", "if": {"Pressed": true}}, {"to": "Kan", "if": {"PlayKan": true}},
                               {"from": "Pressed", "to": "Idle", "if": {"Normal": true}},
                               {"from": "Kan", "to": "Idle", "if": {"Stop": true}}]})";
  });
  const auto state = [&](Component& widget) {
    Wait(0.2);
    return widget.Get<platform::Animator>()->State();
  };
  MenuAnimatorObject& menu = Make<MenuAnimatorObject>("{}");
  menu.Get<platform::Animator>()->SetController("any");
  menu.ChangeState(MenuAnimatorObject::StatePressed);
  EXPECT_EQ(state(menu), "Base Layer.Pressed");
  // Neither an unknown state nor the same state again may move it away from Pressed.
  menu.ChangeState(7);
  menu.ChangeState(MenuAnimatorObject::StatePressed);
  EXPECT_EQ(state(menu), "Base Layer.Pressed");
  menu.ChangeState(MenuAnimatorObject::StateNormal);
  EXPECT_EQ(state(menu), "Base Layer.Idle");

  BadgeAnimatorObject& badge = Make<BadgeAnimatorObject>("{}");
  badge.Get<platform::Animator>()->SetController("any");
  badge.Setup(BadgeAnimatorObject::TypeRankGreatClear);
  badge.PlayAnimation();
  EXPECT_EQ(state(badge), "Base Layer.Kan");
  badge.StopAnimation();
  EXPECT_EQ(state(badge), "Base Layer.Idle");
}

TEST_F(KeyedWidgetsTest, GroupsOfPicturesFadeIntoEachOther) {
  ChangeAlternatelyAnime& anime = Make<ChangeAlternatelyAnime>(
      R"({"changeMin": 1, "+first": {"color": "#ff0000"}, "+second": {"color": "#00ff00"}})");
  const auto alphas = [&] {
    std::vector<float> found;
    for (const Ref<Object>& group : anime.object.Children()) {
      const Ref<ui::CanvasGroup> fading = group->Get<ui::CanvasGroup>();
      // A group without a CanvasGroup cannot fade and is counted as fully visible.
      found.push_back(fading ? fading->alpha : 1);
    }
    return found;
  };
  // The checks fall at 0, 2.1, 3.1 and 5.1 seconds: only the first group, the first half gone,
  // only the second, and back to the first.
  EXPECT_THAT(alphas(), ElementsAre(1, 0));
  Wait(2.1);  // the first one has faded half
  EXPECT_LT(alphas()[0], 0.6f);
  Wait(1);
  EXPECT_THAT(alphas(), ElementsAre(0, Gt(0.9f)));
  Wait(2);
  EXPECT_THAT(alphas(), ElementsAre(Gt(0.9f), 0));
}

TEST_F(KeyedWidgetsTest, LightsRiseAndFade) {
  root.Add<ui::Canvas>();
  // Start and end colour are both red, so a light stays red while it fades and can be counted by
  // that channel.
  UIParticleSystem& lights = Make<UIParticleSystem>(
      R"({"emissionRate": 5, "startLifetime": [1, 1], "startColors": ["#ff0000"], "endColor": "#ff0000"})");
  const auto lit = [this] {
    const platform::PicturePtr seen = TakePicture("lights");
    int count = 0;
    for (int y = 0; y < seen->Height(); ++y) {
      // Adds one for each pixel whose red is above a half; dimmer lights are left out.
      for (int x = 0; x < seen->Width(); ++x) count += seen->At(x, y).r > 0.5f;
    }
    return count;
  };
  EXPECT_EQ(lit(), 0);
  Wait(1.8);
  EXPECT_GT(lit(), 20);
  lights.SetEnabled(false);
  // Disabling takes away the lights already in the air, not just the new ones.
  EXPECT_EQ(lit(), 0);
}

}  // namespace
}  // namespace Korvath
