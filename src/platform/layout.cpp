#include "platform/layout.h"

#include <charconv>
#include <map>
#include <memory>
#include <stdexcept>

#include "platform/json_reader.h"
#include "platform/log.h"

namespace platform {

namespace {

class TreeBuilder : public JsonEvents {
 public:
  explicit TreeBuilder(LayoutNode& root) : root_(root) {}
  void Null() override { Place(); }
  void Truth(bool value) override {
    LayoutNode& node = Place();
    node.kind = LayoutNode::Kind::Truth;
    node.number = value;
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
    if (open_.empty()) return root_;
    LayoutNode& parent = *open_.back();
    if (parent.kind == LayoutNode::Kind::List) return parent.items.emplace_back();
    return parent.members.emplace_back(LayoutNode::Member{key_, {}}).node;
  }

  LayoutNode& root_;
  std::vector<LayoutNode*> open_;
  std::string key_;
};

struct Entry {
  std::unique_ptr<LayoutNode> root;  // nothing when the class has no layout
  bool reported = false;
};

struct Store {
  Layouts::Source source = nullptr;
  std::map<std::string, Entry, std::less<>> entries;
  // Objects and templates keep pointing into layouts that have been replaced.
  std::vector<std::unique_ptr<LayoutNode>> retired;
};

Store& TheStore() {
  static Store store;
  return store;
}

std::unique_ptr<LayoutNode> Parse(std::string_view name, std::string_view text) {
  auto root = std::make_unique<LayoutNode>();
  if (ParseLayout(text, *root) && root->kind == LayoutNode::Kind::Object) return root;
  log::Error("layout " + std::string(name) + ": not a JSON object");
  return nullptr;
}

Entry& Load(std::string_view name) {
  Store& store = TheStore();
  if (const auto found = store.entries.find(name); found != store.entries.end()) return found->second;
  Entry& entry = store.entries[std::string(name)];
  if (const std::string text = store.source ? store.source(name) : std::string(); !text.empty()) {
    entry.root = Parse(name, text);
  }
  return entry;
}

void CollectUnused(const LayoutNode& node, const std::string& path, std::vector<std::string>& found) {
  if (node.deferred) return;
  for (const auto& [name, member] : node.members) {
    if (!name.empty() && name[0] == '#') continue;  // a remark
    const std::string inner = path.empty() ? name : path + "." + name;
    if (!member.used) {
      found.push_back(inner);
    } else {
      CollectUnused(member, inner, found);
    }
  }
  for (std::size_t i = 0; i < node.items.size(); ++i) {
    CollectUnused(node.items[i], path + "[" + std::to_string(i) + "]", found);
  }
}

}  // namespace

const LayoutNode* LayoutNode::Find(std::string_view name) const {
  for (const auto& [key, member] : members) {
    if (key == name) return &member;
  }
  return nullptr;
}

const LayoutNode& LayoutNode::operator[](std::string_view name) const {
  static const LayoutNode none;
  const LayoutNode* member = Find(name);
  if (member) member->used = true;
  return member ? *member : none;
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
    if (const LayoutNode* member = layer->Find(name)) {
      member->used = true;
      if (!strongest) strongest = member;
    }
  }
  return strongest;
}

LayoutView LayoutView::Child(std::string_view name) const {
  LayoutView child;
  for (const LayoutNode* layer : *this) {
    if (const LayoutNode* member = layer->Find(name)) {
      member->used = true;
      child.Add(member);
    }
  }
  return child;
}

LayoutView LayoutView::Item(std::size_t index) const {
  LayoutView item;
  for (const LayoutNode* layer : *this) {
    const LayoutNode* items = layer->kind == LayoutNode::Kind::List ? layer : layer->Find("items");
    if (items && index < items->items.size()) item.Add(&items->items[index]);
    if (const LayoutNode* each = layer->Find("each")) item.Add(each);
  }
  Find("items");  // marks them
  Find("each");
  return item;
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

void LayoutView::MarkDeferred() const {
  for (const LayoutNode* layer : *this) layer->deferred = true;
}

void Layouts::SetSource(Source source) {
  Forget();
  TheStore().source = source;
}

void Layouts::Set(std::string name, std::string_view text) {
  Entry& entry = TheStore().entries[name];
  if (entry.root) TheStore().retired.push_back(std::move(entry.root));
  entry = {Parse(name, text), false};
}

void Layouts::Forget() {
  for (auto& [name, entry] : TheStore().entries) {
    if (entry.root) TheStore().retired.push_back(std::move(entry.root));
  }
  TheStore().entries.clear();
}

LayoutView Layouts::Of(std::string_view className) {
  LayoutView view;
  std::string_view next = className;
  for (int depth = 0; depth < 4 && !next.empty(); ++depth) {
    const LayoutNode* root = Load(next).root.get();
    if (!root) break;
    view.Add(root);
    const LayoutNode* like = root->Find("like");
    if (like) like->used = true;
    next = like ? std::string_view(like->text) : std::string_view();
  }
  return view;
}

void Layouts::ReportUnused(std::string_view className) {
  Entry& entry = Load(className);
  if (!entry.root || entry.reported) return;
  entry.reported = true;
  for (const std::string& name : UnusedNames(*entry.root)) {
    log::Error("layout " + std::string(className) + ": \"" + name + "\" stands in no class");
  }
}

std::vector<std::string> UnusedNames(const LayoutNode& root) {
  std::vector<std::string> found;
  CollectUnused(root, "", found);
  return found;
}

bool ParseLayout(std::string_view text, LayoutNode& result) {
  TreeBuilder builder(result);
  return ReadJson(text, builder);
}

}  // namespace platform
