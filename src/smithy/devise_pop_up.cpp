#include "net/commands/application.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/facility.h"
#include "services/rpc_service.h"
#include "services/tutorial_service.h"
#include "smithy/smithy_fields.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/items/smithy_use_item_field.h"

namespace Korvath {

namespace {

SmithyCost CostOf(const Models::Recipe& recipe) {
  SmithyCost cost{.materials = recipe.needMaterials};
  // The tutorial's piece is a present.
  if (!TutorialService::Instance()->already())
    cost.resources = {recipe.needResource1, recipe.needResource2, recipe.needResource3, recipe.needResource4};
  return cost;
}

// --- A recipe is chosen, paid and made.

class SmithyDevisePopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    for (const auto& button : {leftButton, rightButton})
      button->OnPress(this, [this] { Turn(!productDescription->IsActive()); });
    confirmButton->OnPress(this, [this] {
      if (!making.IsRunning()) making = StartStep(Make(recipe));
      TutorialService::Instance()->OnCheckPoint();
    });
    performanceTabs->onChange.Add(
        this, [this](int grade) { performanceField->Show(*recipe->levelParameters[grade]); });
    listField->onChangePart.Add(this, [this](int) { ShowPart(); });
    listField->onSelect.Add(this, [this](int place) { ShowRecipe(place < 0 ? nullptr : Recipes()[place]); });
    const bool isLesson = TutorialService::Instance()->already();
    co_await LoadRecipes(isLesson);
    useItemField->Setup();
    if (isLesson) ending = StartStep(EndLesson());
  }

 private:
  // The lesson's materials were lent, also to who skips it. A question that is still open asks for no price,
  // and goes.
  Step EndLesson() {
    co_await Until([] { return !TutorialService::Instance()->already(); });
    if (!making.IsRunning()) co_return co_await LoadRecipes(false);
    ViewService::Instance()->RemoveView(ViewService::GetView<ViewBase>("SmithyConfirmationPopUp"));
  }

  Step LoadRecipes(bool isLesson) {
    smithy.setRecipes(
        co_await AskList(isLesson ? Commands::Tutorial::GetAllRecipes() : Commands::Facility::GetAllRecipes(),
                         "データの取得に失敗しました"));
    ShowPart();
  }

  const List<Models::Recipe>& Recipes() const {
    const int part = listField->Part();
    return part == 0 ? smithy.weaponRecipes : part == 1 ? smithy.protectorRecipes : smithy.accessoryRecipes;
  }

  void ShowPart() {
    std::vector<SmithyListField::Entry> entries;
    for (const auto& one : Recipes())
      entries.push_back({JsonObject(one->iconId).As<i64>(), JsonObject(one->jobId).As<i64>()});
    listField->Show(std::move(entries));
  }

  void ShowRecipe(const Shared<Models::Recipe>& chosen) {
    recipe = chosen;
    parameterObj->SetActive(static_cast<bool>(recipe));
    confirmButton->SetInteractable(false);
    if (!recipe) return;
    productImage->sprite = EquipmentSprite(JsonObject(recipe->iconId).As<i64>());
    productNameText->text = recipe->equipmentName;
    productDescriptionText->text = recipe->description;
    const List<Models::Recipe::Parameter>& grades = recipe->levelParameters;
    for (std::size_t grade = 0; grade < performanceTabs->Tabs().size(); ++grade)
      performanceTabs->Tabs()[grade]->object.SetActive(grade < grades.size());
    performanceTabs->Choose(0);
    if (grades.size() > 0) performanceField->Show(*grades[0]);
    Turn(false);
    ShowCost();
  }

  // Missing resources can be made up for; missing materials cannot.
  void ShowCost() {
    const SmithyCost cost = CostOf(*recipe);
    resourceField->Show(cost);
    confirmButton->SetInteractable(SmithyResourceField::HasMaterials(cost));
    missingText->text.clear();
    for (const auto& material : cost.materials) {
      if (material->owned >= material->quantity || material->found.empty()) continue;
      if (!missingText->text.empty()) missingText->text += "　";
      missingText->text += platform::Format("{0}：{1}", material->materialName, material->found);
    }
  }

