/*
 * Writes the record of one whole player by hand, lets Role::bytesReadRole read it and compares
 * what the game then has with the numbers written. Each write function adds a section, and the
 * sections stand in the order in which the record is read, so they can't be swapped. Many numbers
 * count upwards, such as 31 to 39 for the two friends, so a value taken from a neighbouring field
 * is seen at once. Times are written as seconds left and compared as now plus these seconds.
 */
#include "game/activity/GrowUpActivity.h"
#include "game/activity/LotteryROA_Manager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "game/shop/QuartermasterSystem.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "game/task/TaskSceneRules.h"
#include "sample/AwardObj.h"
#include "sample/LoadedPlayer.h"
#include "sample/building/Building.h"
#include "sample/building/CommandCenter.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/campaign/Accumulation.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/campaign/TearPointInfo.h"
#include "sample/island/Fleet.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/LimiteProp.h"
#include "sample/prop/NormalProp.h"
#include "sample/role/BookMark.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/LimitAward.h"
#include "sample/role/VipRestrictedToBuy.h"
#include "sample/service/ChapterService.h"
#include "sample/service/Service.h"
#include "sample/skill/Skill.h"
#include "sample/task/Achievement.h"
#include "sample/task/AchievementScore.h"
#include "sample/task/ActivationTask.h"
#include "sample/task/Task.h"
#include "stage/AllianceBlock.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class PlayerBlockTest : public LoadedPlayer { };

void writeHead(Block& block)
{
    // 5000000000 is more than 32 bits can hold, so the experience comes back right only if it's
    // kept as a 64-bit number.
    block.s(1).i(77).b(12).l(5000000000).b(3, 4, 0, 5, 6, 9, 9, 1, 0).s(300).b(7).t("Ada").i(9).s(301).i(9).l(9).i(302).b(8).t("unused");
    block.i(2).b(15, 16).i(1).b(10);
    block.b(1).i(2); // a group of two friends who want help
    // Bob's 3 is followed by four numbers and Eve's 1 by only three, so the reader has to choose
    // by this value how much belongs to a friend.
    block.i(31).t("Bob").i(50001, 51001).b(3).i(32, 33, 34, 35);
    block.i(36).t("Eve").i(50002, 51001).b(1).i(37, 38, 39);
}

void writeIsland(Block& block)
{
    // Bit 8 is the option that optCheck(8) asks for.
    block.s(1).b(3, 9, 5, 2).i(1 << 8);
    block.b(4); // how many buildings follow
    // Each building begins with the same five numbers: sid, level, two times and site. What
    // follows depends on its kind: the centre has its pretend type, the yard its orders, and the
    // research building its job and the technologies it knows.
    block.s(Building::CommandCentre).b(5).i(0, 0).b(0).i(9).b(2, 0);
    block.s(Building::Metal).b(3).i(60, 90).b(15).i(9);
    // The order has 20 seconds left, which makes its finish now + 20. The 50 before it must not be
    // taken for the rest.
    block.s(Building::Shipyard).b(4).i(0, 0).b(10).b(1).s(10001, 5).i(50, 20);
    block.s(Building::Research).b(3).i(0, 0).b(2).b(1).s(201, 1).i(70, 30).b(1).s(202).b(2);
    block.b(1).i(40).s(10001);
    block.b(1).s(10001, 7).b(3);
    // This record has ordinary ships as well as torpedoed ones and makes two groups. The next one
    // has 0 ordinary ships and makes only one.
    block.s(1).i(6).s(10001).i(9, 3600, 2);
    block.s(1).i(0).s(10001).i(0, 0, 4);
    block.s(2); // how many fleets under way follow
    block.b(1).i(51, 90, 300, 601, 602).s(0).b(2).t("Ada").t("Eve").b(1).s(10001, 3).b(2);
    block.b(2).i(52, 300, 100, 603).s(0).t("Ada").t("Bob").i(1000, 5, 6).b(1).s(9).b(1).s(10002, 4).b(1).s(100, 200).b(1, 80);
}

