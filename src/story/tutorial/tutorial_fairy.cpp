#include "story/tutorial/tutorial_fairy.h"

#include "platform/objects/object_builder.h"

namespace Korvath::Tutorial {

namespace {

const platform::Part<TutorialFairy> part;

}  // namespace

// A movie is loaded once: the face that was found for the first script serves all others.
void TutorialFairy::Setup() {
  SetMirror(false);
  isActive = false;
  if (std::exchange(isLoad, true)) return;
  kaakunLwf->Load({this, [this](const Ref<Movie>& figure) {
                     if (!figure) return;
                     const Ref<Movie> head = figure->Find("head");
                     kaakunFaceMovie = head ? head->Find("face") : nullptr;
                     ShowFace();
                   }});
}

void TutorialFairy::SetActive(bool active) {
  isActive = active;
  object.SetActive(active);
}

void TutorialFairy::SetMessage(const std::string& text) {
  if (!isActive) SetActive(true);
  message->text = text;
  // The paper hangs down as far as the words need, and the mark from its edge.
  constexpr float kEdges = 48;
  const float height = message->PreferredSize().y + kEdges;
  paper->SetSize({paper->Size().x, height});
  nextMark->SetPosition({nextMark->Position().x, paper->Position().y - height});
}

float TutorialFairy::Reach() const {
  return nextMark->Size().y / 2 - nextMark->Position().y;
}

void TutorialFairy::SetMirror(bool mirror) {
  isMirror = mirror;
  kaakunObject->SetScale({mirror ? -1.0f : 1.0f, 1, 1});
}

void TutorialFairy::StandAside(float by) {
  kaakunObject->SetPosition({paper->Position().x + by, kaakunObject->Position().y});
}

void TutorialFairy::ChangeFace(std::string label) {
  face = std::move(label);
  ShowFace();
}

void TutorialFairy::ShowFace() {
  if (kaakunFaceMovie && !face.empty()) kaakunFaceMovie->GotoAndStop(face);
}

}  // namespace Korvath::Tutorial
