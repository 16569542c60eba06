#include "gallery/GamePage.h"

#include "game/core/Openable.h"
#include "sample/role/Player.h"
#include "scene/boss/FleetPlayerInfoScene.h"
#include "scene/boss/RankAwards.h"

using namespace engine;

namespace {

Page formation("Arena formation", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("ChallengeScene"); }); });

Page rankAwards("Arena awards", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        showRankAwards(
            12, { { AwardObj::Money, 80000 }, { AwardObj::Gems, 40 }, { AwardObj::Honour, 160 } }, "Your rank at midnight counts.");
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
