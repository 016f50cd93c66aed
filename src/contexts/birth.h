#pragma once
#include "core/model.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Card;
struct GachaDraw;
struct Skill;
}  // namespace Models

struct GachaViewContext : Opens<"GachaView"> {};

// Which heroes a platform may bring forth.
struct GachaGenerationListViewContext : Opens<"GachaGenerationListView"> {
  bool isGeneration2 = true;  // born from heroes of the first generation, or else of the second
};

// Two parents are chosen. With both given they stand there already.
struct GachaParentsContext : ViewContext {
  Shared<Models::Card> selectCard1, selectCard2;
};
struct GachaSelectGeneration1ViewContext : Opens<"GachaSelectGeneration1View", GachaParentsContext> {
  bool isTutorialRetry = false;  // a new player's first birth, once more
};
struct GachaSelectGeneration2ViewContext : Opens<"GachaSelectGeneration2View", GachaParentsContext> {};

// What a hero can do, told in full.
struct GachaSkillListViewContext : Opens<"GachaSkillListView"> {
  List<Models::Skill> SkillModelList;
};

// What a birth costs, and whether it shall be.
struct GachaCheckDrawViewContext : Opens<"GachaCheckDrawView"> {
  i64 needMagic = 0;
  Callback<void()> clickStart;
};
struct GachaCardLimitViewContext : Opens<"GachaCardLimitView"> {
  Callback<void()> clickStart;
};
struct GachaChangeNeedMagicViewContext : Opens<"GachaChangeNeedMagicView"> {
  i64 beforeMagicNum = 0, afterMagicNum = 0;
};

struct GachaTalkViewContext : Opens<"GachaTalkView"> {
  int generation = 1;  // of the parents
  Shared<Models::GachaDraw> gachaDraw;
  Shared<Models::Card> selectCard1, selectCard2;
};

// The new hero; the parents are kept for another birth.
struct GachaResultContext : ViewContext {
  Shared<Models::Card> drawCard, selectCard1, selectCard2;
};
struct GachaResultGeneration1ViewContext : Opens<"GachaResultGeneration1View", GachaResultContext> {};
struct GachaResultGeneration2ViewContext : Opens<"GachaResultGeneration2View", GachaResultContext> {};

// A new player keeps the first hero, or tries again.
struct GachaTutorialDecideViewContext : Opens<"GachaTutorialDecideView"> {
  Callback<void()> onOkEvent, onRertyEvent;
};

}  // namespace Korvath
