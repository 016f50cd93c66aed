#include "platform/drawing/look.h"
#include "platform/objects/layout.h"
#include "support/client.h"
#include "widgets/shown/image_widgets.h"
#include "widgets/shown/text_widgets.h"

namespace Korvath {
namespace {

class SmallWidgetsTest : public Client {
 protected:
  template <class T>
  T& Make(const std::string& layout = "{}") {
    platform::Layouts::Set(platform::ClassOf<T>().name, layout);
    return Object::Make("widget", &ViewService::Instance()->object).Add<T>();
  }
};

TEST_F(SmallWidgetsTest, TextsTakeTheGamesColoursAndOutlines) {
  const ui::Text& down =
      Make<TextSettingEx>(R"({"isAutoChange": true, "setColor": 2})").object.Add<ui::Text>();
  TextSettingEx& label = Make<TextSettingEx>(R"({"setColor": 4})");
  const ui::Text& labelText = label.object.Add<ui::Text>();
  const platform::Color before = labelText.color;
  NextFrame();
  EXPECT_EQ(down.color, (platform::Color{238 / 255.0f, 0, 0, 1}));
  EXPECT_EQ(labelText.color, before);
  label.Init();
  EXPECT_EQ(labelText.color, (platform::Color{205 / 255.0f, 185 / 255.0f, 72 / 255.0f, 1}));

  AddOutLine& black = Make<AddOutLine>();
  black.Init();
  NextFrame();
  EXPECT_EQ(black.object.AllBelow<ui::Outline>().size(), 2u);

  MultiOutLine& glow = Make<MultiOutLine>();
  TweenMultiOutLineCA::Add(glow.object, 0.5f, {1, 0.5f, 0, 0});
  Wait(0.6);
  EXPECT_EQ(glow.color, (platform::Color{1, 0.5f, 0, 0}));
}

TEST_F(SmallWidgetsTest, ImagesFollowThePointerAndTheirState) {
  const std::string sprites = R"("mouseOff": "look/normal", "mouseOn": "look/normal_pressed")";
  Generation1MouseOn& changing = Make<Generation1MouseOn>("{" + sprites + "}");
  const Ref<ui::Image> image = changing.object.GetBelow<ui::Image>();
  ui::PointerEvent event;
  changing.OnPointerEnter(event);
  EXPECT_EQ(image->sprite, platform::look::Get(platform::look::Part::ButtonPressed));
  changing.OnPointerExit(event);
  EXPECT_EQ(image->sprite, platform::look::Get(platform::look::Part::Button));

  PanelIconManager& panels = Make<PanelIconManager>(
      R"({"panelContainer": {"+a": {"color": "#FFFFFF"}, "+b": {}}, "unusablePanel": "look/field"})");
  panels.SetPanel(true);
  EXPECT_EQ(panels.object.Find("a")->Get<ui::Image>()->sprite,
            platform::look::Get(platform::look::Part::InputField));

  SpHomeButton& home = Make<SpHomeButton>(R"({"Sprites": ["look/row", "look/normal"]})");
  home.SetSprite(SpHomeButton::SpriteType::FORMATION);
  home.SetSprite(SpHomeButton::SpriteType::COLLECTION);
  EXPECT_EQ(home.Get<ui::Image>()->sprite, platform::look::Get(platform::look::Part::Button));
}

}  // namespace
}  // namespace Korvath
