/*
 * Fetches over HTTP from real servers on the loopback address, then checks how forms and address
 * parts are encoded. Server answers through httplib on a thread of its own, RawServer speaks over
 * bare sockets where a connection has to break or repeat itself, and Echo stands in for the
 * network altogether. A test starts a Transfer, pumps the one shared Transport on its own thread
 * until the transfer is done, and then reads error, status and body. That transport outlives a
 * single test, so the servers' destructors and the Echo test call UseUsual.
 */
#include "platform/system/http.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <functional>
#include <mutex>
#include <thread>

#include "platform/form.h"

namespace platform {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

// A web server on the loopback address, for as long as a test runs.
class Server {
 public:
  // The port is bound first and the routes are added before the thread listens. The constructor
  // returns only once the server is running, so a test can connect at once and stop() finds a
  // running server.
  explicit Server(std::unique_ptr<httplib::Server> server = std::make_unique<httplib::Server>())
      : server_(std::move(server)), port_(server_->bind_to_any_port("127.0.0.1")) {
    server_->Get("/good", [&](const httplib::Request& request, httplib::Response& response) {
      ports.push_back(request.remote_port);
      // The length is given because the body holds a zero byte, at which a plain literal would
      // end.
      response.set_content(std::string("a\0b", 3), "application/octet-stream");
    });
    server_->Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
      response.set_content(request.get_header_value("Content-Type") + "|" +
                               request.get_header_value("X-Extra") + "|" + request.body,
                           "text/plain");
    });
    server_->Post("/upload", [](const httplib::Request& request, httplib::Response& response) {
      // The quotes in the name of the second field arrive percent-encoded and are looked up in
      // that form.
      response.set_content(
          request.get_file_value("note").content + "|" + request.get_file_value("raw %221%22").content,
          "text/plain");
    });
    server_->Get("/missing",
                 [](const httplib::Request&, httplib::Response& response) { response.status = 404; });
    server_->Get("/cut", [](const httplib::Request&, httplib::Response& response) {
      // 1000 bytes are promised and 4 are sent before the provider gives up, so the client sees an
      // answer that ends too early.
      response.set_content_provider(1000, "text/plain",
                                    [](std::size_t, std::size_t, httplib::DataSink& sink) {
                                      sink.write("half", 4);
                                      return false;
                                    });
    });
    server_->Get("/to-file", [](const httplib::Request&, httplib::Response& response) {
      response.set_redirect("file:///etc/hostname");
    });
    server_->Get("/to-good", [](const httplib::Request&, httplib::Response& response) {
      response.set_redirect("/good");
    });
    server_->Get("/round", [](const httplib::Request&, httplib::Response& response) {
      response.set_redirect("/round");
    });
    // A byte at a time, each after the test has allowed it.
    server_->Get("/slow", [&](const httplib::Request&, httplib::Response& response) {
      // httplib calls the provider again and again until it returns false or the sink is done.
      // Sent in chunks, the answer has no length that the client could know beforehand.
      response.set_chunked_content_provider("text/plain", [&](std::size_t, httplib::DataSink& sink) {
        while (allowed == 0 && !stopping) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // A write fails once the client has gone, which is how the server learns of an aborted
        // transfer. The same branch ends a waiting answer when the server stops.
        if (stopping || !sink.write("x", 1)) {
          ++aborted;
          return false;
        }
        // The answer ends with the byte that uses up the last permission, and only if last was set
        // before that byte was allowed.
        if (--allowed == 0 && last) sink.done();
        return true;
      });
    });
    thread_ = std::thread([this] { server_->listen_after_bind(); });
    while (!server_->is_running()) std::this_thread::yield();
  }
  ~Server() {
    // This comes first because a /slow answer may still be waiting for permission, and the thread
    // could not be joined while it does.
    stopping = true;
    Transport::UseUsual();  // the server waits for connections that are kept open
    server_->stop();
    thread_.join();
  }

  std::string Address(std::string_view path, std::string_view scheme = "http") const {
    return std::string(scheme) + "://127.0.0.1:" + std::to_string(port_) + std::string(path);
  }

  std::vector<int> ports;  // of the clients that asked for /good
  // Bytes that /slow may still send: the test raises it, the handler lowers it by one for each
  // byte.
  std::atomic<int> allowed = 0;
  std::atomic<int> aborted = 0;
  std::atomic<bool> last = false;

 private:
  std::atomic<bool> stopping = false;
  std::unique_ptr<httplib::Server> server_;
  // Declared after server_, because its initializer binds that server.
  int port_;
  std::thread thread_;
};

