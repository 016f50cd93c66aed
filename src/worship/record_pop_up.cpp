/*
 * Shows three lists of players as tabs over one pager: favourites, those whose palace was liked,
 * and those who liked this one. All three come with one request, and a change of tab only rebuilds
 * the rows from memory. A press in a row starts either a visit, which leaves its answer in the
 * context and closes the pop-up, or a change of favourite, which updates the lists and redraws.
 * Both share one step handle, so one blocks the other while it runs.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/worship.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/worship.h"
#include "services/rpc_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/tooltip_button.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

namespace {

// The values index userList as well as the labels and frames of a row, and are compared with the
// tab row's choice, so the order must agree in all of them. TabTypeMax is the number of lists.
enum Tab : int { TabTypeFavorite, TabTypeLiked, TabTypeBeLiked, TabTypeMax };

// Keeps the text within eight digits and a plus sign: 99999999 is printed as it is, 100000000
// becomes 99999999+.
std::string CountText(i64 count) {
  constexpr i64 kMost = 100'000'000;
  return count < kMost ? std::to_string(count) : "99999999+";
}

// Favourites, and who liked whose palace.
class WorshipRecordPopUp : public ViewBase {
 public:
  using Context = WorshipRecordPopUpContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  using User = Shared<Models::WorshipUser>;

  class WorshipFavoriteFrame : public Component {
   public:
    Ref<TooltipButton> visitButton = scene["visitButton"];
    Ref<ui::Button> favoriteButton = scene["favoriteButton"];

    // isPublic is the player's own setting, not that of the user in the row, so it is the same for
    // every row of a list.
    void Setup(const Models::WorshipUser& user, int tab, bool isPublic) {
      constexpr std::string_view kLabels[] = {"お気に入り登録日時", "褒めた日時", "褒められた日時"};
      const platform::DateTime at = user.createAt;
      changeLavel->text = kLabels[tab];
      frame->sprite = frames[tab];
      // The year is left out: 5 March, 9:07 gives 03/05 09：07.
      favoriteTimeText->text =
          platform::Format("{0:00}/{1:00} {2:00}：{3:00}", at.Month(), at.Day(), at.Hour(), at.Minute());
      userName->text = user.nickname;
      userImage->sprite = AssetBundleService::LoadAsset<Sprite>(
          ImageHelper::GetCardIconSPath(user.mainCardId, user.rarity, user.colorType));
      favoriteButton->text = user.favoriteFlag ? "お気に入り済" : "お気に入り";
      // The flag serves as the index: false takes the first sign, true the second.
      favoriteButton->sign = signs[user.favoriteFlag];
      // What follows is only for a player whose own palace is closed: the visit button is put to
      // sleep with the reason as its text. The favourite button keeps working.
      if (isPublic) return;
      visitButton->GetButton()->text = "非公開";
      visitButton->Sleep("八尋殿を公開すると、訪問できます。");
    }

   private:
    Ref<ui::Image> frame = scene["frame"];
    Ref<ui::Image> userImage = scene["userImage"];
    Ref<ui::Text> userName = scene["userName"];
    Ref<ui::Text> changeLavel = scene["changeLavel"];
    Ref<ui::Text> favoriteTimeText = scene["favoriteTimeText"];
    std::vector<platform::SpritePtr> frames = scene["frames"];
    std::vector<platform::SpritePtr> signs = scene["signs"];  // not yet, already
  };

  void SetList(bool isNewTab);
  void SetFavoriteDate(const JsonDictionary& answer);
  void Mark(i64 userId, bool isFavorite);
  Step OnClickVisit(User user);
  Step OnClickFavorite(User user);

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Text> praiseText = scene["praiseText"];
  Ref<ui::Text> praisedText = scene["praisedText"];
  Ref<ui::Text> favoriteText = scene["favoriteText"];
  Ref<TabRow> tabRow = scene["tabRow"];
  Ref<Object> informationText = scene["informationText"];
  Ref<Object> emptyText = scene["emptyText"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<WorshipFavoriteFrame> frameTemplate = scene["frameTemplate"];

  std::shared_ptr<Context> context;
  std::array<List<Models::WorshipUser>, TabTypeMax> userList;
  bool isLimit = false;
  i32 favoriteMax = 0;
  StepHandle acting;
};

Step WorshipRecordPopUp::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  closeButton->OnPress(this, [this] { RemoveSelf(); });
  tabRow->onChange.Add(this, [this](int) { SetList(true); });
  const JsonDictionary answer = co_await Ask(Commands::Palace::GetAllTargetUsers());
  const Reader in(answer);
  userList[TabTypeLiked] = in.Recs<Models::WorshipUser>("liked", Missing::AlwaysEmpty);
  userList[TabTypeBeLiked] = in.Recs<Models::WorshipUser>("be_liked", Missing::AlwaysEmpty);
  // The maximum is read from this first answer only, and it must be stored before SetFavoriteDate
  // prints it.
  favoriteMax = in.I32("favorite_max");
  SetFavoriteDate(answer);
  praiseText->text = CountText(context->publishingStatus->likeTotal);
  praisedText->text = CountText(context->publishingStatus->beLikedTotal);
  SetList(true);
}

// Serves the first load and the answer to a change of favourite alike, so both must carry the
// limit flag and the full list of favourites. With 12 favourites and a maximum of 50 the text
// reads 12/50.
void WorshipRecordPopUp::SetFavoriteDate(const JsonDictionary& answer) {
  const Reader in(answer);
  isLimit = in.Flag("limit_flag");
  userList[TabTypeFavorite] = in.Recs<Models::WorshipUser>("favorites", Missing::AlwaysEmpty);
  favoriteText->text = platform::Format("{0}/{1}", userList[TabTypeFavorite].size(), favoriteMax);
}

void WorshipRecordPopUp::SetList(bool isNewTab) {
  // The page must be read before the rows are destroyed, to return to it at the end.
  const int tab = tabRow->Chosen(), page = scrollPager->GetPageNum();
  informationText->SetActive(tab != TabTypeFavorite);
  emptyText->SetActive(userList[tab].empty());
  scrollPager->AllChildDestroy();
  for (const User& user : userList[tab]) {
    const Ref<WorshipFavoriteFrame> row = frameTemplate.Create();
    row->Setup(*user, tab, context->publishingStatus->status);
    // The user is captured by value, so the record stays alive for the buttons even after
    // SetFavoriteDate has replaced the list it came from.
    const auto act = [this, user](Step (WorshipRecordPopUp::*action)(User)) {
      if (!acting.IsRunning()) acting = StartStep((this->*action)(user));
    };
    row->visitButton->GetButton()->OnPress(this, [act] { act(&WorshipRecordPopUp::OnClickVisit); });
    row->favoriteButton->OnPress(this, [act] { act(&WorshipRecordPopUp::OnClickFavorite); });
    scrollPager->SetChild(row->object);
  }
  if (isNewTab || userList[tab].empty()) return scrollPager->SetForcePageOne();
  // Removing a favourite can leave fewer pages than before: a remembered page 3 with a maximum of
  // 2 becomes 2.
  scrollPager->SetPage(std::min(page, scrollPager->GetMaxPageNum()));
}

// The user is taken by value, because the step goes on after the press has returned and a
// reference might not last through the wait.
Step WorshipRecordPopUp::OnClickVisit(User user) {
  const JsonDictionary answer =
      co_await Ask(Commands::Palace::GetTargetInfo(user->targetUserId, user->division));
  // The palace may have been closed since the list was loaded. Then only a notice is shown, and
  // the pop-up stays open with its lists.
  if (!answer.GetObject("result").As<bool>()) {
    co_await ShowUntilClosed(
        std::make_shared<WorshipCheckPopUpContext>(WorshipCheckPopUpContext::TypeWindowVisit));
    co_return;
  }
  context->visit = New<Models::FreindData>(answer);
  RemoveSelf();
}

Step WorshipRecordPopUp::OnClickFavorite(User user) {
  using Question = WorshipCheckPopUpContext;
  // Kept from before the waits, as Mark overwrites the flag and the new value is the opposite of
  // this one.
  const bool isFavorite = user->favoriteFlag;
  const i64 id = user->targetUserId;
  JsonObject answer;
  // For a removal the check pop-up asks and also sends the request, so only its answer is fetched
  // here. An addition is sent straight away, unless the limit is already known to be reached; then
  // nothing is sent and answer stays empty.
  if (isFavorite) {
    const auto question = std::make_shared<Question>(Question::TypeWindowFavorite, id);
    co_await ShowUntilClosed(question);
    answer = question->answer;
  } else if (!isLimit) {
    answer = co_await RpcService::Instance()->CallWait(Commands::Palace::AddFavoriteUser(id, user->division));
  }
  // A plain value in reply to an addition also counts as a full list, even if isLimit still said
  // there was room.
  const bool isFull = !isFavorite && (isLimit || (!answer.IsNothing() && answer.IsPrimitive()));
  if (isFull) {
    co_await ShowUntilClosed(std::make_shared<Question>(Question::TypeWindowLimit));
    co_return;
  }
  // A removal that was not confirmed ends here, with lists and rows unchanged.
  if (!answer.IsDictionary()) co_return;
  Mark(id, !isFavorite);
  SetFavoriteDate(answer.Dictionary());
  SetList(false);
}

// A player can stand in more than one list, each with a record of its own, and the answer to a
// change brings only the favourites anew. The flags in the two like lists would go stale without
// this.
void WorshipRecordPopUp::Mark(i64 userId, bool isFavorite) {
  for (const auto& list : userList) {
    for (const User& user : list) {
      if (user->targetUserId == userId) user->favoriteFlag = isFavorite;
    }
  }
}

const platform::Screen<WorshipRecordPopUp> screen("WorshipRecordPopUp");

}  // namespace

}  // namespace Korvath
