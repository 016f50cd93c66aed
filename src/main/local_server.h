#pragma once
#include <sys/types.h>

#include <string>

namespace Korvath {

// The game server on this machine, for as long as this lives. It ends with the program, however that ends.
class LocalServer {
 public:
  // Whether an address leads to one.
  static bool IsMeant(const std::string& address);

  // Returns when it answers; throws when it does not start. It keeps its players in the folder.
  explicit LocalServer(const std::string& stateFolder);
  ~LocalServer();
  LocalServer(const LocalServer&) = delete;

  const std::string& Address() const { return address_; }

 private:
  pid_t process_ = 0;
  std::string address_;
};

}  // namespace Korvath
