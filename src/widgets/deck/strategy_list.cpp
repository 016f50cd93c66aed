/*
 * Lists the strategies the player owns and reports which one is picked for a deck. Load has to
 * finish before Show can find a name, as Show looks only through what Load has stored. Show and
 * the filter window both end in ShowEntries, which builds the list anew from strategies,
 * filterType and current.
 */
#include "widgets/deck/strategy_list.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "net/commands/facilities.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "stage/view_service.h"
#include "widgets/sort/list_choice_view.h"

namespace Korvath {

namespace {

const platform::Part<StrategyList> part;

}  // namespace

platform::SpritePtr StrategySign(const std::string& strategyId) {
  return AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetStrategyIconPath(platform::ToInteger<i32>(strategyId).value_or(0)));
}

Step StrategyList::Load() {
  for (const JsonObject& row :
       co_await AskList(Commands::Facility::GetStrategies(), "戦術の取得に失敗しました。")) {
    const auto strategy = New<Models::Strategy>(row.Dictionary());
    // Adds to what is there, so a second Load would list each strategy twice.
    if (strategy->owned) strategies->push_back(strategy);
  }
  filterButton->text = FilterStrategy::NameList[filterType];
  filterButton->OnPress(this, [this] { OpenFilter(); });
}

void StrategyList::OpenFilter() {
  const auto filters = std::make_shared<FilterStrategyViewContext>();
  filters->chosen = filterType;
  filters->closeWindow = {this, [this](i32 type, i32) {
                            // The same filter again leaves the list and its page as they are.
                            if (type == filterType) return;
                            filterType = type;
                            filterButton->text = FilterStrategy::NameList[type];
                            ShowEntries();
                          }};
  ViewService::Instance()->AddModalView(filters);
}

void StrategyList::Show(const std::string& strategyId) {
  current = strategyId;
  const auto chosen =
      std::ranges::find_if(strategies, [&](const auto& strategy) { return strategy->strategyId == current; });
  selectedStrategyName->text = chosen == strategies.end() ? "" : (*chosen)->strategyName;
  selectedStrategyIcon->sprite = StrategySign(current);
  selectedStrategyIcon->object.SetActive(chosen != strategies.end());
  ShowEntries();
}

void StrategyList::ShowEntries() {
  strategyScrollRect->AllChildDestroy();
  for (const auto& strategy : FilterStrategy::GetFilterItem(strategies, filterType)) {
    const Ref<ui::Button> entry = strategyIcon.Create();
    strategyScrollRect->SetChild(entry->object);
    entry->text = strategy->strategyName;
    entry->sign = StrategySign(strategy->strategyId);
    entry->isChosen = strategy->strategyId == current;
    // A press only reports: current and the chosen mark change when the owner calls Show. An id
    // that is not a number is reported as 0.
    entry->OnPress(this, [this, id = strategy->strategyId] {
      if (id != current) onChoose(platform::ToInteger<i64>(id).value_or(0));
    });
  }
  strategyScrollRect->SetForcePageOne();
}

}  // namespace Korvath
