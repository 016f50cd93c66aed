#pragma once
#include <memory>
#include <string>
#include <vector>

#include "platform/base.h"

namespace Korvath {

// What a caller hands to the screen that it opens: arguments and callbacks. It is shared, so it outlives the
// screen, which may remove itself and then call what its context holds.
struct ViewContext {
  virtual ~ViewContext() = default;
  // The screen to open; it follows the actual class of the context.
  virtual std::string GetViewName() const = 0;
};

template <std::size_t Size>
struct ViewName {
  consteval ViewName(const char (&name)[Size]) { std::copy_n(name, Size, text); }
  char text[Size];
};

// The context of one screen, which is named here and nowhere else. All of them stand in contexts/.
//
//   struct MessageBoxViewContext : Opens<"MessageBoxView"> {
//     std::string message;
//     Callback<void()> callback;
//   };
template <ViewName Name, class Base = ViewContext>
struct Opens : Base {
  using Base::Base;
  std::string GetViewName() const override { return Name.text; }
};

// What a screen's load and add steps are given. Copies share one context.
class ViewLoadEvent {
 public:
  ViewLoadEvent() = default;
  explicit ViewLoadEvent(std::shared_ptr<ViewContext> context) : state(std::make_shared<State>()) {
    state->context = std::move(context);
  }

  // Nothing when the screen was opened by its name alone. Some screens serve contexts of several classes.
  const std::shared_ptr<ViewContext>& Context() const { return state->context; }
  // A screen opened without a context runs with one that holds its defaults. Throws for another class.
  template <class T>
  std::shared_ptr<T> GetContext() {
    if (!state->context) state->context = std::make_shared<T>();
    if (std::shared_ptr<T> match = std::dynamic_pointer_cast<T>(state->context)) return match;
    throw std::invalid_argument("the context of " + state->context->GetViewName() + " is of another class");
  }

 private:
  struct State {
    std::shared_ptr<ViewContext> context;
  };
  std::shared_ptr<State> state = std::make_shared<State>();
};

// Any component inside a screen may take part in what happens to it.
struct IViewDidAddHandler {
  virtual ~IViewDidAddHandler() = default;
  virtual void OnViewDidAdd(ViewLoadEvent event) = 0;
};
struct IViewWillRemoveHandler {
  virtual ~IViewWillRemoveHandler() = default;
  virtual void OnViewWillRemove() = 0;
};
struct IViewWillChangeHandler {
  virtual ~IViewWillChangeHandler() = default;
  virtual void OnViewWillChange() = 0;
};
struct IViewDidChangeHandler {
  virtual ~IViewDidChangeHandler() = default;
  virtual void OnViewDidChange() = 0;
};

// A screen or popup.
class ViewBase : public Component,
                 public IViewDidAddHandler,
                 public IViewWillRemoveHandler,
                 public IViewWillChangeHandler,
                 public IViewDidChangeHandler {
 public:
  // Before the screen is shown; the stack waits for its end. Here it asks the server and builds its content.
  virtual Step OnViewDidLoad(ViewLoadEvent event);
  void OnViewDidAdd(ViewLoadEvent event) override {}  // placed and visible
  void OnViewWillRemove() override {}
  void OnViewWillChange() override {}  // another screen is about to replace all there are
  void OnViewDidChange() override {}   // the fade to this screen has ended

  // Every open screen is told when the player has received presents, with their kinds, and when the inventory
  // has changed.
  virtual void OnUpdateByMailBox(const std::vector<std::string>& obtainTypes) {}
  virtual void OnUpdateByInventory() {}

 protected:
  void RemoveSelf();

 private:
  friend class ViewService;
  std::shared_ptr<ViewContext> openedWith;
};

}  // namespace Korvath
