/*
 * Collects names and memory sizes of the system, graphics and processor from the platform layer
 * into a new dictionary, with the device type fixed as desktop.
 */
#include "core/device_helper.h"

#include "platform/system/device.h"

namespace Korvath::Helpers {

JsonDictionary DescribeDevice() {
  return JsonDictionary::Of({
      {"os", platform::device::OperatingSystem()},
      {"device_type", "desktop"},
      {"device_model", platform::device::Model()},
      {"graphics_device", platform::device::GraphicsDevice()},
      {"processor_type", platform::device::Processor()},
      {"graphics_memory", platform::device::GraphicsMemoryMegabytes()},
      {"system_memory", platform::device::SystemMemoryMegabytes()},
  });
}

}  // namespace Korvath::Helpers