  // Between its elements and its story.
  void Turn(bool isTold) {
    performanceField->ShowAttributes(!isTold);
    productDescription->SetActive(isTold);
  }

  Step Make(Shared<Models::Recipe> product) {
    for (bool isWanted = true; isWanted;) {
      const SmithyCost cost = CostOf(*product);
      const bool isLesson = TutorialService::Instance()->already();  // its last step may be the answer
      const bool isShort = !isLesson && !SmithyResourceField::HasResources(cost);
      std::shared_ptr<SmithyConfirmationPopUpContext> question =
          std::make_shared<SmithyConfirmationPopUpContext>();
      if (isShort) question = std::make_shared<SmithyMagicConfirmationPopUpContext>();
      question->cost = cost;
      co_await ShowUntilClosed(question);
      if (isLesson && !TutorialService::Instance()->already())
        co_return co_await LoadRecipes(false);  // skipped: now it has its price
      if (!question->isConfirmed) co_return;
      TutorialService::Instance()->OnCheckPoint();

      const JsonDictionary assumed = SmithyResourceField::Assumed(cost);
      const std::string& id = product->recipeId;
      const auto made = std::make_shared<SmithyAnimationPopUpContext>();
      made->completion->equipment = New<Models::Equipments>(
          co_await Ask(isLesson  ? Commands::Tutorial::Produce(id)
                       : isShort ? Commands::Facility::ProduceMagic(id, assumed, question->needMagic)
                                 : Commands::Facility::Produce(id, assumed)));
      made->completion->recipe = product;
      if (!isShort)
        made->completion->completeLoadEvent.Add(this, [] { TutorialService::Instance()->OnCheckPoint(); });
      UseUp(product->needMaterials);
      co_await ShowUntilClosed(made);
      if (isLesson) co_await LoadRecipes(false);  // the lesson's materials were lent
      useItemField->Setup();
      if (recipe) ShowCost();
      TutorialService::Instance()->OnCheckPoint();
      isWanted = made->completion->isRetried;
    }
  }

  // Every recipe knows how much there is of what it needs.
  void UseUp(const List<Models::Recipe::Material>& used) {
    std::map<std::string, i32> amounts;
    for (const auto& material : used) amounts[material->materialId] += material->quantity;
    for (const auto* recipes : {&smithy.weaponRecipes, &smithy.protectorRecipes, &smithy.accessoryRecipes}) {
      for (const auto& one : *recipes) {
        for (const auto& material : one->needMaterials) {
          if (const auto amount = amounts.find(material->materialId); amount != amounts.end())
            material->owned -= amount->second;
        }
      }
    }
  }

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<SmithyListField> listField = scene["listField"];
  Ref<SmithyUseItemField> useItemField = scene["useItemField"];
  Ref<Object> parameterObj = scene["parameterObj"];
  Ref<ui::Image> productImage = scene["productImage"];
  Ref<ui::Text> productNameText = scene["productNameText"];
  Ref<SmithyPerformanceField> performanceField = scene["performanceField"];
  Ref<TabRow> performanceTabs = scene["performanceTabs"];  // what it is worth when it turns out better
  Ref<Object> productDescription = scene["productDescription"];
  Ref<ui::Text> productDescriptionText = scene["productDescriptionText"];
  Ref<ui::Button> leftButton = scene["leftButton"];
  Ref<ui::Button> rightButton = scene["rightButton"];
  Ref<SmithyResourceField> resourceField = scene["resourceField"];
  Ref<ui::Text> missingText = scene["missingText"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];

  Models::FacilitySmithy smithy;
  Shared<Models::Recipe> recipe;
  StepHandle making, ending;
};

const platform::Screen<SmithyDevisePopUp> screen("SmithyDevisePopUp");

}  // namespace

}  // namespace Korvath
