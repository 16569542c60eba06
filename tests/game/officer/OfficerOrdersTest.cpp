/*
 * Covers the orders about having and placing officers: searching for chips, summoning, places in
 * the fleet, boxes, books, the shop and formations. Orders go through order(), which returns after
 * the news has been heard, so a test can read OfficerSystem right after it. Refused orders matter
 * as much as granted ones, since they must leave the game's copy as it was. The last test mixes
 * all these orders at random and compares the game with a new login again and again.
 */
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"

#include <random>

using namespace engine;

namespace {

class OfficerOrdersTest : public PlayerStage {
protected:
    static OfficerSystem& officers() { return OfficerSystem::instance(); }
    template <class... Arguments> void order(void (OfficerHandler::*send)(Arguments...), std::type_identity_t<Arguments>... arguments)
    {
        (*make<OfficerHandler>().*send)(arguments...);
        hearNews();
    }
    void edit(const std::function<void(practice::PlayerState&)>& change) { game.server.edit("anna", change); }
    // A kind without chips has no entry, and the null pointer then counts as 0.
    static int chipsOf(int sid)
    {
        const OfficerInfo* chips = officers().getTheOfficersArray(sid);
        return chips ? chips->getChipsNumber() : 0;
    }
};

} // namespace

TEST_F(OfficerOrdersTest, TheFirstOfficerIsAGift)
{
    logIn("eve", practice::PlayerState::newcomer);
    ASSERT_TRUE(officers().getIsFirstGetAdvanceSearch());
    // The first search for ten is free and brings at least the 30 chips of 61001 that the
    // summoning below uses.
    order(&OfficerHandler::sendGetOfficerChipRequestToServer, true, 10);
    EXPECT_GE(chipsOf(61001), 30);
    EXPECT_FALSE(officers().getIsFirstGetAdvanceSearch());
    order(&OfficerHandler::sendSummonOfficerRequestToServer, 61001);
    OfficerSystem::Officers hired = officers().getTheOfficersArray();
    ASSERT_EQ(hired.size(), 1u);
    EXPECT_THAT(officers().getTheOfficerFAQArray(), testing::ElementsAre(60001));

    int troops = player().getTroopTakeNum();
    // The officer in the list fetched before is the one that the answer changes, so hired[0] can
    // be asked whether he is in use without fetching the list again.
    order(&OfficerHandler::sendSetOfficerLocationRequestToServer, std::vector { OfficerHandler::Place { hired[0]->getTheId(), 1 } });
    EXPECT_TRUE(hired[0]->getIsInUse());
    EXPECT_GT(player().getTroopTakeNum(), troops);
    // the second order of ten searches isn't free, so the server refuses it
    order(&OfficerHandler::sendGetOfficerChipRequestToServer, true, 10);
    expectSameAfterNewLogin();
}

TEST_F(OfficerOrdersTest, OfTwoOfAKindOneGetsAPlace)
{
    std::vector<OfficerHandler::Place> places;
    // The places follow the order of finding, so the two officers of kind 60029 ask for places 1
    // and 2 in a single order.
    for (const auto& officer : officers().getTheOfficersArray())
        if (officer->getTheSid() == 60029)
            places.push_back({ officer->getTheId(), static_cast<int>(places.size()) + 1 });
    ASSERT_EQ(places.size(), 2u);
    order(&OfficerHandler::sendSetOfficerLocationRequestToServer, places);
    // The order isn't refused as a whole: one of the two gets his place and the other stays
    // ashore.
    EXPECT_EQ(officers().getTheOfficersInUseArray().size(), 1u);
    // Events are counted from the start, so the count before the order is needed to see the one
    // refusal that it adds.
    int refusals = countEvents(OfficerSystem::eventPlacesRefused);
    // No officer has the id 999. The refusal must leave the places as they are.
    order(&OfficerHandler::sendSetOfficerLocationRequestToServer, std::vector { OfficerHandler::Place { 999, 1 } });
    EXPECT_EQ(countEvents(OfficerSystem::eventPlacesRefused), refusals + 1);
    EXPECT_EQ(officers().getTheOfficersInUseArray().size(), 1u);
}