void writeProgress(Block& block)
{
    block.b(3).i(10, 60, 2);
    // The 11 announces eleven resources. The honour coins are the tenth of them, the 9.
    block.b(11).l(1, 2, 3, 4, 5, 6, 50, 0, 0, 9, 0);
    block.b(1).s(40601).b(1).i(4, 10);
    block.b(1).s(2000).b(3);
    block.b(2).s(901).b(4, 0).s(902).b(3, 1).i(35, 36).b(1);
    block.s(3).s(2021, 5).s(8001, 2).s(8002, 0).b(3, 4); // of the last prop none is left, but 3 of 4 were bought
    block.b(1).s(1, 0).i(500);
    block.i(45).b(3);
    // 57 is 1 + 2 * 4 + 3 * 16, which is two bits for each point, with 1, 2 and 3 stars. Points
    // count from 0, so getCheckPointStar(1, 2) is 3. The last 2 of the line has only bit 1 set, so
    // box 1 is marked.
    block.s(1103).b(2).i(57, 3).b(1).s(1).b(2);
    block.b(1).s(3102).i(1).b(1).s(2);
    block.i(900).s(5103).b(1).i(2).b(1, 1).i(6).b(1, 1, 2);
    block.b(2, 0, 1, 1).s(10001, 8); // two saved fleets; the first one is empty
    block.b(1).i(9);
    block.b(1).s(1001).b(2);
    block.b(1).s(1002).b(3);
}

void writeOffers(Block& block)
{
    block.b(1).s(2022);
    block.b(1).s(8001, 0).b(5, 6);
    block.b(1).s(2021, 1).i(7);
    block.i(800).b(1).s(2021).b(1, 3).i(8);
    block.b(1).i(1200).t("Bay").b(2);
    block.i(61, 62).b(1);
    writeAlliance(block);
    block.b(3).t("Duel!").b(1).i(63).b(1).s(64).b(5);
    block.b(1).s(10001, 9).b(4);
    block.b(1, 6).s(65, 66).b(1);
    block.b(1).i(2).s(2021).i(70);
    block.b(1).s(401).b(2);
    // Each of the three categories has one number of its own and then three groups, and a group
    // begins with how many achievements it has. Only the second group of the first category has
    // one. Its value of 6000000000 is again too big for 32 bits.
    for (int category = 1; category <= 3; ++category) {
        block.b(9);
        for (int group = 1; group <= 3; ++group)
            if (category == 1 && group == 2)
                block.s(1).s(1).b(1).l(6000000000);
            else
                block.s(0);
    }
    block.i(71, 72, 73).s(74).b(0, 1).i(3, 75).b(1);
}

void writeEquipment(Block& block)
{
    block.b(76, 1).s(41201).i(8);
    block.b(2).s(50, 60);
    block.s(1).i(5, 150).b(1).s(40111);
    block.s(1).i(6).s(41102);
    block.i(77);
    block.b(1).award(2).i(78, 79).b(1);
    block.b(1).i(80, 81).b(1).award(3).i(82);
    block.b(1).i(83, 1234).b(10, 1);
    block.b(1).s(84);
    block.b(1).s(8001).b(3, 2, 1);
    block.b(1, 85, 1).i(86).award(4);
    // 50004 with the 1 behind it becomes an entry in the dictionary of heads, and 51003 the only
    // entry in the list of frames.
    block.i(87, 400, 600, 50002, 51002).s(1).i(50004).b(1).i(1).i(51003);
}

void writeFeatures(Block& block)
{
    block.zeros(1); // the escort's record
    block.b(1).s(1).award(5).b(2).i(20, 60).b(1, 1).b(0, 1, 1).i(88).b(1).award(6).i(90, 30, 1, 2);
    block.b(1, 1).s(9);
    block.i(1, 5, 91, 92);
    block.b(1).i(93).b(10).i(94);
    // Features without content still take up their place in the record. The zeros fill it, so that
    // the next feature begins where the reader expects it.
    block.zeros(14 + 1 + 1 + 0 + 65 + 3);
    block.i(95).b(1).t("Rex").t("unused").s(50003, 51001, 9).i(96).b(1).s(10001, 5).b(1).t("Vanguard").b(1, 0).i(97).b(1, 2, 3);
    block.b(2, 3, 4).i(98).t("").t("").zeros(1 + 4);
    block.i(99).s(1, 2).b(1, 0).i(10, 20).zeros(14 * 4); // a lottery whose two draws cost 10 and 20 gems
    block.zeros(1 + 4);
    block.b(1).s(1).b(10, 1).i(101).s(1).i(50).b(1);
    block.b(2).zeros(22);
    block.b(1).i(102).b(1, 3).s(2021).i(1, 2, 3, 4).b(1);
    // The goods of this shop have fewer numbers than those above: here the price 6 comes after
    // 2021 and 2, there the price 4 comes after 2021 and three others.
    block.b(1).i(103).b(5, 1).i(2021, 2, 6).b(0);
}

} // namespace

