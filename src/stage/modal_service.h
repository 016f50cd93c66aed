#pragma once
#include "core/json.h"
#include "core/singleton.h"
#include "stage/loading_logo.h"

namespace Korvath {

// The window of the server-scripted tutorial, as the covers know it.
class TutorialWindow : public Component {
 public:
  Event<> EndEvent;
  virtual void StartTutorial(std::int64_t tutorialId) = 0;
  virtual void LoadTutorial(const JsonObject& script) {}  // one that no server is asked for
  virtual void OnClick() {}
  virtual void OnCheckPoint() {}
  virtual void ResumeTutorial() {}
  virtual int GetTutorialPoint() const { return 0; }
};

// What stands over every screen while the game waits. Requests are counted: a cover is shown from the first
// one until the last is given back. All of them take every touch at once. A step holds its request with one
// of the guards below.
class ModalService : public SingletonComponent<ModalService> {
 public:
  bool LoadedTips = false;  // the tips can be shown; set when their assets are there

  void OpenLoading();
  void CloseLoading(bool force = false);  // `force` gives back all requests
  void OpenLoadingLight() { loadingLight.Open(); }
  void CloseLoadingLight(bool force = false) { loadingLight.Close(force); }
  void OpenLoadingTips();
  void CloseLoadingTips(bool force = false);
  void OpenLoadingFirst();
  void CloseLoadingFirst(bool force = false) { loadingFirst.Close(force); }

  Ref<TutorialWindow> OpenTutorial(std::int64_t tutorialId);
  void CloseTutorial();

  // Shown once; `skip` is what its button runs.
  void SetPrologueWindow(Callback<void()> skip);
  void ClosePrologueWindow();
  void SkipPrologueClick() { skipEvent(); }

  void OnUpdate() override;

 private:
  struct Cover {
    Template<Object> prefab;
    Ref<Object> shown;
    int count = 0;

    void Show();
    void Open();
    void Close(bool force);
  };

  Cover loading{scene["loadingPrefab"]};
  Cover loadingLight{scene["loadingLightPrefab"]};
  Cover loadingTips{scene["loadingTipsPrefab"]};
  Cover loadingFirst{scene["loadingFirstPrefab"]};
  Template<TutorialWindow> tutorialPrefab = scene["tutorialPrefab"];
  Template<Object> prologueTalkWindowPrefab = scene["prologueTalkWindowPrefab"];

  int replacedTips = 0;  // requests for tips that the plain cover stands in for
  Ref<TutorialWindow> tutorial;
  Ref<Object> prologueTalkWindow;
  Callback<void()> skipEvent;
};

// Keeps a cover open for as long as it lives, so that it closes however a step ends.
template <auto open, auto close>
class CoverGuard {
 public:
  CoverGuard() : service(ModalService::Instance()) { ((*service).*open)(); }
  ~CoverGuard() {
    if (service) ((*service).*close)(false);
  }
  CoverGuard(const CoverGuard&) = delete;

 private:
  Ref<ModalService> service;
};
using LoadingCover = CoverGuard<&ModalService::OpenLoading, &ModalService::CloseLoading>;
using LoadingLightCover = CoverGuard<&ModalService::OpenLoadingLight, &ModalService::CloseLoadingLight>;
using LoadingTipsCover = CoverGuard<&ModalService::OpenLoadingTips, &ModalService::CloseLoadingTips>;

}  // namespace Korvath
