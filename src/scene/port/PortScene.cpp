/*
 * Draws the player's port and keeps its sites, entrances, ships, tips and weather in step with the
 * player's data. After init has put the parts together, events drive the view: change looks their
 * codes up in a table of reactions, while changeO, changeOO and changeII pick out those that come
 * with more data. The flush and flash methods read the state afresh from Global::player, so they
 * can run again at any time. A tap on a site or an entrance passes a level check, lets the item
 * flash, and then opens a screen. The camera methods at the end zoom and fly over the map.
 */
#include "scene/port/PortScene.h"

#include "engine/action/Actions.h"
#include "engine/text/Label.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/alliance/Alliance.h"
#include "game/building/BuildHandler.h"
#include "game/building/BuildingSite.h"
#include "game/building/ProduceHandler.h"
#include "game/campaign/FightMode.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetHandler.h"
#include "game/guide/AssistantManager.h"
#include "game/guide/GuideDisplay.h"
#include "game/guide/GuideDriver.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "game/mail/NewsHandler.h"
#include "game/main/PlayerPushes.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/technology/Technology.h"
#include "scene/lottery/AirEgg.h"
#include "scene/main/ShortcutNode.h"
#include "scene/port/PortMarks.h"
#include "ui/KeepFresh.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr int bubbleTag = 133; // a sign over a site where the player can build
constexpr int borderTag = 132; // a sign that shows what is being made in a building at the moment

const char* screenOf(int type)
{
    static constexpr struct {
        int type;
        const char* screen;
    } screens[] = { { Building::CommandCentre, "CommandCenterScene" }, { Building::Money, "ResourceScene" },
        { Building::Research, "TechnologyScene" }, { Building::Warehouse, "GodownScene" }, { Building::Workshop, "PropBuildingScene" },
        { Building::Shipyard, "ChuanWuScene" }, { Building::RefitYard, "UpgradeBuildingScene" },
        { Building::AdvancementYard, "AdvancedBuildingScene" } };
    // The projection compares only the type. A type that isn't in the table ends at std::end and
    // gives an empty name.
    const auto* found = std::ranges::find(screens, type, [](const auto& entry) { return entry.type; });
    return found == std::end(screens) ? "" : found->screen;
}

// Gives the icon of the first product in the building's queue. An empty result means that there is
// nothing to show: the building can't produce, its queue is empty, or the factory doesn't know the
// product's number.
std::string iconOfProduct(Building& building)
{
    auto* producer = dynamic_cast<Produce*>(&building);
    if (!producer || producer->getProduceQueue().empty())
        return {};
    int sid = producer->getProduceQueue().front()->sid;
    // The queue holds just a number, and the building's type decides what it refers to: a
    // technology in the research building, a prop elsewhere.
    if (building.getType() == Building::Research) {
        const auto* technology = TechnologyFactory::instance()->getSample<Technology>(sid);
        return technology ? technology->getIcon() : "";
    }
    const auto* prop = PropFactory::instance()->getSample<Prop>(sid);
    return prop ? prop->getIcon() : "";
}

} // namespace

bool PortScene::init()
{
    if (!HomeView::init(createMap(), minScale()))
        return false;
    addLife();
    // The tips have to exist before flushAll runs, because flashBuildMenu ends with a call on
    // m_tips. A tip whose site has no entry in m_types opens nothing here.
    m_tips = PortTips::create([this](int site) {
        if (auto type = m_types.find(site); type != m_types.end())
            openBuilding(screenOf(type->second), site, type->second);
    });
    addChild(m_tips, 1100); // above the layers of the weather
    initBuilding();
    flushAll();
    addWeather();
    m_namesSuppressed = true;
    // A tapped sign takes the same way as a tap on the entrance itself, with its level check,
    // flash and sound. The search stops at the first entrance with that screen, and a screen
    // without an entrance is ignored.
    auto marks = PortMarks::create([this](std::string_view screen) {
        for (auto& [entrance, item] : m_entrances)
            if (entrance->screen == screen)
                return openEntrance(*entrance, *item);
    });
    getMap()->addChild(marks, 100);
    getScrollView()->registerMenuDelegate(marks.get());
    getMap()->addChild(AirEgg::create(getScrollView()), 100);
    return true;
}

