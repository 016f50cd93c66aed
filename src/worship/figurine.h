#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"
#include "records/worship.h"

namespace Korvath {

// One cell of a room's floor: x runs to the lower right, y to the lower left, (0, 0) lies at the back.
struct WorshipCell {
  static constexpr int MathWidthCount = 12, MathHeightCount = 14;

  int x = 0, y = 0;
  friend bool operator==(const WorshipCell&, const WorshipCell&) = default;

  static WorshipCell At(platform::Vec2 world);  // it may lie outside the room
  bool IsInside() const { return x >= 0 && y >= 0 && x < MathWidthCount && y < MathHeightCount; }
  WorshipCell Clamped() const;
  // Its middle, in the layers that hold what stands in the room.
  platform::Vec2 Place() const { return platform::Vec2(505 + 36 * (x - y), -20 - 19 * (x + y)); }
};

// The cells below a piece, from its back corner to its front corner.
struct WorshipFootprint {
  explicit WorshipFootprint(const Models::Figurine& figurine);
  WorshipFootprint(WorshipCell cell) : back(cell), front(cell) {}
  WorshipCell back, front;
  bool Holds(WorshipCell cell) const {
    return cell.x >= back.x && cell.x <= front.x && cell.y >= back.y && cell.y <= front.y;
  }
  bool IsBehind(const WorshipFootprint& other) const;
};

// A carpet or a piece of furniture as it stands in the room.
class WorshipFigurine : public Component {
 public:
  enum class State { Normal, Select, CanSet, NoCanSet };

  Shared<Models::Figurine> figurine;        // where it stands
  Shared<Models::Figurine> selectFigurine;  // where it would stand, while it is lifted
  bool isCarpet = false;
  Ref<WorshipFigurine> putFurniture;  // stands on this one
  Ref<WorshipFigurine> support;       // this one stands on it

  virtual void SetupFigurine(Shared<Models::Figurine> record);
  virtual void SetPosition() { object.SetPosition(WorshipCell{figurine->gridX, figurine->gridY}.Place()); }
  virtual void SetState(State state);

  virtual void Lift();
  void MoveSelectFigurine(WorshipCell cell);
  virtual void ChangeRotation();
  virtual void SettingFigurine();      // it stays where it was moved to
  virtual void ResetSelectFigurine();  // it goes back

  void SetPutFuniture(const Ref<WorshipFigurine>& put);
  void RemoveOnPutFuniture();  // this one leaves what it stands on

  void OnUpdate() override;
  // What is highlighted fades a little and comes back, once a second: its opacity now.
  static float Blink();

 protected:
  Ref<ui::Image> image = scene["image"];
  State state = State::Normal;

 private:
  Step LoadAnimation();
  void SetMirror(bool isMirrored) { image->object.SetRotation({0, isMirrored ? 180.0f : 0.0f, 0}); }
  void ShowAnimation();

  Ref<Object> animetion;
};

}  // namespace Korvath
