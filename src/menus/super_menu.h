#pragma once
#include "menus/menu_entries.h"
#include "platform/ui/image.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// The way to the castle. While it is closed, a tooltip says so.
class SuperMenuBattleTowerButton : public Component, public HoverHandler {
 public:
  Event<> onClickEvent;

  void Setup(bool active);
  void SetWindow();
  void OnClick();

  void OnCreated() override;
  void OnHover(bool isOver) override;

 private:
  Ref<ui::Button> battleTowerButton = scene.Neighbour();
  Ref<ui::Image> battleTowerLavel = scene["battleTowerLavel"];
  Ref<Object> battleTowerTooltip = scene["battleTowerTooltip"];
  platform::SpritePtr battleTowerOffSprite = scene["battleTowerOffSprite"];
  platform::SpritePtr battleTowerOnSprite = scene["battleTowerOnSprite"];
  platform::SpritePtr battleTowerGraySprite = scene["battleTowerGraySprite"];
  platform::SpritePtr battleTowerlavelSprite = scene["battleTowerlavelSprite"];
  platform::SpritePtr battleTowerlavelGraySprite = scene["battleTowerlavelGraySprite"];
  bool isActive = false;
};

// The global menu as the side menu slides it in. Its locks follow the player's state of the moment it is
// made; what has been rebuilt since opens with the menu.
class SuperMenu : public Component {
 public:
  Event<JsonObject> onUseItemClose;

  void Init();
  void UpdateNotification();

 private:
  Ref<MenuEntries> entries = scene.Neighbour();
  Ref<SuperMenuBattleTowerButton> battleTowerButton = scene["battleTowerButton"];
  Ref<ui::Button> contanctUsButton = scene["contanctUsButton"];
  Ref<ui::Button> linkageButton = scene["linkageButton"];  // of the browser build
  Ref<Object> shopBadgeObject = scene["shopBadgeObject"];
  // While an event asks for attention.
  Ref<Object> missionButtonEffect = scene.Optional("missionButtonEffect");
  Ref<Object> shopButtonEffect = scene.Optional("shopButtonEffect");
};

}  // namespace Korvath