void PortScene::initBuilding()
{
    addBuildings();
    for (auto& [entrance, item] : m_entrances) {
        // The handler keeps a plain pointer to its item. A counted reference would let the item
        // own itself through its own handler, and it would never be freed.
        item->setHandler([this, which = entrance, shown = item.get()](Object*) { openEntrance(*which, *shown); });
        GuideTarget::name(entrance->screen, *item);
    }
    // A player without an alliance is shown level 0.
    keepFresh(m_buildMenu, [this](Node&) {
        const Alliance* alliance = Alliance::own();
        showAllianceLevel(alliance ? alliance->getLevel() : 0);
    });
    convertBuildFlush();
}

void PortScene::convertBuildFlush()
{
    // The function passed in answers, for a site, whether a building stands there now.
    convertYards([](int site) { return Global::player->getIsland()->getBuildingByIndex(site) != nullptr; });
}

void PortScene::flushShip() { m_ships.flushShip(Global::player->getIsland()->getAllFleet()); }

void PortScene::scrollViewDidScroll(Scroller* scroller)
{
    PortLook::scrollViewDidScroll(scroller);
    Point offset = getScrollView()->getContentOffset();
    // The clouds move by the step since the last scroll: from x = -100 to x = -130 they get -30.
    // The layer is null in other weather and until addWeather has run. The offset is stored
    // regardless, so the first step after the layer appears isn't measured from an old position.
    if (m_sunshine)
        m_sunshine->moveTheLayerWithDeltaPos(offset - m_lastOffset);
    m_lastOffset = offset;
}

void PortScene::tapBuilding(int site, int type)
{
    setBUildName(false);
    const Island& island = *Global::player->getIsland();
    // An empty site that isn't open yet only gets a tip with the level it requires. An empty site
    // that is open goes on to the same screen as one with a building.
    if (!island.getBuildingByIndex(site) && !island.checkIndex(site, 0))
        return createTip(Global::translate("port_scene_building_tip_" + std::to_string(site), island.levelRequireIndex(site)));
    // Site and type are captured by value, since the function is handed over to run after the
    // flash, when this call's variables may be gone.
    if (Node* item = getBuildItem(site))
        openAfterFlash(*item, [site, type] { openBuilding(screenOf(type), site, type); });
}

// Sorts each site into one of three states and draws it. With a building, showBuilding gets false
// and 255. An empty site that passes both checks gets false, 160 and a pulsing sign. An empty site
// that fails one of them gets true and 255.
void PortScene::flashBuildMenu()
{
    const Island& island = *Global::player->getIsland();
    for (auto& [site, item] : m_sites) {
        int type = m_types[site];
        Building* building = island.getBuildingByIndex(site);
        bool canBuild = !building && island.checkIndex(site, 0) && island.checkIndexByType(site, type);
        showBuilding(site, building, !building && !canBuild, canBuild ? 160 : 255);
        // The old sign goes first, whatever the state. Otherwise signs would pile up with each
        // refresh, and one would stay over a site that has been built on since.
        item->removeChildByTag(bubbleTag);
        if (canBuild) {
            auto bubble = makeBubble("new_build_process.png");
            bubble->setPosition(levelLoc(type).x + 20, levelLoc(type).y + 55);
            ShortcutNode::pulse(*bubble->getChildByTag(signTag));
            item->addChild(bubble, 6, bubbleTag);
        }
    }
    // Jobs, entrances and tips depend on the same buildings and levels, so whoever refreshes the
    // sites gets these refreshed too.
    showJobs();
    flushEntrances();
    m_tips->flushBuildTip();
}

void PortScene::flashBuildProduceBorder()
{
    const Island& island = *Global::player->getIsland();
    for (auto& [site, item] : m_sites) {
        // Removed before the check for an icon, so the sign also disappears when the queue has run
        // empty. A site has this sign only with a building and the other one only without, so
        // after both refreshes it never carries the two together.
        item->removeChildByTag(borderTag);
        Building* building = island.getBuildingByIndex(site);
        std::string icon = building ? iconOfProduct(*building) : "";
        if (icon.empty())
            continue;
        auto border = makeBubble(icon);
        border->setPosition(levelLoc(building->getType()).x, levelLoc(building->getType()).y + 65);
        item->addChild(border, 100, borderTag);
    }
}

