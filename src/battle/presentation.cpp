#include <cmath>
#include <numbers>

#include "assets/lwf_bundle_loader.h"
#include "assets/motion_helper.h"
#include "assets/sprite_sheet_service.h"
#include "battle/command_builder.h"
#include "battle/effects.h"
#include "battle/engine.h"
#include "battle/voices.h"
#include "platform/objects/easing.h"
#include "platform/objects/tween.h"

// Everything that a script can show, one class each. The server writes the frames in which it happens.
namespace Korvath::Battle {

namespace {

namespace tween = platform::tween;
using platform::Vec3;

constexpr float kSecond = 1 / Command::kFramesPerSecond;

BattleEngine& Engine() {
  return *BattleEngine::Instance();
}

float Number(const JsonObject& value) {
  return value.As<float>();
}

Models::Unit::Details ReadDetails(const JsonDictionary& node, const char* key) {
  return Reader(node).RecsOfMaps<Models::BattleSituationBuffDetail>(key, Missing::AlwaysEmpty);
}

// A command of one unit.
class UnitCommand : public Command {
 public:
  explicit UnitCommand(const JsonDictionary& node)
      : Command(node), unit(&Engine().unitManager.Get(node.At("chara").As<int>())) {}

 protected:
  void Load(std::string_view motionName) const {
    SpriteSheetService::Instance()->AddLoadable(*unit->model, motionName);
  }
  void PlaySound(const std::string& name) const { Engine().resources->LoadAndPlaySound(name); }

  const Ref<BattleUnit> unit;
};

class CommandAlpha : public UnitCommand {
 public:
  explicit CommandAlpha(const JsonDictionary& node)
      : UnitCommand(node), value(Number(node.At("value")) * 0.01f) {}

 protected:
  void OnUpdate() override { unit->SetAlpha(Progress() * value); }
  void OnFinish() override { unit->SetAlpha(value); }

 private:
  float value;
};

class CommandAnimation : public UnitCommand {
 public:
  explicit CommandAnimation(const JsonDictionary& node)
      : UnitCommand(node),
        animationName(node.At("animation_name").ToString()),
        soundName(node.GetObject("sound_name").ToString()),
        startFrame(node.GetObject("start_frame").As<int>()),
        stop(node.GetObject("stop").As<bool>()) {
    Load(animationName);
    if (breakType == BreakType::Manual) return;
    const auto motion = MotionHelper::GetMotionData(*unit->model, animationName);
    frameMax = motion ? static_cast<float>(motion->frames) : 0;
  }

 protected:
  void OnInitialize() override {
    PlaySound(soundName);
    if (Engine().shared->IsDemo) {
      unit->PlayMotionForce(animationName, startFrame, stop);
    } else {
      unit->PlayMotion(animationName, startFrame, stop);
    }
  }
  void OnUpdate() override {
    if (frameCount > frameMax) Finish();
  }

 private:
  std::string animationName, soundName;
  int startFrame;
  bool stop;
};

// Jumps back to where the unit belongs, while others go on.
class CommandBackward : public UnitCommand {
 public:
  explicit CommandBackward(const JsonDictionary& node) : UnitCommand(node) {
    const JsonObject sound = node.GetObject("sound");
    isHeard = sound.IsNothing() || sound.ToString() == "on";
    Load("backjump_in");
    Load("backjump_out");
    frameMax = 34;
    Trigger();
  }

 protected:
  void OnUpdate() override {
    constexpr int kLeavesGround = 7, kLands = 10;
    const int frame = static_cast<int>(frameCount);
    if (frame == kLands && !isLanding) {
      isLanding = true;
      unit->PlayMotion("backjump_out");
    } else if (!isCrouching) {
      isCrouching = true;
      unit->PlayMotion("backjump_in");
      Crouch();
    }
    if (frame >= kLeavesGround && !isJumping) {
      isJumping = true;
      Jump();
    }
  }
  void OnFinish() override { unit->ResetPosition(); }

