#include "client/ChangeListenerList.h"
#include "client/ChangeQueue.h"
#include "client/ClientHelpers.h"
#include "client/StandingClock.h"
#include "client/Timer.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <thread>

using namespace client;

namespace {

struct Listener : engine::Object, ChangeListener, TimerListener {
    Listener(std::string name, std::string& heard)
        : name(std::move(name))
        , heard(heard)
    {
    }
    void change(engine::Object*, int code) override
    {
        heard += name + std::to_string(code) + " ";
        if (onChange)
            onChange();
    }
    void onTimer(TimerEvent& event) override
    {
        heard += name + std::to_string(event.id) + " ";
        if (onChange)
            onChange();
    }
    std::string name;
    std::string& heard;
    std::function<void()> onChange;
};

class EventsTest : public testing::Test {
protected:
    engine::Ref<Listener> listener(const char* name) { return engine::make<Listener>(name, heard); }
    std::string fired(int code)
    {
        heard.clear();
        list.change(nullptr, code);
        return heard;
    }
    std::string heard;
    ChangeListenerList list;
    engine::Ref<Listener> a = listener("a"), b = listener("b"), c = listener("c");
};

} // namespace

TEST_F(EventsTest, ListenersMayComeAndGoDuringAnEvent)
{
    for (const auto& each : { a, b, c })
        list.addListener(each.get());
    list.addListener(nullptr);
    EXPECT_EQ(fired(1), "a1 b1 c1 ");
    b->onChange = [&] {
        list.removeListener(b.get());
        list.removeListener(a.get());
    };
    EXPECT_EQ(fired(2), "a2 b2 c2 ");
    auto d = listener("d");
    c->onChange = [&] {
        list.addListener(d.get());
        c->onChange = nullptr;
    };
    EXPECT_EQ(fired(3), "c3 d3 ");
    d->onChange = [&] { c = nullptr; };
    list.removeListener(c.get());
    list.addListener(c.get());
    EXPECT_EQ(fired(4), "d4 "); // the listener c was destroyed before its turn
}

TEST_F(EventsTest, OneAddedTwiceInARowHearsAnEventOnce)
{
    list.addListener(a.get());
    list.addListener(a.get());
    EXPECT_EQ(fired(1), "a1 ");
    list.removeListener(a.get());
    EXPECT_EQ(fired(2), "");
}

TEST_F(EventsTest, OtherThreadsReachTheBusThroughTheQueue)
{
    eventBus().addListener(a.get());
    std::thread([] {
        addOneChangeMsg(nullptr, 1);
        addOneChangeMsg(nullptr, 2);
    }).join();
    a->onChange = [&] { addOneChangeMsg(nullptr, 9); };
    updateTheChangeMsgArray();
    EXPECT_EQ(heard, "a1 a2 ");
    a->onChange = nullptr;
    updateTheChangeMsgArray();
    EXPECT_EQ(heard, "a1 a2 a9 a9 ");
}

TEST_F(EventsTest, TimerEntriesFireWhenDueAndAtMostOnceAPass)
{
    const StandingClock clock;
    Timer timer;
    std::int64_t start = currentTimeMillis();
    timer.add(TimerEvent(a.get(), 1, nullptr, 1000, 2, 500, false));
    timer.add(TimerEvent(b.get(), 2, nullptr, 1000, 3, 500, true));
    timer.fire(start + 400);
    EXPECT_EQ(heard, "");
    timer.fire(start + 3000); // late: the entry with a fixed rate catches up, one turn in each call
    timer.fire(start + 3001);
    timer.fire(start + 3002);
    timer.fire(start + 3003);
    EXPECT_EQ(heard, "a1 b2 b2 b2 ");
    EXPECT_FALSE(timer.contain(b.get(), 2));
    timer.fire(start + 4000);
    EXPECT_EQ(heard, "a1 b2 b2 b2 a1 ");
    EXPECT_TRUE(timer.contain(a.get(), 1)); // the entry is removed only by the next call of fire()
    timer.fire(start + 4001);
    EXPECT_EQ(timer.size(), 0u);
}

TEST_F(EventsTest, TheTimerGoesOnWhenTheClockIsSetBack)
{
    Timer timer;
    std::int64_t now = currentTimeMillis() + 5;
    timer.add(TimerEvent(a.get(), 1, nullptr, 1000, 3, 500, false));
    timer.fire(now + 500);
    now -= 3600000;
    timer.fire(now);
    timer.fire(now + 999);
    EXPECT_EQ(heard, "a1 ");
    timer.fire(now + 1000);
    EXPECT_EQ(heard, "a1 a1 ");
}

TEST_F(EventsTest, AnEntryKnowsItsParameterAndCanBeEnded)
{
    Timer timer;
    timer.add(TimerEvent(a.get(), 1, b.get(), 10));
    EXPECT_EQ(timer.get(a.get(), 1)->getParameter(), b.get());
    b = nullptr;
    EXPECT_FALSE(timer.get(a.get(), 1)->getParameter());
    a->onChange = [&] { timer.get(a.get(), 1)->setCount(0); };
    timer.fire(currentTimeMillis());
    timer.fire(currentTimeMillis() + 10);
    EXPECT_EQ(heard, "a1 ");
    EXPECT_EQ(timer.size(), 0u);
}

TEST_F(EventsTest, TimerListenersMayRemoveThemselvesAndVanish)
{
    Timer timer;
    a->onChange = [&] {
        timer.remove(a.get());
        timer.add(TimerEvent(a.get(), 7, nullptr, 10));
    };
    timer.add(TimerEvent(a.get(), 1, nullptr, 10));
    timer.add(TimerEvent(b.get(), 2, nullptr, 10));
    b = nullptr;
    timer.fire(currentTimeMillis() + 1);
    EXPECT_TRUE(heard.starts_with("a1 "));
    EXPECT_EQ(timer.size(), 1u);
    EXPECT_TRUE(timer.contain(a.get(), 7));
}
