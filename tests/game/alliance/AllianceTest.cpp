/*
 * Changes an alliance through pushes, the way a server does, and checks its data, the player's own
 * data and the events that listeners hear. The fixture joins an alliance first, so the tests start
 * from the same members, enemies and bookmarks. Alliance pushes go through tell or tellAlliance,
 * which also returns the events; pushes for the other port go through tellPlayer. Steps within a
 * test build on each other, as alliance and player keep their state between pushes.
 */
#include "client/ActionEvent.h"
#include "common/AllianceLimits.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliance/AlliancePort.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/core/PromptManager.h"
#include "sample/LoadedPlayer.h"
#include "sample/role/BookMark.h"
#include "sample/role/Bubble.h"
#include "stage/AllianceBlock.h"
#include "stage/Witness.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class AllianceTest : public LoadedPlayer {
protected:
    AllianceTest()
    {
        state.id = 77;
        state.name = "Ada";
        load();
        // Set so that joining has something to clear. The witness is added before the push goes
        // out, or it would miss the events of joining.
        Global::player->setIsInvitedByAlliance(true);
        Block joined;
        writeAlliance(joined.b(12));
        Global::globalListenerList->addListener(witness.get());
        tell(joined);
    }
    ~AllianceTest() override { PromptManager::instance()->clear(); }

    static void tell(Block& block)
    {
        AlliancePort().transmit(*make<ScriptedServer>(), block.buffer);
        EXPECT_EQ(block.buffer.length(), 0);
    }
    // Sends the push and returns all events that the game fires then.
    std::string tellAlliance(Block& block)
    {
        witness->heard.clear();
        tell(block);
        return witness->heard;
    }
    static void tellPlayer(Block& block) { ForePort().transmit(*make<ScriptedServer>(), block.buffer); }
    static std::vector<std::string> names(const Alliance::Members& members)
    {
        std::vector<std::string> names;
        for (const Ref<MemberInfo>& member : members)
            names.push_back(member->getMemberName());
        return names;
    }
    // Follows the pointer without a check, so the player has to be in an alliance when this is
    // called.
    static Alliance& alliance() { return *Alliance::own(); }

    Ref<Witness> witness = make<Witness>();
};

} // namespace

TEST_F(AllianceTest, JoiningBringsAllOfIt)
{
    ASSERT_TRUE(Alliance::own());
    // These four events come in this order with nothing between them; others may surround them.
    EXPECT_THAT(witness->heard, HasSubstr("1228 1254 1157 1200 "));
    EXPECT_FALSE(Global::player->getIsInvitedByAlliance());
    EXPECT_EQ(alliance().getChallengeArray().size(), 20u);
    EXPECT_EQ(alliance().getAdvanceChallengeArray().size(), 1u);
    EXPECT_EQ(alliance().getEnemyArray().at(0)->getBanner().modelSid, 3);
    EXPECT_TRUE(alliance().getJoinRules().needsLevel);
    EXPECT_EQ(alliance().getDonateCount(4), 5);
    EXPECT_EQ(alliance().getPaychecksManager().getRecords().at(0)->getPackerName(), "Eve");
    EXPECT_EQ(alliance().getFight().getFightBuffer(), -20);
    EXPECT_EQ(alliance().getFight().IsAttacked()->sid, 15001);
    EXPECT_EQ(Global::player->getAllianBookMarkArray().size(), 1u);
    EXPECT_EQ(Global::player->getDonateUpPoint(), 45);
    EXPECT_GT(Global::player->getAttrAdjustment()->getPercent(1, 100), 0); // the alliance's skill helps the player
    EXPECT_TRUE(alliance().isAtWar());
    EXPECT_TRUE(Global::player->isShowBubble(Bubble::alliance, Alliance::eventChallenges)); // a stage's chest waits for the player
}

TEST_F(AllianceTest, TheOwnMemberIsFirstThenTheOfficesOrWhoGaveMost)
{
    EXPECT_THAT(names(alliance().getSortedMembers(Alliance::ByPower)), ElementsAre("Ada", "Bob", "Eve"));
    // The second of the four shorts decides the order by day: 42 puts M42 before M41. Ada stays in
    // front of both.
    for (int id : { 41, 42 })
        tell(Block().b(2).i(id).t("M" + std::to_string(id)).b(id, 0).i(1).s(0, id, 0, 0).i(0));
    EXPECT_THAT(names(alliance().getSortedMembers(Alliance::ByDay)), ElementsAre("Ada", "M42", "M41", "Eve", "Bob"));
    tellPlayer(Block().b(57).t("Adele")); // the player's new name; the list of members still has the old one
    // The office comes under the old name and still has to reach the player's own member, although
    // he is called Adele by now.
    tell(Block().b(7).t("Ada").b(1));
    EXPECT_EQ(alliance().getOwnMilitaryRank(), MemberInfo::Deputy);
}

