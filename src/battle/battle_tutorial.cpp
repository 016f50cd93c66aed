/*
 * Plays the tutorial's three scripted scenes, one for each call of Next. Initialize has to come
 * first, since it creates the window that shows them; without a window Next and OnCheckPoint do
 * nothing. The window's EndEvent is passed on as EndTutorialEvent, so whoever drives the battle
 * learns that a scene is over and can choose when to call Next again.
 */
#include "battle/battle_tutorial.h"

#include "platform/objects/object_builder.h"

namespace Korvath::Battle {

namespace {

const platform::Part<BattleTutorial> part;

// Each outer entry is one scene, and currentTutorial picks them by position. Inserting or
// reordering entries therefore changes what a given call of Next shows.
constexpr const char* BaseCommands = R"json([
  {"commands": [
    {"command_type": "talk", "face_name": "special1", "text": "さぁ、戦闘が始まりましたね！", "x": "0", "y": "0"},
    {"command_type": "click"},
    {"command_type": "talk", "face_name": "normal", "text": "この「Sunderwick」での戦闘は自動で進行します", "x": "0", "y": "0"},
    {"command_type": "click"},
    {"command_type": "talk", "face_name": "joy", "text": "彼らの奮闘に期待しましょう", "x": "0", "y": "0"},
    {"command_type": "click"},
    {"command_type": "delete"}
  ]},
  {"commands": [
    {"command_type": "talk", "face_name": "sorrow", "text": "テッソ殿がやられてしまいましたね…\nシュテン殿も容赦がない…", "x": "0", "y": "0"},
    {"command_type": "click"},
    {"command_type": "talk", "face_name": "sorrow", "text": "こんな時は「秘術」を使いましょう！", "x": "0", "y": "0"},
    {"command_type": "click"},
    {"command_type": "arrow", "angle": "0", "x": "436", "y": "-122"},
    {"command_type": "talk", "face_name": "sorrow", "text": "秘術力が溜まっておりますのでここを押して下さい！", "x": "0", "y": "0"},
    {"command_type": "circle", "x": "955", "y": "60", "x_scale": "1.2", "y_scale": "1.2"},
    {"command_type": "click", "x": "900", "y": "450", "width": "100", "height": "100"},
    {"command_type": "arrow"},
    {"command_type": "delete"},
    {"command_type": "wait", "time": "2000"},
    {"command_type": "arrow", "angle": "0", "x": "171", "y": "216"},
    {"command_type": "talk", "face_name": "sorrow", "text": "クウヤ殿の秘術を選択して下さい！", "x": "163", "y": "-175", "aside": "152"},
    {"command_type": "circle", "x": "687", "y": "330", "x_scale": "2", "y_scale": "3"},
    {"command_type": "click", "x": "600", "y": "100", "width": "180", "height": "300"},
    {"command_type": "arrow"},
    {"command_type": "delete"}
  ]},
  {"commands": [
    {"command_type": "talk", "face_name": "sorrow", "text": "これで形勢逆転です！\n秘術には秘術力が必要になります", "x": "0", "y": "0"},
    {"command_type": "click"},
    {"command_type": "talk", "face_name": "sorrow", "text": "秘術力は戦闘の攻防で自然に溜まっていきますよ。\n色々な秘術があるので後で確認してみて下さいね", "x": "0", "y": "0"},
    {"command_type": "click"},
    {"command_type": "talk", "face_name": "sorrow", "text": "さあ！あの酔っ払いにトドメをッ!!", "x": "0", "y": "0"},
    {"command_type": "click"},
    {"command_type": "talk", "face_name": "sorrow", "text": "…ではなく、シュテン殿を懲らしめてやって下さい!!", "x": "0", "y": "0"},
    {"command_type": "click"},
    {"command_type": "delete"}
  ]}
])json";

}  // namespace

void BattleTutorial::Initialize() {
  // The window is created under the modal service's object, not under this component, which is why
  // OnDestroyed has to destroy it by hand.
  tutorial = tutorialTemplate.Create(&ModalService::Instance()->object);
  if (tutorial) tutorial->EndEvent.Add(this, [this] { EndTutorialEvent(); });
}

void BattleTutorial::Next() {
  const JsonCollection scenes = Json::Deserialize(BaseCommands).Collection();
  // The index moves on only when a scene is really loaded: calls one to three show entries 0, 1
  // and 2, and a fourth finds 3 < 3 false and changes nothing. Without a window no scene is used
  // up.
  if (tutorial && currentTutorial < scenes.Count()) tutorial->LoadTutorial(scenes.At(currentTutorial++));
}

void BattleTutorial::OnCheckPoint() {
  if (tutorial) tutorial->OnCheckPoint();
}

void BattleTutorial::OnDestroyed() {
  // Without this the window would stay behind under the modal service after the battle is gone.
  if (tutorial) tutorial->object.Destroy();
}

}  // namespace Korvath::Battle
