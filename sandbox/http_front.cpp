#include "sandbox/http_front.h"

#include <httplib.h>

namespace sandbox {

namespace {

constexpr const char* kLoopback = "127.0.0.1";
constexpr int kThreads = 16;  // one for each connection that is kept waiting
// No game tells more at once, and anybody could fill the memory.
constexpr std::size_t kLongest = 16 << 20;

void Wait(double seconds, const std::atomic<bool>& stopping) {
  const auto start = std::chrono::steady_clock::now();
  while (!stopping && std::chrono::steady_clock::now() - start < std::chrono::duration<double>(seconds)) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

// Pages from elsewhere reach this through the player's browser. They may let their own name point here; else
// the browser tells where they come from.
bool IsFromElsewhere(const httplib::Request& request, const std::string& address) {
  const std::string origin = request.get_header_value("Origin"),
                    site = request.get_header_value("Sec-Fetch-Site");
  return "http://" + request.get_header_value("Host") != address || (!origin.empty() && origin != address) ||
         (!site.empty() && site != "same-origin" && site != "none");
}

}  // namespace

HttpFront::HttpFront(GameServer& server, int port) : http_(std::make_unique<httplib::Server>()) {
  const auto respond = [this, &server](const httplib::Request& request, std::string body,
                                       httplib::Response& response) {
    if (IsFromElsewhere(request, address_)) {
      response.status = 403;
      return;
    }
    Answer answer;
    {
      const std::lock_guard one(turn_);
      answer = server.Handle({address_, request.target, std::move(body)});
    }
    Wait(answer.delay, stopping_);
    response.status = answer.status;
    if (!answer.cutOff) return response.set_content(std::move(answer.body), answer.type);
    response.set_content_provider(answer.body.size(), answer.type,
                                  [body = answer.body](std::size_t, std::size_t, httplib::DataSink& sink) {
                                    sink.write(body.data(), body.size() / 2);
                                    return false;
                                  });
  };
  http_->Get(".*", [respond](const httplib::Request& request, httplib::Response& response) {
    respond(request, {}, response);
  });
  // Read here: the library refuses forms of more than 8 KB, which some reports of failures have.
  http_->Post(".*", [respond](const httplib::Request& request, httplib::Response& response,
                              const httplib::ContentReader& read) {
    std::string body;
    const bool isWhole = read([&](const char* bytes, std::size_t size) {
      body.append(bytes, size);
      return true;
    });
    if (isWhole) respond(request, std::move(body), response);
  });
  http_->set_payload_max_length(kLongest);
  // By its own choice the library would share the port with another server.
  http_->set_socket_options([](int socket) {
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  });
  http_->new_task_queue = [] { return new httplib::ThreadPool(kThreads); };

  if (port == 0 || !http_->bind_to_port(kLoopback, port)) port = http_->bind_to_any_port(kLoopback);
  if (port < 0) throw std::runtime_error("there is no free port");
  address_ = std::string("http://") + kLoopback + ":" + std::to_string(port);
  thread_ = std::thread([this] { http_->listen_after_bind(); });
  while (!http_->is_running()) std::this_thread::yield();
}

HttpFront::~HttpFront() {
  stopping_ = true;
  http_->stop();
  thread_.join();
}

}  // namespace sandbox
