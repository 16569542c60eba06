/*
 * Plays the growth of officers against the practice server: experience, promotion, super chips,
 * awakening, books and mines. A test usually changes the server's state with edit(), logs in anew
 * so that the game learns of it, sends orders and then reads OfficerSystem.
 * expectSameAfterNewLogin() closes most tests, because the game updates its own copy after each
 * answer and that copy must not drift away from the server's. The last test does this with 300
 * random steps.
 */
#include "common/ServerPort.h"
#include "game/campaign/CampaignHandler.h"
#include "game/fleet/FleetChoicer.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"
#include "stage/StrongestFleet.h"

#include <random>

using namespace engine;

namespace {

class OfficerGrowthTest : public PlayerStage {
protected:
    OfficerGrowthTest() { logIn("admiral", practice::PlayerState::veteran); }
    static OfficerSystem& officers() { return OfficerSystem::instance(); }
    // Sends one order with a new handler and waits for the news. The type_identity_t keeps the
    // arguments out of the deduction, so their types come from the handler's method alone and a
    // value such as kind + 1000 or a list is simply converted to what the method takes.
    template <class... Arguments> void order(void (OfficerHandler::*send)(Arguments...), std::type_identity_t<Arguments>... arguments)
    {
        (*make<OfficerHandler>().*send)(arguments...);
        hearNews();
        scene->removeAllChildren(); // removes the screens that show what was won
    }
    // Changes the server's side only. The game knows nothing of it until logInAnew() or
    // hearNews().
    void edit(const std::function<void(practice::PlayerState&)>& change) { game.server.edit("admiral", change); }
};

} // namespace

// An officer can grow from a few chips to the highest level and rank, and awaken. Each step is possible, and needs
// nothing that can't be had.
TEST_F(OfficerGrowthTest, AnOfficerGoesAllTheWay)
{
    constexpr int kind = 60005, highestLevel = 100, highestRank = 10, slots = 6, highestChip = 10;
    edit([](practice::PlayerState& admiral) {
        admiral.level = highestLevel;
        auto& officers = admiral.part<practice::OfficersState>();
        officers.expPool = 100'000'000;
        // The chips for an officer have his sid plus 1000, here 61005 for 60005.
        officers.chips[kind + 1000] = 30;
        admiral.resources[practice::PlayerState::Money] = 1'000'000'000;
        // The copies are there to be used up by the promotions.
        for (int copy = 0; copy < 40; ++copy)
            officers.add(kind);
        admiral.props[20] = admiral.props[21] = 2000;
        for (int ore = 101; ore <= 108; ++ore)
            officers.materials[ore] = 5000;
    });
    logInAnew();
    order(&OfficerHandler::sendSummonOfficerRequestToServer, kind + 1000);
    // The copies and the summoned officer share one sid, so the highest id is taken to settle on a
    // single one. It stays 0 if there is none.
    int id = 0;
    for (const auto& officer : officers().getTheOfficersArray())
        if (officer->getTheSid() == kind)
            id = std::max(id, officer->getTheId());
    // Looks the officer up by id at each call, so that no pointer has to last from one order to
    // the next.
    auto he = [id] { return officers().getTheOfficerInfoWithId(id); };
    // Experience and promotion take turns, so that a step refused in one round can succeed in the
    // next. The limit of 20 rounds ends the loop if the officer gets stuck, and the assertions
    // after it then fail.
    for (int step = 0; step < 2 * highestRank && (he()->getLevel() < highestLevel || he()->getRank() < highestRank); ++step) {
        order(&OfficerHandler::sendGiveOfficerExpRequestToServerWithOffierId_expType, id, OfficerHandler::WholePool);
        order(&OfficerHandler::sendPromoteOfficerRankRequestToServerWithOffierId, id);
    }
    ASSERT_EQ(he()->getLevel(), highestLevel);
    ASSERT_EQ(he()->getRank(), highestRank);
    EXPECT_TRUE(officers().getTheOfficerArrayCanAwake().empty()); // only officers with a super chip in each slot can awaken
    // That makes 6 * 10 = 60 orders. The chip's sid is asked for again before each of them, as the
    // order needs the one that is in the slot now.
    for (int slot = 1; slot <= slots; ++slot)
        for (int level = 0; level < highestChip; ++level)
            order(&OfficerHandler::officerEquipLvUp, id, he()->getEquipByIndex(slot)->getSid());
    for (int slot = 1; slot <= slots; ++slot)
        ASSERT_TRUE(he()->getEquipByIndex(slot)->getIsMaxLv()) << slot;
    ASSERT_EQ(officers().getTheOfficerArrayCanAwake().size(), 1u);
    order(&OfficerHandler::officerAwakeUp, id);
    EXPECT_TRUE(he()->getIsAwake());
    // Awakening must cost neither the rank nor the chips.
    EXPECT_EQ(he()->getRank(), highestRank);
    EXPECT_TRUE(he()->getEquipByIndex(slots)->getIsMaxLv());
    EXPECT_TRUE(officers().getTheOfficerArrayCanAwake().empty());
    expectSameAfterNewLogin();
}

