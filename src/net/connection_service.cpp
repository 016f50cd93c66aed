/*
 * Keeps count of the free connections and, in each fixed step, lets as many waiting actions run as
 * there are free ones.
 */
#include "net/connection_service.h"

#include "platform/log.h"

namespace Korvath {

ConnectionService::Connection::Connection(Ref<ConnectionService> service) : service(std::move(service)) {
  --this->service->connections;
}

ConnectionService::Connection::~Connection() {
  // A Connection that was moved from has no service and gives nothing back.
  if (service) ++service->connections;
}

void ConnectionService::OnFixedUpdate() {
  for (int free = connections; free > 0 && !list.empty(); --free) {
    const Callback<void()> action = std::move(list.front());
    list.pop_front();
    platform::log::Guard("an action that waited for a connection", action);
  }
}

}  // namespace Korvath
