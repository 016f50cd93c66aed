#include "platform/system/http.h"

#include <curl/curl.h>

#include <chrono>

namespace platform {

namespace {

constexpr long kMaxRedirects = 10;
constexpr long kReadBuffer = 256 << 10;
constexpr double kLongestPump = 0.004;    // a fast server must not hold up the frame
constexpr double kUnknownLength = 65536;  // halfway for an answer that does not tell its length

using SteadyClock = std::chrono::steady_clock;

std::string besideServer, besideSocket;  // of a game server on this machine

struct Network {
  Network() {
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = started == CURLE_OK ? curl_multi_init() : nullptr;
    if (!multi) throw std::runtime_error("the HTTP library does not start");
  }
  ~Network() { curl_multi_cleanup(multi); }
  CURLM* multi;
};

class CurlTransfer : public Transfer {
 public:
  CurlTransfer(std::shared_ptr<Network> network, TransferRequest request)
      : network_(std::move(network)), request_(std::move(request)), easy_(curl_easy_init()) {
    if (!easy_) throw std::bad_alloc();
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_ERRORBUFFER, message_);
    Set(CURLOPT_URL, request_.address.c_str());
    // Addresses and redirects come from servers: without this they could read local files.
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, kMaxRedirects);
    Set(CURLOPT_SSL_VERIFYPEER, 1L);
    Set(CURLOPT_SSL_VERIFYHOST, 2L);
    Set(CURLOPT_BUFFERSIZE, kReadBuffer);
    // No proxy reaches the local game server.
    if (request_.address.starts_with("http://127.0.0.1")) Set(CURLOPT_PROXY, "");
    if (!besideSocket.empty() && request_.address.starts_with(besideServer))
      Set(CURLOPT_UNIX_SOCKET_PATH, besideSocket.c_str());
    if (request_.isAlone) {
      Set(CURLOPT_FRESH_CONNECT, 1L);
      Set(CURLOPT_FORBID_REUSE, 1L);
    }
    if (request_.body) {
      Set(CURLOPT_POST, 1L);
      Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body->size()));
      // Read through functions: a body that lies there is sent a second time when a server closes a kept
      // connection without an answer, and nobody knows then what it has made of the first.
      Set(CURLOPT_READDATA, this);
      Set(CURLOPT_READFUNCTION, &CurlTransfer::OnSend);
      Set(CURLOPT_SEEKDATA, this);
      Set(CURLOPT_SEEKFUNCTION, &CurlTransfer::OnSeek);
    }
    for (const auto& [name, value] : request_.headers) {
      const std::string line = value.empty() ? name + ";" : name + ": " + value;
      headers_ = curl_slist_append(headers_, line.c_str());
    }
    Set(CURLOPT_HTTPHEADER, headers_);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_WRITEFUNCTION, &CurlTransfer::OnBytes);
    Set(CURLOPT_XFERINFODATA, this);
    Set(CURLOPT_XFERINFOFUNCTION, &CurlTransfer::OnProgress);
    Set(CURLOPT_NOPROGRESS, 0L);
    curl_multi_add_handle(network_->multi, easy_);
  }
  ~CurlTransfer() override {
    Leave();
    curl_slist_free_all(headers_);
  }

  void End(CURLcode code) {
    long status = 0;
    curl_easy_getinfo(easy_, CURLINFO_RESPONSE_CODE, &status);
    Leave();
    if (code == CURLE_OK) {
      Answer(static_cast<int>(status), std::move(received_));
    } else if (tooLong_) {
      Fail("the answer is too long");
    } else {
      Fail(message_[0] ? message_ : curl_easy_strerror(code));
    }
  }

 private:
  template <class Value>
  void Set(CURLoption option, Value value) {
    curl_easy_setopt(easy_, option, value);
  }
  void Leave() {
    if (!easy_) return;
    curl_multi_remove_handle(network_->multi, easy_);
    curl_easy_cleanup(easy_);
    easy_ = nullptr;
  }

  static std::size_t OnBytes(const char* bytes, std::size_t, std::size_t size, void* self) {
    auto& transfer = *static_cast<CurlTransfer*>(self);
    transfer.tooLong_ = size > transfer.request_.sizeLimit - transfer.received_.size();
    if (transfer.tooLong_) return 0;
    transfer.received_.append(bytes, size);
    return size;
  }
  static std::size_t OnSend(char* bytes, std::size_t, std::size_t size, void* self) {
    auto& transfer = *static_cast<CurlTransfer*>(self);
    size = transfer.request_.body->copy(bytes, size, transfer.sent_);
    transfer.sent_ += size;
    return size;
  }
  static int OnSeek(void* self, curl_off_t offset, int origin) {
    auto& transfer = *static_cast<CurlTransfer*>(self);
    long status = 0;
    curl_easy_getinfo(transfer.easy_, CURLINFO_RESPONSE_CODE, &status);
    if (status == 0 || origin != SEEK_SET) return CURL_SEEKFUNC_FAIL;  // only who is sent on may repeat it
    transfer.sent_ = static_cast<std::size_t>(offset);
    return CURL_SEEKFUNC_OK;
  }
  static int OnProgress(void* self, curl_off_t length, curl_off_t received, curl_off_t, curl_off_t sent) {
    const double moved = static_cast<double>(received + sent);
    const double rest = length > 0 ? static_cast<double>(length - received) : kUnknownLength;
    if (moved > 0) static_cast<CurlTransfer*>(self)->SetProgress(moved / (moved + rest));
    return 0;
  }

  std::shared_ptr<Network> network_;
  TransferRequest request_;
  CURL* easy_;
  curl_slist* headers_ = nullptr;
  char message_[CURL_ERROR_SIZE] = "";
  std::string received_;
  std::size_t sent_ = 0;
  bool tooLong_ = false;
};

class CurlTransport : public Transport {
 public:
  std::unique_ptr<Transfer> Start(TransferRequest request) override {
    return std::make_unique<CurlTransfer>(network_, std::move(request));
  }

  void Pump(double seconds) override {
    const auto start = SteadyClock::now();
    const auto passed = [&] { return std::chrono::duration<double>(SteadyClock::now() - start).count(); };
    int running = 0;
    int ready = 0;
    do {
      curl_multi_perform(network_->multi, &running);
      Finish();
      const double rest = std::max(seconds - passed(), 0.0);
      if (running > 0) {
        curl_multi_poll(network_->multi, nullptr, 0, static_cast<int>(rest * 1000), &ready);
      }
    } while (running > 0 && (passed() < seconds || (ready > 0 && passed() < kLongestPump)));
  }

  // Its connections end with the last transfer that still holds it.
  void ForgetConnections() override { network_ = std::make_shared<Network>(); }

 private:
  void Finish() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(network_->multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      const CURLcode code = message->data.result;
      CurlTransfer* transfer = nullptr;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      transfer->End(code);
    }
  }

  std::shared_ptr<Network> network_ = std::make_shared<Network>();
};

}  // namespace

void Transfer::Answer(int status, std::string body) {
  End();
  progress_ = 1;
  status_ = status;
  body_ = std::move(body);
  if (status >= 400) error_ = "HTTP status " + std::to_string(status);
}

void Transfer::Fail(std::string error) {
  End();
  error_ = error.empty() ? "the transfer failed" : std::move(error);
}

void UseSocket(const std::string& server, std::string path) {
  besideServer = server + "/";
  besideSocket = std::move(path);
}

std::unique_ptr<Transport> Transport::MakeUsual() {
  return std::make_unique<CurlTransport>();
}

}  // namespace platform
