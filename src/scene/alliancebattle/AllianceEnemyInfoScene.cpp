/*
 * Shows hostile alliances, wars and war reports on three pages, which makePage creates by number.
 * The mark on the second page follows isAtWar, both at the start and after each event that may
 * change it. While the screen is entered, it also holds a static flag of AllianceInfoScene.
 */
#include "scene/alliancebattle/AllianceEnemyInfoScene.h"

#include "classLoad/ClassLoader.h"
#include "common/Requests.h"
#include "dialogs/OnTop.h"
#include "game/alliance/AllianceMembership.h"
#include "game/login/LoginHandle.h"
#include "scene/EndScreen.h"
#include "scene/SubPages.h"
#include "scene/alliance/AllianceInfoScene.h"
#include "scene/alliancebattle/EnemyRanking.h"
#include "scene/alliancebattle/WarList.h"
#include "scene/alliancebattle/WarReports.h"

using namespace engine;

namespace {
Delegating<AllianceEnemyInfoScene> allianceEnemyInfoScene("AllianceEnemyInfoScene");
} // namespace

bool AllianceEnemyInfoScene::init()
{
    // The alliance is tested first because the mark below is read from it.
    if (!Alliance::own()
        || !PagedScreen::init("alliance_enemy_title",
            { "alliance_enemy_declarewar_page", "alliance_enemy_declarewarinfo", "alliance_declarewar_fightReport" }))
        return false;
    choose(FirstPage);
    showMark(SecondPage, Alliance::own()->isAtWar());
    return true;
}

void AllianceEnemyInfoScene::open(Object*) { initAndSlideIn(zOnTop()); }

void AllianceEnemyInfoScene::onEnter()
{
    PagedScreen::onEnter();
    // The flag is static and so shared by all code that reads it; onExit must clear it, or it
    // would stay set after this screen has gone.
    AllianceInfoScene::DeclareWar = true;
}

void AllianceEnemyInfoScene::onExit()
{
    AllianceInfoScene::DeclareWar = false;
    PagedScreen::onExit();
}

Ref<Node> AllianceEnemyInfoScene::makePage(Page page)
{
    switch (page) {
    case FirstPage:
        return EnemyRanking::create(pageSizeWithMargins());
    case SecondPage:
        return WarList::create(pageSizeWithMargins());
    case ThirdPage:
        break;
    }
    // The third page leaves the switch and ends here. Its two lists differ only in the request
    // they are created with.
    return SubPages::create(pageSizeWithMargins(),
        { { "detail_report", [](Size size) { return WarReports::create(size, AllianceRequest::GetBattles); } },
            { "result_report", [](Size size) { return WarReports::create(size, AllianceRequest::GetWarResults); } } });
}

void AllianceEnemyInfoScene::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    if (Alliance::own() && (code == Alliance::eventWars || code == LoginHandle::eventPlayerReplaced))
        showMark(SecondPage, Alliance::own()->isAtWar());
}
