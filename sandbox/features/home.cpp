#include "sandbox/feature.h"

namespace sandbox {

namespace {

const Commands home = {
    {"Home.get",
     [](Call& call) -> JsonObject {
       JsonDictionary body = call.Written("Home.get").Dictionary();
       body.Set("has_quest", !call.town.state.GetObject("sortie").IsNothing());
       body.Set("has_battle_tower", !call.town.state.GetObject("tower")["fight"].IsNothing());
       return body;
     }},
};

}  // namespace

}  // namespace sandbox
