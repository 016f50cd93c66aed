#include "platform/objects/callback.h"

#include <gtest/gtest.h>

#include "platform/log.h"

namespace platform {
namespace {

struct Owner : Living {
  using Living::EndLife;
};

TEST(Ref, ReadsAsNothingOnceItsTargetIsGoneAndThrowsWhenUsed) {
  auto owner = std::make_unique<Owner>();
  const Ref<Owner> ref = owner.get();
  EXPECT_TRUE(ref);
  owner->EndLife();
  EXPECT_FALSE(ref);
  EXPECT_EQ(ref, nullptr);
  owner.reset();
  EXPECT_THROW((void)ref->IsAlive(), MissingReference);
}

TEST(Callback, DoesNothingOnceItsOwnerIsGone) {
  int calls = 0;
  auto owner = std::make_unique<Owner>();
  const Callback<void()> owned(owner.get(), [&] { ++calls; });
  const auto outliving = Callback<void()>::Outliving([&] { calls += 10; });
  owned();
  owner.reset();
  owned();
  outliving();
  EXPECT_EQ(calls, 11);
}

TEST(Event, WalksTheListAsItWasAndSkipsWhatWasRemovedSince) {
  Owner owner;
  Event<int> event;
  std::vector<std::string> heard;
  Token second;
  event.Add(&owner, [&](int) {
    heard.push_back("first");
    event.Remove(second);
    event.Add(&owner, [&](int) { heard.push_back("late"); });
  });
  second = event.Add(&owner, [&](int) { heard.push_back("second"); });
  event.Once(&owner, [&](int) { heard.push_back("once"); });
  event(1);
  EXPECT_EQ(heard, (std::vector<std::string>{"first", "once"}));
  heard.clear();
  event(2);
  EXPECT_EQ(heard, (std::vector<std::string>{"first", "late"}));
}

TEST(Event, AListenerThatThrowsIsReportedAndTheNextOneStillHears) {
  Owner owner;
  Event<> event;
  std::string reported;
  log::Written().Add(&owner, [&](const log::Entry& entry) { reported = entry.text; });
  bool heard = false;
  event.Add(&owner, [] { throw std::runtime_error("lost"); });
  event.Add(&owner, [&] { heard = true; });
  event();
  EXPECT_TRUE(heard);
  EXPECT_NE(reported.find("lost"), std::string::npos);
}

TEST(Event, MayBeDestroyedByItsOwnListener) {
  Owner owner;
  auto event = std::make_unique<Event<>>();
  int heard = 0;
  event->Add(&owner, [&] { event.reset(); });
  event->Add(&owner, [&] { ++heard; });
  (*event)();
  EXPECT_EQ(event, nullptr);
  EXPECT_EQ(heard, 0);
}

}  // namespace
}  // namespace platform
