#include "platform/objects/layout.h"

#include <charconv>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>

#include "platform/json_reader.h"
#include "platform/log.h"

namespace platform {

namespace {

class TreeBuilder final : public JsonEvents {
 public:
  TreeBuilder(LayoutNode& root, const char* origin) : root_(root), origin_(origin) {}
  void Null() override { Place(); }
  void Truth(bool value) override {
    LayoutNode& node = Place();
    node.kind = LayoutNode::Kind::Truth;
    node.number = value;
  }
  void Whole(std::int64_t number) override {
    LayoutNode& node = Place();
    node.kind = LayoutNode::Kind::Number;
    node.number = static_cast<decltype(node.number)>(number);
  }
  void Number(std::string_view text) override {
    LayoutNode& node = Place();
    node.kind = LayoutNode::Kind::Number;
    std::from_chars(text.data(), text.data() + text.size(), node.number);
  }
  void String(std::string_view text) override {
    LayoutNode& node = Place();
    node.kind = LayoutNode::Kind::Text;
    node.text = text;
  }
  void BeginObject() override { Open(LayoutNode::Kind::Object); }
  void Key(std::string_view name) override { key_ = name; }
  void EndObject() override { open_.pop_back(); }
  void BeginList() override { Open(LayoutNode::Kind::List); }
  void EndList() override { open_.pop_back(); }

 private:
  void Open(LayoutNode::Kind kind) {
    LayoutNode& node = Place();
    node.kind = kind;
    open_.push_back(&node);
  }
  LayoutNode& Place() {
    LayoutNode& node = Next();
    node.origin = origin_;
    return node;
  }
  LayoutNode& Next() {
    if (open_.empty()) return root_;
    LayoutNode& parent = *open_.back();
    if (parent.kind == LayoutNode::Kind::List) return parent.items.emplace_back();
    return parent.members.emplace_back(LayoutNode::Member{key_, {}}).node;
  }

