#include "client/ClientHelpers.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/DialogBase.h"
#include "dialogs/GlassPane.h"
#include "scene/SlidingScreen.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "stage/Buttons.h"
#include "stage/LeaveAlliance.h"
#include "stage/ScreensStage.h"

#include <regex>
#include <set>

using namespace engine;
using practice::PlayerState;

namespace {

// Checks that activities and alliances can end while a player looks at one of their screens, or at a window that he
// has opened from there.
class EndsTest : public ScreensStage {
protected:
    std::vector<Ref<Node>> windows() const
    {
        std::vector<Ref<Node>> found;
        for (const auto& child : director.getRunningScene()->getChildren())
            if (as<CustomLayer>(child))
                found.push_back(child);
        return found;
    }
    void live()
    {
        hearNews();
        settle(0.5f);
        hearNews(); // the first news may have made the screen ask again: gets the answers to that, too
        pass(0.3f);
    }
    std::vector<Ref<Node>> open(const std::string& screen)
    {
        for (const auto& window : windows())
            window->removeFromParent();
        settle(0.3f);
        openByName(screen);
        live();
        return windows();
    }
    // Taps a button, and returns the window that it has opened. Returns null if the button opens nothing or goes back.
    Ref<Node> tapButton(std::size_t number)
    {
        const auto before = windows();
        const auto buttons = buttonsOnScreen();
        if (buttons[number])
            tap(centreOf(*buttons[number].get()));
        live();
        const auto after = windows();
        return after.size() > before.size() ? after.back() : nullptr;
    }
    // Whether a window still waits for an answer. Notices, lists and rules can stay open, since they only have to be read.
    static bool asksForMore(Node& window)
    {
        constexpr int secondAnswer = 3;
        if (const auto* dialog = as<DialogBase>(&window))
            return dialog->getRootNode()->getChildByTag(secondAnswer);
        return !as<SlidingScreen>(&window) && !as<GlassPane>(&window);
    }
    void expectNothingLeft()
    {
        static const std::regex countedOut(R"((^|[^0-9a-z])0s|-\d+[smh])");
        EXPECT_FALSE(AnimationLayer::instance()->isVisible());
        for (const std::string& text : texts())
            EXPECT_FALSE(std::regex_search(text, countedOut)) << text;
        for (const auto& window : windows())
            EXPECT_FALSE(asksForMore(*window)) << nameOfClass(*window) << " is still open";
    }
    // Opens each screen and, one after the other, each window behind its buttons. Each time, end() ends the activity, and
    // nothing of it may stay open.
    void endAll(const std::function<void()>& end, const std::function<void()>& beginAnew = {})
    {
        int closed = 0;
        auto happen = [&] {
            end();
            pass(1.5f);
            live();
        };
        for (const std::string& screen : screensByName()) {
            if (screen == "FightScene") // a battle goes on, whatever ends
                continue;
            const auto opened = open(screen);
            EXPECT_EQ(!opened.empty(), opensForVeteran(screen)) << screen;
            const std::size_t buttons = buttonsOnScreen().size();
            happen();
            const bool goes = !opened.empty() && windows().empty();
            closed += goes;
            if (beginAnew)
                beginAnew();
            std::set<std::string> seen;
            for (std::size_t button = 0; goes && button < buttons; ++button) {
                const auto page = open(screen);
                if (page.empty() || button >= buttonsOnScreen().size())
                    continue;
                const Ref<Node> window = tapButton(button);
                if (!window || !asksForMore(*window) || !seen.insert(nameOfClass(*window) + captionOf(*window)).second)
                    continue;
                SCOPED_TRACE(screen + ", " + nameOfClass(*window));
                happen();
                if (!page.front()->getParent())
                    expectNothingLeft();
                if (beginAnew)
                    beginAnew();
            }
        }
        EXPECT_GT(closed, 5);
    }
};

} // namespace

TEST_F(EndsTest, WhatIsOnTakesItsPanelsAndQuestionsWithIt)
{
    constexpr int longerThanAnyRound = 31 * 60'000;
    endAll([] { client::advanceClock(longerThanAnyRound); }, [this] { prepare(); });
}

TEST_F(EndsTest, AnAllianceTakesItsPanelsAndQuestionsWithIt)
{
    practice::AllianceState alliance;
    auto leave = [&](PlayerState& admiral) {
        alliance = *admiral.realm->part<practice::AlliancesState>().of(admiral.id);
        leaveAlliance(admiral);
    };
    endAll(
        [&] {
            game.server.edit("admiral", leave);
            logInAnew();
        },
        [&] {
            game.server.edit(
                "admiral", [&](PlayerState& admiral) { admiral.realm->part<practice::AlliancesState>().all[alliance.id] = alliance; });
            prepare();
        });
}
