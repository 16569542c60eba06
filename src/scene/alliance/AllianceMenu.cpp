/*
 * Runs a menu of buttons from one table, `doors`. A door's place in the table gives the tags of
 * its picture, lock and mark, and its name links it to the selector in the layout document. fill
 * colours the pictures and shows locks and marks by the alliance's level and the news, while a tap
 * checks the level again before it opens a screen. The door without a screen has data loaded
 * first, and change opens the war screen once they are there.
 */
#include "scene/alliance/AllianceMenu.h"

#include "common/OpeningLevels.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceBoxes.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"
#include "ui/BobbingMark.h"
#include "ui/KeepFresh.h"

#include <algorithm>

using namespace engine;

namespace {

// Tags of the first button's picture, lock and mark in alliance_menu_node.ccbi. Each next button's are higher by one.
constexpr int firstPicture = 11;
// Eight doors use the tags 11 to 18, 31 to 38 and 51 to 58. The bases are 20 apart, so the picture
// of a 21st door would share its tag with the first lock.
constexpr int firstLock = 31;
constexpr int firstMark = 51;

constexpr int warDonations = 1;

// Without an alliance the level counts as 0, which is still enough for doors whose level is 0.
int levelOfAlliance() { return Alliance::own() ? Alliance::own()->getLevel() : 0; }

// The kind of news is a template parameter, so that each instance is a plain function without
// arguments and fits Door::isMarked.
template <int news> bool hasNews() { return Global::player->isShowBubble(Bubble::alliance, news); }
bool hasNewWar() { return Global::useNewAllianceWar && hasNews<NewAllianceWarManager::eventBubble>(); }
bool isAtWar() { return Alliance::own() && Alliance::own()->isAtWar(); }

} // namespace

// A button of the menu. `doors` has the buttons in the order of the layout document.
struct AllianceMenu::Door {
    const char* name;
    // Null if the door has to load data before its screen can open.
    const char* screen;
    int level = 0;
    bool (*isMarked)() = nullptr;
};

const AllianceMenu::Door AllianceMenu::doors[] = {
    { "openDonate", "AllianceBoxScene", 0, [] { return Alliance::own() && AllianceBoxes::instance().isWaiting(); } },
    { "openRedEnvelopes", "AllianceRedEnvelopesScene", 0, hasNews<Alliance::eventPaychecks> },
    { "openBoss", "AllianceChallenge", 0, hasNews<Alliance::eventChallenges> },
    { "openSuperShip", "AllianceFightScene" },
    { "openMaterialCollection", "AllianceMaterialCollectionScene", OpeningLevels::allianceForWars, hasNews<warDonations> },
    { "openLegionStrive", nullptr, OpeningLevels::allianceForWars, hasNewWar },
    { "openTopTech", "AllianceWarTechnologyScene", OpeningLevels::allianceForWars },
    { "allianceEnemy", "AllianceEnemyInfoScene", 0, isAtWar },
};

bool AllianceMenu::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("alliance_menu_node.ccbi", this).root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    for (int i = 0; i < static_cast<int>(std::size(doors)); ++i)
        bobMark(m_root->getChildByTag(firstMark + i));
    keepFresh(m_root, [this](Node&) { fill(); });
    return true;
}

// The level is tested before the door's own check, so a locked door shows no mark even if it has
// news.
bool AllianceMenu::isMarked(const Door& door) { return door.isMarked && levelOfAlliance() >= door.level && door.isMarked(); }

bool AllianceMenu::isAnythingWaiting() { return std::ranges::any_of(doors, isMarked); }

void AllianceMenu::fill()
{
    constexpr Color3 dark { 90, 110, 125 }, lit { 255, 255, 255 };
    static constexpr const char* donations[] = { "alliance_donate.png", "alliance_donate_2.png", "alliance_donate_3.png" };
    int tag = 0;
    for (const Door& door : doors) {
        bool isOpen = levelOfAlliance() >= door.level;
        m_root->getChildByTag(firstPicture + tag)->setColor(isOpen ? lit : dark);
        // Locks and marks may be absent from the layout for some buttons, but each door needs a
        // picture.
        if (Node* lock = m_root->getChildByTag(firstLock + tag))
            lock->setVisible(!isOpen);
        if (Node* mark = m_root->getChildByTag(firstMark + tag))
            mark->setVisible(isMarked(door));
        ++tag;
    }
    int factor = Alliance::own() ? Alliance::own()->getDoubleDonation().getFactor() : 1;
    // The factor is limited to 1 to 3 before it becomes an index: 2 picks alliance_donate_2.png, 5
    // picks the third picture, and 0 picks the first.
    m_root->getChildByTag<Sprite>(firstPicture)->setSpriteFrame(donations[std::clamp(factor, 1, 3) - 1]);
}

MenuItem::Handler AllianceMenu::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    auto found = std::ranges::find(doors, name, &Door::name);
    if (found == std::end(doors))
        return {};
    // The handler can keep `found` because it points into the static table. It reads the level at
    // the tap, so a door that has opened meanwhile works at once.
    return [found](Object*) {
        if (levelOfAlliance() < found->level)
            queueToast("allianceWar_Technology_Limit_Level", found->level);
        else if (found->screen)
            openScreen(found->screen);
        else
            make<NewAllianceWarHandle>()->initAllianceData();
    };
}

void AllianceMenu::change(Object*, int code)
{
    if (code == NewAllianceWarManager::eventLoaded)
        openScreen("NewAllianceWarScene");
}
