#include "devtools/tool_shelf.h"

#include "contexts/devtools.h"
#include "core/config_service.h"
#include "core/path_helper.h"
#include "net/http_requester.h"
#include "platform/objects/object_builder.h"
#include "platform/outside/mailbox.h"
#include "platform/ui/canvas.h"
#include "stage/view_service.h"

namespace Korvath::Development {

namespace {

constexpr int kOverThePlayer = 299;  // which is the second screen, and below whatever opens after it

const platform::Part<ToolShelf> shelf;

// Leads from any tool back to the menu.
class ToolMenuButton : public Component {
 public:
  void OnStarted() override {
    button->OnPress(this, [] { ChangeView<DebugMenuViewContext>(); });
  }

 private:
  Ref<ui::Button> button = scene.Neighbour();
};

const platform::Part<ToolMenuButton> menuButton;

}  // namespace

void ToolShelf::OnCreated() {
  openButton->OnPress(this, [this] { panel->SetActive(!panel->IsActive()); });
}

void ToolShelf::OnLateUpdate() {
  if (const Ref<ui::Canvas> canvas = object.GetAbove<ui::Canvas>()) canvas->sortOrder = kOverThePlayer;
}

void ToolShelf::Hear(const std::string& message, const Arguments& arguments) {
  if (message == "onAppReady" && list->content->ChildCount() == 0) StartStep(ShowList());
  if (message == "GetCards") StartStep(Give("", "SetCards"));
  if (message == "onNextCommand") {
    const std::string route = std::to_string(std::get<std::int64_t>(arguments.at(0)));
    StartStep(Give(chosen + "-route-" + route, "PlayByString"));
  }
}

// Nothing where the server has no such thing.
StepOf<std::string> ToolShelf::Load(std::string name) const {
  const std::string address =
      PathHelper::Combine(ConfigService::Instance().General.AppUri, "tools", tool, name);
  const HttpResponse response = co_await HttpRequester::Send(HttpRequest::Get(address));
  co_return response.text;
}

Step ToolShelf::ShowList() {
  const JsonObject all = Json::Deserialize(co_await Load(""));
  for (const JsonObject& one : all.Collection()) {
    const Ref<ui::Button> row = rowPrefab.Create(list->content);
    row->text = one["name"].ToString();
    row->OnPress(this, [this, id = one["id"].ToString()] { Choose(id); });
  }
}

void ToolShelf::Choose(const std::string& name) {
  chosen = name;
  panel->SetActive(false);
  StartStep(Give(name, "PlayByString"));
}

Step ToolShelf::Give(std::string name, const char* operation) {
  platform::Mailbox::Send(tool, operation, co_await Load(std::move(name)));
}

}  // namespace Korvath::Development
