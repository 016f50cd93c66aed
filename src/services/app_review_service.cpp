/*
 * Decides whether the player may be asked for a review and opens the view that asks. Flags in the
 * save data remember the used occasions, while reservations last only as long as the service.
 * OpenView marks its occasion as used before the view appears.
 */
#include "services/app_review_service.h"

#include <optional>

#include "core/config_service.h"
#include "services/save_data_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

// A type without a key has no flag of its own, so only the general one can hold it back.
std::optional<SaveDataKeys::Key> ShownKey(AppReviewType type) {
  switch (type) {
    case AppReviewType::GetCard:
      return SaveDataKeys::SpAppReviewGetCard;
    case AppReviewType::QuestClear:
      return SaveDataKeys::SpAppReviewQuestClear;
    case AppReviewType::CardQuestClear:
      return SaveDataKeys::SpAppReviewCardQuestClear;
    case AppReviewType::CardLove:
      return SaveDataKeys::SpAppReviewCardLove;
    default:
      return std::nullopt;
  }
}

bool IsSet(SaveDataKeys::Key key) {
  return SaveDataService::Instance()->GetValue(key).As<int>() != 0;
}

}  // namespace

bool AppReviewService::Reviewable() const {
  return IsPhone() && !IsSet(SaveDataKeys::SpAppReview);
}

bool AppReviewService::CheckReviewable(AppReviewType type) const {
  const auto key = ShownKey(type);
  return Reviewable() && !(key && IsSet(*key));
}

void AppReviewService::Achivement(AppReviewType type) {
  if (const auto key = ShownKey(type)) SaveDataService::Instance()->SetValue(*key, 1);
  // A used occasion must not stay reserved, since CheckReserved does not look at its flag.
  reserves.erase(type);
}

void AppReviewService::OpenView(AppReviewType type, std::string value, Callback<void()> onClose) {
  Achivement(type);
  const auto context = std::make_shared<AppReviewViewContext>();
  context->ReviewType = type;
  context->Value = std::move(value);
  context->OnClose = std::move(onClose);
  ViewService::Instance()->AddModalView(context);
}

}  // namespace Korvath
