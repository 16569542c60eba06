/*
 * Checks the base types: shared and weak ownership, formatted texts, assertions that log, and
 * callbacks bound to objects. The ownership tests clear the last Ref and look at what the weak
 * pointers and callbacks say afterwards.
 */
#include "engine/base/Object.h"
#include "engine/base/Callback.h"
#include "engine/base/Format.h"
#include "engine/base/Values.h"
#include "stage/LogCapture.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Listener {
    virtual ~Listener() = default;
    virtual int answer() const = 0;
};

// Listener is no Object itself, yet a Ref<Listener> must share the ownership of the whole Screen.
struct Screen : Object, Listener {
    explicit Screen(bool* gone)
        : gone(gone)
    {
    }
    ~Screen() override { *gone = true; }
    int answer() const override { return 7; }
    bool* gone;
};

} // namespace

TEST(Object, LivesAsLongAsItsOwnersAlsoBehindAnInterface)
{
    bool gone = false;
    Ref<Screen> screen = make<Screen>(&gone);
    Weak<Listener> watcher(screen.get());
    Ref<Listener> owner(screen.get());
    screen = nullptr;
    ASSERT_FALSE(gone);
    EXPECT_EQ(watcher->answer(), 7);

    owner = nullptr;
    EXPECT_TRUE(gone);
    EXPECT_FALSE(watcher);
}

TEST(Object, AWeakPointerIsNullWhileTheDestructorRuns)
{
    struct Watched : Object {
        ~Watched() override { *seen = self.get(); }
        Weak<Watched> self;
        Watched** seen = nullptr;
    };
    // Neither null nor a real address, so a null afterwards proves that the destructor ran and
    // stored it.
    Watched* seen = reinterpret_cast<Watched*>(1);
    Ref<Watched> watched = make<Watched>();
    watched->seen = &seen;
    watched->self = watched.get();
    watched = nullptr;
    EXPECT_EQ(seen, nullptr);
}

TEST(Format, ATranslationThatDoesNotFitItsValuesShowsAsItIs)
{
    EXPECT_EQ(formatText("%s has %d of %05.1f%%", std::string("Ann"), 3, 2.5), "Ann has 3 of 002.5%");
    // The single value "x" is no number for %d, is too little for three %s, and fits neither %n
    // nor %q. The text comes back unchanged.
    for (const char* wrong : { "%d ships", "%s %s %s", "%n", "100% of %q" })
        EXPECT_EQ(formatText(wrong, "x"), wrong);
}

TEST(Format, OneThingIsNoPlural)
{
    EXPECT_EQ(formatText("%d gem(s) for %d ship(s)", 1, 21), "1 gem for 21 ships");
    // The number may come as text. It ends in 1 here but still isn't one, so the plural stays.
    EXPECT_EQ(formatText("%s gem(s)", "2,001"), "2,001 gems");
}

TEST(Log, AssertionsReportAndGoOn)
{
    LogCapture log;
    // check() hands back its condition, so a caller can log the failure and carry on.
    EXPECT_FALSE(check(false, "sid is already setted!"));
    EXPECT_EQ(log.count("Assert failed: sid is already setted!"), 1);
    EXPECT_EQ(log.count("ObjectTest.cpp function:"), 1);
}

TEST(Callback, CallsTheLivingAndHoldsThemMeanwhile)
{
    struct Panel : Object {
        void close(int code)
        {
            *self = nullptr;
            last = code; // the callback keeps the panel alive, although its last owner has let it go
        }
        void closeAnyway() { ++last; }
        Ref<Panel>* self = nullptr;
        int last = 0;
    };
    Ref<Panel> panel = make<Panel>();
    panel->self = &panel;
    Callback<int> close(panel.get(), &Panel::close);
    Callback<int> closeAnyway(panel.get(), &Panel::closeAnyway);
    // The method takes no parameter, so the callback drops the 5.
    closeAnyway(5);
    EXPECT_EQ(panel->last, 1);
    EXPECT_FALSE(close == closeAnyway);

    // close() clears the last Ref from inside the call, so the panel dies only when the call is
    // over.
    close(3);
    EXPECT_FALSE(panel);
    EXPECT_FALSE(close);
    // Calling a callback whose object is gone does nothing.
    close(4);
}
