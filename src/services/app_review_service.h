#pragma once
#include <set>
#include <string>

#include "core/singleton.h"
#include "stage/view_base.h"

namespace Korvath {

// The happy moments at which the player may be asked for a review.
enum class AppReviewType : std::int32_t { GetCard, QuestClear, CardQuestClear, CardLove };

struct AppReviewViewContext : Opens<"AppReviewView"> {
  AppReviewType ReviewType = AppReviewType::GetCard;
  std::string Value;  // the hero's name, where the message has one
  Callback<void()> OnClose;
};

// Asks at each of them once, and never again after the player has gone to the store or asked to be left
// alone.
class AppReviewService : public Singleton<AppReviewService> {
 public:
  bool Reviewable() const;
  bool CheckReviewable(AppReviewType type) const;

  // For a later screen to ask.
  void Reserve(AppReviewType type) { reserves.insert(type); }
  bool CheckReserved(AppReviewType type) const { return Reviewable() && reserves.contains(type); }

  void Achivement(AppReviewType type);
  // Whoever calls this has checked first. `value` is the name of the hero that it is about.
  void OpenView(AppReviewType type, std::string value = {}, Callback<void()> onClose = {});

 private:
  std::set<AppReviewType> reserves;
};

}  // namespace Korvath
