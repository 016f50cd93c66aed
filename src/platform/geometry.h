#pragma once
#include <cmath>

namespace platform {

struct Vec2 {
  float x = 0, y = 0;
  friend bool operator==(Vec2, Vec2) = default;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  float Length() const { return std::hypot(x, y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  Vec2 Flat() const { return {x, y}; }
  friend bool operator==(Vec3, Vec3) = default;
  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator*(Vec3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
};

// Four parts, usually 0 to 1; a tween may run past either end, so only drawing clamps.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  friend bool operator==(Color, Color) = default;
  friend Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

// Lower left corner and size; y points up.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(Rect, Rect) = default;
  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
};

// A flat affine map: x' = a·x + c·y + tx, y' = b·x + d·y + ty.
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // First `inner`, then this.
  friend Affine operator*(const Affine& outer, const Affine& inner) {
    return {outer.a * inner.a + outer.c * inner.b,
            outer.b * inner.a + outer.d * inner.b,
            outer.a * inner.c + outer.c * inner.d,
            outer.b * inner.c + outer.d * inner.d,
            outer.a * inner.tx + outer.c * inner.ty + outer.tx,
            outer.b * inner.tx + outer.d * inner.ty + outer.ty};
  }
  float Determinant() const { return a * d - b * c; }
  // The way back; a map that flattens everything has none and gives the identity.
  Affine Inverse() const {
    const float det = Determinant();
    if (det == 0 || !std::isfinite(det)) return {};
    const Affine turn{d / det, -b / det, -c / det, a / det, 0, 0};
    const Vec2 back = turn.Apply({tx, ty});
    return {turn.a, turn.b, turn.c, turn.d, -back.x, -back.y};
  }
};

}  // namespace platform
