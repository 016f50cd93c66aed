#pragma once
#include "platform/drawing/text_layout.h"
#include "platform/objects/component.h"

namespace ui {

// The edge that stays free; in a layout one number for all sides, or left, right, top and bottom.
struct Padding {
  float left = 0, right = 0, top = 0, bottom = 0;
};
void Read(const platform::LayoutNode& node, Padding& value);

enum class Corner : std::uint8_t { UpperLeft, UpperRight, LowerLeft, LowerRight };

}  // namespace ui

template <>
inline constexpr auto platform::kWords<ui::Corner> =
    std::to_array<std::string_view>({"upperLeft", "upperRight", "lowerLeft", "lowerRight"});

namespace ui {

// Places its object's children in each frame's layout, the inner ones first. Hidden and destroyed children
// take no room.
class Arranger : public platform::Component {
 public:
  // At once, with everything that is arranged below.
  void ArrangeNow();

  // The room that the children take, with the padding.
  virtual platform::Vec2 ContentSize() { return {}; }
  platform::Vec2 PlainSize() const override;
  bool ArrangesChildren() const override { return true; }

 protected:
  Arranger();
  ~Arranger() override;
  virtual void Arrange() = 0;

  std::vector<platform::Object*> ShownChildren() const;
  // Puts a child's rectangle there, measured from the upper left corner of this object's, to the right and
  // down.
  static void Place(platform::Object& child, platform::Vec2 offset);

 private:
  static void ArrangeAll();
  static void ArrangeInTurn(const std::vector<Arranger*>& now);
  void ArrangeWithRoom();
  platform::Vec2 contentSize_;
  bool hasFailed_ = false;
};

// Cells of one size, row by row. Without a constraint there are as many columns as fit.
class Grid : public Arranger {
 public:
  enum class Constraint : std::uint8_t { None, Columns, Rows };

  platform::Vec2 cellSize = scene("cellSize", platform::Vec2{});  // 0, 0: that of the largest child
  platform::Vec2 spacing = scene("spacing", platform::Vec2{});
  Padding padding = scene("padding", Padding{});
  Constraint constraint = Constraint::None;  // "columns" or "rows" in a layout
  int constraintCount = 1;                   // never less
  Corner startCorner = scene("startCorner", Corner::UpperLeft);
  platform::TextAlign childAlignment = scene("childAlignment", platform::TextAlign::UpperLeft);

  Grid();
  platform::Vec2 ContentSize() override;

 protected:
  void Arrange() override;

 private:
  struct Shape {
    int columns, rows;
  };
  Shape Measure(int count);
  bool fitsCell_ = false;
};

// Children of any size, one beside the other or one below the other.
class Line : public Arranger {
 public:
  float spacing = scene("spacing", 0.0f);
  Padding padding = scene("padding", Padding{});
  platform::TextAlign childAlignment = scene("childAlignment", platform::TextAlign::UpperLeft);

  platform::Vec2 ContentSize() override;

 protected:
  explicit Line(bool isRow) : isRow_(isRow) {}
  void Arrange() override;

 private:
  const bool isRow_;
};

class Row : public Line {
 public:
  Row() : Line(true) {}
};

class Column : public Line {
 public:
  Column() : Line(false) {}
};

// Makes its object as large as what it shows: its text, its picture, or the children that are arranged in it.
class SizeFitter : public Arranger {
 public:
  bool fitsWidth = scene("fitsWidth", false);
  bool fitsHeight = scene("fitsHeight", false);

  platform::Vec2 PlainSize() const override { return {}; }
  bool ArrangesChildren() const override { return false; }

 protected:
  void Arrange() override;
};

}  // namespace ui