TEST_F(OfficerOrdersTest, ANewDayGivesTheBoxesBack)
{
    order(&OfficerHandler::sendGetOfficerBox, 1);
    EXPECT_EQ(officers().getTimeofTheOfficerBoxSidsAndTimeArray(1), 1);
    // Makes the last day on record an earlier one, so that the server begins a new day at the next
    // request.
    edit([](practice::PlayerState& anna) { anna.part<practice::OfficersState>().day = 0; });
    order(&OfficerHandler::readBook, 101); // any request will do: it brings the news of the new day
    EXPECT_EQ(officers().getTimeofTheOfficerBoxSidsAndTimeArray(1), 0);
    edit([](practice::PlayerState& anna) {
        // A gift is written as kind, number and sid: 7 chips of 61009 here, and 50 points for the
        // pool of experience below, which needs no sid.
        anna.give({ 17, 7, 61009 });
        anna.give({ 18, 50, 0 });
    });
    // Has to be read before hearNews(), which brings the gifts to the game.
    const int feats = officers().getCurExpInPool();
    hearNews();
    EXPECT_EQ(chipsOf(61009), 7);
    EXPECT_EQ(officers().getCurExpInPool(), feats + 50);
}

// After random orders, some of which the server refuses, the game must know the same as after a new login.
TEST_F(OfficerOrdersTest, BothSidesKnowTheSame)
{
    logIn("admiral", practice::PlayerState::veteran);
    // The seed makes each run draw the same numbers.
    std::mt19937 random(7);
    auto draw = [&random](std::size_t limit) { return static_cast<int>(random() % limit); };
    for (int step = 1; step <= 240; ++step) {
        SCOPED_TRACE(step);
        OfficerSystem::Officers hired = officers().getTheOfficersArray();
        OfficerSystem::Officers chips = officers().getTheOfficerChipsArray();
        const int kind = draw(10);
        switch (kind) {
        case 0:
            order(&OfficerHandler::sendGetOfficerChipRequestToServer, draw(2) == 0, draw(2) == 0 ? 10 : 1);
            break;
        case 1:
            // Needs at least one kind of chips, as draw() can't divide by 0. The kind is drawn
            // without a look at the number of its chips, so there may be too few for an officer.
            order(&OfficerHandler::sendSummonOfficerRequestToServer, chips[static_cast<std::size_t>(draw(chips.size()))]->getTheSid());
            break;
        case 2: {
            std::vector<OfficerHandler::Place> places;
            // The locations only rise, for instance 2, 4, 5, so none is given twice. The officers
            // are drawn freely, though, and the same one may be sent to two places.
            for (int location = 1 + draw(3); location <= 6; location += 1 + draw(2))
                places.push_back({ hired[static_cast<std::size_t>(draw(hired.size()))]->getTheId(), location });
            order(&OfficerHandler::sendSetOfficerLocationRequestToServer, places);
            break;
        }
        case 3:
            order(&OfficerHandler::readBook, 101 + draw(3));
            break;
        case 4:
        case 5:
            // The pointer is null for a slot without a good, and the step then sends nothing.
            if (OfficerShopProp* good = officers().getShopProp(draw(7)))
                order(&OfficerHandler::buy, *good);
            break;
        case 6:
            order(&OfficerHandler::flashShopProp);
            break;
        case 7:
            order(&OfficerHandler::officerFormationActivate, 1 + draw(6));
            break;
        case 8: {
            std::vector<int> ids;
            // Each proposed officer is taken with a chance of one in three, so the formation may
            // be offered nobody.
            for (const auto& officer : officers().getTheAutoSelectedForDisbandOfficersArray())
                if (draw(3) == 0)
                    ids.push_back(officer->getTheId());
            order(&OfficerHandler::officerFormationUpgrade, 1 + draw(6), ids);
            break;
        }
        // Only 9 comes here, and it opens one of the boxes 1 to 3.
        default:
            order(&OfficerHandler::sendGetOfficerBox, 1 + draw(3));
        }
        // After 240 steps the two sides have been compared 12 times.
        if (step % 20 == 0)
            expectSameAfterNewLogin();
    }
}