// Compares the entrance's level with that of the command centre or of the player, as the entrance
// demands. The limit is inclusive: an entrance with level 20 opens at 20.
bool PortScene::isOpen(const PortEntrance& entrance) const
{
    const Player& player = *Global::player;
    return (entrance.needsCommandLevel ? player.getIsland()->getCommandLevel() : player.getLevel()) >= entrance.level;
}

void PortScene::openEntrance(const PortEntrance& entrance, Node& item)
{
    // The level is checked at the tap itself, so the answer doesn't depend on when flushEntrances
    // last ran.
    if (!isOpen(entrance))
        return createTip(Global::translate(entrance.tooEarly));
    // The entrance is captured by reference and has to outlive the flash. Callers therefore pass
    // one that m_entrances points to, not a temporary.
    openAfterFlash(item, [&entrance] {
        if (entrance.sound)
            AudioManager::instance()->playEffect(entrance.sound);
        openScreen(entrance.screen);
    });
}

void PortScene::flushEntrances()
{
    for (const auto& [entrance, item] : m_entrances)
        showEntrance(*entrance, isOpen(*entrance));
}

void PortScene::flushAll()
{
    convertBuildFlush();
    flashBuildMenu();
    flashBuildProduceBorder();
    flushShip();
    flushChampion();
}

void PortScene::addWeather()
{
    // Weather type 0 means sunshine. Any other type is drawn on the map, and m_sunshine stays
    // null.
    if (Global::player->getWeatherType() != 0)
        return addRainOrSnow(*as<Sprite>(getMap()));
    m_sunshine = SunshineLayer::create();
    addChild(m_sunshine, 1002);
    m_sunshine->resetAndAddInitClouds();
}

// Each row names event codes and the method that answers any of them. The methods take no
// arguments and fetch what they need themselves. An event whose source or object matters is
// handled in the change methods instead.
const std::vector<PortScene::Reaction> PortScene::reactions {
    { { Island::eventTroops, Island::eventDamagedShips, FleetHandler::eventDamagedShips }, &PortScene::flushShip },
    { { Produce::eventRunning, Produce::eventCancelled, ProduceHandler::eventCancelled, BuildHandler::eventReplaced },
        &PortScene::flashBuildProduceBorder },
    { { EmailPort::eventChanged, PlayerPushes::eventBulletins, EfficientPromotionsHandler::eventBulletins }, &PortScene::askForNews },
    { { EmailPort::eventRemoved, EmailHandler::eventCleared, LoginHandle::eventPlayerReplaced }, &PortScene::askWhetherNewsAreLeft },
    { { PlayerPushes::eventArenaNotice, PlayerPushes::eventArenaOpened, PlayerPushes::eventArenaClosed }, &PortScene::flushChampion },
    { { PlayerPushes::eventLevelRisen }, &PortScene::announceMissions },
    { { AssistantManager::eventSwitched }, &PortScene::flushTips },
    { { AssistantManager::eventLeadsOn }, &PortScene::showUsualSize },
    { { AssistantManager::eventHidesTips }, &PortScene::hideTips },
};

void PortScene::change(Object* source, int code)
{
    HomeView::change(source, code);
    // The loop doesn't stop at a match, so a code listed in several rows would run each of their
    // methods.
    for (const auto& [codes, react] : reactions)
        if (std::ranges::count(codes, code))
            (this->*react)();
    // The tip's level travels as the event's source. A source that isn't an Integer gives null
    // here, and no tip is shown.
    if (auto* level = as<Integer>(source); level && code == PlayerPushes::eventTip)
        m_tips->showLevelTip(level->value);
}

