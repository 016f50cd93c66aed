#include "platform/object_graph.h"

#include <gmock/gmock.h>

#include <random>

namespace platform {
namespace {

using namespace std::string_literals;

const std::string kHeader = "\x00\x01\x00\x00\x00\xff\xff\xff\xff\x01\x00\x00\x00\x00\x00\x00\x00"s;

// One class of three texts, the last one missing, as the published format writes it.
const std::string kAccount = kHeader + "\x0c\x02\x00\x00\x00\x03lib"s +  // where it comes from
                             "\x05\x01\x00\x00\x00\x07"s + "Account\x03\x00\x00\x00"s +     // three members
                             "\x02Id\x05Token\x04" + "Code\x01\x01\x01\x02\x00\x00\x00"s +  // of type text
                             "\x06\x03\x00\x00\x00\x02g1"s + "\x06\x04\x00\x00\x00\x00\x0a\x0b"s;

WrittenObject Sample() {
  const auto shelf = [](std::string name, std::vector<std::string> books) {
    return WrittenObject{"Shelf", {{"Name", std::move(name)}, {"Books", std::move(books)}}};
  };
  return {"Library",
          {{"Shelves", WrittenList{"Shelf", {shelf("left", {"a", "b"}), shelf(std::string(300, 'x'), {})}}},
           {"Owner", {}}}};
}

// Looks at everything that can be reached within a few steps.
std::size_t Walk(const ObjectGraph::Node* node, int steps) {
  if (!node || steps == 0) return 0;
  std::size_t size = std::string(node->text).size();
  for (const ObjectGraph::Node* part : node->parts) size += Walk(part, steps - 1);
  if (node->memberNames) {
    for (const std::string_view name : *node->memberNames) size += node->Member(name) != nullptr;
  }
  return size;
}

TEST(ObjectGraphTest, WritesThePublishedFormat) {
  EXPECT_EQ(WriteObjectGraph({"Account", {{"Id", "g1"}, {"Token", ""}, {"Code", {}}}}, "lib"), kAccount);
}

TEST(ObjectGraphTest, ReadsMembersByName) {
  const std::optional<ObjectGraph> graph = ObjectGraph::Read(kAccount);
  ASSERT_TRUE(graph);
  EXPECT_EQ(graph->Root().text, "Account");
  EXPECT_EQ(graph->Root().Member("Id")->text, "g1");
  EXPECT_EQ(graph->Root().Member("Token")->text, "");
  EXPECT_EQ(graph->Root().Member("Code"), nullptr);
  EXPECT_EQ(graph->Root().Member("Other"), nullptr);
}

TEST(ObjectGraphTest, ReadsListsOfClasses) {
  const std::string stream = WriteObjectGraph(Sample(), "lib");
  const std::optional<ObjectGraph> graph = ObjectGraph::Read(stream);
  ASSERT_TRUE(graph);
  const ObjectGraph::Node* shelves = graph->Root().Member("Shelves");
  ASSERT_TRUE(shelves);
  ASSERT_EQ(shelves->parts.size(), 2u);
  EXPECT_EQ(shelves->parts[0]->Member("Books")->parts[1]->text, "b");
  EXPECT_EQ(shelves->parts[1]->Member("Name")->text, std::string(300, 'x'));
  EXPECT_TRUE(shelves->parts[1]->Member("Books")->parts.empty());
}

// What other writers do: runs of missing elements, a text used twice, libraries in between.
TEST(ObjectGraphTest, ReadsTheFormatsShortForms) {
  const std::string list = kHeader + "\x11\x01\x00\x00\x00\x09\x00\x00\x00"s +
                           "\x0d\x03\x06\x05\x00\x00\x00\x01"s + "a\x0a" +
                           "\x0c\x02\x00\x00\x00\x01l\x09\x05\x00\x00\x00"s + "\x0e\x03\x00\x00\x00\x0b"s;
  const std::optional<ObjectGraph> graph = ObjectGraph::Read(list);
  ASSERT_TRUE(graph);
  ASSERT_EQ(graph->Root().parts.size(), 2u);
  EXPECT_EQ(graph->Root().parts[0], graph->Root().parts[1]);
  EXPECT_EQ(graph->Root().parts[0]->text, "a");
}

TEST(ObjectGraphTest, RefusesReferencesToNothingAndEndlessLists) {
  for (const std::string& records : {
           "\x11\x01\x00\x00\x00\x01\x00\x00\x00\x09\x07\x00\x00\x00\x0b"s,  // nothing is number 7
           "\x11\x01\x00\x00\x00\xff\xff\xff\x7f\x0a\x0b"s,                  // two thousand million elements
           "\x11\x01\x00\x00\x00\xff\xff\xff\xff\x0b"s,                      // fewer than none
           "\x11\x01\x00\x00\x00\x01\x00\x00\x00\x0d\x02\x0b"s,  // more elements than the list has
           "\x06\x01\x00\x00\x00\x01"s + "a\x06\x01\x00\x00\x00\x01"s + "b\x0b"  // two with one number
       }) {
    EXPECT_FALSE(ObjectGraph::Read(kHeader + records)) << testing::PrintToString(records);
  }
  std::string nested = kHeader;
  for (char i = 1; i < 100; ++i) nested += "\x10"s + i + "\x00\x00\x00\x01\x00\x00\x00"s;
  EXPECT_FALSE(ObjectGraph::Read(nested + "\x0a\x0b"));
}

TEST(ObjectGraphTest, ReadsNothingOutsideTheStreamWhateverItSays) {
  const std::string whole = WriteObjectGraph(Sample(), "lib");
  for (std::size_t i = 0; i < whole.size(); ++i) EXPECT_FALSE(ObjectGraph::Read(whole.substr(0, i)));
  std::mt19937 random(5);
  std::size_t read = 0;
  for (int round = 0; round < 20000; ++round) {
    std::string altered = round % 2 ? whole : kAccount;
    for (unsigned i = 1 + random() % 4; i > 0; --i) {
      const char extremes[] = {
          0, 1, 0x7f, '\xff', static_cast<char>(random() % 20), static_cast<char>(random())};
      altered[random() % altered.size()] = extremes[random() % 6];
    }
    const std::optional<ObjectGraph> graph = ObjectGraph::Read(altered);
    if (graph && Walk(&graph->Root(), 6) > 0) ++read;
  }
  EXPECT_GT(read, 100u);
}

}  // namespace
}  // namespace platform
