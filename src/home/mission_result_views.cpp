/*
 * Three windows that tell how the receiving of mission prizes went. Each takes its missions from
 * the context it was opened with, fills its widgets once on loading and removes itself at the
 * close button. The window for prizes without room builds its rows with the code of the window for
 * received ones and only adds the reason.
 */
#include "contexts/home.h"
#include "home/mail_words.h"
#include "home/mission_prizes.h"
#include "platform/objects/scenes.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

// What one mission has brought.
class MissionPrizeView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const Shared<Models::Mission> mission = event.GetContext<MissionPrizeViewContext>()->missionInfo;
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    // Without a mission the error stands in place of the prizes, and the step ends before anything
    // reads the mission. The close button is bound earlier, so it works in both cases.
    errorMessage->SetActive(!mission);
    prizeFrame->SetActive(static_cast<bool>(mission));
    if (!mission) co_return;
    missionNameText->text = mission->description;
    // One of the two limits is enough for the refusal. The prizes are drawn below in either case.
    messageText->text = mission->itemLimit || mission->cardLimit
                            ? "所持上限に達しているため受け取れませんでした"
                            : "上記の報酬を受け取りました";
    ShowPrizes(*mission, prizeSetPrefab, prizeGrid);
  }

 private:
  Ref<Object> prizeFrame = scene["prizeFrame"];
  Ref<ui::Text> missionNameText = scene["missionNameText"];
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<Object> prizeGrid = scene["prizeGrid"];
  Template<ItemIconCommon> prizeSetPrefab = scene["prizeSetPrefab"];
  Ref<Object> errorMessage = scene["errorMessage"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// What several missions have brought, each told in words.
class MissionReceivingAllView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    for (const Shared<Models::Mission>& mission :
         event.GetContext<MissionReceivingAllViewContext>()->missions) {
      const Ref<MissionAllConfirmSet> row = resultPrefab.Create();
      scrollPager->SetChild(row->object);
      row->obtainment->text = PrizeWords(*mission);
      // Stays blank for a mission whose expiry is no readable date.
      row->limit->text = DeadlineWords(mission->expireDate);
    }
    co_return;
  }

 private:
  struct MissionAllConfirmSet : Component {
    Ref<ui::Text> obtainment = scene["obtainment"];
    Ref<ui::Text> limit = scene["limit"];
  };

  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<MissionAllConfirmSet> resultPrefab = scene["resultPrefab"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// Missions whose prizes found no room.
class MissionUnreceivingAllView : public MissionReceivingAllView {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    // This is no coroutine: the reason is written at the call, and the step of the base class is
    // handed on as it is. The base asks for a MissionReceivingAllViewContext here too, so the
    // context of this window has to fit that type.
    reasonText->text = RoomWords();
    return MissionReceivingAllView::OnViewDidLoad(event);
  }

 private:
  Ref<ui::Text> reasonText = scene["reasonText"];
};

namespace {

const platform::Screen<MissionPrizeView> prize("MissionPrizeView");
const platform::Screen<MissionReceivingAllView> received("MissionReceivingAllView");
const platform::Screen<MissionUnreceivingAllView> unreceived("MissionUnreceivingAllView");

}  // namespace

}  // namespace Korvath