TEST_F(OfficerGrowthTest, ABookBringsBackAllThatAnOfficerHasCost)
{
    int id = 0;
    edit([&id](practice::PlayerState& admiral) {
        // The officer starts at rank 3 and level 4. His id is handed out through the reference,
        // since the tests find officers by id.
        id = admiral.part<practice::OfficersState>().add(60029, 3, 4).id; // the officer's promotions have used up three other officers
        admiral.part<practice::OfficersState>().find(id)->exp = 5;
    });
    logInAnew();
    const int feats = officers().getCurExpInPool();
    const auto crew = officers().getTheOfficersArray().size();
    const auto gems = player().getGemNum();
    // Must be worked out before the book is written, as the officer is back at level 1 afterwards.
    // It includes the 5 points he has on top of his level.
    const int learned = OfficerSystem::getOfficerTotalFeat(*officers().getTheOfficerInfoWithId(id));
    order(&OfficerHandler::writeBook, id);
    EXPECT_EQ(officers().getCurExpInPool(), feats + learned);
    // The three officers used up for his promotions come back.
    EXPECT_EQ(officers().getTheOfficersArray().size(), crew + 3);
    EXPECT_EQ(officers().getTheOfficerInfoWithId(id)->getLevel(), 1);
    EXPECT_EQ(player().getGemNum(), gems - OfficerSystem::gemCost);
    expectSameAfterNewLogin();
}

TEST_F(OfficerGrowthTest, TheMinesStayOpenWhenTheirFirstOfficerBeginsAnew)
{
    int id = 0;
    edit([&id](practice::PlayerState& admiral) {
        // Without the other officers, only the one added here, at level 90, can have opened the
        // mines. Once the book has put him back to level 1, no officer is left whose level would
        // explain open mines.
        admiral.part<practice::OfficersState>().hired.clear();
        id = admiral.part<practice::OfficersState>().add(60029, 1, 90).id;
    });
    logInAnew();
    order(&OfficerHandler::writeBook, id);
    ASSERT_EQ(officers().getTheOfficerInfoWithId(id)->getLevel(), 1);
    EXPECT_TRUE(officers().getEquipIsOpen());
    expectSameAfterNewLogin();
}

TEST_F(OfficerGrowthTest, WhoLearnsInTheFleetLeadsMoreShips)
{
    int id = 0;
    edit([&id](practice::PlayerState& admiral) {
        practice::OfficerState& officer = admiral.part<practice::OfficersState>().hired.front();
        id = officer.id;
        // Rank and level 1 make sure that he still has level 10 ahead of him, whatever the
        // veteran's first officer was like.
        officer.rank = officer.level = 1;
        officer.superChips.clear();
    });
    logInAnew();
    // Read after the new login, since the edit has lowered what this officer contributes.
    const int before = officers().getLeadershipIncreased();
    order(&OfficerHandler::sendGiveOfficerExpRequestToServerWithOffierId_expType, id, OfficerHandler::WholePool);
    EXPECT_EQ(officers().getLeadershipIncreased(), before + 2); // the officer has reached level 10, where he adds more ships
    expectSameAfterNewLogin();
}

TEST_F(OfficerGrowthTest, AMineGivesWhatItsTimeIsWorth)
{
    constexpr int firstMine = 1, ore = 101, fullCarts = 80;
    const int before = officers().getTheOfficerEquipMaterialNumBySid(ore);
    ASSERT_TRUE(officers().getIsHaveMineWorking()); // the first mine is dug out and waits for the player
    order(&OfficerHandler::endMine, firstMine);
    EXPECT_EQ(officers().getTheOfficerEquipMaterialNumBySid(ore), before + fullCarts);
    EXPECT_FALSE(officers().getIsHaveMineWorking());
    order(&OfficerHandler::startMine, firstMine);
    order(&OfficerHandler::startMine, 2); // refused, since the miners dig in the first mine
    // Had the second order been accepted, mine 2 would be the working one.
    EXPECT_EQ(officers().getWorkingMine()->getSid(), firstMine);
    // A deep dig is allowed while the miners are busy elsewhere. It raises the day's count, and a
    // mine is still being worked afterwards.
    order(&OfficerHandler::gemMine, 2);
    EXPECT_EQ(officers().getMineDigCurCount(), 1);
    EXPECT_TRUE(officers().getIsHaveMineWorking());
    // As if the last deep dig had been on an earlier day
    edit([](practice::PlayerState& admiral) { admiral.part<practice::OfficersState>().day = 0; });
    // No order is needed here: the news alone tells the game that the day has changed and that the
    // count starts again at 0.
    hearNews();
    EXPECT_EQ(officers().getMineDigCurCount(), 0);
}

