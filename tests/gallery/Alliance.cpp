/*
 * Registers gallery pages for alliances: banners, the alliance's own screens, donations, members,
 * challenges and enemies. Page functions do their work inside a callback of asPlayer() or
 * asAdmiral(), which set up the game first. Finding and founding an alliance run under asPlayer(),
 * while pages that work on the player's own alliance, such as the one that picks a member from
 * Alliance::own(), run under asAdmiral(). Screens are opened by name through openScreen(), created
 * directly, or left to the answer to a request.
 */
#include "gallery/GamePage.h"

#include "engine/base/Values.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/core/Openable.h"
#include "sample/role/Player.h"
#include "scene/alliance/AllianceListScene.h"
#include "scene/alliance/AllianceMemberSettingScene.h"
#include "scene/alliance/AllianceSettingScene.h"
#include "scene/alliance/BannerNode.h"
#include "scene/alliance/DismissForm.h"
#include "scene/alliance/DonateBorder.h"
#include "scene/alliancebattle/AllianceChallengeScene.h"
#include "scene/alliancebattle/AllianceEnemyScene.h"
#include "scene/port/PortScene.h"

#include <iterator>

using namespace engine;

namespace {

// The id of the table's entry at a place; after the last entry, the table begins again
template <class Table> int sidOf(const Table& table, int place)
{
    // With five entries, place 7 gives the third one, since 7 % 5 is 2. The table must not be
    // empty, for the remainder would then divide by zero, and place must not be negative.
    return std::next(table.begin(), place % static_cast<int>(table.size()))->first;
}

Page banners("Alliance banners", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        for (int place = 0; place < 12; ++place) {
            // Each part wraps round at the size of its own table, so tables of different sizes
            // yield changing combinations.
            AllianceBanner banner { sidOf(Player::allianceBannerPicture, place), sidOf(Player::allianceBannerColor, place),
                sidOf(Player::allianceBannerModel, place) };
            // Four banners fill a row, and the integer division moves on to the next: place 5 is
            // in column 1 of row 1, at x = 110 + 140 = 250 and y = 700 - 220 = 480.
            Point at(110.f + 140 * static_cast<float>(place % 4), 700.f - 220 * static_cast<float>(place / 4));
            // Each banner is drawn large and, below that, in two small sizes. The first entry
            // spells out std::pair so that the element type can be deduced; the other two are bare
            // braces and take the same type.
            for (auto [node, offset] : { std::pair(createAllianceBanner(banner, { 130, 130 }), Point()),
                     { createAllianceMinBanner(banner, { 50, 50 }), Point { -30, -110 } },
                     { createAllianceMinBanner(banner, { 25, 25 }), Point { 30, -100 } } }) {
                node->setPosition(at + offset);
                page.addChild(node);
            }
        }
    });
});

Page house("Alliance in the port", [](Layer& stage) {
    asAdmiral(stage, [](Node& page) {
        auto port = PortScene::create();
        page.addChild(port);
        port->setPortSceneMinScales();
        // The offset is set after the scale, so that a change of scale cannot move it again.
        port->getScrollView()->setContentOffset({ 0, -600 });
    });
});

Page alliance("Alliance", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceScene"); }); });
Page texts("Alliance's texts", [](Layer& stage) { asAdmiral(stage, [](Node&) { AllianceSettingScene::create()->show(); }); });
Page end("Alliance to dissolve",
    [](Layer& stage) { asAdmiral(stage, [](Node&) { DismissForm::create()->show(100, DismissForm::Motion::Zoom); }); });
Page boxes("Alliance's boxes", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceBoxScene"); }); });
Page growth("Alliance's growth", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("GroupGrowScene"); }); });
Page donations("Alliance's donations", [](Layer& stage) { asAdmiral(stage, [](Node&) { DonateBorder::create(0)->show(); }); });
// The same form as for the alliance's donations, with the skill's id in place of 0.
Page skillDonations("Donations to a skill", [](Layer& stage) { asAdmiral(stage, [](Node&) { DonateBorder::create(3001)->show(); }); });
Page member("Alliance's member", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        // Index 1 is the second member in the order by power, so the practice alliance needs at
        // least two members.
        int member = Alliance::own()->getSortedMembers(Alliance::ByPower)[1]->getMemberId();
        AllianceMemberSettingScene::create(member)->show();
    });
});

Page joining("Finding an alliance", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("AllianceListScene"); }); });
Page founding("Founding an alliance", [](Layer& stage) {
    // The number selects the page on which the list scene opens. It belongs to a temporary Ref, so
    // the scene must read or keep it during the call.
    asPlayer(stage, [](Node&) { openScreen("AllianceListScene", make<Integer>(AllianceListScene::foundingPage).get()); });
});
Page newBanner("Choosing a banner", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceBannerScene"); }); });
Page envelopes("Red envelopes", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceRedEnvelopesScene"); }); });
// Nothing is opened here: the page only sends a request, and what appears comes from the handling
// of its answer.
Page info("Another alliance", [](Layer& stage) { asPlayer(stage, [](Node&) { make<AllianceHandler>()->getAllianceInfo("Home Fleet"); }); });
Page rival("Another alliance to its rival",
    [](Layer& stage) { asAdmiral(stage, [](Node&) { make<AllianceHandler>()->getAllianceInfo("Night Watch"); }); });

Page challenge("Alliance's challenge", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceChallenge"); }); });
Page challengeStage(
    "Alliance's stage", [](Layer& stage) { asAdmiral(stage, [](Node&) { AllianceChallengeScene::create(12001)->slideIn(); }); });

Page enemies("Alliance's enemies", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceEnemyInfoScene"); }); });
Page marking("Alliance to mark as an enemy", [](Layer& stage) { asAdmiral(stage, [](Node&) { AllianceEnemyScene::create()->show(); }); });

} // namespace
