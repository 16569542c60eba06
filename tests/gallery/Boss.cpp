#include "gallery/GamePage.h"

#include "client/IoBuffer.h"
#include "game/boss/GreatChannelManager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/core/Openable.h"
#include "sample/role/Player.h"
#include "scene/boss/FleetPlayerInfoScene.h"
#include "scene/boss/RankAwards.h"

using namespace engine;

namespace {

Page formation("Arena formation", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("ChallengeScene"); }); });

Page leviathan("Leviathan", [](Layer& stage) {
    asAdmiral(stage, [](Node&) { make<PersonalBossHandler>(PersonalBossDataManager::instance().getBossID())->getTheBossInfo(); });
});

Page rankAwards("Arena awards", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        showRankAwards(
            12, { { AwardObj::Money, 80000 }, { AwardObj::Gems, 40 }, { AwardObj::Honour, 160 } }, "Your rank at midnight counts.");
    });
});

Page channelDegrees("Great channel", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("GreatChannelScene"); }); });

// In the middle of a period, with a chest that waits
Page channelForts("Great channel's forts", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        client::IoBuffer record;
        record.writeByte(3);
        int stars = 3;
        for (int point : { 7004, 7005, 7006 }) {
            record.writeShort(point);
            record.writeByte(stars);
            record.writeByte(stars ? GreatPointInfo::ChestReady : GreatPointInfo::Closed);
            record.writeByte(1);
            record.writeShort(850 + point - 7003);
            record.writeByte(stars ? GreatPointInfo::Claimable : GreatPointInfo::NotEarned);
            stars = stars == 3 ? 2 : 0;
        }
        record.writeInt(2400);
        record.writeInt(2580);
        record.writeByte(2);
        record.writeBoolean(false);
        record.writeShort(0);
        record.writeByte(0);
        GreatChannelManager::instance().bytesRead(record);
        openScreen("GreatChannelScene");
    });
});

Page escorts("Escorts", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("EscortMaterialScene"); }); });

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
        target->mostPlunders = 3;
        target->plundered = 1;
        target->awards = { { AwardObj::Money, 8000 }, { AwardObj::Uranium, 3500 } };
        FleetPlayerInfoScene::create(target)->show();
    });
});

Page result("Convoy's result", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto result = make<ChargeDartResult>();
        result->awards = { { AwardObj::Money, 64000 }, { AwardObj::Uranium, 28000 }, { AwardObj::Honour, 64 } };
        for (int report : { 0, 12 }) {
            result->losses.push_back(make<ChargeDartLoss>());
            result->losses.back()->name = report ? "Bosun Ashdown" : "SaltyOtter";
            result->losses.back()->mailId = report;
        }
        openScreen("ShowEscortMaterialAward", result.get());
    });
});

} // namespace
