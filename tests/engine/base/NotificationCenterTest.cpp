/*
 * Posts notifications through the shared center and counts what two observers hear while one is
 * removed and the other destroyed.
 */
#include "engine/base/NotificationCenter.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Observer : Object {
    void hear(Object*)
    {
        ++heard;
        if (rival)
            NotificationCenter::instance().stopObserving("alarm", rival.get());
    }
    Weak<Observer> rival;
    int heard = 0;
};

} // namespace

TEST(NotificationCenterTest, TellsOnlyWhoStillObserves)
{
    NotificationCenter& center = NotificationCenter::instance();
    auto first = make<Observer>();
    auto second = make<Observer>();
    // The second observer registers twice but must hear a post once.
    for (const auto& observer : { first, second, second })
        center.observe("alarm", { observer.get(), &Observer::hear });
    center.post("alarm");
    center.post("other");
    EXPECT_EQ(second->heard, 1);
    first->rival = second.get();
    // The first observer removes the second during this post, before its turn comes.
    center.post("alarm");
    EXPECT_EQ(first->heard, 2);
    EXPECT_EQ(second->heard, 1);
    first = nullptr;
    center.post("alarm");
}
