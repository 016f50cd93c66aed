#include "sandbox/http_front.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <limits>
#include <list>

#include "platform/system/crypto.h"

namespace sandbox {

namespace {

constexpr std::size_t kKeySize = 32;
constexpr std::size_t kLongest = 16 << 20, kLongestOfReader = 16 << 10;  // bytes of a request
constexpr int kMostOthers = 500;  // a program may hold about 1000 connections
constexpr double kNever = std::numeric_limits<double>::infinity();

double Now() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

int Listen(int port) {
  const int listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  const int yes = 1;
  setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  for (const int tried : {port, 0}) {
    place.sin_port = htons(static_cast<std::uint16_t>(tried));
    if (bind(listener, reinterpret_cast<const sockaddr*>(&place), sizeof place) == 0 &&
        listen(listener, SOMAXCONN) == 0) {
      return listener;
    }
  }
  close(listener);
  throw std::runtime_error("there is no free port");
}

int PortOf(int listener) {
  sockaddr_in place{};
  socklen_t size = sizeof place;
  getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
  return ntohs(place.sin_port);
}

std::string_view KeyOf(std::string_view address) {
  return address.substr(address.rfind('/'));
}

// How many bytes follow a head.
std::size_t BodySize(std::string head) {
  constexpr std::string_view kLength = "\r\ncontent-length:";
  for (char& letter : head) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  const std::size_t length = head.find(kLength);
  return length == head.npos ? 0 : std::strtoull(&head[length + kLength.size()], nullptr, 10);
}

}  // namespace

class HttpFront::Connection {
 public:
  Connection(HttpFront& front, int socket) : front_(front), socket_(socket) {
    const int yes = 1;
    setsockopt(socket_, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  }
  Connection(const Connection&) = delete;
  ~Connection() { close(socket_); }

  bool IsGame() const { return visitor_ == Visitor::Game; }
  pollfd Awaited() const {
    return {socket_, static_cast<short>(IsAnswering() && answerAt_ <= Now() ? POLLIN | POLLOUT : POLLIN), 0};
  }
  // When there is something to do although nothing arrives.
  double Due() const { return std::min(endsAt_, IsAnswering() && answerAt_ > Now() ? answerAt_ : kNever); }

  // False when it has ended.
  bool GoOn(bool hasArrived) {
    if (Now() >= endsAt_ || (hasArrived && !Receive())) return false;
    if (hasArrived && !IsAnswering() && visitor_ != Visitor::Unknown) Hear();
    return !IsAnswering() || answerAt_ > Now() || Send();
  }

 private:
  enum class Visitor { Unknown, Stranger, Reader, Game };

  bool IsAnswering() const { return !answer_.empty(); }

  bool Receive() {
    char bytes[1 << 16];
    const ssize_t count = recv(socket_, bytes, sizeof bytes, 0);
    if (count <= 0) return count < 0 && errno == EAGAIN;
    if (heard_.empty() && !IsAnswering()) {  // each request has to know it
      visitor_ = Visitor::Unknown;
      endsAt_ = std::min(endsAt_, Now() + longestRequest);
    }
    heard_.append(bytes, static_cast<std::size_t>(count));
    if (visitor_ == Visitor::Unknown) visitor_ = Recognise(heard_);
    return visitor_ != Visitor::Stranger && heard_.size() <= (IsGame() ? kLongest : kLongestOfReader);
  }

  // By the beginning of a request, "GET /KEY...".
  Visitor Recognise(std::string_view line) const {
    constexpr std::size_t kLongestMethod = 5;
    const std::string_view path = line.substr(std::min(line.find('/'), line.size()));
    const auto knows = [&](const std::string& address) {
      const std::string_view key = KeyOf(address);
      return platform::EqualInConstantTime(path.substr(0, key.size()), key);
    };
    if (knows(front_.address_)) return Visitor::Game;
    if (knows(front_.pages_)) return Visitor::Reader;
    return line.size() > kLongestMethod + kKeySize ? Visitor::Stranger : Visitor::Unknown;
  }

  // Answers a request once it has arrived as a whole.
  void Hear() {
    constexpr std::string_view kEnd = "\r\n\r\n";
    const std::size_t end = heard_.find(kEnd);
    if (end == heard_.npos) return;
    const std::string head = heard_.substr(0, end);
    const std::size_t body = end + kEnd.size(), size = BodySize(head);
    if (heard_.size() - body < size) return;
    const std::size_t target = head.find('/') + 1 + kKeySize;
    const Request request{.server = front_.address_,
                          .target = head.substr(target, head.find(' ', target) - target),
                          .body = heard_.substr(body, size),
                          .isFromBrowser = !IsGame()};
    heard_.clear();
    try {
      Tell(front_.server_.Handle(request));
    } catch (const std::exception&) {  // which the server has reported
      Tell({500});
    }
  }

  void Tell(const Answer& answer) {
    answer_ = "HTTP/1.1 " + std::to_string(answer.status) + " \r\nContent-Type: " + answer.type +
              "\r\nContent-Length: " + std::to_string(answer.body.size()) +
              (IsGame() ? "\r\n\r\n" : "\r\nConnection: close\r\n\r\n");
    answer_.append(answer.body, 0, answer.cutOff ? answer.body.size() / 2 : answer.body.npos);
    answerAt_ = Now() + answer.delay;
    isLast_ = answer.cutOff || !IsGame();
    if (IsGame()) endsAt_ = kNever;  // it may take its time, and come back
  }

  bool Send() {
    const ssize_t count = send(socket_, &answer_[sent_], answer_.size() - sent_, MSG_NOSIGNAL);
    if (count < 0) return errno == EAGAIN;
    sent_ += static_cast<std::size_t>(count);
    if (sent_ < answer_.size()) return true;
    answer_.clear();
    sent_ = 0;
    return !isLast_;
  }

  const HttpFront& front_;
  const int socket_;
  Visitor visitor_ = Visitor::Unknown;
  std::string heard_, answer_;
  std::size_t sent_ = 0;
  bool isLast_ = false;
  double answerAt_ = 0, endsAt_ = Now() + longestRequest;
};

HttpFront::HttpFront(GameServer& server, int port) : server_(server), listener_(Listen(port)) {
  const auto address = [origin = "http://127.0.0.1:" + std::to_string(PortOf(listener_)) + "/"] {
    return origin + platform::ToHex(platform::RandomBytes(kKeySize / 2));
  };
  address_ = address();
  pages_ = address();
  thread_ = std::thread([this] { Serve(); });
}

HttpFront::~HttpFront() {
  stopping_ = true;
  shutdown(listener_, SHUT_RDWR);  // wakes the thread
  thread_.join();
  close(listener_);
}

void HttpFront::Serve() {
  constexpr double kLongestWait = 60;
  std::list<Connection> connections;
  while (!stopping_) {
    std::vector<pollfd> awaited = {{listener_, POLLIN, 0}};
    double due = Now() + kLongestWait;
    for (const Connection& one : connections) {
      awaited.push_back(one.Awaited());
      due = std::min(due, one.Due());
    }
    poll(awaited.data(), awaited.size(), static_cast<int>(std::max(due - Now(), 0.0) * 1000) + 1);
    auto state = awaited.begin();
    connections.remove_if([&](Connection& one) { return !one.GoOn(((++state)->revents & ~POLLOUT) != 0); });

    if (awaited[0].revents == 0) continue;
    const int visitor = accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (visitor >= 0) connections.emplace_back(*this, visitor);
    const auto isNoGame = [](const Connection& one) { return !one.IsGame(); };
    if (std::ranges::count_if(connections, isNoGame) > kMostOthers)
      connections.erase(std::ranges::find_if(connections, isNoGame));
  }
}

}  // namespace sandbox
