#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "platform/objects/living.h"
#include "platform/replaceable.h"

namespace platform {

struct TransferRequest {
  std::string address;              // http or https, with its query
  std::optional<std::string> body;  // with one it is posted, without one the address is read
  std::map<std::string, std::string> headers;
  std::uint64_t sizeLimit = 512 << 20;  // a longer answer is an error
  // On a connection that no other request has used or will use: a server may repeat an answer, and the next
  // request would take it for its own.
  bool isAlone = false;
};

// One request on its way and then its answer. Destroying it aborts it.
class Transfer : public Living {
 public:
  Transfer() { ++waiting_; }
  ~Transfer() override { End(); }
  static int CountWaiting() { return waiting_; }  // all there are

  bool IsDone() const { return done_; }
  // Between 0 and 1, and another value whenever bytes have moved. A fraction once the length is known.
  double Progress() const { return progress_; }
  // Empty exactly on success; a status of 400 and above is an error too.
  const std::string& Error() const { return error_; }
  int Status() const { return status_; }  // 0 while no server has answered
  std::string& Body() { return body_; }

  // For the transport that carries it.
  void SetProgress(double progress) { progress_ = progress; }
  void Answer(int status, std::string body);
  void Fail(std::string error);

 private:
  void End() {
    if (!std::exchange(done_, true)) --waiting_;
  }

  inline static int waiting_ = 0;
  bool done_ = false;
  double progress_ = 0;
  int status_ = 0;
  std::string error_;
  std::string body_;
};

class Transport : public Replaceable<Transport> {
 public:
  virtual std::unique_ptr<Transfer> Start(TransferRequest request) = 0;
  // Moves bytes; transfers change here and nowhere else. The frame loop calls it every frame and may give it
  // the time until the next one, so that a low frame rate does not slow downloads. It may return earlier.
  virtual void Pump(double seconds = 0) = 0;
  // What follows begins with new connections. Nothing may be on its way that somebody still waits for.
  virtual void ForgetConnections() {}

  static std::unique_ptr<Transport> MakeUsual();
};

// From now on, whatever is asked of that server, say "http://127.0.0.1:8017", goes through a socket file.
void UseSocket(const std::string& server, std::string path);

}  // namespace platform
