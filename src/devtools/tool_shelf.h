#pragma once
#include "platform/base.h"
#include "platform/outside/host_page.h"
#include "platform/ui/button.h"
#include "platform/ui/scroll_rect.h"

namespace Korvath::Development {

// The page around the browser build hands the checkers what they play. On a desktop this shelf does, with all
// that the development server has: it lies over the checker's player and folds away while something plays.
class ToolShelf : public Component {
 public:
  using Arguments = std::vector<platform::HostPage::Value>;
  void Hear(const std::string& message, const Arguments& arguments);

  void OnCreated() override;
  void OnLateUpdate() override;

 private:
  StepOf<std::string> Load(std::string name) const;
  Step ShowList();
  Step Give(std::string name, const char* operation);
  void Choose(const std::string& name);

  std::string tool = scene("tool", "");  // the checker that it serves
  Ref<Object> panel = scene["panel"];
  Ref<ui::Button> openButton = scene["openButton"];
  Ref<ui::ScrollRect> list = scene["list"];
  Template<ui::Button> rowPrefab = scene["rowPrefab"];
  std::string chosen;
};

}  // namespace Korvath::Development
