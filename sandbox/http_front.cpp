#include "sandbox/http_front.h"

#include <arpa/inet.h>
#include <microhttpd.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>

namespace sandbox {

namespace {

constexpr unsigned kMostReaders = 100, kPatience = 15;  // seconds without a byte
constexpr double kForever = 1e9;                        // seconds

// Nothing where the path is too long, or the place full or without sockets. Nobody else can reach it: it
// listens only once it is this user's alone.
std::optional<int> Listen(const std::string& path) {
  sockaddr_un place{.sun_family = AF_UNIX};
  if (path.size() >= sizeof place.sun_path) return {};
  path.copy(place.sun_path, path.size());
  const int listener = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
  if (bind(listener, reinterpret_cast<const sockaddr*>(&place), sizeof place) == 0 &&
      chmod(path.c_str(), S_IRUSR | S_IWUSR) == 0 && listen(listener, SOMAXCONN) == 0)
    return listener;
  close(listener);
  return {};
}

MHD_Result Tell(MHD_Connection* connection, Answer answer, const char* type) {
  MHD_Response* const response =
      MHD_create_response_from_buffer(answer.body.size(), answer.body.data(), MHD_RESPMEM_MUST_COPY);
  MHD_add_response_header(response, "Content-Type", type);
  const MHD_Result result = MHD_queue_response(connection, answer.status, response);
  MHD_destroy_response(response);
  return result;
}

}  // namespace

// What the game asks, as it arrives.
struct HttpFront::Exchange {
  std::string target;
  std::optional<std::string> body = {};

  static void* Begin(void*, const char* target, MHD_Connection*) { return new Exchange{target}; }

  static MHD_Result Hear(void* self, MHD_Connection* connection, const char*, const char*, const char*,
                         const char* bytes, std::size_t* size, void** state) {
    HttpFront& front = *static_cast<HttpFront*>(self);
    auto& [target, body] = *static_cast<Exchange*>(*state);
    if (!body) {  // the head
      body.emplace();
      return MHD_YES;
    }
    if (*size > 0) {
      body->append(bytes, std::exchange(*size, 0));
      return MHD_YES;
    }
    Answer answer{500};
    std::unique_lock turn(front.turn_);
    try {
      answer = front.server_.Handle({front.address_, target, std::move(*body)});
    } catch (const std::exception&) {  // which the server has reported
    }
    const std::chrono::duration<double> delay(std::min(answer.delay, kForever));
    front.end_.wait_for(turn, delay, [&] { return front.isEnding_; });
    turn.unlock();
    return answer.cutOff ? MHD_NO : Tell(connection, std::move(answer), "application/octet-stream");
  }

  static void End(void*, MHD_Connection*, void** state, MHD_RequestTerminationCode) {
    delete static_cast<Exchange*>(*state);
  }

  static MHD_Result ShowPage(void* server, MHD_Connection* connection, const char* path, const char*,
                             const char*, const char*, std::size_t*, void**) {
    return Tell(connection, static_cast<const GameServer*>(server)->Page(path), "text/html");
  }
};

HttpFront::HttpFront(GameServer& server, const std::string& folder)
    : server_(server), pages_(nullptr, MHD_stop_daemon), game_(nullptr, MHD_stop_daemon) {
  const sockaddr_in anyPort{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  pages_.reset(MHD_start_daemon(MHD_USE_POLL_INTERNAL_THREAD, 0, nullptr, nullptr, &Exchange::ShowPage,
                                &server, MHD_OPTION_SOCK_ADDR, &anyPort, MHD_OPTION_CONNECTION_LIMIT,
                                kMostReaders, MHD_OPTION_CONNECTION_TIMEOUT, kPatience, MHD_OPTION_END));
  if (!pages_) throw std::runtime_error("there is no free port");
  const int port = MHD_get_daemon_info(pages_.get(), MHD_DAEMON_INFO_BIND_PORT)->port;
  address_ = "http://127.0.0.1:" + std::to_string(port);
  const int listener = OpenSocket(folder);
  game_.reset(MHD_start_daemon(MHD_USE_POLL_INTERNAL_THREAD | MHD_USE_THREAD_PER_CONNECTION, 0, nullptr,
                               nullptr, &Exchange::Hear, this, MHD_OPTION_LISTEN_SOCKET, listener,
                               MHD_OPTION_URI_LOG_CALLBACK, &Exchange::Begin, nullptr,
                               MHD_OPTION_NOTIFY_COMPLETED, &Exchange::End, nullptr, MHD_OPTION_END));
  if (!game_) throw std::runtime_error("the game's door does not open");
}

// In the server's own folder, or else in a new one.
int HttpFront::OpenSocket(const std::string& folder) {
  if (!folder.empty()) {
    socket_ = folder + "/game";
    unlink(socket_.c_str());  // of a server that has crashed
    if (const std::optional<int> listener = Listen(socket_)) return *listener;
  }
  const char* const own = std::getenv("XDG_RUNTIME_DIR");
  for (const std::string place : {own ? own : "", "/tmp"}) {
    made_ = place + "/korvath-XXXXXX";
    if (place.empty() || !mkdtemp(made_.data())) continue;
    socket_ = made_ + "/game";
    if (const std::optional<int> listener = Listen(socket_)) return *listener;
    rmdir(made_.c_str());
  }
  throw std::runtime_error("there is no place for a socket");
}

HttpFront::~HttpFront() {
  {
    const std::lock_guard turn(turn_);
    isEnding_ = true;
  }
  end_.notify_all();  // who still waits for an answer gets it now
  game_.reset();
  unlink(socket_.c_str());
  if (!made_.empty()) rmdir(made_.c_str());
}

}  // namespace sandbox
