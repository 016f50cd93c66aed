#pragma once
#include <memory>
#include <utility>

namespace platform {

// Base of the services that a test, or the local game server, may replace. Until somebody does, the one
// that `MakeUsual` gives is in use; a service that others derive from has its own.
template <class Service>
class Replaceable {
 public:
  virtual ~Replaceable() = default;

  static Service& Instance() { return *Current(); }

  // Puts another in its place and gives it back, to be prepared or asked about.
  template <class Other, class... Args>
  static Other& Use(Args&&... args) {
    auto other = std::make_unique<Other>(std::forward<Args>(args)...);
    Other& result = *other;
    Current() = std::move(other);
    return result;
  }
  static std::unique_ptr<Service> MakeUsual() { return std::make_unique<Service>(); }
  static void UseUsual() { Current() = Service::MakeUsual(); }

 private:
  static std::unique_ptr<Service>& Current() {
    static std::unique_ptr<Service> held = Service::MakeUsual();
    return held;
  }
};

}  // namespace platform
