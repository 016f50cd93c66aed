/*
 * Presents a newly born hero with picture, ability figures, and inherited skill and rune icons
 * that light up one by one. Loading checks the context and fills the view; once the view is added,
 * a timed step reveals the icons that loading left hidden. The context kept at loading serves
 * later for a retry with the same parents and for unloading the pictures. Two derived views decide
 * which selection a retry opens and whether skills are shown, and the first also puts the
 * tutorial's question of whether to keep the hero.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sprite_sheet_service.h"
#include "birth/newborn.h"
#include "contexts/birth.h"
#include "contexts/home.h"
#include "menus/side_menu.h"
#include "net/commands/application.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "records/card.h"
#include "records/master_rows.h"
#include "records/master_service.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/figures/lwf_player.h"
#include "widgets/figures/ui_character.h"
#include "widgets/figures/uv_animation_tester.h"
#include "widgets/heroes/card_icon.h"
#include "widgets/pointer/tooltip_shower.h"
#include "widgets/shown/vertical_text.h"
#include "widgets/skills/skill_icons.h"

namespace Korvath {

namespace {

// The new hero is welcomed: who it is, what it can, and what it has from its parents.
class GachaResultBaseView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { StartStep(ShowInheritance()); }
  void OnViewWillRemove() override;

 protected:
  virtual std::shared_ptr<GachaParentsContext> Again() const = 0;
  // False keeps SetIcons away from the skill list, so its count stays 0 and the whole skills block
  // is hidden. Runes are shown either way.
  virtual bool ShowsSkills() const = 0;

  Ref<SideMenu> sidemenu = scene["sidemenu"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];

 private:
  // Sizes the arrays of places below and also caps the loops in SetIcons, so a larger number needs
  // as many places in the scene.
  static constexpr std::size_t kMost = 2;  // icons of a kind

  void SetParameter(const Models::Card& hero);
  void SetIcons(const Models::Card& hero);
  Step ShowInheritance();
  void Retry();

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  std::vector<platform::SpritePtr> lights = scene["lights"];
  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<Development::HeroFigure> figure = scene["figure"];
  Ref<Object> namePlate = scene["namePlate"];
  Ref<VerticalText> nameText = scene["nameText"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<ui::Button> retryButton = scene["retryButton"];
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<TribeSetIcon> tribeSetIcon = scene["tribeSetIcon"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ExpGuage> expGuage = scene["expGuage"];
  Ref<ui::Text> expText = scene["expText"];
  std::array<Ref<ui::Text>, 8> abilityTexts = scene["abilityTexts"];
  Ref<ui::Text> specialSkillText = scene["specialSkillText"];
  Ref<Object> skills = scene["skills"];  // only of two who have some to hand on
  std::array<Ref<Object>, kMost> skillIconBases = scene["skillIconBases"];
  std::array<Ref<Object>, kMost> runeIconBases = scene["runeIconBases"];
  Template<AllUnitSkillIcon> skillIconPrefab = scene["skillIconPrefab"];
  Template<AllUnitRuneIcon> runeIconPrefab = scene["runeIconPrefab"];
  Template<UILWFPlayer> effectLwf = scene["effectLwf"];  // lights up around an icon
  Ref<SkillTooltip> tooltipSkill = scene["tooltipSkill"];
  Ref<AllUnitRuneTooltip> tooltipRune = scene["tooltipRune"];

  std::shared_ptr<GachaResultContext> context;
  std::vector<Ref<Object>> icons;  // in the order in which they appear
};

Step GachaResultBaseView::OnViewDidLoad(ViewLoadEvent event) {
  context = std::dynamic_pointer_cast<GachaResultContext>(event.Context());
  if (!context || !context->drawCard) throw std::invalid_argument("nobody was born");
  const Models::Card& hero = *context->drawCard;
  backGroundImage->sprite = lights.at(LightOf(hero.cardId));
  SoundService::Instance()->Play(BgmKeys::Gacha);
  figure->player->Play(context->drawCard, true, "idle", 0, 30);
  backButton->OnPress(this, [] { ChangeView<GachaViewContext>(); });
  retryButton->OnPress(this, [this] { Retry(); });
  homeButton->Setup();
  homeButton->onClickEvent.Add(this, [] {
    ChangeView<HomeViewContext>();
    TutorialService::Instance()->OnCheckPoint();
  });
  SetParameter(hero);
  // Has to be done during loading: ShowInheritance starts when the view is added and walks the
  // list filled here.
  SetIcons(hero);
  co_return;
}

void GachaResultBaseView::SetParameter(const Models::Card& hero) {
  uiCharacter->ShowCard(hero.cardId, hero.rarity);
  nameText->SetInputText(hero.cardName);
  // The plate keeps its width and grows in height with the name: five letters give 44 + 28 * 5 =
  // 184. The count is in UTF-16 units, so a character outside the basic plane takes the height of
  // two.
  constexpr float kLetter = 28, kEdges = 44;
  namePlate->SetSize(
      {namePlate->Size().x, kEdges + kLetter * static_cast<float>(platform::CountUtf16(hero.cardName))});
  levelText->text = std::to_string(hero.level);
  expText->text = std::to_string(hero.exp);
  expGuage->SetExpInfo(hero.exp, hero.nextExp);
  // Each value goes to the text with the same index, maxHp to 0 and luk to 7. There are eight
  // texts, so a ninth value would write past the array.
  const std::array values{hero.maxHp, hero.soul, hero.str, hero.vit, hero.inte, hero.pie, hero.agi, hero.luk};
  for (std::size_t i = 0; i < values.size(); ++i) abilityTexts[i]->text = std::to_string(values[i]);
  // Without a match the text stays as the scene has it. The search does not stop at a hit, so of
  // two rows with one id the later would be shown.
  for (const auto& skill : MasterService::Instance()->Get<Queries::SpecialSkills>().rows) {
    if (skill->specialSkillId == hero.specialSkillId) specialSkillText->text = skill->specialSkillName;
  }
  jobIconBase->Show(hero);
  // A hero of generation 1 has the tribe set hidden, and so would one of 4; only for 2 and 3 are
  // the parents' tribes read.
  const bool hasParents = hero.generation == 2 || hero.generation == 3;
  tribeSetIcon->object.SetActive(hasParents);
  if (hasParents) {
    tribeSetIcon->SetTribeInfo(std::to_string(hero.tribe), std::to_string(hero.parentTribe1),
                               std::to_string(hero.parentTribe2), std::to_string(hero.generation));
  }
}

// Creates the icons hidden and lists them skills first, then runes: two inherited skills and one
// rune give three entries, with the rune last to appear.
void GachaResultBaseView::SetIcons(const Models::Card& hero) {
  constexpr i64 kInherited = 1;
  tooltipSkill->object.SetActive(false);
  tooltipRune->object.SetActive(false);
  const auto add = [this](const auto& icon) {
    icon->SetEventMouseOut({this, [this] {
                              tooltipSkill->object.SetActive(false);
                              tooltipRune->object.SetActive(false);
                            }});
    icon->object.SetActive(false);
    icons.push_back(&icon->object);
  };
  std::size_t count = 0;
  if (hero.skillList && ShowsSkills()) {
    for (const auto& skill : hero.skillList) {
      // Skills that are not inherited use up no place. With types 1, 2, 1, 1 the first and third
      // skill get places 0 and 1, and the fourth is passed over because both are taken.
      if (skill->inheritanceType != kInherited || count == kMost) continue;
      const Ref<AllUnitSkillIcon> icon = skillIconPrefab.Create(skillIconBases[count++]);
      icon->Setup(skill);
      icon->SetEventMouseOver({this, [this](const Ref<AllUnitSkillIcon>& pointed) {
                                 tooltipSkill->Setup(pointed->GetSkillInfo());
                                 ShowTooltipOver(tooltipSkill->object, pointed->object);
                               }});
      add(icon);
    }
  }
  // Comes before the early return below, since a hero without runes must still have an empty
  // skills block hidden.
  skills->SetActive(count > 0);
  count = 0;
  if (!hero.runesList) return;
  for (const auto& rune : hero.runesList) {
    if (count == kMost) break;
    const Ref<AllUnitRuneIcon> icon = runeIconPrefab.Create(runeIconBases[count++]);
    icon->Setup(rune);
    icon->SetEventMouseOver({this, [this](const Ref<AllUnitRuneIcon>& pointed) {
                               tooltipRune->Setup(*pointed->GetRuneInfo());
                               ShowTooltipOver(tooltipRune->object, pointed->object);
                             }});
    add(icon);
  }
}

// One after the other, so that each is seen.
Step GachaResultBaseView::ShowInheritance() {
  // The first icon appears after 0.6 + 7/30, about 0.83 seconds, and the next ones about 0.23
  // apart. A fade lasts 0.33, so one is still fading in when its neighbour starts.
  constexpr float kStep = 7 / 30.0f, kFade = 1 / 3.0f;
  co_await platform::Seconds(0.6f);
  for (const Ref<Object>& icon : icons) {
    co_await platform::Seconds(kStep);
    icon->SetActive(true);
    platform::tween::Alpha(*icon, 1, kFade).From(0);
    effectLwf.Create(icon->Parent())->Load();
  }
}

void GachaResultBaseView::Retry() {
  // The selection puts the parents back only if both are set, so they are handed over together,
  // before the view changes.
  const std::shared_ptr<GachaParentsContext> again = Again();
  again->selectCard1 = context->selectCard1;
  again->selectCard2 = context->selectCard2;
  ViewService::Instance()->ChangeView(again);
}

// Births follow one another, and each hero has large pictures.
void GachaResultBaseView::OnViewWillRemove() {
  if (!context || !context->drawCard) return;  // it never opened
  SpriteSheetService::Instance()->UnloadWithBundle();
  AssetBundleService::UnloadAsset(AssetBundleService::GetAssetBundleName(
      ImageHelper::GetCharacterFullPath(context->drawCard->cardId, FacePattern::Base)));
}

class GachaResultGeneration1View : public GachaResultBaseView {
 public:
  void OnViewDidAdd(ViewLoadEvent event) override {
    GachaResultBaseView::OnViewDidAdd(event);
    const bool isAsked = TutorialService::Instance()->already() && !IsDecided();
    retryTutorialNextButton->object.SetActive(isAsked);
    if (!isAsked) return;
    for (Object* way : {&sidemenu->object, &homeButton->object}) way->SetActive(false);
    retryTutorialNextButton->OnPress(this, [this] {
      // Hidden before the dialog opens, so a second press cannot open another.
      retryTutorialNextButton->object.SetActive(false);
      Decide();
    });
  }

 private:
  std::shared_ptr<GachaParentsContext> Again() const override {
    return std::make_shared<GachaSelectGeneration1ViewContext>();
  }
  bool ShowsSkills() const override { return false; }

  // Only stage 2 exactly counts; a missing entry or any other stage leaves the question open.
  static bool IsDecided() {
    constexpr i32 kDecided = 2;
    return std::ranges::any_of(UserService::Instance()->status->tutorialIds, [](const auto& open) {
      return open->tutorialId == Tutorial::IdTutorialInit && open->tutorialStage == kDecided;
    });
  }

  // A new player may try again until somebody comes who shall stay.
  void Decide() {
    // Keeping the hero is first told to the server, and the tutorial resumes only in the callback
    // of that call. Trying again opens the selection without the parents, unlike Retry, so the
    // player starts with both places free.
    const auto decide = std::make_shared<GachaTutorialDecideViewContext>();
    decide->onOkEvent = {this, [this] {
                           RpcService::Instance()->Call(Commands::Tutorial::DecideTutorial_2(),
                                                        {this, [](const JsonObject&) {
                                                           TutorialService::Instance()->ResumeTutorial();
                                                         }});
                         }};
    decide->onRertyEvent = {this, [] {
                              const auto again = std::make_shared<GachaSelectGeneration1ViewContext>();
                              again->isTutorialRetry = true;
                              ViewService::Instance()->ChangeView(again);
                            }};
    ViewService::Instance()->AddModalView(decide);
  }

  Ref<ui::Button> retryTutorialNextButton = scene["retryTutorialNextButton"];
};

class GachaResultGeneration2View : public GachaResultBaseView {
  std::shared_ptr<GachaParentsContext> Again() const override {
    return std::make_shared<GachaSelectGeneration2ViewContext>();
  }
  bool ShowsSkills() const override { return true; }
};

const platform::Screen<GachaResultGeneration1View> first("GachaResultGeneration1View");
const platform::Screen<GachaResultGeneration2View> second("GachaResultGeneration2View");

}  // namespace

}  // namespace Korvath
