#include "widgets/figures/uv_animator.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr float kFramesPerSecond = 30;

const platform::Part<UVAnimator> part;

}  // namespace

void UVAnimator::OnCreated() {
  using platform::Material;
  quad->material =
      quad->material ? quad->material->Copy() : std::make_shared<Material>(Material::Look::Figure);
}

void UVAnimator::SetSheet(std::shared_ptr<const SpriteSheet> sheet, int limitFrame) {
  this->sheet = std::move(sheet);
  this->limitFrame = limitFrame;
  currentFrame = 0;
  offsetFrame = 0;
}

void UVAnimator::SetOrders(int baseOrder, int defaultOrder, std::map<int, int> frameOrders) {
  this->baseOrder = baseOrder;
  this->defaultOrder = defaultOrder;
  this->frameOrders = std::move(frameOrders);
  SetOrder(defaultOrder);
}

void UVAnimator::SetBaseOrder(int order) {
  quad->sortingOrder += order - baseOrder;
  baseOrder = order;
}

void UVAnimator::SetMat(const platform::MaterialPtr& material) {
  const platform::Color tint = Tint();
  quad->material = material;
  quad->material->tint = tint;
}

void UVAnimator::Play(int loop, int startFrame, int offsetFrame, bool stop) {
  this->loop = loop;
  this->offsetFrame = offsetFrame;
  this->stop = stop;
  currentFrame = static_cast<float>(startFrame);
  isPlay = true;
}

void UVAnimator::Reset() {
  sheet = nullptr;
  isPlay = false;
  SetAlpha(0);
}

void UVAnimator::OnLateUpdate() {
  if (!isPlay || !Valid()) return;
  Show();
  if (!stop) currentFrame += Clock::SmoothFrameTime() * kFramesPerSecond;
}

void UVAnimator::Show() {
  if (loop == ToTheEndThenAgain) {
    if (currentFrame >= static_cast<float>(sheet->frames.size())) {
      loop = Again;
      currentFrame = 0;
      offsetFrame = 0;
    }
  } else if (currentFrame >= static_cast<float>(limitFrame)) {
    if (loop == Once) return Finish();
    currentFrame = 0;
    SetOrder(defaultOrder);
  }

  const int frame = offsetFrame + static_cast<int>(currentFrame);
  if (const auto order = frameOrders.find(frame + 1); order != frameOrders.end()) SetOrder(order->second);
  if (frame < 0 || frame >= static_cast<int>(sheet->frames.size())) return;
  const SpriteData& data = sheet->frames[frame];
  quad->texture = sheet->texture;
  quad->textureCorners = data.uv;
  const platform::Vec2 side{isMirrored ? -1.0f : 1.0f, 1};
  object.SetLocalPosition({basePosition + data.offset * side});
  object.SetScale({data.scale * side});
}

}  // namespace Korvath
