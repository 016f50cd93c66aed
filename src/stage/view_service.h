#pragma once
#include <concepts>

#include "core/singleton.h"
#include "platform/ui/canvas.h"
#include "stage/modal_black.h"
#include "stage/transition_effect.h"
#include "stage/view_base.h"

namespace Korvath {

// Opens, stacks, changes and closes every screen. All of these return at once; touches are kept from the
// screens from the call on.
class ViewService : public SingletonComponent<ViewService> {
 public:
  // Replaces all screens. The latest change wins: it ends those that have not come to their end yet. Asking
  // again for a screen that is still opening does nothing.
  void ChangeView(std::shared_ptr<ViewContext> context, Callback<void()> completion = {});
  void ChangeView(std::string viewName, std::shared_ptr<ViewContext> context = {},
                  Callback<void()> completion = {});
  void BackView(std::shared_ptr<ViewContext> context = {}, Callback<void()> completion = {});

  // Opens a screen over the others, which go on.
  void AddView(std::shared_ptr<ViewContext> context, Ref<Object> parent = {});
  void AddView(std::string viewName, std::shared_ptr<ViewContext> context = {}, Ref<Object> parent = {});
  // The others cannot be touched until it is gone.
  void AddModalView(std::shared_ptr<ViewContext> context);
  void AddModalView(std::string viewName, std::shared_ptr<ViewContext> context = {});

  void RemoveView(const Ref<ViewBase>& view);
  void RemoveViewInParent(const Object& object);  // the screen that it stands in
  void RemoveAllView();

  // Those that are still loading, or hidden, count as well.
  template <class T>
  static std::vector<Ref<T>> GetViews() {
    return platform::All<T>();
  }
  template <class T>
  static Ref<T> GetView() {
    return platform::FindAnywhere<T>();
  }
  template <class T>
  static Ref<T> GetView(std::string_view viewName) {
    for (const Ref<T>& view : GetViews<T>()) {
      if (view->object.name == viewName) return view;
    }
    return nullptr;
  }

  // A screen is on its way.
  bool IsOpening() const;
  // The screen that was opened with this context is on its way, or there.
  bool IsOpen(const ViewContext& context) const;
  bool IsOpen(std::string_view viewName) const;
  // The target of the latest change; the error popup leaves it as it was.
  const std::string& CurrentView() const { return currentView; }
  std::string PreviousView() const;
  void SortCanvas();

 protected:
  void OnInitialize() override;

 private:
  struct Opening {
    std::string viewName;
    StepHandle step;
    std::shared_ptr<ViewContext> context = {};
    bool IsOf(std::string_view name) const { return step.IsRunning() && viewName == name; }
  };

  bool MayOpen(const std::string& viewName) const;
  bool IsLeaving() const { return isLeaving && change.step.IsRunning(); }
  void StartChange(std::string viewName, std::shared_ptr<ViewContext> context, Callback<void()> completion);
  void StartAdd(std::string viewName, std::shared_ptr<ViewContext> context, Ref<Object> parent, bool modal);
  Step Change(std::string viewName, std::shared_ptr<ViewContext> context, Callback<void()> completion);
  Step Add(std::string viewName, std::shared_ptr<ViewContext> context, Ref<Object> parent, bool modal);
  // Nothing when the screen was removed while it loaded.
  StepOf<Ref<ViewBase>> Open(std::string viewName, std::shared_ptr<ViewContext> context, Ref<Object> parent,
                             bool modal);

  // Where screens stand while they load: alive, and not to be seen.
  Ref<ui::Canvas> Loading = scene["Loading"];
  Template<TransitionEffect> TransitionResource = scene["TransitionResource"];
  Template<ModalBlack> BackgroundResource = scene["BackgroundResource"];

  std::vector<std::string> previousViews;  // the oldest first
  std::vector<Ref<ViewBase>> views;        // every screen that this has opened
  std::string currentView;

  Opening change;
  bool isLeaving = false;   // the change has not made its screen yet
  bool isRemoving = false;  // it takes the old ones away, at this very moment
  std::vector<Opening> adds;
  Ref<TransitionEffect> transitionEffect;
};

// Go to a screen, or open it over the others, with its context as it is.
template <std::derived_from<ViewContext> Context>
void ChangeView() {
  ViewService::Instance()->ChangeView(std::make_shared<Context>());
}
template <std::derived_from<ViewContext> Context>
void AddModalView() {
  ViewService::Instance()->AddModalView(std::make_shared<Context>());
}

// Opens a popup and waits until it is gone. What it answered stands in its context. Where one of its kind is
// open already, it comes after it.
Step ShowUntilClosed(std::shared_ptr<ViewContext> context);

}  // namespace Korvath
