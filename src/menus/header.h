#pragma once
#include "core/json.h"
#include "menus/resource_counters.h"
#include "platform/ui/button.h"
#include "services/user_service.h"
#include "widgets/figures/lwf_player.h"
#include "widgets/items/smithy_use_item_field.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

class Header;

// A button with the number of things that wait behind it.
class HeaderButton : public Component {
 public:
  const Ref<ui::Button>& Button() const { return m_button; }
  int informationNum() const { return m_informationNum; }
  void updateInformation(int count);

  void OnCreated() override { updateInformation(0); }

 private:
  Ref<ui::Button> m_button = scene.Neighbour();
  Ref<Object> m_information = scene["m_information"];
  int m_informationNum = 0;
};

// Leads to the beads' shop.
class HeaderBuyButton : public Component, public HoverHandler {
 public:
  Event<> onClickEvent;

  void Setup();
  void OnClick() { onClickEvent(); }

  void OnCreated() override;
  void OnHover(bool isOver) override;

 private:
  Ref<ui::Button> buyButton = scene.Neighbour();
  Ref<UILWFPlayer> buyButtonLwf = scene.Optional("buyButtonLwf");
  bool isLoad = false;
};

// The header as one of the builds has it.
class HeaderPlatform : public Component {
 public:
  void Init();
  void UpdateNotification();
  void SetButtonEnabled(bool enabled) { isButton = enabled; }
  void ShowNormalHeader();
  void ShowSimpleHeader(const std::string& title);

 private:
  void UpdateHeader();
  void Bind(const Ref<ui::Button>& button, void (HeaderPlatform::*click)());
  void OnClickMission();
  void OnClickTool();
  void OnClickShops();
  void OnClickSetting();
  void OnClickNotice();
  void OnClickMenu();
  template <class Context>
  void OpenWindow();
  void CloseWindow();
  void Show(bool simple);

  Ref<Header> _header = scene.Above();
  Ref<UserServiceObserver> observer = scene.Neighbour();
  Ref<PlayerLevelIndicator> playerLevelUI = scene["playerLevelUI"];
  Ref<ResourcesIndicator> resourceslUI = scene["resourceslUI"];
  Ref<HeaderBuyButton> buyButton = scene["buyButton"];
  // While an event asks for attention.
  Ref<Object> missionButtonEffect = scene.Optional("missionButtonEffect");
  Ref<Object> shopButtonEffect = scene.Optional("shopButtonEffect");
  Ref<HeaderButton> missionButton = scene["missionButton"];
  Ref<HeaderButton> toolButton = scene["toolButton"];
  Ref<HeaderButton> shopsButton = scene["shopsButton"];
  Ref<HeaderButton> settingButton = scene["settingButton"];
  Ref<HeaderButton> noticeButton = scene["noticeButton"];
  Ref<ui::Button> headerMenuButton = scene.Optional("headerMenuButton");
  Ref<SmithyUseItemField> useItemField = scene["useItemField"];
  // The simple form has a title in place of these.
  Ref<Object> headerTitle = scene.Optional("headerTitle");
  std::vector<Ref<Object>> simpleHideObjects = scene["simpleHideObjects"];
  bool isButton = false;
};

// The bar at the top of most screens: who plays, what he holds, and the ways to the windows that are open
// from everywhere.
class Header : public Component {
 public:
  Event<> closeOptionEvent;  // the settings have closed
  Event<> closeWindowEvent;  // one of the other windows has
  Event<JsonObject> onUseItemClose;

  void UpdateNotification() { _headerPlatform->UpdateNotification(); }
  void SetButtonEnabled(bool enabled) { _headerPlatform->SetButtonEnabled(enabled); }
  void ShowNormalHeader() { _headerSp->ShowNormalHeader(); }
  void ShowSimpleHeader(const std::string& title) { _headerSp->ShowSimpleHeader(title); }

  void OnCreated() override;

 private:
  Ref<HeaderPlatform> _headerPc = scene["_headerPc"];
  Ref<HeaderPlatform> _headerSp = scene["_headerSp"];
  Ref<HeaderPlatform> _headerPlatform;
};

// Only the beads.
// Waits for a layout that names it.
class SimpleHeader : public Component {
 public:
  void OnStarted() override;

 private:
  void ShowMagic();

  Ref<UserServiceObserver> observer = scene.Neighbour();
  Ref<ui::Button> magicBuyButton = scene["magicBuyButton"];
  Ref<ui::Text> magicQuantity = scene["magicQuantity"];
};

}  // namespace Korvath
