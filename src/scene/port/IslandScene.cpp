/*
 * Builds the island map and keeps each site's picture, level badge and position in step with the
 * player's Island. Setup makes one menu item for each site from `firstSite` to `lastSite`, and
 * `flashBuildMenu` then dresses these same items from the island's present state, as often as it
 * is called. A tap reads the state again and opens a building's screen, a screen for building, or
 * a hint about the level needed. The same refresh counts free sites for the tip panel, which leads
 * to the lowest one. The tip panel and the helper icon must exist before the first refresh,
 * because it uses both.
 */
#include "scene/port/IslandScene.h"

#include "animatePacker/AnimatePacker.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "game/building/BuildingSite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/AssistantManager.h"
#include "kit/random_kit.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/Picture.h"
#include "scene/port/PortTips.h"

using namespace engine;

namespace {

constexpr const char* sheets[] = { "island_scene.plist", "island_building.plist", "port_building.plist", "places.plist", "common.plist",
    "Cloud.plist", "airplane.plist" };
constexpr const char* animations[] = { "UIResource/public/lighthouse.xml", "UIResource/public/seawaterA.xml",
    "UIResource/public/seawaterB.xml", "UIResource/public/seawaterC.xml", "UIResource/public/seawaterD.xml", "UIResource/public/disk.xml",
    "UIResource/public/white_bird_before.xml", "UIResource/public/white_bird_after.xml" };

constexpr AnimatedSpot shore[] = { { "lighthouse", { 524, 1122 } }, { "seawaterA", { 70, 890 } }, { "seawaterB", { 330, 1060 } },
    { "seawaterC", { 850, 1120 } }, { "seawaterD", { 1150, 1030 } }, { "seawaterA", { 1310, 760 } }, { "seawaterB", { 1290, 480 } },
    { "seawaterC", { 1000, 110 } }, { "seawaterD", { 690, 40 } }, { "seawaterA", { 370, 130 } }, { "seawaterB", { 60, 480 } } };

constexpr int ground = 1; // node of island_scene.ccbi
constexpr int firstSite = 15;
constexpr int lastSite = 49;
constexpr int firstUranium = 45;
// How far a mine's picture lies from the mine's site, by the mine's type from 1.
constexpr Point positionOffset[] = { { 6, 28 }, { 15, 18 }, { 15, 18 }, { 15, 20 } };

// Fetches the island through the player on each call, so nothing here holds an island of a player
// that a new login has replaced.
Island& island() { return *Global::player->getIsland(); }
Point placeOf(int site)
{
    const std::vector<int>& place = Island::getIndexArrayForPosition()[static_cast<std::size_t>(site)];
    return { static_cast<float>(place[0]), static_cast<float>(place[1]) };
}

} // namespace

// Being in the range from 45 to 49 is not enough: the site must also accept exactly one type of
// building. The range is tested first, so other sites never reach the table.
bool IslandScene::isUranium(int site)
{
    return site >= firstUranium && site <= lastSite && Island::getIndexForBuildType()[static_cast<std::size_t>(site)].size() == 1;
}

bool IslandScene::init()
{
    // Sheets and animations come first, since the layout, the sites and the airplanes take their
    // pictures from them.
    for (const char* sheet : sheets)
        SpriteFrameCache::instance().addSheet(sheet);
    for (const char* file : animations)
        Singleton<AnimatePacker>::getInstance()->loadAnimations(file);
    // Tall screens stop zooming out earlier, at 0.906 instead of 0.8. A height of exactly 960 does
    // not count as tall.
    bool isTall = Director::instance().getDesignSize().height > 960;
    if (!HomeView::init(LayoutReader::read("island_scene.ccbi").root, isTall ? 0.906f : 0.8f))
        return false;
    // The order matters: `flashBuildMenu` goes through the items that `initBuilding` has made and
    // ends in `flushTips`, which uses the panel and icon from `addFreeSiteTip` without a null
    // check.
    initBuilding();
    addFreeSiteTip();
    flashBuildMenu();
    auto sea = Node::create();
    addAnimatedSpots(*sea, shore);
    // Depth 1 keeps the sea below the building menu, which lies at 5 in the same map.
    getMap()->addChild(sea, 1);
    m_sky.start(*getMap(), Sky::FromBothSides);
    addAirplanes();
    addRainOrSnow(*getMap()->getChildByTag<Sprite>(ground));
    return true;
}

