// From the enciphered answer to its records, beside what the bare libraries need for the same bytes.
#include <benchmark/benchmark.h>
#include <libdeflate.h>
#include <openssl/evp.h>
#include <simdjson.h>

#include "answer_text.h"
#include "core/config_service.h"
#include "net/rpc_caller.h"
#include "platform/log.h"
#include "platform/system/crypto.h"
#include "records/card_box_all.h"

namespace {

using namespace Korvath;

const std::string& Text() {
  platform::log::Enable(false);  // as in the players' build; every missing key is worth a warning
  static const std::string text = HeroBoxText(1000);
  return text;
}

const RpcCaller::CallContext& Call() {
  static const RpcCaller::CallContext call("1", "session", {"Card.get_all"});
  return call;
}

const std::string& Iv() {
  return ConfigService::Instance().General.ENCRYPT_IV;
}

const std::string& Enciphered() {
  static const std::string answer =
      platform::ToBase64(*platform::EncryptAes(platform::Gzip(Text()), Call().key, Iv()));
  return answer;
}

void BareParse(benchmark::State& state) {
  const simdjson::padded_string text(Text());
  for (auto _ : state) {
    simdjson::dom::parser parser;
    benchmark::DoNotOptimize(parser.parse(text).value_unsafe().is_object());
  }
  state.SetBytesProcessed(state.iterations() * Text().size());
}
BENCHMARK(BareParse)->Unit(benchmark::kMillisecond);

void ObjectModel(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(Json::Deserialize(Text()));
  state.SetBytesProcessed(state.iterations() * Text().size());
}
BENCHMARK(ObjectModel)->Unit(benchmark::kMillisecond);

void BindHeroes(benchmark::State& state) {
  const JsonObject answer = Json::Deserialize(Text());
  for (auto _ : state) benchmark::DoNotOptimize(Models::CardBoxAll(answer.Dictionary()).cards.size());
}
BENCHMARK(BindHeroes)->Unit(benchmark::kMillisecond);

void BareRoad(benchmark::State& state) {
  for (auto _ : state) {
    std::vector<unsigned char> bytes(Enciphered().size()), plain(Enciphered().size() + 32);
    EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(Enciphered().data()),
                    Enciphered().size());
    const std::size_t size =
        Enciphered().size() / 4 * 3 - std::count(Enciphered().end() - 2, Enciphered().end(), '=');
    EVP_CIPHER_CTX* cipher = EVP_CIPHER_CTX_new();
    int first = 0, last = 0;
    EVP_DecryptInit_ex(cipher, EVP_aes_256_cbc(), nullptr,
                       reinterpret_cast<const unsigned char*>(Call().key.data()),
                       reinterpret_cast<const unsigned char*>(Iv().data()));
    EVP_DecryptUpdate(cipher, plain.data(), &first, bytes.data(), size);
    EVP_DecryptFinal_ex(cipher, plain.data() + first, &last);
    EVP_CIPHER_CTX_free(cipher);
    simdjson::padded_string text(Text().size());
    libdeflate_decompressor* unpacker = libdeflate_alloc_decompressor();
    if (libdeflate_gzip_decompress(unpacker, plain.data(), first + last, text.data(), text.size(), nullptr) !=
        LIBDEFLATE_SUCCESS) {
      state.SkipWithError("the answer does not unpack");
    }
    libdeflate_free_decompressor(unpacker);
    simdjson::dom::parser parser;
    if (parser.parse(text).error()) state.SkipWithError("the answer does not parse");
  }
}
BENCHMARK(BareRoad)->Unit(benchmark::kMillisecond);

void Road(benchmark::State& state) {
  for (auto _ : state) {
    const JsonObject answer = RpcCaller::CallResponse(Call(), Enciphered());
    if (Models::CardBoxAll(answer.Dictionary()).cards.size() != 1000)
      state.SkipWithError("heroes are missing");
  }
}
BENCHMARK(Road)->Unit(benchmark::kMillisecond);

}  // namespace
