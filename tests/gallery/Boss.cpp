/*
 * Registers pages for bosses, the arena, the great channel and convoys. The simplest open a screen
 * by its name. Others write a buffer in the order in which a scene or manager reads it, and a few
 * fill the target or result object directly. Where a screen is opened without an argument, its
 * data must be in the manager beforehand.
 */
#include "gallery/GamePage.h"

#include "client/IoBuffer.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/channel/GreatChannelManager.h"
#include "game/core/Openable.h"
#include "game/escort/ChargeDartDataManager.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "scene/arena/RankAwards.h"
#include "scene/boss/WorldBossScene.h"
#include "scene/campaign/EliteMonsterScene.h"
#include "scene/escort/FleetPlayerInfoScene.h"

using namespace engine;

namespace {

Page formation("Arena formation", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("ChallengeScene"); }); });

Page leviathan("Leviathan", [](Layer& stage) {
    // Opens no screen itself; the page depends on what getTheBossInfo does with the answer.
    asAdmiral(stage, [](Node&) { make<PersonalBossHandler>(PersonalBossDataManager::instance().getBossID())->getTheBossInfo(); });
});

// Copies the name, level and type of the island, so the target does not depend on it afterwards.
// The position is the same for each island.
Ref<TargetInfo> targetOf(const PreviewIsland& island)
{
    auto target = make<TargetInfo>();
    target->setName(island.getName());
    target->setLevel(island.getLevel());
    target->setType(island.getType());
    target->setX(338);
    target->setY(215);
    return target;
}

// Writes the data of a boss at sea and opens its scene. The layout depends on sid: for 1001 the
// first number is 0, a second score follows the first, and a second ranking replaces the award.
// Writer and scene must agree on these branches. sid must belong to a BossIsland, since the sample
// is used without a test.
void showSeaBoss(int sid, int life)
{
    constexpr int nian = 1001;
    auto* island = IslandFactory::instance()->getSample<BossIsland>(sid);
    client::IoBuffer data;
    // A score is a pair: the number of ships and a thirtieth of it as a fraction, so 42 is
    // followed by 1.4.
    auto writeScore = [&data](int ships) {
        data.writeInt(ships);
        data.writeFloat(static_cast<float>(ships) / 30);
    };
    // Writes the count, then rank, name and score of each entry. The whole-number division gives
    // 700, 350, 233 and 175 for the first four ranks.
    auto writeRanking = [&](std::initializer_list<const char*> names) {
        data.writeByte(static_cast<int>(names.size()));
        int rank = 0;
        for (const char* name : names) {
            data.writeByte(++rank);
            data.writeUtf(name);
            writeScore(700 / rank);
        }
    };
    data.writeInt(sid == nian ? 0 : 431);
    data.writeByte(life);
    writeScore(350);
    if (sid == nian)
        writeScore(42);
    writeRanking({ "Open Harbour", "Night Watch", "The Grey Gulls", "Salt and Iron" });
    if (sid == nian) {
        writeRanking({ "Commodore Reed", "SaltyOtter", "Ada Abbott" });
    } else {
        data.writeByte(AwardObj::Money);
        data.writeInt(412);
    }
    // One number for each troop of the sample, so the length of the data follows the island and
    // not a constant here.
    for (std::size_t i = 0; i < island->getTroopArray().size(); ++i)
        data.writeShort(180);
    WorldBossScene::open(targetOf(*island), Ref<BossIsland>(island), data);
}

Page worldBoss("Boss at sea", [](Layer& stage) { asPlayer(stage, [](Node&) { showSeaBoss(803, 64); }); });
Page nian("Nian at sea", [](Layer& stage) { asPlayer(stage, [](Node&) { showSeaBoss(1001, 81); }); });
Page pirateNest("Pirate nest", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // Held in a Ref because the scene takes the island itself, while targetOf only copies from
        // it.
        Ref<EliteMonsterIsland> island = IslandFactory::instance()->create<EliteMonsterIsland>(1511);
        client::IoBuffer data;
        data.writeByte(0); // no ships that the game could list
        data.writeByte(5);
        EliteMonsterScene::open(targetOf(*island), island, data);
    });
});
Page bossTip("Where bosses are", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("WorldBossTip"); }); });

