#include <gtest/gtest.h>

#include "platform/system/content.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "support/client.h"

namespace Korvath {

namespace {

using platform::Layouts;

struct StylesTestWindow : Component {
  Ref<ui::Text> words = scene["words"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

struct StylesTestSheet : Component {};

class Styles : public Client {
 protected:
  ~Styles() override {
    sheet.Destroy();
    platform::Content::UseLayouts();
  }
  // Laid out anew.
  template <class T>
  T& Make() {
    return Object::Make("part", &sheet).Add<T>();
  }
  Object& sheet = Object::Make("sheet");
};

TEST_F(Styles, GiveWhatALayoutLeavesOpen) {
  Layouts::Set("Styles", R"({
    "Loud": {"fontSize": 40, "color": "red"},
    "Louder": {"like": "Loud", "fontSize": 50},
    "Framed": {
      "inside": "frame", "+frame": {"size": [200, 100], "+edge": {"color": "red"}}, "+title": {"like": "Loud", "text": ""},
      "+note": "as always", "closeButton": {"anchor": "topRight"}
    }
  })");
  Layouts::Set("StylesTestWindow", R"({
    "styles": {"Loudest": {"like": "Louder", "fontSize": 60}},
    "like": "Framed", "+title": "桜", "+note": null, "words": {"like": "Loudest"}
  })");
  const StylesTestWindow& window = Make<StylesTestWindow>();
  EXPECT_EQ(window.words->style.size, 60);
  EXPECT_EQ(window.words->color, platform::Color(1, 0, 0, 1));
  const Ref<Object> frame = window.object.Child("frame");
  ASSERT_TRUE(frame);
  EXPECT_EQ(frame->Size(), platform::Vec2(200, 100));
  std::vector<std::string> inside;  // in the order of drawing: the style's own below
  for (const Ref<Object>& part : frame->Children()) inside.push_back(part->name);
  EXPECT_EQ(inside, (std::vector<std::string>{"edge", "closeButton", "title", "words"}));
  EXPECT_EQ(frame->Find("title")->Get<ui::Text>()->text, "桜");
  EXPECT_EQ(frame->Find("title")->Get<ui::Text>()->style.size, 40);
  EXPECT_EQ(window.closeButton->object.AnchorMin(), platform::Vec2(1, 1));
}

TEST_F(Styles, AnErrorNamesFileAndStyle) {
  Layouts::Set("Styles", R"({"Odd": {"align": "sideways"}, "Round": {"like": "Round"}})");
  const std::pair<const char*, const char*> cases[] = {
      {R"({"words": {"like": "Od"}})", "StylesTestWindow.json: there is no style \"Od\""},
      {R"({"words": {"like": "Round"}})", "Styles.json: \"Round\" is like itself"},
      {R"({"words": {"like": "Odd"}})", "(Styles.json, Odd)"},
  };
  for (const auto& [layout, part] : cases) {
    Layouts::Set("StylesTestWindow", layout);
    try {
      Make<StylesTestWindow>();
      ADD_FAILURE() << layout;
    } catch (const std::runtime_error& error) {
      EXPECT_NE(std::string(error.what()).find(part), std::string::npos) << error.what();
    }
  }
}

// A whole screen's style also places fields that only some classes have.
bool IsField(const platform::LayoutNode& style, const std::string& name) {
  const platform::LayoutNode* part = style.Find(name);
  return part && part->kind == platform::LayoutNode::Kind::Object;
}

TEST_F(Styles, HoldOnlyWordsThatTheirPartsKnow) {
  platform::LayoutNode all;
  ASSERT_TRUE(platform::ParseLayout(platform::Content::Read("layouts/Styles.json").value(), all));
  int count = 0;
  for (const auto& [name, told] : all.members) {
    if (name.starts_with('#')) continue;
    Layouts::Set("StylesTestSheet", R"({"+part": {"like": ")" + name + R"("}})");
    const platform::LayoutReads reads;
    Make<StylesTestSheet>();
    platform::LayoutNode like;
    like.text = name;
    const platform::LayoutNode& style = Layouts::Style(like);
    for (const std::string& unread : reads.Unread(style)) {
      if (!IsField(style, unread)) ADD_FAILURE() << name << ": " << unread;
    }
    ++count;
  }
  EXPECT_GT(count, 50);
}

// Look at build/…/pictures/look.png.
TEST_F(Styles, ASheetOfParts) {
  Layouts::Set("StylesTestSheet", R"({
    "like": "Window", "+window": {"size": [976, 528]}, "+title": "部品",
    "+close": {"like": "CloseButton", "anchor": "topRight", "at": [-10, -10]},
    "+h1": {"like": "Heading", "at": [-336, 224], "text": "ボタン"},
    "+b1": {"like": "MainButton", "at": [-400, 184], "size": [112, 48], "text": "進む"},
    "+b2": {"like": "BlueButton", "at": [-280, 184], "size": [112, 48], "text": "ふつう"},
    "+b3": {"like": "CancelButton", "at": [-160, 184], "size": [112, 48]},
    "+b4": {"like": "DangerButton", "at": [-40, 184], "size": [112, 48], "text": "手放す"},
    "+b5": {"like": "MainButton", "at": [-400, 124], "size": [112, 48], "text": "押せない", "interactable": false},
    "+b6": {"like": "ChoiceButton", "at": [-280, 124], "size": [112, 40], "text": "選ぶ"},
    "+b7": {"like": "ChoiceButton", "at": [-160, 124], "size": [112, 40], "text": "選んだ", "chosen": true},
    "+b8": {"like": "HomeButton", "at": [-64, 124]}, "+b9": {"like": "InfoButton", "at": [-12, 124]},
    "+b10": {"like": "MainButton", "at": [-380, 56], "size": [152, 56], "text": "高さ 56"},
    "+b11": {"like": "BlueButton", "at": [-220, 56], "size": [152, 48], "text": "高さ 48"},
    "+b12": {"like": "QuietButton", "at": [-60, 56], "size": [152, 40], "text": "高さ 40"},
    "+l1": {"like": "Divider", "at": [-220, 16]},
    "+h2": {"like": "Heading", "at": [-336, -4], "text": "選ぶ"},
    "+s1": {"type": "SwitchingSwapOnOffButton", "at": [-376, -40]},
    "+c1": {"like": "CheckBox", "at": [-200, -40], "text": "はい", "on": true},
    "+c2": {"like": "CheckBox", "at": [-80, -40], "text": "いいえ"},
    "+s2": {"like": "Slider", "at": [-336, -84], "value": 0.6},
    "+s3": {"like": "Slider", "at": [-80, -84], "value": 0.6, "interactable": false},
    "+h3": {"like": "Heading", "at": [-336, -136], "text": "書く"},
    "+f1": {"like": "Field", "at": [-380, -176], "size": [152, 48], "hint": "名前"},
    "+f2": {"like": "Field", "at": [-220, -176], "size": [152, 48], "text": "灯火"},
    "+f3": {"like": "DropDown", "at": [-60, -176], "size": [152, 40]},
    "+f4": {"like": "Alarm", "at": [-60, -216], "size": [200, 24], "text": "空白は使えません"},
    "+h4": {"like": "Heading", "at": [168, 224], "text": "並べる"},
    "+t1": {"like": "Tab", "at": [112, 184], "size": [128, 40], "text": "日課", "chosen": true},
    "+t2": {"like": "Tab", "at": [248, 184], "size": [128, 40], "text": "特別", "+count": {"like": "Badge", "anchor": "topRight", "at": [-8, -6], "text": "3"}},
    "+t3": {"like": "Tab", "at": [384, 184], "size": [128, 40], "text": "達成"},
    "+t4": {"like": "TabLine", "at": [248, 164], "size": [400, 1]},
    "+r1": {"like": "Row", "at": [248, 136], "size": [400, 40], "+words": {"like": "Label", "at": [0, 0], "size": [368, 28], "text": "ふつうの行"}},
    "+r2": {"like": "ReadyRow", "at": [248, 92], "size": [400, 40], "+words": {"like": "Label", "at": [0, 0], "size": [368, 28], "text": "待っている行"}},
    "+l2": {"like": "Divider", "at": [248, 16], "size": [400, 1]},
    "+h5": {"like": "Heading", "at": [168, -4], "text": "示す"},
    "+g1": {"like": "Gauge", "at": [112, -28], "size": [128, 12], "fillAmount": 0.02},
    "+g2": {"like": "Gauge", "at": [248, -28], "size": [128, 12], "fillAmount": 0.45},
    "+g3": {"like": "Gauge", "at": [384, -28], "size": [128, 12]},
    "+n1": {"like": "Hint", "at": [164, -80], "size": [232, 56], "text": "長く押すと説明が出ます。\n紙は、読む言葉の色です。"},
    "+n2": {"like": "PreviousButton", "at": [320, -80]}, "+n3": {"like": "NextButton", "at": [372, -80]}, "+n4": {"like": "PlusButton", "at": [424, -80]},
    "+p1": {"like": "Title", "at": [136, -144], "size": [176, 40], "text": "題の札"},
    "+p2": {"like": "PrizeBox", "at": [264, -144], "+count": {"like": "Count", "at": [-3, -14], "text": "350"}},
    "+p3": {"like": "Stamp", "at": [384, -144], "text": "受取済"},
    "+d1": {"like": "Badge", "at": [64, -208], "text": "1"}, "+d2": {"like": "Badge", "at": [100, -208], "text": "12"},
    "+d3": {"like": "Badge", "at": [144, -208], "text": "99+"},
    "+v1": {"like": "Value", "at": [240, -208], "text": "1840 / 2300"}, "+v2": {"like": "Note", "at": [440, -208], "text": "二番目の言葉"}
  })");
  sheet.SetSize(platform::kPictureSize);
  sheet.Add<StylesTestSheet>();
  NextFrame();
  const platform::PicturePtr picture = TakePicture("look");
  ASSERT_TRUE(picture);
}

}  // namespace

}  // namespace Korvath
