#pragma once
#include "core/json.h"
#include "core/singleton.h"
#include "platform/outside/host_page.h"

namespace Korvath {

// Speaks with the web page around the browser build: the page logs in, takes payments and plays the opening
// movie. It answers in its own time, or never.
class ExternalCaller : public SingletonComponent<ExternalCaller> {
 public:
  // An answer that is no JSON arrives as nothing.
  Event<const JsonObject&> LoginEvent;
  Event<const JsonObject&> PaymentEvent;
  Event<> EndMovieEvent;

  void CallLogin() { Call("login"); }
  // For the products of the premium shop and of the lucky bags alike.
  template <class Product>
  void CallPayment(const Product& product) {
    Call("startPayment", {product.skuId, static_cast<std::int64_t>(product.price), std::int64_t{1},
                          product.description, product.name, product.dravikImageUrl});
  }
  static void CallSendReport(const std::string& json) { Call("sendReport", {json}); }
  void CallPlayMovie() { Call("playOpeningMovie"); }
  // The answer goes into the settings.
  void GetVolume() { Call("getVolume"); }

  // The page may tell which of its schemes has led here.
  const std::string& GetSchemeId() const { return schemeId; }
  void ResetSchemeId() { schemeId.clear(); }

 protected:
  void OnInitialize() override;

 private:
  using Arguments = std::vector<platform::HostPage::Value>;
  static void Call(const std::string& function, const Arguments& arguments = {}) {
    platform::HostPage::Instance().Call(function, arguments);
  }
  static void OnGetVolume(const std::string& json);

  std::string schemeId;
};

}  // namespace Korvath
