/*
 * Runs changes and additions of screens as steps: a change replaces the open screens, an add lays
 * one over them, and both build theirs in Open. Starting a change stops the one before it and the
 * adds still under way, while adds may run side by side. In Open a new screen stays below Loading
 * until OnViewDidLoad has ended; then it moves to its parent, is sorted and is told that it was
 * added. Screens can vanish during a wait, so their references are tested again afterwards.
 */
#include "stage/view_service.h"

#include "assets/asset_bundle_service.h"
#include "assets/sprite_sheet_service.h"
#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/objects/scenes.h"
#include "platform/system/device.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/pointer.h"
#include "platform/ui/rehearsal.h"
#include "services/error_service.h"
#include "services/sound_service.h"
#include "stage/modal_service.h"
#include "stage/popups.h"

namespace Korvath {

namespace {

constexpr std::size_t kHistoryLimit = 5;
constexpr int kOrdersPerScreen = 100;
constexpr std::string_view kHome = "HomeView", kErrorPopup = "ErrorPopupView", kMainScene = "Game",
                           kMessageBox = "MessageBoxView";

// Speaks to everything in the screen that takes part, hidden things too.
template <class Handler, class... Args>
void Tell(const ViewBase& view, void (Handler::*hook)(Args...), std::type_identity_t<Args>... args) {
  for (const Ref<Handler>& handler : view.object.AllBelow<Handler>()) {
    platform::log::Guard(view.object.name, [&] {
      // A handler called earlier may have destroyed this one.
      if (handler) ((*handler).*hook)(args...);
    });
  }
}

void Report(const std::string& fault, const std::string& viewName) {
  ErrorService::ShowError(ErrorCode::Default, fault + " view name: " + viewName);
}

// Some screens have a download of their own. The error popup must show without the network.
Step LoadBundle(std::string viewName) {
  if (viewName == kErrorPopup) co_return;
  const std::string bundle =
      AssetBundleService::AssetIndices().GetBundleNameFromFileIndex("/" + viewName + ".scene");
  if (!bundle.empty()) co_await AssetBundleService::LoadAssetBundleAsync(bundle);
}

// Goes with the step that holds it, unless somebody has taken it over.
struct TemporaryObject {
  Ref<Object> object;
  ~TemporaryObject() {
    if (object) object->Destroy();
  }
};

}  // namespace

void ViewService::OnInitialize() {
  Loading->SetEnabled(false);
  platform::device::NothingOpened().Add(this, [this] {
    // Open reports an error for a name that is already there, so a second notice is dropped while
    // the first is open.
    if (GetView<ViewBase>(kMessageBox)) return;
    const auto notice = std::make_shared<MessageBoxViewContext>();
    notice->message = "ページを開けませんでした。\nこの端末で使えるブラウザがあるか、ご確認ください。";
    AddModalView(notice);
  });
}

// Nothing takes the place of an error, which leads back to the start; and a screen that ends because of a
// change, and tells its caller, must not lead elsewhere.
bool ViewService::MayOpen(const std::string& viewName) const {
  if ((ErrorService::IsShowingError() || isRemoving) && viewName != kErrorPopup) return false;
  // The name may come from the server.
  const bool known = viewName != kMainScene && platform::Scenes::IsKnown(viewName);
  if (!known) Report("view is null.", viewName);
  return known;
}

void ViewService::ChangeView(std::shared_ptr<ViewContext> context, Callback<void()> completion) {
  std::string viewName = context->GetViewName();
  ChangeView(std::move(viewName), std::move(context), std::move(completion));
}

void ViewService::ChangeView(std::string viewName, std::shared_ptr<ViewContext> context,
                             Callback<void()> completion) {
  if (change.IsOf(viewName) || !MayOpen(viewName)) return;
  if (viewName == kHome) {
    previousViews.clear();
  } else if (!currentView.empty()) {
    // With A to E behind F, going to G drops A and leaves B to F.
    if (previousViews.size() >= kHistoryLimit) previousViews.erase(previousViews.begin());
    previousViews.push_back(currentView);
  }
  StartChange(std::move(viewName), std::move(context), std::move(completion));
}

// With A and B behind C, three calls lead to B, A and then HomeView, since the screen that is left
// is not recorded. A refused call returns before the history is touched.
void ViewService::BackView(std::shared_ptr<ViewContext> context, Callback<void()> completion) {
  std::string viewName = PreviousView();
  if (change.IsOf(viewName) || !MayOpen(viewName)) return;
  if (!previousViews.empty()) previousViews.pop_back();
  StartChange(std::move(viewName), std::move(context), std::move(completion));
}

std::string ViewService::PreviousView() const {
  return previousViews.empty() ? std::string(kHome) : previousViews.back();
}

void ViewService::StartChange(std::string viewName, std::shared_ptr<ViewContext> context,
                              Callback<void()> completion) {
  change.step.Stop();
  for (const Opening& add : std::exchange(adds, {})) add.step.Stop();
  if (viewName != kErrorPopup) currentView = viewName;
  isLeaving = true;
  change = {viewName, StartStep(Change(viewName, std::move(context), std::move(completion)))};
}

// The completion is called after the fade to the new screen. A change that is stopped before that,
// or that gets no screen from Open, does not call it.
Step ViewService::Change(std::string viewName, std::shared_ptr<ViewContext> context,
                         Callback<void()> completion) {
  // A change that was stopped leaves its effect behind; it is used again, and In goes on from what
  // it already covers.
  if (!transitionEffect) transitionEffect = TransitionResource.Create();
  // Before the first screen there is nothing to fade from.
  if (transitionEffect && GetViews<ViewBase>().empty()) transitionEffect->background->color.a = 1;
  co_await NextFrame();  // who asked for it finishes first
  for (const Ref<ViewBase>& view : GetViews<ViewBase>()) {
    if (view) Tell(*view, &IViewWillChangeHandler::OnViewWillChange);
  }
  if (transitionEffect) co_await transitionEffect->In();
  isRemoving = true;
  for (const Ref<ViewBase>& view : GetViews<ViewBase>()) RemoveView(view);
  isRemoving = false;
  // What was loaded for them goes as well.
  SpriteSheetService::Instance()->Unload();
  SoundService::Instance()->UnloadUnusedAll();
  // Has to come before Open, which loads the bundle of the new screen.
  AssetBundleService::Unload();

  const Ref<ViewBase> view = co_await Open(viewName, std::move(context), nullptr, false);
  if (!view) {
    Report("view is null.", viewName);
    co_return;
  }
  if (transitionEffect) {
    co_await transitionEffect->Out();
    transitionEffect->object.Destroy();
  }
  change = {};  // from here on the screen may ask for itself again
  if (view) Tell(*view, &IViewDidChangeHandler::OnViewDidChange);
  completion();
}

void ViewService::AddView(std::shared_ptr<ViewContext> context, Ref<Object> parent) {
  std::string viewName = context->GetViewName();
  StartAdd(std::move(viewName), std::move(context), std::move(parent), false);
}

void ViewService::AddView(std::string viewName, std::shared_ptr<ViewContext> context, Ref<Object> parent) {
  StartAdd(std::move(viewName), std::move(context), std::move(parent), false);
}

void ViewService::AddModalView(std::shared_ptr<ViewContext> context) {
  std::string viewName = context->GetViewName();
  StartAdd(std::move(viewName), std::move(context), nullptr, true);
}

void ViewService::AddModalView(std::string viewName, std::shared_ptr<ViewContext> context) {
  StartAdd(std::move(viewName), std::move(context), nullptr, true);
}

void ViewService::StartAdd(std::string viewName, std::shared_ptr<ViewContext> context, Ref<Object> parent,
                           bool modal) {
  std::erase_if(adds, [](const Opening& add) { return !add.step.IsRunning(); });
  // Two presses in a row open one popup: the second finds the first on its way and does nothing. A
  // screen that is already there gets past this test and is reported by Open.
  const bool isOpening =
      change.IsOf(viewName) ||
      std::any_of(adds.begin(), adds.end(), [&](const Opening& add) { return add.IsOf(viewName); });
  if (isOpening || !MayOpen(viewName)) return;
  // The context is copied, not moved, because IsOpen looks for it here while the screen does not
  // exist yet.
  adds.push_back({viewName, StartStep(Add(viewName, context, std::move(parent), modal)), context});
}

Step ViewService::Add(std::string viewName, std::shared_ptr<ViewContext> context, Ref<Object> parent,
                      bool modal) {
  const LoadingLightCover cover;
  // Over the new screen, not under it.
  co_await Until([this] { return !IsLeaving(); });
  co_await Open(std::move(viewName), std::move(context), std::move(parent), modal);
}

StepOf<Ref<ViewBase>> ViewService::Open(std::string viewName, std::shared_ptr<ViewContext> context,
                                        Ref<Object> parent, bool modal) {
  const LoadingLightCover cover;
  TemporaryObject background;
  // Until the screen takes it over, the backdrop belongs to this step and is destroyed with it, be
  // it by an early return or by a change that stops the add.
  if (modal) background.object = &BackgroundResource.Create()->object;
  co_await NextFrame();
  co_await LoadBundle(viewName);
  // Asked after the waits, since a screen of this name may have come up meanwhile.
  if (GetView<ViewBase>(viewName)) {
    Report("view is already exists.", viewName);
    co_return nullptr;
  }

  const Ref<Object> scene = platform::Scenes::Load(viewName);
  // From here on Add no longer holds popups back, though the change still runs. A screen can
  // therefore wait for a popup within OnViewDidLoad; otherwise each would wait for the other.
  isLeaving = false;
  scene->GetOrAdd<ui::Canvas>();
  const Ref<ViewBase> view = scene->Get<ViewBase>();
  // IsOpen compares this pointer. It stays null for a screen opened by name alone, even if
  // GetContext makes a default context later.
  view->openedWith = context;
  std::erase(views, nullptr);  // they went with what they stood in
  views.push_back(view);
  scene->SetParent(&Loading->object);
  // Its parts have started when it loads.
  platform::Frame::StartNewComponents();
  if (!view) co_return nullptr;
  // Both hooks get copies of one event, so a default context made in OnViewDidLoad is the one that
  // OnViewDidAdd sees.
  const ViewLoadEvent event(std::move(context));
  co_await view->OnViewDidLoad(event);
  if (view) co_await ui::Rehearse(scene);
  if (!view) co_return nullptr;

  scene->SetParent(parent.Get());
  if (background.object) {
    background.object->SetParent(scene.Get());
    background.object->MoveFirst();
    // Let go, or the guard would destroy the backdrop at the end of this step.
    background.object = nullptr;
  }
  SortCanvas();
  Tell(*view, &IViewDidAddHandler::OnViewDidAdd, event);
  co_return view;
}

bool ViewService::IsOpening() const {
  return change.step.IsRunning() ||
         std::any_of(adds.begin(), adds.end(), [](const Opening& add) { return add.step.IsRunning(); });
}

void ViewService::RemoveView(const Ref<ViewBase>& view) {
  if (!view) return;
  const Ref<ViewBase> removed = view;  // the one given may be a field of what goes
  Tell(*removed, &IViewWillRemoveHandler::OnViewWillRemove);
  // Ends here if a hook has already removed the same screen through a call of its own, or if the
  // screen was not opened by this service. Thus nothing is unloaded twice.
  if (!removed || std::erase(views, removed) == 0) return;
  ui::Pointer::Closes(removed->object);
  platform::Scenes::Unload(&removed->object);
}

void ViewService::RemoveViewInParent(const Object& object) {
  RemoveView(object.GetAbove<ViewBase>());
}

void ViewService::RemoveAllView() {
  // Walks a copy, because RemoveView erases from views.
  for (const Ref<ViewBase>& view : std::vector(views)) RemoveView(view);
}

// Gives the first screen order 100, the second 200 and so on. A canvas inside the second with a
// non-zero order and sibling index 3 gets 203; an index of 100 or more would reach into the range
// of the next screen.
void ViewService::SortCanvas() {
  int order = kOrdersPerScreen;
  for (const Ref<ViewBase>& view : GetViews<ViewBase>()) {
    for (const Ref<ui::Canvas>& canvas : view->object.AllBelow<ui::Canvas>(false)) {
      const bool isScreen = &canvas->object == &view->object;
      // One without an order of its own stays where it stands in another.
      if (isScreen) {
        canvas->sortOrder = order;
      } else if (canvas->sortOrder != 0) {
        canvas->sortOrder = order + static_cast<int>(canvas->object.SiblingIndex());
      }
    }
    order += kOrdersPerScreen;
  }
}

// Goes by the address of the context, not by its class or name. The step still runs when Open
// enters the screen in views, so there is no gap between the two searches.
bool ViewService::IsOpen(const ViewContext& context) const {
  const auto isOpening = [&](const Opening& add) {
    return add.context.get() == &context && add.step.IsRunning();
  };
  const auto isThere = [&](const Ref<ViewBase>& view) { return view && view->openedWith.get() == &context; };
  return std::ranges::any_of(adds, isOpening) || std::ranges::any_of(views, isThere);
}

bool ViewService::IsOpen(std::string_view viewName) const {
  return std::ranges::any_of(adds, [&](const Opening& add) { return add.IsOf(viewName); }) ||
         GetView<ViewBase>(viewName);
}

Step ShowUntilClosed(std::shared_ptr<ViewContext> context) {
  // StartAdd would ignore the request while a screen of this name is on its way, and Open would
  // report one that is there.
  co_await Until([name = context->GetViewName()] { return !ViewService::Instance()->IsOpen(name); });
  ViewService::Instance()->AddModalView(context);
  // If MayOpen has refused the popup, nothing is open with this context: the wait ends and the
  // caller finds the context unanswered.
  co_await Until([context] { return !ViewService::Instance()->IsOpen(*context); });
}

}  // namespace Korvath