// Pumps the shared transport until the condition holds or 20 seconds have passed. The condition is
// evaluated once more for the result, so it has to bear being called repeatedly.
template <class Condition>
bool PumpUntil(Condition condition) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (!condition() && std::chrono::steady_clock::now() < end) Transport::Instance().Pump(0.01);
  return condition();
}

// Runs a request to its end and hands the transfer to the caller. After a timeout the test is
// marked as failed but goes on with the unfinished transfer.
std::unique_ptr<Transfer> Fetch(TransferRequest request) {
  auto transfer = Transport::Instance().Start(std::move(request));
  EXPECT_TRUE(PumpUntil([&] { return transfer->IsDone(); }));
  return transfer;
}

TEST(Http, AnAnswerArrivesWithItsBytesAndTheConnectionServesTheNextRequest) {
  Server server;
  for (int i = 0; i < 2; ++i) {
    const auto transfer = Fetch({server.Address("/good")});
    EXPECT_EQ(transfer->Error(), "");
    EXPECT_EQ(transfer->Status(), 200);
    EXPECT_EQ(transfer->Body(), std::string("a\0b", 3));
    EXPECT_EQ(transfer->Progress(), 1);
  }
  // The client's port identifies its connection: the same port twice means that the second request
  // went over the first connection.
  ASSERT_EQ(server.ports.size(), 2u);
  EXPECT_EQ(server.ports[0], server.ports[1]);
}

TEST(Http, ABodyIsPostedWithItsHeaders) {
  Server server;
  const auto transfer =
      Fetch({server.Address("/echo"), "{}", {{"Content-Type", "text/json"}, {"X-Extra", "7"}}});
  EXPECT_EQ(transfer->Body(), "text/json|7|{}");
  // An empty body still makes a POST, since /echo answers nothing else. The type falls back to the
  // form type, and the two missing parts leave just the bars.
  EXPECT_EQ(Fetch({server.Address("/echo"), ""})->Body(), "application/x-www-form-urlencoded||");
}

TEST(Http, EveryFailureEndsInAnErrorText) {
  Server server;
  // The temporary server is destroyed at the end of the statement, so its address is left with
  // nobody listening.
  std::string closed;
  { closed = Server().Address("/good"); }
  // Only an answer that came whole keeps its error status, here 404. The cut one reports 0
  // although its headers had arrived. In the last case the limit of 2 is below the 3 bytes that
  // /good sends.
  const struct {
    std::string name;
    TransferRequest request;
    int status;
  } cases[] = {
      {"error status", {server.Address("/missing")}, 404},
      {"cut off", {server.Address("/cut")}, 0},
      {"refused", {closed}, 0},
      {"redirect to a file", {server.Address("/to-file")}, 0},
      {"file", {"file:///etc/hostname"}, 0},
      {"redirects without end", {server.Address("/round")}, 0},
      {"no address", {""}, 0},
      {"too long", {server.Address("/good"), {}, {}, 2}, 0},
  };
  for (const auto& [name, request, status] : cases) {
    const auto transfer = Fetch(request);
    EXPECT_NE(transfer->Error(), "") << name;
    EXPECT_EQ(transfer->Status(), status) << name;
    EXPECT_EQ(transfer->Body(), "") << name;
  }
  // An ordinary redirect is followed, so the failures above are not due to redirects as such.
  EXPECT_EQ(Fetch({server.Address("/to-good")})->Error(), "");
}

// Five bytes are released one by one, and each has to move the progress while it stays below 1.
// The sixth is the last, hence six letters in the body.
TEST(Http, ProgressChangesWithEveryByteOfASlowAnswerOfUnknownLength) {
  Server server;
  const auto transfer = Transport::Instance().Start({server.Address("/slow")});
  double before = transfer->Progress();
  for (int i = 0; i < 5; ++i) {
    ++server.allowed;
    ASSERT_TRUE(PumpUntil([&] { return transfer->Progress() != before; }));
    before = transfer->Progress();
    EXPECT_LT(before, 1);
    EXPECT_FALSE(transfer->IsDone());
  }
  // Set before the byte is allowed. The other way round, the handler could send that byte without
  // finishing and then wait for another.
  server.last = true;
  ++server.allowed;
  ASSERT_TRUE(PumpUntil([&] { return transfer->IsDone(); }));
  EXPECT_EQ(transfer->Body(), "xxxxxx");
}