Page rankAwards("Arena awards", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        showRankAwards(
            12, { { AwardObj::Money, 80000 }, { AwardObj::Gems, 40 }, { AwardObj::Honour, 160 } }, "Your rank at midnight counts.");
    });
});

Page channelDegrees("Great channel", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("GreatChannelScene"); }); });

// The great channel in the middle of a period, with a chest to open
Page channelForts("Great channel's forts", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        client::IoBuffer record;
        // The number of points, which must match the loop below.
        record.writeByte(3);
        // Goes 3, 2, 0 over the three points: 7004 and 7005 have stars, a ready chest and
        // something to claim, while 7006 is closed.
        int stars = 3;
        for (int point : { 7004, 7005, 7006 }) {
            record.writeShort(point);
            record.writeByte(stars);
            record.writeByte(stars ? GreatPointInfo::ChestReady : GreatPointInfo::Closed);
            record.writeByte(1);
            // Runs along with the point: 7004 gives 851, 7005 gives 852 and 7006 gives 853.
            record.writeShort(850 + point - 7003);
            record.writeByte(stars ? GreatPointInfo::Claimable : GreatPointInfo::NotClaimable);
            stars = stars == 3 ? 2 : 0;
        }
        record.writeInt(2400);
        record.writeInt(2580);
        record.writeByte(2);
        record.writeBoolean(false);
        record.writeShort(0);
        record.writeByte(0);
        // Must come before the screen is opened, as openScreen gets no data here.
        GreatChannelManager::instance().bytesRead(record);
        openScreen("GreatChannelScene");
    });
});

Page escorts("Escorts", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("EscortMaterialScene"); }); });

// Fills the manager's list with 17 convoys before the screen opens.
Page manyEscorts("Many escorts", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        client::IoBuffer convoys;
        constexpr int most = 17;
        convoys.writeByte(most);
        for (int i = 1; i <= most; ++i) {
            // Each third convoy gets the long name, without a number; the others are told apart by
            // theirs, such as SaltyOtter1.
            convoys.writeUtf(i % 3 ? "SaltyOtter" + std::to_string(i) : "Quartermaster Ashdown");
            convoys.writeInt(i);
            // Stays within 1 to 5: convoy 1 gets 2, convoy 5 gets 1.
            convoys.writeByte(i % 5 + 1);
            // True for convoys 4, 8, 12 and 16.
            convoys.writeBoolean(i % 4 == 0);
        }
        ChargeDartDataManager::instance().bytesReadChargeDartManList(convoys);
        openScreen("EscortMaterialScene");
    });
});

// Sets the card's fields directly, with no buffer between. The convoy has been plundered once out
// of three times.
Page owner("Convoy's owner", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto target = make<ChargeDartTargetInfo>();
        target->card.name = "Commodore Reed";
        target->card.level = 34;
        target->card.power = 48200;
        target->card.rank = 5;
        target->card.prosperity = 700;
        target->card.mostProsperity = 900;
        target->card.headSid = 50002;
        target->card.frameSid = 51002;
        target->card.titleSid = 15;
        target->mostPlunders = 3;
        target->plundered = 1;
        target->awards = { { AwardObj::Money, 8000 }, { AwardObj::Uranium, 3500 } };
        FleetPlayerInfoScene::create(target)->show();
    });
});

Page ownConvoy("Convoy of his own", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto target = make<ChargeDartTargetInfo>();
        // Only the name is set, and it equals the player's own; the other fields keep their
        // defaults.
        target->card.name = Global::player->getName();
        FleetPlayerInfoScene::create(target)->show();
    });
});

Page result("Convoy's result", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto result = make<ChargeDartResult>();
        result->awards = { { AwardObj::Money, 64000 }, { AwardObj::Uranium, 28000 }, { AwardObj::Honour, 64 } };
        // Covers a loss without a report (mail id 0, SaltyOtter) and one with a report (mail id
        // 12, Bosun Ashdown).
        for (int report : { 0, 12 }) {
            result->losses.push_back(make<ChargeDartLoss>());
            result->losses.back()->name = report ? "Bosun Ashdown" : "SaltyOtter";
            result->losses.back()->mailId = report;
        }
        openScreen("ShowEscortMaterialAward", result.get());
    });
});

} // namespace