  LayoutNode& root_;
  const char* origin_;
  std::vector<LayoutNode*> open_;
  std::string key_;
};

struct Store {
  Layouts::Source source = nullptr;
  std::map<std::string, std::unique_ptr<LayoutNode>, std::less<>> roots;   // nothing for a class without one
  std::map<std::string, std::unique_ptr<LayoutNode>, std::less<>> styles;  // whole
  // Objects and templates keep pointing into layouts that have been replaced.
  std::vector<std::unique_ptr<LayoutNode>> retired;
};

Store& TheStore() {
  static Store store;
  return store;
}

// Names live as long as the program, for layouts that have been replaced are still pointed into.
const char* Keep(std::string name) {
  static std::set<std::string> names;
  return names.insert(std::move(name)).first->c_str();
}

std::unique_ptr<LayoutNode> Parse(std::string_view name, std::string_view text) {
  auto root = std::make_unique<LayoutNode>();
  if (ParseLayout(text, *root, Keep(std::string(name) + ".json")) && root->kind == LayoutNode::Kind::Object)
    return root;
  log::Error("layout " + std::string(name) + ": not a JSON object");
  return nullptr;
}

const LayoutNode* Load(std::string_view name) {
  Store& store = TheStore();
  if (const auto found = store.roots.find(name); found != store.roots.end()) return found->second.get();
  std::unique_ptr<LayoutNode>& root = store.roots[std::string(name)];
  if (const std::string text = store.source ? store.source(name) : std::string(); !text.empty()) {
    root = Parse(name, text);
  }
  return root.get();
}

void ForgetStyles() {
  for (auto& [name, style] : TheStore().styles) TheStore().retired.push_back(std::move(style));
  TheStore().styles.clear();
}

constexpr std::string_view kStyles = "Styles";

void SetOrigin(LayoutNode& node, const char* origin) {
  node.origin = origin;
  for (LayoutNode::Member& member : node.members) SetOrigin(member.node, origin);
  for (LayoutNode& item : node.items) SetOrigin(item, origin);
}

// What `node` leaves open is as in `base`; what only the base has comes first, so it is drawn below.
void Complete(LayoutNode& node, const LayoutNode& base) {
  std::vector<LayoutNode::Member> members;
  for (const LayoutNode::Member& other : base.members) {
    const auto own =
        std::find_if(node.members.begin(), node.members.end(),
                     [&](const LayoutNode::Member& member) { return member.name == other.name; });
    if (own == node.members.end()) {
      members.push_back(other);
      continue;
    }
    if (own->node.kind == LayoutNode::Kind::Text && other.node.kind == LayoutNode::Kind::Object) {
      LayoutNode words = std::move(own->node);
      own->node = {};
      own->node.kind = LayoutNode::Kind::Object;
      own->node.origin = words.origin;
      own->node.members.push_back({"text", std::move(words)});
    }
    if (own->node.kind == LayoutNode::Kind::Object) {
      Complete(own->node, other.node);
    }
  }
  node.members.insert(node.members.begin(), members.begin(), members.end());
}

// A style that the file with this word has for itself.
const LayoutNode* OwnStyle(const LayoutNode& name) {
  constexpr std::string_view kEnding = ".json";
  std::string_view file = name.origin;
  if (!file.ends_with(kEnding)) return nullptr;
  file.remove_suffix(kEnding.size());
  const LayoutNode* root = Load(file);
  const LayoutNode* styles = root ? root->Find("styles") : nullptr;
  if (styles) LayoutReads::Leave(*styles);
  return styles ? styles->Find(name.text) : nullptr;
}

std::unique_ptr<LayoutNode> MakeStyle(const LayoutNode& name, int depth = 0) {
  const std::string from = std::string(name.origin) + ": ";
  if (depth > 8) throw std::runtime_error(from + "\"" + name.text + "\" is like itself");
  const LayoutNode* told = OwnStyle(name);
  const LayoutNode* styles = told ? nullptr : Load(kStyles);
  if (styles) told = styles->Find(name.text);
  const bool isStyle = told;
  if (!told) told = Load(name.text);
  if (!told) throw std::runtime_error(from + "there is no style \"" + name.text + "\"");
  auto style = std::make_unique<LayoutNode>(*told);
  if (isStyle) SetOrigin(*style, Keep(std::string(kStyles) + ".json, " + name.text));
  if (const LayoutNode* like = told->Find("like")) {
    std::erase_if(style->members, [](const LayoutNode::Member& member) { return member.name == "like"; });
    Complete(*style, *MakeStyle(*like, depth + 1));
  }
  return style;
}

}  // namespace

const LayoutNode* LayoutNode::Find(std::string_view name) const {
  for (const auto& [key, member] : members) {
    if (key != name) continue;
    LayoutReads::Note(member);
    return &member;
  }
  return nullptr;
}

const LayoutNode& LayoutNode::operator[](std::string_view name) const {
  static const LayoutNode none;
  const LayoutNode* member = Find(name);
  return member ? *member : none;
}

const std::vector<LayoutNode::Member>& LayoutNode::All() const {
  for (const Member& member : members) LayoutReads::Note(member.node);
  return members;
}

LayoutReads::~LayoutReads() {
  current = outer_;
  if (outer_) outer_->read_.merge(read_);
}

void LayoutReads::Leave(const LayoutNode& node) {
  if (!current) return;
  for (const auto& [name, member] : node.All()) Leave(member);
  for (const LayoutNode& item : node.items) Leave(item);
}

std::vector<std::string> LayoutReads::Unread(const LayoutNode& root) const {
  std::vector<std::string> found;
  const auto collect = [&](const auto& self, const LayoutNode& node, const std::string& path) -> void {
    for (const auto& [name, member] : node.members) {
      if (name.starts_with('#')) continue;  // a remark
      const std::string inner = path.empty() ? name : path + "." + name;
      if (read_.contains(&member)) {
        self(self, member, inner);
      } else {
        found.push_back(inner);
      }
    }
    for (std::size_t i = 0; i < node.items.size(); ++i) {
      self(self, node.items[i], path + "[" + std::to_string(i) + "]");
    }
  };
  collect(collect, root, "");
  return found;
}

void LayoutView::Add(const LayoutNode* weaker) {
  if (!weaker) return;
  if (count_ == kMost) throw std::length_error("an object is laid out from too many places");
  layers_[count_++] = weaker;
}

void LayoutView::Add(const LayoutView& weaker) {
  for (const LayoutNode* layer : weaker) Add(layer);
}

const LayoutNode* LayoutView::Find(std::string_view name) const {
  const LayoutNode* strongest = nullptr;
  for (const LayoutNode* layer : *this) {
    // Where an object is expected, a text alone is what stands on it.
    const bool isText = layer->kind == LayoutNode::Kind::Text && name == "text";
    const LayoutNode* member = isText ? layer : layer->Find(name);  // a weaker word is no mistake
    if (!strongest) strongest = member;
  }
  return strongest;
}

LayoutView LayoutView::Child(std::string_view name) const {
  LayoutView child;
  for (const LayoutNode* layer : *this) child.Add(layer->Find(name));
  child.AddStyle();
  return child;
}

LayoutView LayoutView::Item(std::size_t index) const {
  LayoutView item;
  for (const LayoutNode* layer : *this) {
    const LayoutNode* items = layer->kind == LayoutNode::Kind::List ? layer : layer->Find("items");
    if (items && index < items->items.size()) item.Add(&items->items[index]);
    item.Add(layer->Find("each"));
  }
  item.AddStyle();
  return item;
}

LayoutView LayoutView::Above(const LayoutNode* member) const {
  LayoutView stronger;
  for (const LayoutNode* layer : *this) {
    const auto& members = layer->members;
    if (std::any_of(members.begin(), members.end(), [&](const auto& one) { return &one.node == member; }))
      break;
    stronger.Add(layer);
  }
  return stronger;
}

void LayoutView::AddStyle() {
  if (const LayoutNode* like = Find("like")) Add(&Layouts::Style(*like));
}

std::size_t LayoutView::Count(std::size_t otherwise) const {
  const LayoutNode* count = Find("count");
  for (const LayoutNode* layer : *this) {
    if (layer->kind == LayoutNode::Kind::List) return layer->items.size();
    if (count && layer->Find("count") == count) return static_cast<std::size_t>(std::max(0.0, count->number));
    if (const LayoutNode* items = layer->Find("items")) return std::max(otherwise, items->items.size());
  }
  return otherwise;
}

void Layouts::SetSource(Source source) {
  Forget();
  TheStore().source = source;
}

void Layouts::Set(std::string name, std::string_view text) {
  std::unique_ptr<LayoutNode>& root = TheStore().roots[name];
  if (root) TheStore().retired.push_back(std::move(root));
  root = Parse(name, text);
  ForgetStyles();
}

void Layouts::Forget() {
  for (auto& [name, root] : TheStore().roots) {
    if (root) TheStore().retired.push_back(std::move(root));
  }
  TheStore().roots.clear();
  ForgetStyles();
}

LayoutView Layouts::Of(std::string_view className) {
  LayoutView view;
  view.Add(Load(className));
  view.AddStyle();
  return view;
}

const LayoutNode& Layouts::Style(const LayoutNode& name) {
  auto& styles = TheStore().styles;
  const std::string key = OwnStyle(name) ? name.text + " of " + name.origin : name.text;
  const auto known = styles.find(key);
  if (known != styles.end()) return *known->second;
  return *styles.emplace(key, MakeStyle(name)).first->second;
}

bool ParseLayout(std::string_view text, LayoutNode& result, const char* origin) {
  TreeBuilder builder(result, origin);
  return ReadJson(text, builder);
}

}  // namespace platform
