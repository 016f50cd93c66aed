#pragma once
#include "platform/drawing/camera.h"
#include "story/stage.h"

namespace Korvath::Talk {

// Weather and moods over the stage. Most of them go on until they are stopped.
class ScreenEffects : public Component {
 public:
  void Play(const Arguments& arguments);
  // Done when what was stopped is gone.
  void Stop(const Arguments& arguments, Done done) { StartStep(InnerStop(arguments, std::move(done))); }
  void Finish();  // all, at once

  void OnDestroyed() override;

 private:
  using Piece = Ref<ui::Image>;

  Step InnerStop(Arguments arguments, Done done);
  std::vector<Ref<Object>> Containers(const std::string& kind) const;
  Piece Spawn(const Template<ui::Image>& look, const Ref<Object>& container, float alpha = 1);
  void Repeat(const std::string& entry, float seconds, std::function<void()> spawn);
  // From here to there, and away.
  void Send(const Piece& piece, platform::Vec2 from, platform::Vec2 to, float seconds, float fading);
  void Vanish(const Piece& piece, float seconds);
  void Pulse(Piece fire);
  void AddFog(const Template<ui::Image>& look);
  void AddSmoke(bool moves);
  Step Splash();
  void Remove(platform::ScreenFilter filter);

  Ref<Object> smokeContainer = scene["smokeContainer"];
  Ref<Object> fogContainer = scene["fogContainer"];
  Ref<Object> fireContainer = scene["fireContainer"];
  Ref<Object> rainContainer = scene["rainContainer"];
  Ref<Object> bloodContainer = scene["bloodContainer"];
  Template<ui::Image> fire = scene["fire"];
  Template<ui::Image> spark = scene["spark"];
  Template<ui::Image> rain2 = scene["rain2"];
  Template<ui::Image> rain3 = scene["rain3"];
  Template<ui::Image> fog1 = scene["fog1"];
  Template<ui::Image> fog2 = scene["fog2"];
  Template<ui::Image> fog3 = scene["fog3"];
  Template<ui::Image> blackSmoke1 = scene["blackSmoke1"];
  Template<ui::Image> blackSmoke2 = scene["blackSmoke2"];
  Template<ui::Image> bloodSplash = scene["bloodSplash"];
  std::vector<platform::SpritePtr> splashes = scene["splashes"];  // one after the other

  float seconds = 0;  // in which the pieces of the present effect appear
  std::map<std::string, platform::Timer> stream;
  std::vector<platform::ScreenFilter> filters;
  inline static bool hasFogDrifted = false;  // then it comes from the side only
};

}  // namespace Korvath::Talk