 private:
  void Crouch() {
    const Vec3 from = unit->FootPosition(), home = unit->board->defaultPosition;
    tween::LocalX(unit->board->object, from.x + (home.x - from.x) / 8, 0.2f);
    tween::LocalZ(unit->board->object, from.z + (home.z - from.z) / 8, 0.2f);
  }
  void Jump() {
    Object& figure = unit->board->object;
    const Vec3 home = unit->board->defaultPosition;
    if (isHeard) PlaySound("_30010001");
    tween::LocalX(figure, home.x, 0.9f).Ease(platform::ease::ExponentialOut);
    tween::LocalZ(figure, home.z, 0.9f).Ease(platform::ease::ExponentialOut);
    tween::LocalY(figure, 0.08f, 0.1f)
        .Ease(platform::ease::SineOut)
        .Then(unit.Get(), [this_ = unit, heard = isHeard] {
          tween::LocalY(this_->board->object, 0, 0.1f)
              .Ease(platform::ease::SineIn)
              .Then(this_.Get(), [this_, heard] {
                this_->board->Emit();
                if (heard) Engine().resources->LoadAndPlaySound("_30020001");
              });
        });
  }

  bool isHeard = true, isCrouching = false, isJumping = false, isLanding = false;
};

class CommandBuff : public UnitCommand {
 public:
  explicit CommandBuff(const JsonDictionary& node)
      : UnitCommand(node),
        buffs(Reader(node).Items<std::string>("buffs", Missing::AlwaysEmpty)),
        buffDetails(ReadDetails(node, "buff_details")),
        soundName(node.GetObject("sound_name").ToString()) {}

 protected:
  void OnInitialize() override {
    unit->SetBuffs(buffs, buffDetails);
    PlaySound(soundName);
    Finish();
  }

 private:
  List<std::string> buffs;
  Models::Unit::Details buffDetails;
  std::string soundName;
};

// Dims the stage and all who are not named, or lights them again.
class CommandDarken : public Command {
 public:
  explicit CommandDarken(const JsonDictionary& node) : Command(node) {
    if (!node.ContainsKey("charas")) return;
    std::vector<int> lit;
    for (const JsonObject& unit : node.GetObject("charas").Collection()) lit.push_back(unit.As<int>());
    for (const auto& [key, unit] : node.GetObject("charas").Dictionary()) lit.push_back(unit.As<int>());
    const std::vector<Ref<BattleUnit>> units = Engine().unitManager.GetAll();
    for (std::size_t i = 0; i < units.size(); ++i) {
      if (std::ranges::find(lit, static_cast<int>(i)) == lit.end()) dimmed.push_back(units[i]);
    }
  }

 protected:
  void OnInitialize() override {
    from = Engine().background->Color().r;
    to = from == 1 ? 0.6f : 1;
    if (frameMax <= 0) Finish();
  }
  void OnUpdate() override { Show(from + (to - from) * Progress()); }
  void OnFinish() override { Show(to); }

 private:
  void Show(float lightness) {
    for (const Ref<BattleUnit>& unit : dimmed) unit->ChangeLightness(lightness);
    Engine().background->SetColor({lightness, lightness, lightness, 1});
  }

  std::vector<Ref<BattleUnit>> dimmed;
  float from = 1, to = 1;
};

class CommandEffect : public Command {
 public:
  explicit CommandEffect(const JsonDictionary& node)
      : Command(node), raw(node), soundName(node.GetObject("sound_name").ToString()) {
    if (node.ContainsKey("sound")) soundName = node.GetObject("sound").ToString();
    follow = node.GetObject("follow").As<bool>();
    const JsonObject to = node.GetObject("to");
    if (node.ContainsKey("follow") && !to.IsNothing() && to.IsPrimitive()) toUnitId = to.As<int>();
    if (node.ContainsKey("effect_type")) Prepare(node);
  }

 protected:
  void OnInitialize() override {
    Engine().resources->LoadAndPlaySound(soundName);
    effect = EffectSpawner::Instance()->SpawnEffect(Place(), path, clip, effectType, blendMode);
    if (effect) {
      effect->OnCompleteEvent.Add(this, [this] {
        effect = nullptr;  // from now on it may play for others
        if (breakType != BreakType::Manual) Finish();
      });
      if (toUnitId != -1) followed = &Engine().unitManager.Get(toUnitId);
    } else if (breakType != BreakType::Manual) {
      Finish();
    }
  }
  void OnUpdate() override {
    if (follow && effect && followed) effect->object.SetLocalPosition(followed->FootPosition());
  }