// The server has carried out the order, but the connection was cut before the answer came.
TEST_F(OfficerGrowthTest, WhatNobodyAnswersIsPaidOnce)
{
    constexpr int firstDeepDig = 10;
    const auto gems = player().getGemNum();
    // Applies to one reply of the officer port, so the login that follows is answered normally.
    game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::officer);
    // Sent without order(), which would go on to wait for news.
    make<OfficerHandler>()->gemMine(2);
    logInAnew([this] { pass(11); });
    EXPECT_EQ(player().getGemNum(), gems - firstDeepDig);
    // A count of 1 shows that the dig was neither lost nor carried out a second time, which
    // matches the single payment of 10 gems.
    EXPECT_EQ(officers().getMineDigCurCount(), 1);
    expectSameAfterNewLogin();
}

// After random orders, some of which the server refuses, the game must know the same as after a new login.
TEST_F(OfficerGrowthTest, BothSidesKnowTheSame)
{
    constexpr int steps = 300;
    edit([](practice::PlayerState& admiral) {
        // The added ore and items give the random orders something to spend, so that not all of
        // them end in a refusal.
        for (int ore = 101; ore <= 108; ++ore)
            admiral.part<practice::OfficersState>().materials[ore] += 300;
        admiral.props[21] += 50;
    });
    logInAnew();
    // The fixed seed gives the same numbers in each run, so a failing step can be reached again.
    std::mt19937 random(11);
    // Gives 0 to limit - 1. The limit must not be 0, so the player has to keep at least one
    // officer for the draw of an id below.
    auto draw = [&random](std::size_t limit) { return static_cast<int>(random() % limit); };
    const FleetChoicer fleet = strongestFleet();
    for (int step = 1; step <= steps; ++step) {
        SCOPED_TRACE(step);
        // Fetched anew in each step, because orders of the step before may have added or removed
        // officers.
        OfficerSystem::Officers hired = officers().getTheOfficersArray();
        const int id = hired[static_cast<std::size_t>(draw(hired.size()))]->getTheId();
        const int mine = 1 + draw(4);
        switch (draw(10)) {
        case 0:
        case 1:
            order(&OfficerHandler::sendGiveOfficerExpRequestToServerWithOffierId_expType, id,
                draw(3) == 0 ? OfficerHandler::WholePool : OfficerHandler::OnePortion);
            break;
        case 2:
            order(&OfficerHandler::sendPromoteOfficerRankRequestToServerWithOffierId, id);
            break;
        case 3: {
            std::vector<int> ids;
            // Takes about a quarter of the officers proposed for disbanding. The list may also end
            // up empty, and the order is sent all the same.
            for (const auto& officer : officers().getTheAutoSelectedForDisbandOfficersArray())
                if (draw(4) == 0)
                    ids.push_back(officer->getTheId());
            order(&OfficerHandler::sendDisbandOfficersRequestToServerWithOffierIdArray, ids);
            break;
        }
        case 4:
            order(&OfficerHandler::writeBook, id);
            break;
        case 5:
        case 6: {
            OfficerSystem::Officers able = officers().getTheOfficerArrayCanIntensifyEquip();
            // The officer is known to have some chip that can be raised, but the slot is drawn
            // from all six, so the order may still be refused.
            if (!able.empty())
                order(&OfficerHandler::officerEquipLvUp, able.front()->getTheId(), able.front()->getEquipByIndex(1 + draw(6))->getSid());
            break;
        }
        case 7:
            order(draw(2) == 0 ? &OfficerHandler::startMine : &OfficerHandler::endMine, mine);
            break;
        case 8:
            // The number is drawn apart from the order, so a mine's number can go to the awakening
            // and an officer's id to the deep dig. Such orders test the refusals.
            order(draw(3) == 0 ? &OfficerHandler::gemMine : &OfficerHandler::officerAwakeUp, draw(2) == 0 ? mine : id);
            break;
        // Reached for 9 only. Battles belong to another handler, so they can't go through order()
        // and have to wait for the news themselves. Half are sweeps and half are attacks, on 8501
        // to 8503.
        default:
            if (draw(2) == 0)
                make<CampaignHandler>()->sweep(8501 + draw(3), 1);
            else
                make<CampaignHandler>()->attack(8501 + draw(3), fleet);
            hearNews();
        }
        // Makes 15 comparisons in 300 steps. A difference therefore arose in one of the 20 steps
        // before the one that the trace names.
        if (step % 20 == 0)
            expectSameAfterNewLogin();
    }
}
