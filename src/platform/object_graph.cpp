#include "platform/object_graph.h"

namespace platform {

namespace {

enum RecordType : std::uint8_t {
  kHeader = 0,
  kClassWithId = 1,
  kClassWithMembersAndTypes = 5,
  kText = 6,
  kArray = 7,
  kReference = 9,
  kNull = 10,
  kEnd = 11,
  kLibrary = 12,
  kFewNulls = 13,
  kManyNulls = 14,
  kObjectArray = 16,
  kTextArray = 17,
};

enum ValueType : std::uint8_t {
  kTextValue = 1,
  kObjectValue = 2,
  kSystemClassValue = 3,
  kClassValue = 4,
  kObjectArrayValue = 5,
  kTextArrayValue = 6,
};

constexpr int kDeepest = 32;
constexpr std::int32_t kLibraryId = 2;

class Writer {
 public:
  explicit Writer(std::string_view library) {
    Byte(kHeader);
    for (const std::int32_t number : {1, -1, 1, 0}) Number(number);
    Byte(kLibrary);
    Number(kLibraryId);
    Text(library);
  }

  std::string Write(const WrittenObject& root) {
    Object(root, 1);
    // Lists come after the object that holds them, so that no record stands inside a list.
    for (std::size_t i = 0; i < lists_.size(); ++i) {
      const auto [id, list] = lists_[i];
      if (const auto* texts = std::get_if<std::vector<std::string>>(list)) {
        TextList(id, *texts);
      } else {
        ObjectList(id, std::get<WrittenList>(*list));
      }
    }
    Byte(kEnd);
    return std::move(stream_);
  }

 private:
  using Value = WrittenObject::Value;

  void Byte(std::uint8_t byte) { stream_ += static_cast<char>(byte); }
  void Number(std::int32_t number) {
    for (int i = 0; i < 4; ++i) Byte(static_cast<std::uint32_t>(number) >> 8 * i);
  }
  void Text(std::string_view text) {
    std::size_t size = text.size();
    for (; size >= 0x80; size >>= 7) Byte(size | 0x80);
    Byte(size);
    stream_ += text;
  }
  void TextRecord(std::string_view text) {
    Byte(kText);
    Number(nextId_++);
    Text(text);
  }

  void Object(const WrittenObject& object, std::int32_t id) {
    const auto [known, isNew] = classes_.emplace(object.className, id);
    Byte(isNew ? kClassWithMembersAndTypes : kClassWithId);
    Number(id);
    if (isNew) {
      Describe(object);
    } else {
      Number(known->second);
    }
    for (const auto& [name, value] : object.members) {
      if (std::holds_alternative<std::monostate>(value)) {
        Byte(kNull);
      } else if (const std::string* text = std::get_if<std::string>(&value)) {
        TextRecord(*text);
      } else {
        lists_.emplace_back(nextId_, &value);
        Byte(kReference);
        Number(nextId_++);
      }
    }
  }

  void Describe(const WrittenObject& object) {
    Text(object.className);
    Number(object.members.size());
    for (const auto& [name, value] : object.members) Text(name);
    for (const auto& [name, value] : object.members) {
      Byte(std::holds_alternative<WrittenList>(value)                ? kClassValue
           : std::holds_alternative<std::vector<std::string>>(value) ? kTextArrayValue
                                                                     : kTextValue);
    }
    for (const auto& [name, value] : object.members) {
      const WrittenList* list = std::get_if<WrittenList>(&value);
      if (!list) continue;
      Text(list->className + "[]");
      Number(kLibraryId);
    }
    Number(kLibraryId);
  }

  void TextList(std::int32_t id, const std::vector<std::string>& texts) {
    Byte(kTextArray);
    Number(id);
    Number(texts.size());
    for (const std::string& text : texts) TextRecord(text);
  }

  void ObjectList(std::int32_t id, const WrittenList& list) {
    Byte(kArray);
    Number(id);
    Byte(0);    // one after the other,
    Number(1);  // in one dimension
    Number(list.elements.size());
    Byte(kClassValue);
    Text(list.className);
    Number(kLibraryId);
    const std::int32_t first = nextId_;
    nextId_ += list.elements.size();
    for (std::size_t i = 0; i < list.elements.size(); ++i) {
      Byte(kReference);
      Number(first + i);
    }
    for (std::size_t i = 0; i < list.elements.size(); ++i) Object(list.elements[i], first + i);
  }

  std::string stream_;
  std::int32_t nextId_ = kLibraryId + 1;
  std::unordered_map<std::string, std::int32_t> classes_;
  std::vector<std::pair<std::int32_t, const Value*>> lists_;
};

}  // namespace

const ObjectGraph::Node* ObjectGraph::Node::Member(std::string_view name) const {
  if (!memberNames) return nullptr;
  const auto found = std::ranges::find(*memberNames, name);
  return found == memberNames->end() ? nullptr : parts[found - memberNames->begin()];
}

// Every element and member takes at least a byte of the stream, so no number in it can claim more memory than
// the stream is worth.
class ObjectGraph::Reader {
 public:
  Reader(std::string_view stream, ObjectGraph& graph) : rest_(stream), graph_(graph) {}

