/*
 * Ties screens for loading, the title and notices to their views by name through Opens; most
 * contexts are empty, since the type alone picks the view.
 */
#pragma once
#include "core/json.h"
#include "stage/view_base.h"

namespace Korvath {

struct CacheConfirmationPopupContext : Opens<"CacheConfirmationPopup"> {
  Callback<void()> OnCloseEvent;
};

struct LoadingShortViewContext : Opens<"LoadingShortView"> {};

struct LoadingViewContext : Opens<"LoadingView"> {};

struct LoadingFirstViewContext : Opens<"LoadingFirstView"> {
  // Explicit, so that a bare number never turns into a context by itself; without an argument the
  // stage is 0.
  explicit LoadingFirstViewContext(std::int64_t tutorialStage = 0) : tutorialStage(tutorialStage) {}
  std::int64_t tutorialStage;
};

struct MaintenanceViewContext : Opens<"MaintenanceView"> {
  // Takes the notice by value and moves it in, so a temporary need not be copied.
  explicit MaintenanceViewContext(JsonObject maintenance = {}) : Maintenance(std::move(maintenance)) {}
  JsonObject Maintenance;  // the server's notice
};

struct MaintenanceEndViewContext : Opens<"MaintenanceEndView"> {};

struct TitleViewContext : Opens<"TitleView"> {};

struct VersionUpViewContext : Opens<"VersionUpView"> {};

struct WarningViewContext : Opens<"WarningView"> {};

}  // namespace Korvath