TEST_F(AllianceTest, OnlyWhatChangesLaterMovesTheToldPower)
{
    // keepOwnStrength takes in the player's present fight score, so it runs before each reading of
    // the power.
    auto power = [] {
        alliance().keepOwnStrength();
        return alliance().getPower();
    };
    // The first strength taken in is a starting point and leaves 9000 as it is; the 50 points
    // gained after it make 9050.
    EXPECT_EQ(power(), 9000) << "though the server's row of him isn't his own strength";
    Global::player->setFightScore(Global::player->getFightScore() + 50);
    EXPECT_EQ(power(), 9050);
    AllianceInfo listed;
    listed.bytesRead(&Block().s(1).t("Gulls").b(3).i(20'000).b(0).buffer);
    // The ranking's figure replaces the 9050 kept so far, and later growth counts from 20,000.
    alliance().follow(listed);
    alliance().setStrength("Bob", 30, 600); // this growth may be in the ranking's power already, so it doesn't count again
    EXPECT_EQ(power(), 20'000);
    alliance().setStrength("Bob", 30, 650);
    EXPECT_EQ(power(), 20'050);
    tell(Block().b(2).i(32).t("Eve").b(40, 1).i(350).s(9, 8, 9, 10).i(110));
    EXPECT_EQ(power(), 20'100) << "as the server tells her growth";
    constexpr int most = std::numeric_limits<int>::max();
    // The sum would pass the largest int, so the power stops at that limit instead of overflowing.
    alliance().setStrength("Eve", 40, most);
    EXPECT_EQ(power(), most);
}

TEST_F(AllianceTest, ARankingTellsOfAnotherPowerAlsoWithTheSameRank)
{
    // Rank and name are the same in both rounds, so the second event is due to the power.
    for (int power : { 20'000, 21'000 }) {
        witness->heard.clear();
        AllianceInfo listed;
        listed.bytesRead(&Block().s(1).t("Gulls").b(3).i(power).b(0).buffer);
        alliance().follow(listed);
        EXPECT_EQ(witness->heard, "1142 ");
    }
}

TEST_F(AllianceTest, AnotherOfficersBookmarkLeavesTheNewOrderToBeSaved)
{
    BookMark::List& list = Global::player->getAllianBookMarkArray();
    tell(Block().b(26).i(7).t("Reef").b(1));
    // Joining brought one bookmark, and Reef is the second. Moving it to the front changes the
    // places of both. These two changes wait to be written, and Bay's arrival must neither drop
    // them nor add a third.
    ASSERT_TRUE(BookMark::sortBookMarkLocation(list, list.back().get(), 0, true));
    tell(Block().b(26).i(8).t("Bay").b(1));
    client::IoBuffer changes;
    EXPECT_EQ(BookMark::writeChanges(list, changes), 2);
}

TEST_F(AllianceTest, EveryWayOutTakesAllAlong)
{
    // Takes a push that ends the membership. The player has no alliance afterwards, so he has to
    // join again before the next call.
    auto leave = [this](Block& push) {
        EXPECT_THAT(tellAlliance(push), HasSubstr("1144 1200 1328 "));
        EXPECT_FALSE(Alliance::own());
        EXPECT_TRUE(Global::player->getAllianBookMarkArray().empty());
        EXPECT_EQ(Global::player->getAttrAdjustment()->getPercent(1, 100), 0);
        EXPECT_FALSE(Global::player->isShowBubble(Bubble::alliance, 0));
        tell(Block().b(10)); // a push that comes after the player has left the alliance changes nothing
    };
    tellPlayer(Block().b(106).i(5)); // the alliance is enrolled for the war, and the player can follow
    // The push that removes a member ends the membership when it names the player himself. Push
    // 10, used further down, does so without a name.
    leave(Block().b(1).t("Ada"));
    Block again;
    writeAlliance(again.b(12));
    tell(again);
    // The level alone doesn't bring the war's bubble: the enrolment belonged to the alliance that
    // was left and must not pass to the next.
    alliance().setLevel(AllianceLimits::hegemonyLevel);
    EXPECT_FALSE(Global::player->isShowBubble(Bubble::alliance, NewAllianceWarManager::eventBubble));
    leave(Block().b(10));
}

TEST_F(AllianceTest, PushesChangeWhatTheyName)
{
    // Comparing whole strings also shows that no further event is fired. The order matters: Max
    // has to be a member before he can become leader.
    EXPECT_EQ(tellAlliance(Block().b(1).t("Eve")), "1152 ");
    EXPECT_EQ(tellAlliance(Block().b(2).i(40).t("Max").b(20, 0).i(600).s(0, 0, 0, 0).i(0)), "1149 1151 ");
    EXPECT_TRUE(alliance().getRequestArray().empty());
    EXPECT_EQ(tellAlliance(Block().b(4).i(340).b(13)), "1156 1158 ");
    EXPECT_EQ(tellAlliance(Block().b(7).t("Max").b(2)), "1153:Max 1200 ");
    EXPECT_EQ(alliance().getLeaderName(), "Max");
    EXPECT_EQ(tellAlliance(Block().b(14).t("Bob")), "1160 ");
    EXPECT_EQ(alliance().getMember("Bob")->getLoginTime(), 0);
    EXPECT_EQ(tellAlliance(Block().b(15).s(12001).b(-1)), "1162 ");
    EXPECT_EQ(alliance().getChallenge(12001)->getProgress(), -1);
    EXPECT_EQ(tellAlliance(Block().b(6).s(3002).i(7).b(4)), "1158 "); // a skill that the alliance hadn't got before
    EXPECT_EQ(alliance().getAllianceSkill(3002)->getLevel(), 4);
    EXPECT_EQ(tellAlliance(Block().b(19).s(0)), "1328 2386 ");
    EXPECT_FALSE(alliance().isAtWar());
    EXPECT_EQ(tellAlliance(Block().b(21, 1).i(6).t("Sharks").b(1).i(1).s(1, 1, 1)), ""); // an enemy that the game knows already
    EXPECT_EQ(tellAlliance(Block().b(40).i(6)), "1325 "); // peace with the enemy
    EXPECT_TRUE(alliance().getEnemyArray().empty());
    EXPECT_EQ(tellAlliance(Block().b(22).i(0, 0)), "3069 1158 3071 3072 ");
    EXPECT_FALSE(alliance().getDoubleDonation().isOpen());
}

TEST_F(AllianceTest, AChestIsMarkedBesideAnEnvelopeThatIsOver)
{
    ASSERT_TRUE(Global::player->isShowBubble(Bubble::alliance, Alliance::eventChallenges));
    // The envelope lasts 60 seconds and hides the chest's mark meanwhile. After 61 the mark is
    // back without another push.
    tell(Block().b(20, 3).i(60).b(1).s(0));
    EXPECT_FALSE(Global::player->isShowBubble(Bubble::alliance, 0)) << "the envelope has a mark of its own";
    letClockRun(61);
    EXPECT_TRUE(Global::player->isShowBubble(Bubble::alliance, 0));
}

TEST_F(AllianceTest, ItsIslandFollowsItsName)
{
    // The island is held under the alliance's name, so a new name has to reach its holder too, or
    // the island would no longer count as the alliance's own.
    tellPlayer(Block().b(58).t("Terns"));
    ASSERT_TRUE(alliance().getFight().IsAttacked());
    tellPlayer(Block().b(27).s(15001).t("Sharks"));
    EXPECT_FALSE(alliance().getFight().IsAttacked());
    EXPECT_EQ(alliance().getFight().getIslands().back()->holder, "Sharks");
}

TEST_F(AllianceTest, ShipsOfAnOrderComeOnce)
{
    AllianceFight& fight = alliance().getFight();
    Global::player->getIsland()->pushStart();
    pass(35); // the alliance gets the ships that it ordered, its first ones of their class
    EXPECT_EQ(fight.getAllianceFleetNum(10002), 5);
    EXPECT_FALSE(fight.getOrder(AllianceFight::Refit));
    tellPlayer(Block().b(29, 1).s(10001, 9).i(60, 30).b(0));
    tellPlayer(Block().b(29, 0, 0)); // the order was finished for gems
    // The 109 ships told here include the 9 that were ordered. If the cleared order still ran out
    // during the wait, they would be added again and make 118.
    tellPlayer(Block().b(28, 1).i(109).s(10001));
    pass(35);
    EXPECT_EQ(fight.getAllianceFleetNum(10001), 109);
    EXPECT_EQ(fight.getRoom(10001), 60000 - 109);
}

TEST_F(AllianceTest, DoubleDonationsAndPromotionsAddUp)
{
    DoubleDonation& donation = alliance().getDoubleDonation();
    EXPECT_EQ(donation.getPointLimit(), 210);
    for (int i = 0; i < 2; ++i) {
        // Two rows of the same kind show the difference: the limit grows with both, from 210 to
        // 420, while the factor doesn't.
        EfficientPromotionsHandler::m_promotionArray.push_back(make<EfficientPromotion>());
        EfficientPromotionsHandler::m_promotionArray.back()->setId(EfficientPromotionsHandler::doubleDonation);
        EfficientPromotionsHandler::m_promotionArray.back()->setTime(client::currentRectifiedTimeSeconds() + 10);
    }
    EXPECT_EQ(donation.getPointLimit(), 420);
    EXPECT_EQ(donation.getFactor(), 3); // two activities at once raise the price no more than one does
    // The array is static and would carry the rows into other tests. Without them the alliance's
    // own double donation is left, which runs out during the 602 seconds and then cools down.
    EfficientPromotionsHandler::m_promotionArray.clear();
    Global::player->getIsland()->pushStart();
    witness->heard.clear();
    pass(602);
    EXPECT_TRUE(donation.isCoolingDown());
    EXPECT_THAT(witness->heard, HasSubstr("1158 3071 "));
}
