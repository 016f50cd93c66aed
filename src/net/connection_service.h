#pragma once
#include <deque>

#include "core/singleton.h"

namespace Korvath {

// Counts the few transfers that may run at once, in the whole client.
class ConnectionService : public SingletonComponent<ConnectionService> {
 public:
  static constexpr int DefaultMaxConnections = 2;

  // One slot, given back when this goes: whoever holds it may be stopped at any wait.
  class Connection {
   public:
    explicit Connection(Ref<ConnectionService> service);
    Connection(Connection&& other) noexcept : service(std::exchange(other.service, nullptr)) {}
    ~Connection();

   private:
    Ref<ConnectionService> service;
  };

  int GetAvailableConnections() const { return connections; }
  // Ask first whether one is free.
  Connection Retain() { return Connection(this); }
  // Runs the action in a later fixed step in which a slot is free. It takes none by itself.
  void SafeConnection(Callback<void()> action) { list.push_back(std::move(action)); }

  void OnFixedUpdate() override;

 private:
  int connections = DefaultMaxConnections;
  std::deque<Callback<void()>> list;
};

}  // namespace Korvath
