#include "widgets/growth/card_chooser.h"

#include "contexts/roster.h"
#include "core/config_service.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "records/card_box_all.h"
#include "services/user_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

constexpr int kPage = 8, kColumnWidth = 94, kRowHeight = 180;

const platform::Part<CardChooser> part;

}  // namespace

// Whoever is away or dear to the player stays.
bool CardChooser::CanGo(const Models::Card& card) {
  return card.location == 0 && !card.locked && !card.mainCard && !card.provisional;
}

void CardChooser::OnCreated() {
  menuToggles->onChange.Add(
      this, [this](int tab) { ChangeTab(tab == 0 ? AllUnitCardType::Card : AllUnitCardType::Crow); });
  scrollPager->_MaskAtomFunc = {this, [this](int index) { EmptyCard(index); }};
  scrollPager->_UnMaskAtomFunc = {this, [this](int index) { FillCard(index); }};
}

void CardChooser::Setup(const Shared<Models::CardBoxAll>& box, const Shared<Models::Card>& keeper,
                        std::string_view saveKey, int most) {
  cardBoxAll = box;
  this->keeper = keeper;
  this->most = most;
  chosen.clear();
  sortFilterButton->RestoreCard(saveKey, {this, [this] { ShowList(); }});
  menuToggles->Choose(cardType == AllUnitCardType::Crow ? 1 : 0);
  ChangeTab(cardType);
}

void CardChooser::ChangeTab(AllUnitCardType tab) {
  cardType = tab == AllUnitCardType::Crow ? tab : AllUnitCardType::Card;
  const bool isCrow = cardType == AllUnitCardType::Crow;
  const Models::UserStatus& status = *UserService::Instance()->status;
  const i64 count = isCrow ? status.crowCount : status.cardCount,
            room = isCrow ? status.maxCrowCount : status.maxCardCount;
  countText->text = platform::Format("{0}/{1}", count, room);
  countText->color = count > room ? platform::Color{1, 0, 0, 1} : platform::Color{1, 1, 1, 1};
  ShowList();
}

void CardChooser::Serve(const Ref<SynthesisSmallCard>& place, const Ref<SynthesisCardTooltip>& tooltip) {
  place->eventClick.Add(this, [this, tooltip](const Shared<Models::Card>& card) {
    tooltip->object.SetActive(false);
    Toggle(card);
  });
  place->eventMouseOver.Add(this, [tooltip](const Shared<Models::Card>& card) { tooltip->Setup(*card); });
  place->eventMouseOut.Add(this, [tooltip] { tooltip->object.SetActive(false); });
}

void CardChooser::ShowList() {
  List<Models::Card> candidates = List<Models::Card>::Of();
  for (const Shared<Models::Card>& card : cardBoxAll->GetAllByCardType(cardType)) {
    if (!keeper || card->cardSeqId != keeper->cardSeqId) candidates->push_back(card);
  }
  const List<Models::Card> cards = sortFilterButton->Arrange(candidates);
  const int count = static_cast<int>(cards.size());
  icons.assign(count, nullptr);
  scrollPager->SetChildren(this, cardTemplate, count, [this, cards](const Ref<CardIcon2>& icon, int index) {
    icons[index] = icon;
    icon->SetupCard(cards[index]);
    icon->cardIndex = index;
    icon->SetEventClick({this, [this](const Ref<CardIconBase>& pressed) { Toggle(pressed->GetCardInfo()); }});
    icon->SetEventLongPress(
        {this, [this](const Ref<CardIconBase>& pressed) { OpenCharacterDetail(pressed->GetCardInfo()); }});
    icon->Setup(nullptr);
    ShowMark(icon);
  });
  const int line = count > kPage && IsPhone() ? kColumns : kPage;
  const int fillers = count == 0 ? kPage : (line - count % line) % line;
  for (int filler = 0; filler < fillers; ++filler) scrollPager->SetChild(*emptyCardIconTemplate.Create());
  scrollPager->InitializeGridXY(kColumns, 5, kColumnWidth, kRowHeight, count);
  scrollPager->SetForcePageOne();
}

void CardChooser::FillCard(int index) {
  if (index < 0 || index >= std::ssize(icons) || !icons[index] || icons[index]->IsUseSprite()) return;
  icons[index]->Setup(nullptr);
  icons[index]->SetGrayOut(std::ssize(chosen) >= most);
}

void CardChooser::EmptyCard(int index) {
  if (index >= 0 && index < std::ssize(icons) && icons[index]) icons[index]->ImageDisable();
}

// --- Who is chosen.

int CardChooser::Find(const Models::Card& card) const {
  const auto found = std::ranges::find(chosen, card.cardSeqId, &Models::Card::cardSeqId);
  return found == chosen.end() ? -1 : static_cast<int>(found - chosen.begin());
}

void CardChooser::Toggle(const Shared<Models::Card>& card) {
  if (const int at = Find(*card); at >= 0) {
    chosen.erase(chosen.begin() + at);
  } else {
    if (std::ssize(chosen) >= most || !CanGo(*card)) return;
    chosen.push_back(card);
  }
  ShowMarks();
  onChange();
}

void CardChooser::ShowMarks() {
  for (const Ref<CardIcon2>& icon : icons) {
    if (icon) ShowMark(icon);
  }
}

void CardChooser::ShowMark(const Ref<CardIcon2>& icon) {
  icon->SetSelectFrameActive(Find(*icon->GetCardInfo()) >= 0);
  icon->SetGrayOut(std::ssize(chosen) >= most);
}

// --- A closer look at one of them, after which he may be locked.

void CardChooser::OpenCharacterDetail(const Shared<Models::Card>& card) {
  const auto detail = std::make_shared<AllUnitInfoViewContext>();
  if (const auto open = ViewService::GetView<ViewBase>(detail->GetViewName()))
    ViewService::Instance()->RemoveView(open);
  detail->cardBoxAll = cardBoxAll;
  detail->selectCard = card;
  detail->cardType = cardType;
  detail->closeWindow = {this, [this](const List<Models::Card>& cards, bool isDirty) {
                           if (isDirty) OnCloseInfoWindow(cards);
                         }};
  ViewService::Instance()->AddView(detail);
}

void CardChooser::OnCloseInfoWindow(const List<Models::Card>& cards) {
  for (const Shared<Models::Card>& news : cards) {
    cardBoxAll->Replace(news);
    if (const int at = Find(*news); at >= 0) chosen[at] = news;
  }
  std::erase_if(chosen, [](const Shared<Models::Card>& card) { return !CanGo(*card); });
  ShowList();
  onChange();
}

}  // namespace Korvath
