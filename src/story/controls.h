/*
 * Declares the buttons a reader can press during a talk: the answers at a fork, and the options
 * for reading on or leaving. SelectionManager hands the result of a press to its caller as a
 * Choice, whereas OptionButtonManager leaves it in the shared TalkState. Initialize() shows, hides
 * and lights the option buttons, so it belongs before the reader's first press.
 */
#pragma once
#include "contexts/story.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "story/stage.h"

namespace Korvath::Talk {

// What the reader can choose at a fork of the story.
struct Choice {
  std::string Id;
  // CreateSelectionButton() gives 1 to 8, for route_A to route_H.
  int RouteNum = 0;  // from 1
  std::string JumpId;
  bool IsRed = false;
};

class SelectionManager : public Component {
 public:
  void CreateSelectionButton(const std::string& id, const Arguments& arguments,
                             Callback<void(Choice)> onClickEvent);
  void DestroySelectionButtonAll() { object.DestroyChildren(); }

 private:
  Template<ui::Button> whiteButton = scene["whiteButton"];
  Template<ui::Button> blueButton = scene["blueButton"];
  Template<ui::Button> redButton = scene["redButton"];
};

// How the reader wants to read, and the ways out.
class OptionButtonManager : public Component {
 public:
  using PlayMode = TalkState::PlayMode;

  // Nothing reacts before there is a background.
  void Initialize(bool isDemo, const Ref<BackgroundManager>& backgrounds, Callback<void()> startAutoPlay);
  // Puts out the light but leaves TalkState::playMode as it is, so ending the mode itself is up to
  // the caller.
  void Release(PlayMode mode) { Button(mode)->isChosen = false; }

  void OnCreated() override;

 private:
  struct Option {
    PlayMode mode;
    Ref<ui::Button> button;
  };

  const Ref<ui::Button>& Button(PlayMode mode) const;
  void Select(const Option& option);

  // Entries are found by mode, so their order is free.
  std::array<Option, 5> options = {{{PlayMode::PullOutWaiting, scene["pulloutButton"]},
                                    {PlayMode::EndWaiting, scene["endButton"]},
                                    {PlayMode::Auto, scene["autoPlayButton"]},
                                    {PlayMode::Fast, scene["fastPlayButton"]},
                                    {PlayMode::HideWindow, scene["hideWindowButton"]}}};
  bool isDemoOrTutorial = false;
  Ref<BackgroundManager> backgrounds;
  Callback<void()> startAutoPlay;
};

}  // namespace Korvath::Talk