// A server that does with its connections what no library would.
class RawServer {
 public:
  // Port 0 lets the system choose, and getsockname tells which port it was. The socket listens
  // before the thread starts, so a client can connect as soon as the constructor returns.
  explicit RawServer(std::function<void(int guest)> serve) {
    sockaddr_in place{
        .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof place;
    auto* address = reinterpret_cast<sockaddr*>(&place);
    if (bind(door_, address, size) != 0 || listen(door_, 8) != 0) throw std::runtime_error("no port");
    getsockname(door_, address, &size);
    this->address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/buy";
    thread_ = std::thread([this, serve] {
      // Guests are served one after another, and each connection is closed when serve returns. The
      // loop ends when accept fails, which the destructor brings about.
      for (int guest = 0; (guest = accept(door_, nullptr, nullptr)) >= 0; close(guest)) serve(guest);
    });
  }
  ~RawServer() {
    // serve may be waiting for more from a kept connection, so the client's side has to let go
    // first. Then the shutdown wakes accept, and the socket is closed only after the thread that
    // uses it has ended.
    Transport::UseUsual();
    shutdown(door_, SHUT_RDWR);
    thread_.join();
    close(door_);
  }
  // Whether a request has arrived that ends so.
  static bool Hear(int guest, std::string_view end) {
    // Reading byte by byte stops right at the ending and leaves what follows for the next call. A
    // guest that closes first makes the result false.
    std::string text;
    char next;
    while (!text.ends_with(end) && recv(guest, &next, 1, 0) == 1) text += next;
    return text.ends_with(end);
  }
  static void Say(int guest, const std::string& body) {
    const std::string answer =
        "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    // Without MSG_NOSIGNAL, writing to a connection that the client has closed would raise SIGPIPE
    // and end the whole test program.
    send(guest, answer.data(), answer.size(), MSG_NOSIGNAL);
  }
  std::string address;

 private:
  int door_ = socket(AF_INET, SOCK_STREAM, 0);
  std::thread thread_;
};

TEST(Http, NothingIsPostedTwiceWhenAKeptConnectionBreaks) {
  // Declared before the server, so that it outlives the thread that counts in it.
  std::atomic<int> heard = 0;
  const RawServer server([&](int guest) {  // it leaves at the second request
    if (!RawServer::Hear(guest, "sword")) return;
    ++heard;
    RawServer::Say(guest, "ok");
    // The second request is counted but gets no answer, and returning closes the connection. Had
    // it been sent again over a new one, heard would reach 3 and the client would receive "ok"
    // instead of an error.
    heard += RawServer::Hear(guest, "sword");
  });
  EXPECT_EQ(Fetch({server.address, "sword"})->Error(), "");
  EXPECT_NE(Fetch({server.address, "sword"})->Error(), "");
  EXPECT_EQ(heard, 2);
}

// Each answer is repeated after 50 ms, when the client already has what it asked for. A later
// request over the same connection could take the repeat for its own answer and return an old
// number.
TEST(Http, AnAnswerThatIsSentTwiceReachesNobodyElse) {
  // Touched on the server's thread alone, so it needs no atomic.
  int heard = 0;
  const RawServer server([&](int guest) {
    while (RawServer::Hear(guest, "\r\n\r\n")) {
      const std::string number = std::to_string(++heard);
      RawServer::Say(guest, number);
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
      RawServer::Say(guest, number);
    }
  });
  const auto ask = [&](bool isAlone) {
    const std::string answer = Fetch({.address = server.address, .isAlone = isAlone})->Body();
    // Gives the repeat time to arrive before the next request is made.
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    return answer;
  };
  EXPECT_EQ(ask(false), "1");
  // The server takes one guest at a time, so the next request is heard only after the first
  // connection has closed.
  Transport::Instance().ForgetConnections();
  EXPECT_EQ(ask(true), "2");
  EXPECT_EQ(ask(true), "3");
}

TEST(Http, DestroyingATransferAbortsItAndLeavesTheOthers) {
  Server server;
  auto aborted = Transport::Instance().Start({server.Address("/slow")});
  // One byte lets the answer begin, so the transfer is destroyed in the middle of it and not
  // before.
  ++server.allowed;
  ASSERT_TRUE(PumpUntil([&] { return aborted->Progress() > 0; }));
  const auto other = Transport::Instance().Start({server.Address("/good")});
  aborted.reset();
  EXPECT_TRUE(PumpUntil([&] { return other->IsDone(); }));
  EXPECT_EQ(other->Error(), "");
  // The first writes after the abort may still succeed, so every round allows another byte until
  // one fails.
  EXPECT_TRUE(PumpUntil([&] {
    ++server.allowed;  // the server notices when it writes
    return server.aborted > 0;
  }));
}

// The certificate is signed with its own key and names itself as issuer. It bears the server's
// address and is valid for an hour, which leaves the unknown issuer as the reason to refuse it.
TEST(Http, AServerWhoseCertificateNobodyVouchesForIsRefused) {
  EVP_PKEY* key = EVP_RSA_gen(2048);
  X509* certificate = X509_new();
  X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
  X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
  X509_set_pubkey(certificate, key);
  X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1, 0);
  X509_set_issuer_name(certificate, X509_get_subject_name(certificate));
  X509_sign(certificate, key, EVP_sha256());
  {
    // The inner scope ends the server before its certificate and key are freed.
    Server server(std::make_unique<httplib::SSLServer>(certificate, key));
    const auto transfer = Fetch({server.Address("/good", "https")});
    EXPECT_THAT(transfer->Error(), HasSubstr("certificate"));
    // The handler was never reached: the refusal came before the request was sent.
    EXPECT_TRUE(server.ports.empty());
  }
  X509_free(certificate);
  EVP_PKEY_free(key);
}

