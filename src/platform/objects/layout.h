#pragma once
#include <array>
#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <unordered_set>
#include <utility>
#include <vector>

namespace platform {

// One value of a layout file.
struct LayoutNode {
  enum class Kind : std::uint8_t { Null, Truth, Number, Text, Object, List };

  Kind kind = Kind::Null;
  double number = 0;
  std::string text;
  const char* origin = "";  // the file, and the style in it
  struct Member;
  std::vector<Member> members;  // in the file's order
  std::vector<LayoutNode> items;

  const LayoutNode* Find(std::string_view name) const;
  // An empty node when there is none.
  const LayoutNode& operator[](std::string_view name) const;
  // Where the names are the file's own: moments, states.
  const std::vector<Member>& All() const;
};
struct LayoutNode::Member {
  std::string name;
  LayoutNode node;
};

// Notes which members somebody looks up, as long as it lives. What nobody asks for is a misspelt name.
class LayoutReads {
 public:
  LayoutReads() : outer_(std::exchange(current, this)) {}
  ~LayoutReads();
  LayoutReads(const LayoutReads&) = delete;

  static void Note(const LayoutNode& member) {
    if (current) current->read_.insert(&member);
  }
  // All below it is for somebody who comes later, or not at all.
  static void Leave(const LayoutNode& node);

  // The paths of all that nobody has asked for.
  std::vector<std::string> Unread(const LayoutNode& root) const;

 private:
  static inline LayoutReads* current = nullptr;
  LayoutReads* const outer_;
  std::unordered_set<const LayoutNode*> read_;
};

// What the layout files say of one object, the strongest word first: the screen around it, then what it is
// nested in, then the style that one of them names ("like"), then the layout of its own class.
class LayoutView {
 public:
  void Add(const LayoutNode* weaker);
  void Add(const LayoutView& weaker);
  bool IsEmpty() const { return count_ == 0; }

  // The strongest word on a property, or nothing.
  const LayoutNode* Find(std::string_view name) const;
  LayoutView Child(std::string_view name) const;
  LayoutView Item(std::size_t index) const;
  // The layers that are stronger than the one with this member.
  LayoutView Above(const LayoutNode* member) const;
  // How many elements of a list are laid out.
  std::size_t Count(std::size_t otherwise) const;
  // Adds what the strongest "like" names.
  void AddStyle();

  // The layers themselves, strongest first.
  const LayoutNode* const* begin() const { return layers_.data(); }
  const LayoutNode* const* end() const { return layers_.data() + count_; }

 private:
  static constexpr std::size_t kMost = 16;
  std::array<const LayoutNode*, kMost> layers_{};
  std::uint8_t count_ = 0;
};

// The layout files, by class name. They are read once and stay.
class Layouts {
 public:
  // Where a file's text comes from: its name without folder and ending; empty when there is none.
  using Source = std::string (*)(std::string_view name);
  static void SetSource(Source source);
  // Gives a class a layout without a file, for tests and tools.
  static void Set(std::string name, std::string_view text);
  static void Forget();

  // All layers for a class: its own file, then what that says it is like.
  static LayoutView Of(std::string_view className);
  // A style of Styles.json, or the layout of another class, with all that it is like itself. Throws for an
  // unknown name.
  static const LayoutNode& Style(const LayoutNode& name);
};

bool ParseLayout(std::string_view text, LayoutNode& result, const char* origin = "");

}  // namespace platform
