#include "contexts/home.h"
#include "home/report_destinations.h"
#include "net/commands/home.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/home_report.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "widgets/lists/flick_handler.h"

namespace Korvath {

// The reports of what has happened in the town. Each leads to what it speaks of.
class HomeInformationPopUp : public ViewBase {
 public:
  using Context = HomeInformationPopUpContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<Context>();
    homeReport = context->homeReport ? context->homeReport : New<Models::HomeReport>();
    co_await UpdateData();
    closeButton->OnPress(this, [this] {
      RemoveSelf();
      context->onCloseEvent(homeReport);
    });
    pagerButtonLeft->OnPress(this, [this] { ChangePage(-1); });
    pagerButtonRight->OnPress(this, [this] { ChangePage(1); });
    flickHandler->SetTurn({this, [this](int pages) { ChangePage(pages); }});
    for (int row = 0; row < CONTENT_COUNT; ++row) {
      informations[row]->infotmationButton->OnPress(this, [this, row] {
        if (const int at = First() + row; at < std::ssize(homeReport->reports))
          Follow(homeReport->reports[at]);
      });
    }
  }

 private:
  static constexpr int CONTENT_COUNT = 6;

  struct InformationModel : Component {
    Ref<ui::Button> infotmationButton = scene.Neighbour();
    Ref<ui::Text> messageText = scene["messageText"];
  };

  int First() const { return (page - 1) * CONTENT_COUNT; }
  int MaxPage() const {
    return std::max(1, static_cast<int>(std::ssize(homeReport->reports) + CONTENT_COUNT - 1) / CONTENT_COUNT);
  }

  Step UpdateData() {
    const bool isGuided =
        SaveDataService::Instance()->GetValue(SaveDataKeys::EnableNavigation).As<i32>() == 1;
    const JsonObject body =
        co_await RpcService::Instance()->CallWait(Commands::Report::GetReports(!isGuided));
    if (body.IsDictionary()) homeReport = New<Models::HomeReport>(body.Dictionary());
    page = std::clamp(page, 1, MaxPage());
    Show();
  }

  void Show() {
    for (int row = 0; row < CONTENT_COUNT; ++row) {
      const int at = First() + row;
      const bool isThere = at < std::ssize(homeReport->reports);
      informations[row]->object.SetActive(isThere);
      if (isThere) informations[row]->messageText->text = homeReport->reports[at]->message;
    }
    noReportText->object.SetActive(homeReport->reports.empty());
    pagerText->text = platform::Format("{0}/{1}頁", page, MaxPage());
    pagerButtonLeft->object.SetActive(MaxPage() > 1);
    pagerButtonRight->object.SetActive(MaxPage() > 1);
  }

  void ChangePage(int step) {
    page = (page - 1 + step + MaxPage()) % MaxPage() + 1;
    Show();
  }

  void Follow(const Shared<Models::HomeReport::Report>& report) {
    RpcService::Instance()->Call(Commands::Report::ConfirmReport(report->reportId),
                                 {this, [this, report](const JsonObject&) {
                                    OpenReportDestination(report->destinationType,
                                                          {this, [this] { StartStep(UpdateData()); }},
                                                          report->cardSeqId);
                                  }});
  }

  Ref<FlickHandler> flickHandler = scene["flickHandler"];
  std::array<Ref<InformationModel>, CONTENT_COUNT> informations = scene["informations"];
  Ref<ui::Text> noReportText = scene["noReportText"];
  Ref<ui::Button> pagerButtonLeft = scene["pagerButtonLeft"];
  Ref<ui::Text> pagerText = scene["pagerText"];
  Ref<ui::Button> pagerButtonRight = scene["pagerButtonRight"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<Context> context;
  Shared<Models::HomeReport> homeReport;
  int page = 1;
};

namespace {

const platform::Screen<HomeInformationPopUp> screen("HomeInformationPopUp");

}  // namespace

}  // namespace Korvath
