#include "platform/system/device.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include <thread>

#include "platform/system/files.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

using testing::ElementsAre;

TEST(DeviceTest, NamesEveryFact) {
  EXPECT_THAT(device::OperatingSystem(), testing::HasSubstr("Linux"));
  for (const std::string& fact : {device::Model(), device::Processor(), device::GraphicsDevice()}) {
    EXPECT_FALSE(fact.empty());
    EXPECT_EQ(fact.find_first_of("\n\""), std::string::npos);
  }
  EXPECT_GT(device::SystemMemoryMegabytes(), 100);
  EXPECT_GE(device::GraphicsMemoryMegabytes(), 0);
  EXPECT_GT(device::UsedMemoryBytes(), 1 << 20);
}

TEST(DeviceTest, OpensWebAddressesOnly) {
  device::RecordAddresses(true);
  for (const char* address :
       {"", "https://", "file:///etc/passwd", "javascript:alert(1)", "example.com", "-h",
        "market://details?id=a", "https://example.com/a b", "https://example.com/\n"}) {
    EXPECT_FALSE(device::OpenAddress(address)) << address;
  }
  EXPECT_TRUE(device::OpenAddress("HTTPS://example.com"));
  EXPECT_TRUE(device::OpenAddress("http://example.com/?a=1&b=2"));
  EXPECT_TRUE(device::OpenAddress("market://details?id=a", "market"));
  EXPECT_THAT(device::RecordedAddresses(),
              ElementsAre("HTTPS://example.com", "http://example.com/?a=1&b=2", "market://details?id=a"));
  device::RecordAddresses(false);
}

TEST(DeviceTest, HandsTheAddressAsOneArgumentToAProgramThatOutlivesTheTerminal) {
  const test::TemporaryFolder folder;
  const std::string opener = folder / "xdg-open", heard = folder / "heard";
  ASSERT_TRUE(files::Replace(opener,
                             "#!/bin/sh\nread -r id name state above group session rest </proc/$$/stat\n"
                             "printf '%s %s %s' $# \"$1\" $((id == session)) >" +
                                 heard + ".new\n/bin/mv " + heard + ".new " + heard + "\n"));
  chmod(opener.c_str(), 0700);
  const std::string path = std::getenv("PATH");
  setenv("PATH", folder.Path().c_str(), 1);
  const std::string address = "https://example.com/?a=$(touch${IFS}x);b&c='\"`d`";
  EXPECT_TRUE(device::OpenAddress(address));
  setenv("PATH", path.c_str(), 1);
  for (int i = 0; i < 1000 && !files::Exists(heard); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  EXPECT_EQ(files::Read(heard), "1 " + address + " 1");
}

}  // namespace
}  // namespace platform
