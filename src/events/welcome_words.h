#pragma once
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "core/json.h"
#include "core/model.h"
#include "platform/text.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

// The words of the town's opening break their lines with a backslash and an n.
inline std::string WithLines(std::string text, std::string_view lineBreak = "\n") {
  constexpr std::string_view kBreak = "\\n";
  for (std::size_t at = text.find(kBreak); at != std::string::npos; at = text.find(kBreak, at)) {
    text.replace(at, kBreak.size(), lineBreak);
  }
  return text;
}

// By the item, or by the currency that it is.
inline void ShowWelcomePrize(const JsonObject& prize, const Ref<SwitchableImage>& icon) {
  const std::string itemId = prize["icon_id"].ToString();
  icon->Image()->sprite = nullptr;  // or that of an earlier mission would stay
  icon->ChangeTexture(itemId.empty() ? prize["prize_category"].ToString() : itemId);
  if (icon->Image()->sprite) return;
  icon->Image()->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetItemIconPath(prize["icon_id"].As<i64>()));
}

}  // namespace Korvath