 private:
  void Prepare(const JsonDictionary& node) {
    const BattleUnit& unit = Engine().unitManager.Get(node.At("chara").As<int>());
    clip = node.At("effect_name").ToString();
    effectType = node.GetObject("effect_type").ToString();
    if (node.ContainsKey("blend_mode")) blendMode = node.GetObject("blend_mode").ToString();
    const i64 special = unit.model->specialSkillId;
    const i64 skill = node.ContainsKey("skill_id") ? node.GetObject("skill_id").As<i64>() : -1;
    path = LWFBundleLoader::GetSkillLwfPath(clip.starts_with(std::to_string(special)) ? special : skill);
    if (unit.model->isLeft()) {
      const std::vector<std::string> clips = LWFPlayer::GetMovieLinkageNames(path);
      if (std::ranges::find(clips, clip + "_enemy") != clips.end()) clip += "_enemy";
    }
    EffectSpawner::Instance()->GetEffect(path);
  }
  Vec3 Place() const {
    if (effectType == "screen") return {};
    if (effectType == "playerSkill") return {-53, 0, 0};
    const JsonObject to = raw.GetObject("to");
    if (to.IsDictionary()) return BattleLayouter::GridToPosition({Number(to["x"]), 0, Number(to["z"])});
    const int target = to.IsNothing() ? -1 : to.As<int>();
    const bool isOwn = target == -1 && effectType != "damage";
    return Engine().unitManager.Get(isOwn ? raw.GetObject("chara").As<int>() : target).FootPosition();
  }

  JsonDictionary raw;
  std::string soundName, path, clip, effectType, blendMode = "normal";
  bool follow = false;
  int toUnitId = -1;
  Ref<BattleEffect> effect;
  Ref<BattleUnit> followed;
};

// Goes on a straight line, once it knows from where to where.
class CommandWay : public UnitCommand {
 public:
  using UnitCommand::UnitCommand;

 protected:
  void OnUpdate() override { unit->Move(from + (to - from) * Progress()); }
  void OnFinish() override { unit->Move(to); }

  Vec3 from, to;
};

// Runs to a place in the field, or comes into it.
class CommandForward : public CommandWay {
 public:
  explicit CommandForward(const JsonDictionary& node)
      : CommandWay(node),
        target(node.At("to").Dictionary()),
        offscreen(node.GetObject("offscreen").As<bool>()) {
    if (target.IsNothing()) throw std::runtime_error("a unit runs, but nobody says where to");
    Load("run");
  }

 protected:
  void OnInitialize() override {
    constexpr float kBehind = 8;
    from = unit->board->gridPosition;
    if (offscreen) {
      if (!unit->model->isDeath()) unit->SetAlpha(1);
      from = unit->board->defaultGridPosition;
      from.z += unit->model->isLeft() ? kBehind : -kBehind;
    }
    to = {Number(target.GetObject("x")), 0, Number(target.GetObject("z"))};
    if (target.ContainsKey("chara")) {
      const Vec3 home =
          Engine().unitManager.Get(target.GetObject("chara").As<int>()).board->defaultGridPosition;
      to = {home.x, 0, home.z};
    }
  }

 private:
  JsonDictionary target;
  bool offscreen;
};

// A step from where the unit stands. The enemies' world is turned round.
class CommandMove : public CommandWay {
 public:
  explicit CommandMove(const JsonDictionary& node) : CommandWay(node) {
    const JsonObject way = node.GetObject("to");
    if (way.IsNothing()) return;
    step = {Number(way.Dictionary().At("x")), static_cast<float>(way["y"].As<int>()),
            Number(way.Dictionary().At("z"))};
  }

 protected:
  void OnInitialize() override {
    from = unit->board->gridPosition;
    to = unit->model->isLeft() ? from + Vec3{-step.x, step.y, -step.z} : from + step;
  }