  void Read() {
    if (Byte() != kHeader) throw Damaged();
    const std::int32_t rootId = Number();
    Take(12);
    while (true) {
      const std::uint8_t type = NextType();
      if (type == kEnd) break;
      Record(type, 0);
    }
    // A reference may point forward, so they are looked up last.
    for (const Link& link : links_) link.owner->parts[link.index] = &Find(link.id);
    graph_.root_ = &Find(rootId);
  }

  struct Damaged {};

 private:
  struct Link {
    Node* owner;
    std::size_t index;
    std::int32_t id;
  };

  std::string_view Take(std::size_t size) {
    if (size > rest_.size()) throw Damaged();
    const std::string_view piece = rest_.substr(0, size);
    rest_.remove_prefix(size);
    return piece;
  }
  std::uint8_t Byte() { return static_cast<std::uint8_t>(Take(1)[0]); }
  std::int32_t Number() {
    std::uint32_t number = 0;
    for (int i = 0; i < 4; ++i) number |= std::uint32_t{Byte()} << 8 * i;
    return static_cast<std::int32_t>(number);
  }
  std::size_t Count() {
    const std::int32_t count = Number();
    if (count < 0) throw Damaged();
    return count;
  }
  std::string_view Text() {
    std::uint64_t size = 0;
    for (int shift = 0;; shift += 7) {
      const std::uint8_t byte = Byte();
      size |= std::uint64_t{byte & 0x7fu} << shift;
      if (byte < 0x80) return Take(size);
      if (shift == 28) throw Damaged();
    }
  }

  // Libraries may be named in front of any record.
  std::uint8_t NextType() {
    std::uint8_t type = Byte();
    for (; type == kLibrary; type = Byte()) {
      Number();
      Text();
    }
    return type;
  }

  Node& Find(std::int32_t id) {
    const auto found = graph_.nodes_.find(id);
    if (found == graph_.nodes_.end()) throw Damaged();
    return found->second;
  }
  Node& NewNode(std::int32_t id, Node::Kind kind) {
    const auto [node, isNew] = graph_.nodes_.try_emplace(id);
    if (!isNew) throw Damaged();
    node->second.kind = kind;
    return node->second;
  }

  // The object's id.
  std::int32_t Record(std::uint8_t type, int depth) {
    if (depth > kDeepest) throw Damaged();
    if (type == kReference) return Number();
    const std::int32_t id = Number();
    switch (type) {
      case kText:
        NewNode(id, Node::Kind::Text).text = Text();
        break;
      case kClassWithId: {
        const Node& described = Find(Number());
        if (!described.memberNames) throw Damaged();
        Node& node = NewNode(id, Node::Kind::Class);
        node.text = described.text;
        node.memberNames = described.memberNames;
        Members(node, depth);
        break;
      }
      case kClassWithMembersAndTypes: {
        Node& node = NewNode(id, Node::Kind::Class);
        node.text = Text();
        std::vector<std::string_view>& names = graph_.memberNames_.emplace_back();
        for (std::size_t count = Count(); count > 0; --count) names.push_back(Text());
        const std::string_view types = Take(names.size());
        for (const char valueType : types) TypeInformation(valueType);
        Number();
        node.memberNames = &names;
        Members(node, depth);
        break;
      }
      case kArray:
        if (Byte() != 0 || Number() != 1) throw Damaged();
        [[fallthrough]];
      case kObjectArray:
      case kTextArray: {
        const std::size_t count = Count();
        if (type == kArray) TypeInformation(Byte());
        Elements(NewNode(id, Node::Kind::List), count, depth);
        break;
      }
      default:
        throw Damaged();
    }
    return id;
  }

  void TypeInformation(std::uint8_t valueType) {
    switch (valueType) {
      case kTextValue:
      case kObjectValue:
      case kObjectArrayValue:
      case kTextArrayValue:
        return;
      case kClassValue:
        Text();
        Number();
        return;
      case kSystemClassValue:
        Text();
        return;
      default:
        throw Damaged();
    }
  }

  void Members(Node& node, int depth) {
    for (std::size_t i = 0; i < node.memberNames->size(); ++i) Part(node, NextType(), depth);
  }

  void Elements(Node& node, std::size_t count, int depth) {
    std::size_t read = 0;
    while (read < count) {
      const std::uint8_t type = NextType();
      if (type == kFewNulls) {
        read += Byte();
      } else if (type == kManyNulls) {
        read += Count();
      } else {
        ++read;
        if (type != kNull) Part(node, type, depth);
      }
    }
    if (read != count) throw Damaged();
  }

  void Part(Node& node, std::uint8_t type, int depth) {
    const std::size_t index = node.parts.size();
    node.parts.push_back(nullptr);
    if (type == kNull) return;
    const std::int32_t id = Record(type, depth + 1);
    links_.push_back({&node, index, id});
  }

  std::string_view rest_;
  ObjectGraph& graph_;
  std::vector<Link> links_;
};

std::optional<ObjectGraph> ObjectGraph::Read(std::string_view stream) {
  ObjectGraph graph;
  try {
    Reader(stream, graph).Read();
  } catch (const Reader::Damaged&) {
    return {};
  }
  return graph;
}

std::string WriteObjectGraph(const WrittenObject& root, std::string_view library) {
  return Writer(library).Write(root);
}

}  // namespace platform
