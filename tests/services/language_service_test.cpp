/*
 * Checks how comma-separated tables are cut into rows and cells, and how a text on the screen
 * takes its words from such a table.
 */
#include "services/language_service.h"

#include "core/csv_helper.h"
#include "support/client.h"
#include "widgets/shown/text_widgets.h"

namespace Korvath {
namespace {

TEST(CSVHelper, CutsAtEveryLineBreakAndComma) {
  using Table = CSVHelper::Table;
  // The last line break opens no further row, but an empty line in the middle is a row with one
  // empty cell.
  EXPECT_EQ(CSVHelper::Parse("a,b\n\nc\n"), (Table{{"a", "b"}, {""}, {"c"}}));
  EXPECT_EQ(CSVHelper::Parse("a,,b\r\n \r,"), (Table{{"a", "", "b"}, {" "}, {"", ""}}));
  const test::TemporaryFolder folder;
  CSVHelper::Save({{"a", ""}, {"b"}}, folder / "table.csv");
  EXPECT_EQ(CSVHelper::Load(folder / "table.csv"), (Table{{"a", ""}, {"b"}}));
  EXPECT_EQ(CSVHelper::Load(folder / "none.csv"), Table());
}

class LanguageServiceTest : public Client {};

// A missing key shows itself in place of the text. The later table reaches the text already shown;
// its rows may be longer or shorter than the header. Language 1 is the second row below it, "en".
TEST_F(LanguageServiceTest, TextsFollowTheirIdTheLanguageAndWhatArrives) {
  LanguageService& language = *LanguageService::Instance();
  Object& object = Object::Make("text", &language.object);
  const ui::Text& text = object.Add<ui::Text>();
  TextSetter& setter = object.Add<TextSetter>();
  setter.SetTextId("close");
  EXPECT_EQ(text.text, "!key [close@jp] is not exist");
  NextFrame();
  language.SetTexts("id,title,close\njp,タイトル,閉じる\nen,Title,Close,spare\nfr,Titre");
  EXPECT_EQ(text.text, "閉じる");
  language.SwitchLanguage(1);
  EXPECT_EQ(text.text, "Close");
  setter.SetTextId("title");
  EXPECT_EQ(text.text, "Title");
}

}  // namespace
}  // namespace Korvath
