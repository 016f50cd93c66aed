/*
 * Lists the skills handed over in the context, one column for each, in a paged list. The view
 * creates the columns, and each fills itself from its skill in SetUp, differently for active and
 * passive ones. Nothing is requested from the server.
 */
#include "contexts/birth.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/tutorial_service.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/skills/skill_icons.h"

namespace Korvath {

namespace {

// All that a hero can do, five to a page.
class GachaSkillListView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const List<Models::Skill> skills = event.GetContext<GachaSkillListViewContext>()->SkillModelList;
    // Connected before the early return below, so the player can leave even when there are no
    // skills.
    backButton->OnPress(this, [this] {
      RemoveSelf();
      TutorialService::Instance()->OnCheckPoint();
    });
    // A null list and an empty one look the same to the player, but a null one must not reach the
    // loop.
    emptyText->SetActive(!skills || skills.empty());
    if (!skills) co_return;
    for (const auto& skill : skills) {
      const Ref<GachaSkillColumn> column = gachaSkillColumnPrefab.Create();
      column->SetUp(skill);
      skillList->SetChild(column->object);
    }
    skillList->SetForcePageOne();
  }

 private:
  class GachaSkillColumn : public Component {
   public:
    void SetUp(const Shared<Models::Skill>& skill) {
      constexpr i64 kAttack = 1;
      skillIcon->Setup(skill);
      skillName->text = skill->Name();
      skillLevel->text = platform::Format("Lv.{0}", skill->level);
      skillTypes->SetActive(static_cast<bool>(skill->active));  // the others help by themselves
      // Active and passive parts may both be present; the active description is written later and
      // replaces this one.
      if (skill->passive) skillDescription->text = skill->passive->passiveSkillDescription;
      // Without an active part the condition, range and type stay hidden with skillTypes.
      if (!skill->active) return;
      const ActiveSkillNames names(*skill->active);
      skillDescription->text = skill->active->activeSkillDescription;
      skillConditionType->text = names.condition;
      skillRange->text = names.range;
      // No type is written when there is no distance text to go with it.
      if (names.distanceAttack.empty()) return;
      // Type 1 reads as an attack; any other value is labelled as healing.
      skilType->text = (skill->active->skillType == kAttack ? "攻撃 " : "回復 ") + names.distanceAttack;
    }

   private:
    Ref<AllUnitSkillIcon> skillIcon = scene["skillIcon"];
    Ref<ui::Text> skillName = scene["skillName"];
    Ref<ui::Text> skillLevel = scene["skillLevel"];
    Ref<ui::Text> skillDescription = scene["skillDescription"];
    Ref<Object> skillTypes = scene["skillTypes"];
    Ref<ui::Text> skillConditionType = scene["skillConditionType"];
    Ref<ui::Text> skillRange = scene["skillRange"];
    Ref<ui::Text> skilType = scene["skilType"];
  };

  Ref<ScrollPager> skillList = scene["skillList"];
  Template<GachaSkillColumn> gachaSkillColumnPrefab = scene["gachaSkillColumnPrefab"];
  Ref<Object> emptyText = scene["emptyText"];
  Ref<ui::Button> backButton = scene["backButton"];
};

const platform::Screen<GachaSkillListView> screen("GachaSkillListView");

}  // namespace

}  // namespace Korvath
