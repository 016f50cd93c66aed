#include "core/singleton.h"

#include <gtest/gtest.h>

#include "core/coroutine_unifier.h"
#include "platform/objects/frame.h"
#include "platform/system/clock.h"

namespace Korvath {
namespace {

class Service : public SingletonComponent<Service> {
 public:
  static inline std::vector<std::string> told;

 protected:
  void OnInitialize() override { told.push_back(Instance() == this ? "initialized" : "too early"); }
  void OnTerminate() override { told.push_back("terminated"); }
};

TEST(SingletonComponent, IsReachableWhileItLivesAndNeverMadeByBeingAskedFor) {
  Service::told.clear();
  EXPECT_FALSE(Service::Valid());
  Object& first = Object::Make("first");
  first.Add<Service>();
  EXPECT_TRUE(Service::Valid());
  Object& second = Object::Make("second");
  Service& successor = second.Add<Service>();
  first.Destroy();
  EXPECT_EQ(Service::Instance(), &successor);
  second.Destroy();
  EXPECT_FALSE(Service::Valid());
  EXPECT_THROW((void)Service::Instance()->object, platform::MissingReference);
  EXPECT_EQ(Service::told,
            (std::vector<std::string>{"initialized", "initialized", "terminated", "terminated"}));
  platform::Frame::Run();
}

class Executor : public Component {
 public:
  std::vector<int> running;
  std::vector<int> ended;
  Step Work(int number, int frames) {
    running.push_back(number);
    for (int i = 0; i < frames; ++i) co_await NextFrame();
    if (number == 3) throw std::runtime_error("the third fails");
    ended.push_back(number);
  }
  Step All(int most) {
    CoroutineUnifier batch(this, most);
    for (int number = 1; number <= 4; ++number) batch.Add(Work(number, number == 1 ? 3 : 1));
    co_await batch.Wait();
    ended.push_back(0);
  }
};

TEST(CoroutineUnifier, RunsTwoAtATimeOldestFirstAndEndsWithTheLast) {
  platform::VirtualTime time;
  platform::Clock::Use(&time);
  Object& object = Object::Make("executor");
  Executor& executor = object.Add<Executor>();
  executor.StartStep(executor.All(0));
  EXPECT_EQ(executor.running, (std::vector<int>{1, 2}));
  for (int i = 0; i < 8; ++i) platform::Frame::Run();
  EXPECT_EQ(executor.running, (std::vector<int>{1, 2, 3, 4}));
  EXPECT_EQ(executor.ended, (std::vector<int>{2, 1, 4, 0})) << "one that fails does not hold up the batch";

  executor.ended.clear();
  executor.StartStep(executor.All(4)).Stop();
  platform::Frame::Run();
  platform::Frame::Run();
  EXPECT_TRUE(executor.ended.empty()) << "stopping the batch stops its steps";
  object.Destroy();
  platform::Frame::Run();
  platform::Clock::Use(nullptr);
}

}  // namespace
}  // namespace Korvath
