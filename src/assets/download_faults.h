#pragma once
#include <string>

// Whom a download tells that it fails. Errors end in a screen, and screens stand above the assets: the error
// service answers these.
namespace Korvath::DownloadFaults {

void ReportTimeOut();
void Show(bool isTimeOut, const std::string& what);  // `what` is missing

}  // namespace Korvath::DownloadFaults