// Releases what `init` has loaded. Both lists are loaded in full before `init` can fail, so the
// two sides match even then.
IslandScene::~IslandScene()
{
    for (const char* sheet : sheets)
        SpriteFrameCache::instance().removeSheet(sheet);
    for (const char* file : animations)
        Singleton<AnimatePacker>::getInstance()->freeAnimations(file);
}

void IslandScene::initBuilding()
{
    for (int site = firstSite; site <= lastSite; ++site)
        createBuildMenu(site);
    auto port = Sprite::createWithSpriteFrameName("base.png");
    auto item = MenuItemSprite::create(port, port);
    item->setPosition(762, 445);
    // The handler takes a plain pointer: a Ref to the item, kept inside the item's own handler,
    // would keep the item alive for good.
    item->setHandler([this, shown = item.get()](Object*) { openAfterFlash(*shown, [] { fire(eventToPort); }); });
    // Goes straight into the menu and not through `addSite`, so the port is not in `m_sites` and
    // `flashBuildMenu` leaves it alone. It must be there before the sorting, though, to get its
    // depth among the sites.
    m_buildMenu->addChild(item);
    sortBuildMenu();
}

// The handler knows just the site number. `openSite` looks up what stands there at the time of the
// tap, so the handler stays right when a building comes or goes.
void IslandScene::createBuildMenu(int site)
{
    auto picture = Sprite::createWithSpriteFrameName("empty_land.png");
    addSite(site, MenuItemSprite::create(picture, picture, nullptr, [this, site](Object*) { openSite(site); }), placeOf(site));
}

void IslandScene::flashBuildMenu()
{
    for (auto& [site, item] : m_sites) {
        Building* building = island().getBuildingByIndex(site);
        // An empty site is shown only if the island's present state lets the player build there.
        item->setVisible(building || island().checkIndex(site, 0));
        const char* ground = isUranium(site) ? "uranium_mine.png" : "empty_land.png";
        showPicture(*item, building ? pictureOr(building->getStyle(), ground) : ground, false);
        int type = building ? building->getType() : 0;
        // An empty site counts as type 1 for the badge's place, but its level 0 keeps the badge
        // hidden.
        showLevel(*item, levelLoc(type ? type : 1), building ? building->getLevel() : 0);
        bool isMine = type >= 1 && type <= static_cast<int>(std::size(positionOffset));
        // Starts from the site's own place each time, so repeated refreshes don't add up the
        // offset. A mine of type 2 at a site at (100, 200) goes to (115, 218); types above 4 and
        // empty sites stay at (100, 200).
        item->setPosition(isMine ? placeOf(site) + positionOffset[type - 1] : placeOf(site));
    }
    showJobs();
    flushTips();
}

void IslandScene::openSite(int site)
{
    Node& item = *getBuildItem(site);
    // Copies the type before the flash instead of keeping the Building pointer, which might no
    // longer be valid when the screen opens.
    if (Building* building = island().getBuildingByIndex(site))
        return openAfterFlash(item, [site, type = building->getType()] { openBuilding("ResourceScene", site, type); });
    if (island().checkIndex(site, 0))
        return openAfterFlash(item, [this, site] { openBuildScene(site); });
    const char* text = isUranium(site) ? "commandCenter_level_uranium_resource" : "commandCenter_level_normal_resource";
    toast(text, island().levelRequireIndex(site));
}

// A uranium site leaves no choice of building, so it goes directly to the resource screen with
// that type. Other sites open the screen for a new building, with type 0.
void IslandScene::openBuildScene(int site)
{
    if (isUranium(site))
        openBuilding("ResourceScene", site, Building::Uranium);
    else
        openBuilding("CreateBuildingScene", site, 0);
}