// Answers in process, one pump after the question.
class Echo : public Transport {
 public:
  std::unique_ptr<Transfer> Start(TransferRequest request) override {
    auto transfer = std::make_unique<Transfer>();
    // The caller owns the transfer and may destroy it before the next pump, so what is kept here
    // is a Ref that Pump tests before use.
    waiting_.emplace_back(transfer.get(), request.address);
    return transfer;
  }
  void Pump(double) override {
    // The list is emptied before anything is answered, so a request started during an answer waits
    // for the next pump and does not change the list being walked.
    for (auto& [transfer, address] : std::exchange(waiting_, {})) {
      if (transfer) transfer->Answer(200, address);
    }
  }

 private:
  std::vector<std::pair<Ref<Transfer>, std::string>> waiting_;
};

TEST(Http, AnotherTransportMayAnswerInProcess) {
  Transport::Use<Echo>();
  const auto transfer = Transport::Instance().Start({"one"});
  // The returned transfer is dropped at once, so the pump below has to pass over it.
  Transport::Instance().Start({"aborted"});
  EXPECT_FALSE(transfer->IsDone());
  Transport::Instance().Pump();
  EXPECT_EQ(transfer->Body(), "one");
  Transport::UseUsual();
}

TEST(Form, KeepsItsFieldsInOrderAndEncodesThemAsABrowserDoes) {
  const Form form = Form().Add("z", "a b&c=d+é").Add("a", "").Add("紫", "*-._~");
  // A space becomes a plus, so a real plus has to become %2B. Other characters go as their UTF-8
  // bytes, as é does with %C3%A9, and of the marks in the last value only the tilde is escaped.
  EXPECT_EQ(form.Encode(), "z=a+b%26c%3Dd%2B%C3%A9&a=&%E7%B4%AB=*-._%7E");
  EXPECT_EQ(form.ContentType(), "application/x-www-form-urlencoded");
  EXPECT_EQ(Form().Encode(), "");
}

TEST(Form, GoesInSeveralPartsWithAFieldOfBytes) {
  Server server;
  // The bytes imitate the closing line of a boundary. A form that chose this very boundary would
  // have its field cut short there.
  const std::string bytes("\r\n--form-boundary-0--\0\xff", 23);
  const Form form = Form().Add("note", "é").AddBytes("raw \"1\"", bytes);
  // Body and content type are asked for separately below, so the boundary must not change from one
  // call to the next.
  EXPECT_EQ(form.Encode(), form.Encode());
  const auto transfer =
      Fetch({server.Address("/upload"), form.Encode(), {{"Content-Type", form.ContentType()}}});
  EXPECT_EQ(transfer->Body(), "é|" + bytes);
}

TEST(Address, AnEncodedValueStaysOneValue) {
  EXPECT_EQ(EncodeQueryValue("Quest.main_enter"), "Quest.main_enter");
  EXPECT_EQ(EncodeQueryValue("1&_c=x y#%"), "1%26_c%3Dx%20y%23%25");
  EXPECT_EQ(EncodePathSegment("a/../b?c"), "a%2F..%2Fb%3Fc");
  // Dots inside a longer segment may stay, but a segment of just two dots would lead to the parent
  // folder.
  EXPECT_EQ(EncodePathSegment(".."), "%2E%2E");
}

}  // namespace
}  // namespace platform
