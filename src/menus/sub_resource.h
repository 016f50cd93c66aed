#pragma once
#include "menus/header.h"
#include "menus/shop_resource_model.h"

namespace Korvath {

// The shops' counters of what the player has. The phone's build has others than the browser's.
class SubResourcePlatform : public Component {
 public:
  Event<> onBuyMagicEvent;  // the beads' shop has closed

  virtual void UpdateResource();
  static std::string GetResourceText(i64 value) { return ResourcesIndicator::GetResourceText(value); }

  void OnCreated() override;

 protected:
  Shared<Models::UserResource> userResource;

 private:
  void OnClickBuyButton();

  Ref<HeaderBuyButton> buyButton = scene["buyButton"];
  Ref<ui::Text> goldCoinText = scene["goldCoinText"];
  Ref<ui::Text> battleCoinText = scene["battleCoinText"];
  Ref<ui::Text> magicText = scene["magicText"];
  Ref<ShopResourceModel> resource1 = scene["resource1"];
  Ref<ShopResourceModel> resource2 = scene["resource2"];
  Ref<ShopResourceModel> resource3 = scene["resource3"];
  Ref<ShopResourceModel> resource4 = scene["resource4"];
  Ref<UserServiceObserver> observer = scene.Neighbour();
};

// Waits for a layout that names it.
class SubResource : public Component {
 public:
  Event<> onBuyMagicEvent;

  void OnCreated() override;

 private:
  Ref<SubResourcePlatform> _headerPc = scene["_headerPc"];
  Ref<SubResourcePlatform> _headerSp = scene["_headerSp"];
  Ref<SubResourcePlatform> _headerPlatform;
};

}  // namespace Korvath
