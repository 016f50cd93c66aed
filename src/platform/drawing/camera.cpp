#include "platform/drawing/camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {

namespace {

constexpr Vec2 kPicture{kLayoutWidth, kLayoutHeight};

std::vector<Camera*> cameras;

float Radians(float degrees) {
  return degrees * std::numbers::pi_v<float> / 180;
}

// Turned about z, then x, then y, as objects are.
Vec3 Turn(Vec3 v, Vec3 degrees) {
  const float cx = std::cos(Radians(degrees.x)), sx = std::sin(Radians(degrees.x));
  const float cy = std::cos(Radians(degrees.y)), sy = std::sin(Radians(degrees.y));
  const float cz = std::cos(Radians(degrees.z)), sz = std::sin(Radians(degrees.z));
  v = {v.x * cz - v.y * sz, v.x * sz + v.y * cz, v.z};
  v = {v.x, v.y * cx - v.z * sx, v.y * sx + v.z * cx};
  return {v.x * cy + v.z * sy, v.y, v.z * cy - v.x * sy};
}

Vec3 TurnBack(Vec3 v, Vec3 degrees) {
  const float cx = std::cos(Radians(degrees.x)), sx = std::sin(Radians(degrees.x));
  const float cy = std::cos(Radians(degrees.y)), sy = std::sin(Radians(degrees.y));
  const float cz = std::cos(Radians(degrees.z)), sz = std::sin(Radians(degrees.z));
  v = {v.x * cy - v.z * sy, v.y, v.z * cy + v.x * sy};
  v = {v.x, v.y * cx + v.z * sx, v.z * cx - v.y * sx};
  return {v.x * cz + v.y * sz, v.y * cz - v.x * sz, v.z};
}

}  // namespace

Camera::Camera() {
  cameras.push_back(this);
  const std::vector<int> shown = scene["layers"];
  for (const int layer : shown) Show(layer);
}

Camera::~Camera() {
  std::erase(cameras, this);
}

const std::vector<Camera*>& Camera::Every() {
  return cameras;
}

void Camera::RemoveFilter(ScreenFilter filter) {
  const auto found = std::find(filters_.begin(), filters_.end(), filter);
  if (found != filters_.end()) filters_.erase(found);
}

Vec3 Camera::Rotation() const {
  Vec3 sum;
  for (const Object* at = &object; at; at = at->Parent()) sum = sum + at->Rotation();
  return sum;
}

Vec3 Camera::Forward() const {
  return Turn({0, 0, 1}, Rotation());
}

// Half of the width and of the height that it sees there.
Vec2 Camera::HalfView(float distance) const {
  const float height = fieldOfView > 0 ? std::tan(Radians(fieldOfView) / 2) * distance : orthographicSize;
  const float aspect = viewport.width * kPicture.x / (viewport.height * kPicture.y);
  return {height * aspect, height};
}

Vec3 Camera::WorldToViewport(Vec3 world) const {
  const Vec3 seen = TurnBack(world - object.WorldPosition(), Rotation());
  const Vec2 half = HalfView(seen.z);
  return {0.5f + seen.x / (2 * half.x), 0.5f + seen.y / (2 * half.y), seen.z};
}

Vec3 Camera::ViewportToWorld(Vec3 view) const {
  const Vec2 half = HalfView(view.z);
  return object.WorldPosition() +
         Turn({(view.x - 0.5f) * 2 * half.x, (view.y - 0.5f) * 2 * half.y, view.z}, Rotation());
}

Vec3 Camera::WorldToScreen(Vec3 world) const {
  const Vec3 view = WorldToViewport(world);
  return {(viewport.x + view.x * viewport.width) * kPicture.x,
          (viewport.y + view.y * viewport.height) * kPicture.y, view.z};
}

Vec3 Camera::ScreenToWorld(Vec3 screen) const {
  return ViewportToWorld({(screen.x / kPicture.x - viewport.x) / viewport.width,
                          (screen.y / kPicture.y - viewport.y) / viewport.height, screen.z});
}

bool Camera::Place(Affine& map, float z) const {
  const Vec3 screen = WorldToScreen({map.tx, map.ty, z});
  if (fieldOfView > 0 && (screen.z < nearPlane || screen.z > farPlane)) return false;
  const float unit = viewport.height * kPicture.y / (2 * HalfView(screen.z).y);
  const float roll = -Radians(Rotation().z);
  const float c = std::cos(roll) * unit, s = std::sin(roll) * unit;
  const Affine flat{map.a, map.b, map.c, map.d, 0, 0};
  map = Affine{c, s, -s, c, screen.x - kPicture.x / 2, screen.y - kPicture.y / 2} * flat;
  return true;
}

Rect Camera::Frame() const {
  return {(viewport.x - 0.5f) * kPicture.x, (viewport.y - 0.5f) * kPicture.y, viewport.width * kPicture.x,
          viewport.height * kPicture.y};
}

}  // namespace platform
