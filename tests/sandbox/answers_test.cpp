#include "core/json_reads.h"
#include "records/card.h"
#include "records/card_box_all.h"
#include "records/deck.h"
#include "records/item_box.h"
#include "records/shop.h"
#include "sandbox/feature.h"
#include "support/answer_keys.h"
#include "support/client.h"

namespace Korvath {
namespace {

template <class Record>
void One(const JsonObject& body) {
  New<Record>(body.Dictionary());
}
template <class Record>
void Each(const JsonObject& body) {
  ModelHelper::GetList<Record>(body.Collection());
}

// What the client makes of an answer's body.
struct Answer {
  const char* command;
  void (*bind)(const JsonObject& body);
  std::vector<JsonObject> args = {};
};

const Answer kAnswers[] = {
    {"CardBox.get_all", One<Models::CardBoxAll>},
    {"CardBox.get_cards_all", Each<Models::Card>},
    {"CardBox.get_card", One<Models::Card>, {1001}},
    {"Deck.get_all", Each<Models::Deck>},
    {"ItemBox.get_material_items_all", Each<Models::ItemBox>},
    {"ItemBox.get_supply_items_all", Each<Models::ItemBox>},
    {"ItemBox.get_booster_items_all", Each<Models::ItemBox>},
    {"ItemBox.get_furniture_items_all", Each<Models::ItemBox>},
    {"MagicShop.get_week_prizes", Each<Models::MagicWeekPrize>},
};

// A key that no record reads is misspelt, or means nothing.
TEST_F(Client, EveryKeyOfTheLocalServersAnswersIsRead) {
  for (const Answer& answer : kAnswers) {
    sandbox::Town town(sandbox::Town::Begin());
    const std::string command = answer.command;
    JsonCollection args = JsonCollection::Of({});
    for (const JsonObject& argument : answer.args) args.AddObject(argument);
    sandbox::Call call{command, args, town, JsonDictionary::Of({}), SANDBOX_ANSWERS};
    const JsonObject body = sandbox::Commands::Find(command)(call);
    const JsonReads reads;
    answer.bind(body);
    for (const std::string& way : reads.Unread(body)) {
      EXPECT_TRUE(IsOfTheWorld(way.substr(way.rfind('.') + 1)))
          << command << " answers " << way << ", which nobody reads";
    }
  }
}

}  // namespace
}  // namespace Korvath
