#include "scene/officer/OfficerDeployScene.h"

#include "common/ServerPort.h"
#include "engine/text/Label.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerSystem.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"

#include <random>

using engine::Node;
using engine::Point;

namespace {

// Where the places of the fleet lie on the screen, by location
constexpr Point middles[] { {}, { 473, 308 }, { 473, 188 }, { 473, 68 }, { 167, 308 }, { 167, 188 }, { 167, 68 } };
constexpr Point clearButton { 122, -26 }; // distance from the middle of a place

class OfficerDeploySceneTest : public PlayerStage {
protected:
    using Names = std::map<int, std::string>;

    void open(const std::string& account = "anna")
    {
        if (account != "anna")
            logIn(account);
        m_account = account;
        screen = OfficerDeployScene::create();
        screen->slideIn();
        pass(0.5f);
    }
    // Names of the officers that the screen shows, by location
    Names shown() const
    {
        constexpr int places = 4, filled = 2, nameLabel = 5; // nodes of officerDeployScene.ccbi and officerPlace.ccbi
        Names names;
        for (const auto& part : screen->getChildren())
            for (int location = 1; location <= 6; ++location)
                if (auto* name = part->getChildByPath<engine::Label>({ places, location, filled, nameLabel }))
                    if (name->getParent()->isVisible())
                        names[location] = name->getString();
        return names;
    }
    Names known()
    {
        Names names;
        game.server.edit(m_account, [&names](practice::PlayerState& state) {
            for (const practice::OfficerState& officer : state.part<practice::OfficersState>().hired)
                if (officer.location)
                    names[officer.location] = Global::translate(officer.data().text("generalsName"));
        });
        return names;
    }
    // How many orders have been answered. After a lost connection, a new login takes the place of the answer.
    int answers() const
    {
        return countEvents(OfficerSystem::eventPlaces) + countEvents(OfficerSystem::eventPlacesRefused)
            + countEvents(LoginHandle::eventPlayerReplaced);
    }
    template <class Order> void carryOut(Order order)
    {
        int before = answers();
        order();
        ASSERT_TRUE(runUntil([&] { return answers() > before; })) << texts().back();
    }

    engine::Ref<OfficerDeployScene> screen;

private:
    std::string m_account;
};

} // namespace

TEST_F(OfficerDeploySceneTest, DraggedOfficersGoWithTheNextOrder)
{
    open();
    ASSERT_EQ(shown(), (Names { { 1, "Silas Crane" }, { 2, "Jonas Reed" }, { 3, "Gus Pratt" } }));
    drag(middles[3], middles[1] - Point { 0, 30 }); // the next place isn't far, either
    drag(middles[2], middles[6]);
    drag(middles[6], { 320, 600 }); // the officer is dropped beside all places
    Names moved { { 1, "Gus Pratt" }, { 3, "Silas Crane" }, { 6, "Jonas Reed" } };
    for (int news : { OfficerSystem::eventInUse, OfficerSystem::eventState })
        fire(news);
    EXPECT_EQ(shown(), moved);
    EXPECT_NE(known(), moved);
    EXPECT_THAT(texts(), testing::Contains("5.28%")) << "the one who was dragged last is shown";
    carryOut([this] { screen->keyBackSingleClicked(); });
    EXPECT_EQ(known(), moved);
}

TEST_F(OfficerDeploySceneTest, ASecondFingerReachesNothingDuringADrag)
{
    open();
    const Names before = shown();
    const Point button = middles[2] + clearButton;
    touches.began(0, middles[1]);
    touches.moved(0, middles[1] + Point { 20, 0 });
    touches.began(1, button);
    touches.ended(0, middles[1]);
    touches.ended(1, button);
    EXPECT_EQ(shown(), before);
    tap(button);
    EXPECT_FALSE(shown().contains(2));
}

TEST_F(OfficerDeploySceneTest, OfTwoOfAKindTheSecondStaysAshore)
{
    open();
    auto choose = [this](int place, Point row) {
        tap(middles[place]);
        tap(middles[place]); // the first tap chooses the place, the second one opens the list, since the place is free
        pass(0.5f);
        tap(row);
        carryOut([this] { tapOn("OK"); });
        pass(0.5f);
    };
    constexpr Point thirdRow { 320, 485 };
    choose(5, thirdRow);
    EXPECT_EQ(shown()[5], "Tom Hodge");
    choose(4, thirdRow);
    EXPECT_FALSE(shown().contains(4));
    EXPECT_THAT(texts(), testing::Contains("Tom Hodge sails with the fleet already."));
}

// After random taps, with a server that sometimes answers badly, the screen must show the places that the server knows.
TEST_F(OfficerDeploySceneTest, TheScreenShowsTheServersPlaces)
{
    open();
    std::mt19937 random(11);
    auto draw = [&random](int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); };
    for (int step = 1; step <= 1000; ++step) {
        SCOPED_TRACE(step);
        const int location = 1 + draw(6);
        const bool isFree = !shown().contains(location);
        const int kind = draw(10);
        if (kind < 4) {
            if (!isFree)
                drag(middles[location], middles[1 + (location + draw(5)) % 6]);
            continue;
        }
        const int fault = draw(100);
        if (fault < 12)
            game.server.misbehave(fault == 0 ? practice::Fault::CutReply : practice::Fault::Refuse, 1, ServerPort::officer);
        if (kind == 9) {
            carryOut([this] { screen->close(); });
            pass(0.5f);
            open();
        } else if (!isFree) {
            carryOut([&] { tap(middles[location] + clearButton); });
        } else {
            screen->tapPlace(location);
            if (std::ranges::count(texts(), "OK") == 0) // if another place was chosen, the first tap opened no list
                screen->tapPlace(location);
            pass(0.4f);
            const auto ashore = 7 - OfficerSystem::instance().getTheOfficersInUseArray().size();
            tap({ 320, 725.f - 120 * static_cast<float>(draw(static_cast<int>(std::min<std::size_t>(ashore, 4)))) });
            carryOut([this] { tapOn("OK"); });
            pass(0.3f);
        }
        ASSERT_FALSE(HasFatalFailure());
        if (fault == 0) {
            pass(12); // until the game gives up waiting for the answer
            hearNews();
        }
        ASSERT_EQ(shown(), known());
        while (std::ranges::count(texts(), "Confirm") > 0) { // closes the messages that tell the player what went wrong
            tapOn("Confirm");
            pass(0.5f);
        }
    }
}
