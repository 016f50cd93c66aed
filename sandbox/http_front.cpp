#include "sandbox/http_front.h"

#include <httplib.h>

#include <thread>

namespace sandbox {

namespace {

constexpr const char* kLoopback = "127.0.0.1";

}  // namespace

HttpFront::HttpFront(GameServer& server, int port) : http_(std::make_unique<httplib::Server>()) {
  // One request after the other, so that the server needs no locks; no connection may keep others waiting.
  http_->new_task_queue = [] { return new httplib::ThreadPool(1); };
  http_->set_keep_alive_max_count(1);

  const auto handle = [this, &server](const httplib::Request& request, httplib::Response& response) {
    Answer answer =
        server.Handle({"http://" + request.get_header_value("Host"), request.target, request.body});
    const auto start = std::chrono::steady_clock::now();
    while (!stopping_ &&
           std::chrono::steady_clock::now() - start < std::chrono::duration<double>(answer.delay)) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    response.status = answer.status;
    if (!answer.cutOff) return response.set_content(std::move(answer.body), answer.type);
    response.set_content_provider(answer.body.size(), answer.type,
                                  [body = answer.body](std::size_t, std::size_t, httplib::DataSink& sink) {
                                    sink.write(body.data(), body.size() / 2);
                                    return false;
                                  });
  };
  http_->Get(".*", handle);
  http_->Post(".*", handle);
  port_ = port == 0 ? http_->bind_to_any_port(kLoopback) : http_->bind_to_port(kLoopback, port) ? port : -1;
  if (port_ < 0) throw std::runtime_error("port " + std::to_string(port) + " is taken");
}

HttpFront::~HttpFront() = default;

void HttpFront::Listen() {
  http_->listen_after_bind();
}

void HttpFront::Stop() {
  stopping_ = true;
  http_->stop();
}

}  // namespace sandbox