 private:
  Vec3 step;
};

class CommandJump : public UnitCommand {
 public:
  explicit CommandJump(const JsonDictionary& node)
      : UnitCommand(node), height(Number(node.At("height")) * BattleLayouter::GridSize) {}

 protected:
  void OnUpdate() override { SetHeight(std::sin(Progress() * std::numbers::pi_v<float>) * height); }
  void OnFinish() override { SetHeight(0); }

 private:
  void SetHeight(float value) {
    unit->board->height = value;
    unit->Move(unit->board->gridPosition);
  }

  float height;
};

class CommandLighten : public Command {
 public:
  explicit CommandLighten(const JsonDictionary& node) : Command(node), value(Number(node.At("value"))) {}

 protected:
  void OnInitialize() override { Engine().overlay->FadeTo(value, frameMax * kSecond, {1, 1, 1, 1}); }

 private:
  float value;
};

class CommandShake : public Command {
 public:
  explicit CommandShake(const JsonDictionary& node)
      : Command(node), range(Number(node.At("value")) * 0.0033f) {}

 protected:
  void OnInitialize() override { BattleCamera::Instance()->Shake({range, range, range}, frameMax * kSecond); }

 private:
  float range;
};

class CommandSound : public Command {
 public:
  explicit CommandSound(const JsonDictionary& node)
      : Command(node), soundName(node.At("sound_name").ToString()) {
    breakType = BreakType::None;
  }

 protected:
  void OnInitialize() override {
    Engine().resources->LoadAndPlaySound(soundName);
    Finish();
  }

 private:
  std::string soundName;
};

// A hero's line. Whether it is heard is settled when the round is built.
class CommandVoice : public UnitCommand {
 public:
  explicit CommandVoice(const JsonDictionary& node) : UnitCommand(node) {
    if (unit->model->isLeft() || !Speaks(node)) EndBeforeItBegins();
  }

 protected:
  void OnInitialize() override {
    Engine().resources->LoadAndPlayVoice(unit->model->cardId, voiceName);
    Finish();
  }

 private:
  bool Speaks(const JsonDictionary& node) {
    voiceName = node.At("voice_name").ToString();
    if (node.ContainsKey("voice_type")) {
      return node.GetObject("voice_type").ToString() == "miss" && BattleRules::CanPlayAvoidVoice();
    }
    if (!node.GetObject("critical").As<bool>()) return BattleRules::CanPlayAttackVoice();
    voiceName = BattleRules::VoiceCritical;
    return true;
  }

  std::string voiceName;
};

class CommandWait : public Command {
 public:
  explicit CommandWait(const JsonDictionary& node) : Command(node) {
    if (frameMax == 0) EndBeforeItBegins();
  }
};

template <class T>
CommandPtr Make(const JsonDictionary& node) {
  return std::make_shared<T>(node);
}

}  // namespace

CommandPtr MakePresentation(std::string type, const JsonDictionary& node) {
  static const std::map<std::string_view, CommandPtr (*)(const JsonDictionary&)> types = {
      {"alpha", Make<CommandAlpha>},       {"animation", Make<CommandAnimation>},
      {"backward", Make<CommandBackward>}, {"buff", Make<CommandBuff>},
      {"darken", Make<CommandDarken>},     {"effect", Make<CommandEffect>},
      {"forward", Make<CommandForward>},   {"jump", Make<CommandJump>},
      {"lighten", Make<CommandLighten>},   {"move", Make<CommandMove>},
      {"shake", Make<CommandShake>},       {"show", Make<Command>},
      {"sound", Make<CommandSound>},       {"voice", Make<CommandVoice>},
      {"wait", Make<CommandWait>},         {"set", Make<CommandSet>}};
  // Written with a capital it is the same, all in capitals it is not.
  if (!type.empty() && type[0] >= 'A' && type[0] <= 'Z') type[0] += 'a' - 'A';
  const auto found = types.find(type);
  return found == types.end() ? nullptr : found->second(node);
}

}  // namespace Korvath::Battle
