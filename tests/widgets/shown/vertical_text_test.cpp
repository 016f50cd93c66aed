#include "widgets/shown/vertical_text.h"

#include "platform/objects/layout.h"
#include "support/client.h"

namespace Korvath {
namespace {

struct Place {
  std::string character;
  platform::Vec2 at;
  float turn = 0;
  friend bool operator==(const Place&, const Place&) = default;
  friend std::ostream& operator<<(std::ostream& out, const Place& place) {
    return out << place.character << " " << place.at.x << "," << place.at.y << " " << place.turn;
  }
};

class VerticalTextTest : public Client {
 protected:
  std::vector<Place> Write(const std::string& layout, const std::string& text) {
    platform::Layouts::Set("VerticalText", layout);
    if (made) made->object.Destroy();
    made = &Object::Make("text", &ViewService::Instance()->object).Add<VerticalText>();
    made->SetInputText("before");
    made->SetInputText(text);
    std::vector<Place> places;
    for (const Ref<Object>& child : made->object.Children()) {
      places.push_back({child->Get<ui::Text>()->text, child->LocalPosition().Flat(), child->Rotation().z});
    }
    return places;
  }
  Ref<VerticalText> made;
};

TEST_F(VerticalTextTest, ColumnsRunDownAndToTheLeft) {
  const std::string plain = R"({"nFontSize": 20})";
  EXPECT_EQ(Write(plain, "あっ。"),
            (std::vector<Place>{{"あ", {0, 0}}, {"っ", {2, -20}}, {"。", {10, -30}}}));
  EXPECT_EQ(Write(plain, "「ー-"),
            (std::vector<Place>{{"「", {0, 0}, -90}, {"ー", {0, -20}, -90}, {"-", {2.5f, -40}, -90}}));
  EXPECT_EQ(Write(R"({"nFontSize": 20, "nIntervalVertical": 4, "nIntervalHorizontal": 2})", "あい\nう"),
            (std::vector<Place>{{"あ", {0, 0}}, {"い", {0, -24}}, {"う", {-40, 0}}}));
  EXPECT_EQ(Write(R"({"nFontSize": 20, "isDownArrange": true})", "あい,"),
            (std::vector<Place>{{",", {5, 10}}, {"い", {0, 20}}, {"あ", {0, 40}}}));
  EXPECT_EQ(Write(plain, "𠮷野"), (std::vector<Place>{{"𠮷", {0, 0}}, {"野", {0, -20}}}));
  EXPECT_EQ(Write(plain, ""), std::vector<Place>{});
}

TEST_F(VerticalTextTest, TurnsGreyAndWhite) {
  Write(R"({"nFontSize": 44, "nIntervalHorizontal": 1, "isAddOutLineScript": true, "colorFont": "#FFF0C0"})",
        "第一章「霧の谷へ」\nようこそ、勇者。");
  made->object.SetWorldPosition({60, 170});
  TakePicture("vertical_text");
  made->SetGrayScale(true);
  EXPECT_EQ(made->object.GetBelow<ui::Text>()->color, (platform::Color{0.5f, 0.5f, 0.5f, 1}));
  made->SetGrayScale(false);
  EXPECT_EQ(made->object.GetBelow<ui::Text>()->color, (platform::Color{1, 1, 1, 1}));
}

}  // namespace
}  // namespace Korvath
