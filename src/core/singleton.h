#pragma once
#include "platform/base.h"

namespace Korvath {

// A service of the scene: reachable as its class's one Instance while its object lives, and never made by
// being asked for.
template <class T>
class SingletonComponent : public Component {
 public:
  static Ref<T> Instance() { return instance; }
  static bool Valid() { return static_cast<bool>(instance); }

  void OnCreated() final {
    instance = static_cast<T*>(this);
    OnInitialize();
  }
  void OnDestroyed() final {
    OnTerminate();
    // A successor may have registered already; it stays reachable.
    if (instance == static_cast<T*>(this)) instance = nullptr;
  }

 protected:
  virtual void OnInitialize() {}
  virtual void OnTerminate() {}

 private:
  inline static Ref<T> instance;
};

// A plain service, made when it is first asked for; it outlives restarts.
template <class T>
class Singleton : public platform::Living {
 public:
  static T& Instance() {
    static T instance;
    return instance;
  }
};

}  // namespace Korvath
