#pragma once
#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

// Objects in the MS-NRBF serialisation format, as far as classes of texts and lists need it.
namespace platform {

class ObjectGraph {
 public:
  struct Node {
    enum class Kind : std::uint8_t { Text, List, Class };
    Kind kind = Kind::Text;
    std::string_view text;           // the text itself, or the name of the class
    std::vector<const Node*> parts;  // the elements without the missing ones, or the value of each member
    const std::vector<std::string_view>* memberNames = nullptr;

    // Nothing when there is no such member, or when it has no value.
    const Node* Member(std::string_view name) const;
  };

  // Nothing unless the whole stream can be read. The stream must outlive the graph.
  static std::optional<ObjectGraph> Read(std::string_view stream);

  ObjectGraph(ObjectGraph&&) = default;

  const Node& Root() const { return *root_; }

 private:
  class Reader;
  ObjectGraph() = default;

  std::unordered_map<std::int32_t, Node> nodes_;
  std::deque<std::vector<std::string_view>> memberNames_;
  const Node* root_ = nullptr;
};

struct WrittenObject;
struct WrittenList {
  std::string className;
  std::vector<WrittenObject> elements;
};
struct WrittenObject {
  std::string className;
  // A member without a value is a text that is missing.
  using Value = std::variant<std::monostate, std::string, std::vector<std::string>, WrittenList>;
  std::vector<std::pair<std::string, Value>> members;
};
// The library is where other readers look for the classes.
std::string WriteObjectGraph(const WrittenObject& root, std::string_view library);

}  // namespace platform
