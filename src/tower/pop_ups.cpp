/*
 * Fills eight small tower views as they load and wires their buttons, then leaves them waiting for
 * a press. What they show comes from the context they were opened with; the weekly one also reads
 * the user status. Some ways out remove the view and call back into the context, others change to
 * another view. The resuming pop up alone asks the server something, and goes on to a battle or a
 * talk with the answer. The screen objects at the end register each class under its view name.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/birth.h"
#include "contexts/quest.h"
#include "contexts/roster.h"
#include "contexts/story.h"
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/objects/scenes.h"
#include "platform/system/date_time.h"
#include "platform/text.h"
#include "services/error_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "tower/page_turner.h"
#include "tower/tower_widgets.h"
#include "widgets/buttons/buttons.h"
#include "widgets/deck/deck_widgets.h"

namespace Korvath {

namespace {

using platform::Format;

// Anything that is no date leaves the text as it is.
void ShowResetTime(const Ref<ui::Text>& text, const std::string& resetAt) {
  if (const auto at = platform::DateTime::Read(resetAt))
    text->text = at->Format("更新日時yyyy年MM月dd日HH時");
}

// A new week, and how the last one went.
class BattleTowerWeeklyResetPopUp : public ViewBase {
 public:
  // Two sources meet here: level and picture are the user's present ones, while name, floor and
  // rank come from the last result. The user status must be loaded before this view opens.
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<BattleTowerWeeklyResetPopUpContext>();
    const Models::UserStatus& user = *UserService::Instance()->status;
    // With no last result an empty one takes its place, so the texts below need no null check of
    // their own.
    const auto result = context->resultInfo ? context->resultInfo : New<Models::BattleTowerTop::LastResult>();
    // Numbers below 1 count as unknown: rank 12 reads "12位", rank 0 reads "--位".
    const auto known = [](i64 number) { return number > 0 ? std::to_string(number) : "--"; };
    // The lambda keeps its own share of the context, which would otherwise end with this step. OK
    // only calls back; the removal here belongs to the close button.
    okButton->OnPress(this, [context] { context->okClick(); });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    levelText->text = Format("Lv.{0}", user.level);
    charImage->sprite = AssetBundleService::LoadAsset<Sprite>(
        ImageHelper::GetCardIconSPath(user.mainCardId, user.mainCardRarity, user.mainCardColorType));
    nameText->text = result->nickName;
    floorText->text = Format("{0}階", known(result->completeTowerNumber));
    rankText->text = Format("{0}位", known(result->rank));
    ShowResetTime(updateText, context->resetAt);
    co_return;
  }

 private:
  Ref<ui::Text> updateText = scene["updateText"];
  Ref<ui::Image> charImage = scene["charImage"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> rankText = scene["rankText"];
  Ref<ui::Text> floorText = scene["floorText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> okButton = scene["okButton"];
};

// The crew has rested.
class BattleTowerDailyResetPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<BattleTowerDailyResetPopUpContext>();
    // The callback runs while the pop up is still there; the description and notice pop ups remove
    // themselves first and call back afterwards.
    closeButton->OnPress(this, [this, context] {
      context->closeWindow();
      RemoveSelf();
    });
    ShowResetTime(updateText, context->resetAt);
    co_return;
  }

 private:
  Ref<ui::Text> updateText = scene["updateText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

class BattleTowerTimeOverUpdateView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    // Closing does not uncover the view below but changes to the tower view, which is built from a
    // new context.
    closeButton->OnPress(this, [] { ChangeView<BattleTowerViewContext>(); });
    co_return;
  }

 private:
  Ref<ui::Button> closeButton = scene["closeButton"];
};

class BattleTowerDescriptionPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<BattleTowerDescriptionPopUpContext>();
    closeButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->onCloseAction();
    });
    // Begin sets the pager up and shows or hides the two page buttons. Without it they would stay
    // as the scene has them until the first page turn ends.
    pages->Begin();
    co_return;
  }

 private:
  Ref<PageTurner> pages = scene["pages"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

class BattleTowerNoticePopup : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<BattleTowerNoticePopupContext>();
    closeButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->onCloseAction();
    });
    co_return;
  }

 private:
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// The next floor's enemies, each with what it strikes with and what it withstands.
class BattleTowerEnemyPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto info = event.GetContext<BattleTowerEnemyPopUpContext>()->info;
    // Wired before the check below, so that the pop up can be closed even when there is no monster
    // data to show.
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!info || !info->monster) co_return;
    for (const auto& enemy : info->monster->monsterList) {
      // The slot picks the place, not the order in the list. With six places, slot 5 takes the
      // last one, and an enemy with slot 6 or -1 is passed over.
      if (enemy->slot >= 0 && enemy->slot < std::ssize(enemyObjects)) {
        enemyField.Create(enemyObjects[enemy->slot])->Setup(*enemy);
      }
    }
  }

 private:
  class Field : public Component {
   public:
    void Setup(const Models::MonstorCard& enemy) {
      charaImage->sprite = AssetBundleService::LoadAsset<Sprite>(
          ImageHelper::GetCardIconLPath(enemy.iconId, enemy.rarity, enemy.colorType));
      charaNameText->text = enemy.cardName;
      charaLvText->text = Format("Lv.{0}", enemy.level);
      // Job ids from 101 to 300 show the type icon; 300 still has one, 301 does not.
      constexpr i64 kFirstTrade = 101, kFirstSpirit = 301;  // spirits have none
      typeImage->object.SetActive(enemy.jobId >= kFirstTrade && enemy.jobId < kFirstSpirit);
      if (enemy.jobRank == 2) {
        typeImage->ActivateSenior(enemy.jobId, enemy.jobType);
      } else {
        typeImage->ActivateBasis(enemy.jobId, enemy.jobRank, 0, 0, "");
      }
      // Only generations 2 and 3 have the icon showing; the texture is set either way.
      generationIcon->object.SetActive(enemy.generation == 2 || enemy.generation == 3);
      generationIcon->ChangeTexture(enemy.generation);
      raceIcon->ChangeTexture(std::to_string(enemy.tribe));
      leaderIcon->SetActive(enemy.leader);
      guage->SetExpInfo(enemy.hp, enemy.maxHp);
      // Both arrays must keep the order of kElements, and the defences also that of defenceTexts,
      // since a value's index alone tells its element.
      const i64 attacks[] = {enemy.attackFire,  enemy.attackWater, enemy.attackWind, enemy.attackThunder,
                             enemy.attackEarth, enemy.attackHoly,  enemy.attackDark};
      const i64 defences[] = {enemy.defenseFire,  enemy.defenseWater, enemy.defenseWind, enemy.defenseThunder,
                              enemy.defenseEarth, enemy.defenseHoly,  enemy.defenseDark};
      // Only the first attack above zero is shown. With fire 0, water 120 and wind 80, strikes
      // points at index 1, so the icon is "water" and the text "120"; wind goes unmentioned. With
      // no attack above zero the icon is hidden and the text emptied, and kElements is not indexed
      // with the end position.
      const auto* strikes = std::ranges::find_if(attacks, [](i64 value) { return value > 0; });
      attackIcon->object.SetActive(strikes != std::end(attacks));
      attackText->text = strikes == std::end(attacks) ? "" : std::to_string(*strikes);
      if (strikes != std::end(attacks)) attackIcon->ChangeTexture(kElements[strikes - attacks]);
      for (std::size_t i = 0; i < defenceTexts.size(); ++i)
        defenceTexts[i]->text = std::to_string(defences[i]);
    }

   private:
    static constexpr std::array kElements = {"fire", "water", "wind", "thunder", "earth", "holy", "dark"};
    Ref<ui::Image> charaImage = scene["charaImage"];
    Ref<ui::Text> charaNameText = scene["charaNameText"];
    Ref<ui::Text> charaLvText = scene["charaLvText"];
    Ref<JobIconManager> typeImage = scene["typeImage"];
    Ref<RaceIcon> raceIcon = scene["raceIcon"];
    Ref<GenerationIcon> generationIcon = scene["generationIcon"];
    Ref<Object> leaderIcon = scene["leaderIcon"];
    Ref<ExpGuage> guage = scene["guage"];
    Ref<AttributeIcon> attackIcon = scene["attackIcon"];
    Ref<ui::Text> attackText = scene["attackText"];
    std::array<Ref<ui::Text>, 7> defenceTexts = scene["defenceTexts"];
  };

  std::array<Ref<Object>, 6> enemyObjects = scene["enemyObjects"];
  Template<Field> enemyField = scene["enemyField"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// Nobody of the crew can fight any more.
class BattleTowerBattleFailedView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    allUnitButton->OnPress(this, [] { ChangeView<AllUnitViewContext>(); });
    gachaButton->OnPress(this, [] { ChangeView<GachaViewContext>(); });
    questButton->OnPress(this, [] { ChangeView<QuestViewContext>(); });
    closeButton->OnPress(this, [] { ChangeView<BattleTowerViewContext>(); });
    co_return;
  }
  // The box is read once, as the view is about to go, so ticking it back and forth before that
  // stores nothing.
  void OnViewWillRemove() override {
    SaveDataService::Instance()->SetValue(SaveDataKeys::BattleTowerBattleFailedSkip, checkButton->Checked());
  }

 private:
  Ref<ui::Button> allUnitButton = scene["allUnitButton"];
  Ref<ui::Button> gachaButton = scene["gachaButton"];
  Ref<ui::Button> questButton = scene["questButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<CheckBoxButton> checkButton = scene["checkButton"];
};

// The player comes back while a floor is still being fought for.
class NotClearBattleTowerPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    replayButton->OnPress(this, [this] {
      // A second press while the request is still running is dropped, so that one answer at most
      // leads to a change of view.
      if (!answering.IsRunning()) answering = StartStep(Replay());
    });
    co_return;
  }

 private:
  // Asks the server for the unfinished floor and goes where it was left. Both early returns leave
  // the pop up standing, and as the step has then ended, the next press starts a new one.
  Step Replay() {
    const JsonObject answer = co_await RpcService::Instance()->CallWait(Commands::BattleTower::Restore());
    if (answer.IsNothing()) co_return;  // the player may try again
    if (!answer.IsDictionary()) {
      ErrorService::ShowError(ErrorCode::Default, "討伐情報の取得に失敗しました");
      co_return;
    }
    const auto shared = New<Models::QuestShared>(answer.Dictionary());
    // Sound stops only once there is a usable answer; after a failed try it goes on as before.
    SoundService::Instance()->StopVoice(SoundService::VOICE_01);
    SoundService::Instance()->Stop("", 1);
    // The same quest data goes to either view; IsBattle decides whether the player comes back into
    // the fight or into the talk.
    if (shared->IsBattle) {
      ViewService::Instance()->ChangeView(std::make_shared<BattleTowerBattleViewContext>(shared));
    } else {
      ViewService::Instance()->ChangeView(std::make_shared<TalkViewContext>(shared));
    }
  }

  Ref<ui::Button> replayButton = scene["replayButton"];
  StepHandle answering;
};

// The string is the name a context gives in GetViewName, so both must be spelled alike:
// NotClearBattleTowerPopUpContext returns the last one here.
const platform::Screen<BattleTowerWeeklyResetPopUp> week("BattleTowerWeeklyResetPopUp");
const platform::Screen<BattleTowerDailyResetPopUp> day("BattleTowerDailyResetPopUp");
const platform::Screen<BattleTowerTimeOverUpdateView> timeOver("BattleTowerTimeOverUpdateView");
const platform::Screen<BattleTowerDescriptionPopUp> description("BattleTowerDescriptionPopUp");
const platform::Screen<BattleTowerNoticePopup> notice("BattleTowerNoticePopup");
const platform::Screen<BattleTowerEnemyPopUp> enemies("BattleTowerEnemyPopUp");
const platform::Screen<BattleTowerBattleFailedView> failed("BattleTowerBattleFailedView");
const platform::Screen<NotClearBattleTowerPopUp> notClear("NotClearBattleTowerPopUp");

}  // namespace

}  // namespace Korvath
