#include "core/device_helper.h"

#include "core/config_service.h"
#include "platform/system/device.h"

namespace Korvath::Helpers {

namespace {

const char* DeviceType() {
  using Configs::General;
  const std::int64_t platform = ConfigService::Instance().General.OSPlatform;
  return platform == General::kIPhone ? "ios" : platform == General::kAndroid ? "android" : "webgl";
}

}  // namespace

JsonDictionary DescribeDevice() {
  return JsonDictionary::Of({
      {"os", platform::device::OperatingSystem()},
      {"device_type", DeviceType()},
      {"device_model", platform::device::Model()},
      {"graphics_device", platform::device::GraphicsDevice()},
      {"processor_type", platform::device::Processor()},
      {"graphics_memory", platform::device::GraphicsMemoryMegabytes()},
      {"system_memory", platform::device::SystemMemoryMegabytes()},
  });
}

}  // namespace Korvath::Helpers