void PortScene::changeO(Object* source, int code, Object* object)
{
    HomeView::changeO(source, code, object);
    if (code == EmailPort::eventContent || code == EmailHandler::eventBulletinText) // the player has read a letter or a bulletin
        askWhetherNewsAreLeft();
    auto* building = as<Building>(object);
    // Tells the player that work has begun, unless the guide is leading. A building still at level
    // 0 is a new one and gets the text without a level, while one at level 3 gets the upgrade text
    // with the 3.
    if (code == Building::eventStarted && building && building->isUpgrading() && !GuideDisplay::isLeading()) {
        setBUildName(false); // the building's name would hide its progress bar
        std::string name = Global::translate(building->getName());
        toastText(building->getLevel() > 0 ? Global::translate("building_upgrade_begin_prompt", name, building->getLevel())
                                           : Global::translate("building_begin_prompt", name));
    }
    if (code != BuildHandler::eventConverted)
        return;
    // A conversion changes which building stands on a site, so the whole port is refreshed, not
    // just the signs.
    flushAll();
    toast("buildingConvert_success");
}

void PortScene::changeOO(Object*, int code, Object*, Object*)
{
    // This event comes with two objects and so arrives here, out of reach of the table of
    // reactions.
    if (code == Produce::eventDelivered)
        flashBuildProduceBorder();
}

void PortScene::askForNews() { make<NewsHandler>()->ask(); }

// The player has read something. Only if a mark still tells of unread news, the server has to say whether any are left.
void PortScene::askWhetherNewsAreLeft()
{
    if (Global::player->getHasNewBulletin() || Global::player->getHasNewSystemNews())
        askForNews();
}

// Hides the names of buildings when the tutorial or the little helper moves the map.
void PortScene::changeII(Object* source, int code, int x, int y)
{
    HomeView::changeII(source, code, x, y);
    if (code == GuideDriver::eventScrollView)
        setBUildName(false);
}

void PortScene::showUsualSize()
{
    zoomTo(1);
    setBUildName(false);
}

// Marks the fight modes as unseen when the player has just reached one of these levels. Rising
// from 9 to 10 resets the mark, rising from 10 to 11 leaves it alone.
void PortScene::announceMissions()
{
    for (int level : { 10, 20, 30, 50, 60 })
        if (level == Global::player->getLevel())
            FightMode::areSeen = false;
}

void PortScene::zoomTo(float scale)
{
    // Set before the scale changes, so that code called during the change already finds it.
    m_namesSuppressed = true;
    getScrollView()->setZoomScale(scale);
}

void PortScene::setPortSceneMinScales() { zoomTo(minScale()); }

void PortScene::resetPortSceneScalesAni() { schedule(&PortScene::zoomIn); }

void PortScene::zoomIn(float seconds)
{
    constexpr float duration = 2;
    float scale = getScrollView()->getZoomScale() + seconds * (1 - minScale()) / duration;
    // The scale is capped for the view, but the uncapped value decides about the end, so the tick
    // that reaches or passes 1 is the last.
    zoomTo(std::min(scale, 1.f));
    if (scale >= 1)
        unschedule(&PortScene::zoomIn);
}

void PortScene::createAerialViewAni()
{
    constexpr float duration = 8;
    Size view = getScrollView()->getViewSize();
    Size map = getMap()->getContentSize();
    // The content offset that shows the map's far corner at the smallest scale. A view of 960 x
    // 640 over a map of 2400 x 1600 at scale 0.5 gives (-240, -160). The scale itself isn't set
    // here, so the corners fit only a view that is already zoomed out.
    Point far { view.width - map.width * minScale(), view.height - map.height * minScale() };
    std::vector<Point> corners { { 0, far.y }, far, { far.x / 2, far.y / 2 } };
    float way = 0;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        // The modulo adds the leg from the last corner back to the first, which stands for the way
        // in. The flight thus takes eight seconds when it starts at the last corner, and more or
        // less from elsewhere.
        Point leg = corners[(i + 1) % corners.size()] - corners[i];
        way += std::hypot(leg.x, leg.y);
    }
    fly(corners, way / duration);
}

// Flies to the first corner and, once that move's time is over, calls itself with the rest. An
// empty list ends the flight.
void PortScene::fly(std::vector<Point> corners, float speed)
{
    if (corners.empty())
        return;
    m_namesSuppressed = true;
    float duration = getScrollView()->startMove(corners.front(), speed);
    // Dropped before the lambda copies the list. Otherwise each call would head for the same
    // corner and the flight would never end.
    corners.erase(corners.begin());
    runAction(sequence(delay(duration), call([this, corners, speed](Node*) { fly(corners, speed); })));
}