// The record of a whole player has something in each field. If the game read one field with a wrong width, all that
// follows would be wrong.
TEST_F(PlayerBlockTest, EveryRecordComesBack)
{
    Block block;
    // All sections go into the same block, one behind the other, since the reader takes a single
    // buffer.
    for (auto write : { writeHead, writeIsland, writeProgress, writeOffers, writeEquipment, writeFeatures })
        write(block);
    // The clock stands still during the test, so this is also the second from which the reader
    // counts the times that are left.
    int now = client::currentTimeSeconds();
    Role::bytesReadRole(&block.buffer);
    // This finds a reader that wanted more than there was, and the next check one that left
    // something over. Both stop the test, because after a shift the comparisons below would mean
    // little.
    ASSERT_FALSE(block.buffer.hasFailed());
    ASSERT_EQ(block.buffer.length(), 0);
    // These references have to be taken after the reading, which puts the new player into
    // Global::player.
    Player& player = *Global::player;
    Island& island = *player.getIsland();

    EXPECT_EQ(player.getName(), "Ada");
    EXPECT_EQ(player.getExp(), 5000000000);
    EXPECT_EQ(player.getPlayerLottoMark(), 300);
    EXPECT_EQ(player.getFightScore(), 302);
    EXPECT_THAT(player.getRequestBuildingArray(), ElementsAre(15, 16));
    ASSERT_EQ(player.getFriendEventList().size(), 2u);
    EXPECT_EQ(player.getFriendEventList()[0]->getBossTime(), 34);
    EXPECT_EQ(player.getFriendEventList()[1]->getBuildIndex(), 38);

    EXPECT_TRUE(island.optCheck(8));
    EXPECT_EQ(as<CommandCenter>(building(0))->getPretendType(), 2);
    EXPECT_EQ(building(15)->getBuildCompleteTime(), now + 60);
    EXPECT_EQ(as<Produce>(building(10))->getProduceQueue()[0]->finishTime, now + 20);
    EXPECT_EQ(as<TechnologyBuilding>(building(2))->getResearchTech().at(202)->getLevel(), 2);
    EXPECT_EQ(island.getShipsNumBySid(10001), 40);
    EXPECT_EQ(island.getDefenceFleet()[0]->getIndex(), 3);
    EXPECT_EQ(island.getDamageShipList().size(), 2u); // one of the two is for ships that torpedoes have hit
    EXPECT_EQ(island.getDamageNewShipLish().size(), 1u);
    ASSERT_EQ(island.getActionFleet().size(), 2u);
    // 90 of 300 seconds are left, so 210 have passed: 210 * 100 / 300 is 70.
    EXPECT_EQ(island.getActionFleet()[0]->schedule(now), 70);
    EXPECT_EQ(as<StayEvent>(island.getActionFleet()[1])->getAutoReturnPercent(), 80);

    EXPECT_EQ(player.getEnergyTime(), now + 60);
    EXPECT_EQ(player.getHonourCoinNum(), 9);
    EXPECT_THAT(player.getTaskBySid(40601)->getSchedule(), testing::EndsWith("4/10"));
    EXPECT_EQ(player.getCombTaskMark(2000), 3);
    EXPECT_EQ(player.getActivationTask()[1].at(0)->getSid(), 902);
    EXPECT_EQ(player.activationAward(), 0); // the player has reached one box, and has opened it
    EXPECT_EQ(player.getPropNum(8001), 2);
    EXPECT_EQ(player.getService(1)->getEndTime(), now + 500);
    EXPECT_EQ(player.getReputation(), 45);
    EXPECT_EQ(player.getCheckPointInfo()->getCheckPointStar(1, 2), 3);
    EXPECT_EQ(player.getCheckPointInfo()->getChestMark(1, 1), 1);
    EXPECT_EQ(player.getTearPointInfo()->getPayNum(21), 2);
    EXPECT_EQ(player.getRuinsPointInfo()->getPointProcess(102), 6);
    EXPECT_EQ(player.getRuinsPointInfo()->getChestMark(102), RuinsPointInfo::Opened);
    // The empty fleet gets no entry but still counts: the one after it keeps the key 2.
    EXPECT_EQ(player.getMultFleetIso().size(), 1u);
    EXPECT_EQ(player.getMultFleetIso().at(2).at(5)->num, 8);
    EXPECT_EQ(player.getSkill(1001)->getLevel(), 2);
    EXPECT_EQ(player.getLabSkillLevelBySid(1002), 3);

    EXPECT_THAT(player.getShopList(), ElementsAre(2022));
    EXPECT_EQ(player.getLimitePropList().at(0)->getMaxCount(), 6);
    EXPECT_EQ(player.getDiscountPropList().at(0)->getGemCost(), 7);
    EXPECT_EQ(player.getDailyDiscountPropList().at(0)->getDiscountPrice(), 8);
    EXPECT_EQ(player.getBookMarkArray().at(0)->getName(), "Bay");
    EXPECT_EQ(player.getCoverFleet(), 62);
    EXPECT_EQ(player.getChallengeCount(), 3);
    EXPECT_EQ(player.getChallenge_noname(), "Duel!");
    EXPECT_EQ(player.getChallengeTime(), 64);
    EXPECT_EQ(player.getChallengeFleetArray().at(0)->getIndex(), 4);
    EXPECT_EQ(player.getLuckyLottoCount(), 66);
    EXPECT_TRUE(player.getIsInvitedByAlliance());
    EXPECT_EQ(player.getLimitAward().at(0)->getTime(), now + 70);
    EXPECT_EQ(player.getChapterBuff(401)->getValue(), 4);
    EXPECT_EQ(player.getAchievementBySid(1)->getAchievementValue(), 6000000000);
    EXPECT_EQ(AchievementScore::instance().myAchievementRank, 73);
    EXPECT_EQ(TaskSceneRules::instance().m_iNextFlushTime, now + 74);
    EXPECT_EQ(player.getTime(), now + 75);

    EXPECT_EQ(player.getEquipmentMaterialNumBySid(41201), 8);
    EXPECT_THAT(player.getNumArray(), ElementsAre(50, 60));
    EXPECT_TRUE(player.getEquipMentByUid(5)->getIsEquiped());
    EXPECT_EQ(player.getExpPropCountBySid(41102), 1);
    EXPECT_EQ(player.getPlayerGetRewardsTime(), now + 77);
    EXPECT_EQ(player.getVipRestrictedToBuy().at(0)->getOldPrice(), 79);
    EXPECT_EQ(player.getAccumulationRechargeArray().at(0)->getTotalNum(), 82);
    EXPECT_EQ(player.getAccumulationRechargeArray().at(0)->getCurrentNum(), 80);
    // 1234 comes back as a tenth, rounded down: 123.
    EXPECT_EQ(player.getAccumulationConsumptionArray().at(0)->getTotalNum(), 123);
    EXPECT_THAT(player.getRechargeRebatePromotion(), ElementsAre(84));
    EXPECT_EQ(player.getEQChapterPoint(8001)->getChallengeCount(), 2);
    EXPECT_EQ(player.getReinforcementsArray().at(0).getNum(), 4);
    EXPECT_EQ(player.getLuckyRate(), 87);
    EXPECT_EQ(player.getCurrFrameSid(), 51002);
    EXPECT_TRUE(player.getHeadSidDic().at(50004));
    EXPECT_THAT(player.getHeadFrameSid(), ElementsAre(51003));

    // Some sections don't end up in the player but in objects reached through instance(), so these
    // have to be asked separately.
    const auto& packages = VIPDailyAndWeeklyPackageDataManager::instance();
    EXPECT_EQ(packages.getVIPDailyShowArray().size(), 2u);
    EXPECT_TRUE(packages.getVIPPackageCanGet());
    EXPECT_EQ(PersonalBossDataManager::instance().getBossTime(), 92);
    EXPECT_EQ(CheapGiftPacks_Manager::instance().getActivityTime(), now + 94);
    EXPECT_EQ(player.getKingOfServerData()->getFleetArray().at(0).fleetInfo, "Vanguard");
    EXPECT_EQ(player.getKingOfServerData()->getAwardProcess(), 3);
    EXPECT_EQ(player.getFlyPlaneCount(), 2);
    EXPECT_EQ(player.getFreeLottoTime(), now + 98);
    EXPECT_THAT(LotteryROA_Manager::instance().getCosts(), ElementsAre(10, 20));
    EXPECT_TRUE(player.getGrowUpPlan()->getLevelAwardFlag(10));
    EXPECT_TRUE(player.getGrowUpPlan()->getNumAwardFlag(50));
    EXPECT_EQ(player.getWeatherType(), 2);
    EXPECT_EQ(QuartermasterSystem::instance().getQuartermaster().goods.at(0)->propPrice, 4);
    EXPECT_EQ(QuartermasterSystem::instance().getHonour().goods.at(0)->propPrice, 6);
}