void IslandScene::addFreeSiteTip()
{
    m_tipPanel = LayoutReader::read("build_tips.ccbi").root;
    m_tipPanel->getChildByPath<MenuItem>({ PortTips::Buttons, PortTips::GoButton })->setHandler([this](Object*) {
        // Reads `m_freeSite` at the tap, and does nothing if a building has appeared there since
        // the last refresh.
        if (!island().getBuildingByIndex(m_freeSite))
            openBuildScene(m_freeSite);
    });
    m_tipPanel->getChildByPath<MenuItem>({ PortTips::Buttons, PortTips::CloseButton })->setHandler({ this, &IslandScene::close });
    addChild(m_tipPanel, 1100); // above the layers of the weather
    m_littleHelperIcon = LittleHelperIcon::create();
    addChild(m_littleHelperIcon, 1099);
}

void IslandScene::flushTips()
{
    int free = 0;
    int freeUranium = 0;
    // Counts down so that the lowest free site is the last one stored. With 20, 30 and 46 free, 46
    // being a uranium site, `m_freeSite` ends at 20, `free` at 2 and `freeUranium` at 1. With none
    // free it keeps its old value, but the panel is then hidden.
    for (int site = lastSite; site >= firstSite; --site) {
        if (island().getBuildingByIndex(site) || !island().checkIndex(site, 0))
            continue;
        m_freeSite = site;
        ++(isUranium(site) ? freeUranium : free);
    }
    // Comes before the early return, since the icon can change even while the tip stays hidden.
    m_littleHelperIcon->flush();
    bool isShown = free + freeUranium > 0 && !Global::islandTip && LittleHelperIcon::isWanted();
    m_tipPanel->setVisible(isShown);
    if (!isShown)
        return;
    // The text follows the site that the button leads to and gives the number of free sites of
    // that kind alone: 2 in the example above.
    PortTips::fill(*m_tipPanel,
        isUranium(m_freeSite) ? Global::translate("free_aranium_tips", freeUranium) : Global::translate("free_island_tips", free));
}

void IslandScene::close() { PromptDialogLayer::ask(Global::translate("sure_cancel_tips"), "confirm", { this, &IslandScene::sureclose }); }

void IslandScene::sureclose()
{
    Global::setIslandStata(true);
    // Must be set before `flushTips`, which reads it to hide the panel.
    Global::islandTip = true;
    flushTips();
}

void IslandScene::change(Object* source, int code)
{
    HomeView::change(source, code);
    constexpr int eventTipsSwitched = 1252;
    if (code == eventTipsSwitched || code == AssistantManager::eventSwitched)
        flushTips();
}

// Lets an airplane cross the island from time to time, with its shadow far below.
void IslandScene::addAirplanes()
{
    auto sky = Node::create();
    sky->setScale(0.5f);
    getMap()->addChild(sky, 1002);
    // Each round clears the last airplane and starts a new one. A flight takes 10 seconds and a
    // round 21, so the airplane has ended its flight before it is removed.
    auto fly = [](Node* layer) {
        layer->removeAllChildren();
        bool isRising = randomBelow(2) == 1;
        std::string kind = isRising ? "1.png" : "2.png";
        // Positions count in the layer's half scale: 2900 here is 1450 on the map. A rising
        // airplane starts at the left and flies right, the other starts at the right and sinks to
        // the left.
        Point start { isRising ? -10.f : 2900.f, static_cast<float>(randomBelow(200) + (isRising ? 400 : 1800)) };
        auto group = Node::create();
        auto plane = Sprite::createWithSpriteFrameName("airplane_" + kind);
        plane->setPosition(start);
        auto shadow = Sprite::createWithSpriteFrameName("airplane_shadow_" + kind);
        shadow->setPosition(start.x + 10, start.y - 650);
        auto propeller = Sprite::create();
        propeller->setPosition(start + (isRising ? Point { -20, 10 } : Point { 20, 18 }));
        // Without the animation the propeller stays an empty sprite and the airplane flies on
        // without it.
        if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate("disk"))
            propeller->runAction(repeatForever(frames));
        for (const Ref<Node>& part : { Ref<Node>(plane), Ref<Node>(shadow), Ref<Node>(propeller) })
            group->addChild(part);
        // The group moves as a whole, so plane, shadow and propeller keep their distances.
        group->runAction(moveBy(10, { isRising ? 3000.f : -3000.f, static_cast<float>(randomBelow(200) + (isRising ? 1600 : -1800)) }));
        layer->addChild(group);
    };
    sky->runAction(repeatForever(sequence(call(fly), delay(21))));
}
