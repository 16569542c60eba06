#include "scene/port/PortScene.h"

#include "animatePacker/AnimatePacker.h"
#include "decor/BalancedLines.h"
#include "decor/SnowCover.h"
#include "engine/action/Actions.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/alliance/Alliance.h"
#include "game/building/BuildHandler.h"
#include "game/building/ProduceHandler.h"
#include "game/campaign/FightMode.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/fleet/FleetHandler.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "game/mail/NewsHandler.h"
#include "game/main/PlayerPushes.h"
#include "game/task/AssistantManager.h"
#include "game/task/GuideDisplay.h"
#include "game/task/GuideManager.h"
#include "parser/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/PropBuilding.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/technology/Technology.h"
#include "scene/lottery/AirEgg.h"
#include "scene/main/ShortcutNode.h"
#include "scene/port/PortMarks.h"
#include "support/MyAnimManager.h"
#include "ui/KeepFresh.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr const char* sheets[] = { "port_scene.plist", "port_building.plist", "port_group.plist", "places.plist", "harbour.plist",
    "common.plist", "Cloud.plist", "portscene_dynamicelement.plist", "sunshine_effect.plist", "hud.plist" };

constexpr const char* championAnimation = "UIResource/public/hq_tip.xml";

constexpr int bubbleTag = 133; // a site where something can be built
constexpr int borderTag = 132; // what a building makes
constexpr int glowTag = 134;
constexpr int chimneyTag = 120;

// What stands on a site, and the screen that shows it
constexpr struct {
    int site;
    int type;
} sites[] = { { 0, Building::CommandCentre }, { 1, Building::Money }, { 2, Building::Research }, { 3, Building::Warehouse },
    { 4, Building::Warehouse }, { 5, Building::Workshop }, { 13, Building::AdvancementYard } };
constexpr struct {
    int place; // of a yard; as a converted one it counts as site place + 40
    int type;
} yards[] = { { 10, Building::Shipyard }, { 11, Building::Shipyard }, { 12, Building::RefitYard } };
// What trucks drive behind or into
constexpr struct {
    const char* picture;
    Point place;
} covers[] = { { "door_cover_left1.png", { 1017, 794.5f } }, { "basement_cover.png", { 635, 1059 } }, { "ship_crane.png", { 1305, 812 } },
    { "ship_crane.png", { 445, 382 } } };
constexpr AnimatedSpot smoke[] = { { "building_smoke", { 49, 182 } }, { "building_smoke", { 70, 192 } } }; // over the workshop's chimneys

float minScale() { return Director::instance().getDesignSize().height > 960 ? 0.914f : 0.8f; }

const char* screenOf(int type)
{
    static constexpr struct {
        int type;
        const char* screen;
    } screens[] = { { Building::CommandCentre, "CommandCenterScene" }, { Building::Money, "ResourceScene" },
        { Building::Research, "TechnologyScene" }, { Building::Warehouse, "GodownScene" }, { Building::Workshop, "PropBuildingScene" },
        { Building::Shipyard, "ChuanWuScene" }, { Building::RefitYard, "UpgradeBuildingScene" },
        { Building::AdvancementYard, "AdvancedBuildingScene" } };
    const auto* found = std::ranges::find(screens, type, [](const auto& entry) { return entry.type; });
    return found == std::end(screens) ? "" : found->screen;
}

std::string iconOfProduct(Building& building)
{
    auto* producer = dynamic_cast<Produce*>(&building);
    if (!producer || producer->getProduceQueue().empty())
        return {};
    int sid = producer->getProduceQueue().front()->sid;
    if (building.getType() == Building::Research) {
        const auto* technology = TechnologyFactory::instance()->getSample<Technology>(sid);
        return technology ? technology->getIcon() : "";
    }
    const auto* prop = PropFactory::instance()->getSample<Prop>(sid);
    return prop ? prop->getIcon() : "";
}

} // namespace

// What isn't a building of the player's own. Below its level it is grey and says from when on it opens.
struct PortScene::Entrance {
    const char* picture;
    Point place;
    const char* name;
    Point namePlace;
    int level; // of the player
    const char* tooEarly;
    const char* screen;
    const char* sound = nullptr;
    bool needsCommandLevel = false; // instead of the player's
    const char* glow = nullptr; // that comes and goes once it is open
};

const PortScene::Entrance PortScene::entrances[] = {
    { "lian_meng.png", { 334, 1080 }, "alliance_list_scene_name", { 95, 60 }, 0, "", "AllianceScene" },
    { "jing_ji_chang.png", { 987, 1034 }, "activity_scene_title", { 90, 50 }, 0, "", "ActivityScene" },
    { "xu_kong_shi_yan_shi.png", { 1120, 978 }, "lab_scene_title", { 90, 45 }, 30, "lab_scene_level_require", "LabSkillScene", nullptr,
        true, "xu_kong_light_effect.png" },
    { "gong_gao.png", { 650, 720 }, "bulletin_1", { 38, 15 }, 0, "", "BulletinScene", "open_news.mp3" },
    { "officer_school.png", { 402, 698 }, "officer_college_title", { 90, 60 }, 10, "officer_school_build_tip", "OfficerCollegeScene" },
    { "portal.png", { 1555, 865 }, "newship_produce_scene_tittle", { 85, 60 }, 25, "newship_prodcue_build_tip", "NewShipProduceScene" },
    { "espionageBuild.png", { 240, 831 }, "spy_tittle", { 85, 55 }, 25, "spy_build_tip", "spyMainScene", "open_spy.mp3" },
};

bool PortScene::init()
{
    for (const char* sheet : sheets)
        SpriteFrameCache::instance().addSheet(sheet);
    Singleton<AnimatePacker>::getInstance()->loadAnimations(championAnimation);
    if (!HomeView::init(Sprite::createWithSpriteFrameName("port_scene.png"), minScale()))
        return false;
    for (auto [picture, place] : covers) {
        auto cover = Sprite::createWithSpriteFrameName(picture);
        cover->setPosition(place);
        getMap()->addChild(cover, 3);
    }
    auto harbourMenu = CCScrollMenu::create();
    harbourMenu->setAnchorPoint(0, 0);
    harbourMenu->setPosition(0, 0);
    getMap()->addChild(harbourMenu, 6);
    getScrollView()->registerMenuDelegate(harbourMenu.get());
    m_ships.init(*getMap(), *harbourMenu);
    m_tips = PortTips::create([this](int site) {
        if (auto type = m_types.find(site); type != m_types.end())
            openBuilding(screenOf(type->second), site, type->second);
    });
    addChild(m_tips, 1100); // over the weather
    initBuilding();
    flushAll();
    m_sky.start(*getMap(), Sky::FromTheRight);
    getMap()->addChild(PortAmbience::create(*getMap()), 1);
    addWeather();
    m_namesSuppressed = true;
    auto marks = PortMarks::create([this](std::string_view screen) {
        for (auto& [entrance, item] : m_entrances)
            if (entrance->screen == screen)
                return openEntrance(*entrance, *item);
    });
    getMap()->addChild(marks, 100);
    getScrollView()->registerMenuDelegate(marks.get());
    m_champion = ChampionNotice::create();
    m_champion->setPosition(908, 1078);
    getMap()->addChild(m_champion, 7);
    getMap()->addChild(AirEgg::create(getScrollView()), 100);
    return true;
}

PortScene::~PortScene()
{
    Singleton<AnimatePacker>::getInstance()->freeAnimations(championAnimation);
    for (const char* sheet : sheets)
        SpriteFrameCache::instance().removeSheet(sheet);
}

void PortScene::initBuilding()
{
    for (auto [site, type] : sites)
        createBuildMenu(site, type);
    for (const Entrance& entrance : entrances)
        createEntrance(entrance);
    convertBuildFlush();
}

void PortScene::createBuildMenu(int site, int type)
{
    const auto* sample = BuildingFactory::instance()->getSample<Building>(type);
    if (!check(sample, "bad buildType value!"))
        return;
    auto picture = Sprite::createWithSpriteFrameName(sample->getStyle());
    auto item = MenuItemSprite::create(picture, picture, nullptr, [this, site, type](Object*) { openBuildingUI(site, type); });
    const std::vector<int>& place = Island::getIndexArrayForPosition()[static_cast<std::size_t>(site)];
    addSite(site, item, { static_cast<float>(place[0]), static_cast<float>(place[1]) });
    m_types[site] = type;
    addName(*item, Global::translate(sample->getName()), { levelLoc(type).x, levelLoc(type).y - 32 });
    if (type == Building::Workshop) {
        auto chimney = Node::create();
        addAnimatedSpots(*chimney, smoke);
        item->addChild(chimney, 1, chimneyTag);
    }
    sortBuildMenu();
}

// Each yard's place shows what stands there, a shipyard or a refit yard, else what it is meant for.
void PortScene::convertBuildFlush()
{
    constexpr int converted = 40;
    const Island& island = *Global::player->getIsland();
    for (auto [place, type] : yards) {
        int other = place + converted;
        bool isConverted = island.getBuildingByIndex(other) != nullptr;
        removeSite(isConverted ? place : other);
        int site = isConverted ? other : place;
        if (!getBuildItem(site))
            createBuildMenu(site, isConverted ? Building::Shipyard + Building::RefitYard - type : type);
    }
}

void PortScene::addName(Node& item, const std::string& text, Point place)
{
    auto name = Node::create();
    name->setPosition(place);
    auto plate = Sprite::createWithSpriteFrameName("build_name.png");
    name->addChild(plate);
    auto label = Label::create(text, "Helvetica-Bold", 18);
    label->setColor({ 250, 250, 210 });
    fit(*label, 116);
    name->addChild(label);
    name->setVisible(false);
    item.addChild(name, 200);
    m_names.push_back(name.get());
}

void PortScene::setBUildName(bool isShown)
{
    isShown = isShown && GuideManager::checkGuide() && !m_namesSuppressed;
    std::erase_if(m_names, [](const Weak<Node>& name) { return !name; });
    for (const Weak<Node>& name : m_names)
        name->setVisible(isShown);
}

void PortScene::scrollViewDidScroll(Scroller*)
{
    setBUildName(true);
    m_namesSuppressed = false;
    Point offset = getScrollView()->getContentOffset();
    if (m_sunshine)
        m_sunshine->moveTheLayerWithDeltaPos(offset - m_lastOffset);
    m_lastOffset = offset;
}

void PortScene::scrollViewDidZoom(Scroller*)
{
    setBUildName(false);
    m_namesSuppressed = true;
    m_sky.zoom(getMap()->getScale());
}

void PortScene::openBuildingUI(int site, int type)
{
    setBUildName(false);
    const Island& island = *Global::player->getIsland();
    if (!island.getBuildingByIndex(site) && !island.checkIndex(site, 0))
        return createTip(Global::translate("port_scene_building_tip_" + std::to_string(site), island.levelRequireIndex(site)));
    if (Node* item = getBuildItem(site))
        openAfterFlash(*item, [this, site, type] { openBuilding(screenOf(type), site, type); });
}

void PortScene::flashBuildMenu()
{
    const Island& island = *Global::player->getIsland();
    for (auto& [site, item] : m_sites) {
        int type = m_types[site];
        const auto* sample = BuildingFactory::instance()->getSample<Building>(type);
        Building* building = island.getBuildingByIndex(site);
        bool canBuild = !building && island.checkIndex(site, 0) && island.checkIndexByType(site, type);
        showPicture(*item, building ? building->getStyle() : sample->getStyle(), !building && !canBuild, canBuild ? 160 : 255);
        showLevel(*item, levelLoc(type), building ? building->getLevel() : 0);
        if (Node* chimney = item->getChildByTag(chimneyTag))
            chimney->setVisible(building && building->getLevel() > 0);
        item->removeChildByTag(bubbleTag);
        if (canBuild) {
            auto bubble = makeBubble("new_build_process.png");
            bubble->setPosition(levelLoc(type).x + 20, levelLoc(type).y + 55);
            ShortcutNode::pulse(*bubble->getChildByTag(1));
            item->addChild(bubble, 6, bubbleTag);
        }
    }
    showJobs();
    flushEntrances();
    m_tips->flushBuildTip();
}

void PortScene::flashBuildProduceBorder()
{
    const Island& island = *Global::player->getIsland();
    for (auto& [site, item] : m_sites) {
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

void PortScene::createEntrance(const Entrance& entrance)
{
    auto picture = Sprite::createWithSpriteFrameName(entrance.picture);
    auto item = MenuItemSprite::create(picture, picture);
    item->setPosition(entrance.place);
    item->setHandler([this, &entrance, shown = item.get()](Object*) { openEntrance(entrance, *shown); });
    m_buildMenu->addChild(item);
    addName(*item, Global::translate(entrance.name), entrance.namePlace);
    m_entrances[&entrance] = item;
    if (std::string_view(entrance.screen) == "AllianceScene")
        keepFresh(item, [](Node& node) {
            const Alliance* alliance = Alliance::own();
            showLevel(*as<MenuItemSprite>(&node), { 95, 92 }, alliance ? alliance->getLevel() : 0);
        });
}

bool PortScene::isOpen(const Entrance& entrance) const
{
    const Player& player = *Global::player;
    return (entrance.needsCommandLevel ? player.getIsland()->getCommandLevel() : player.getLevel()) >= entrance.level;
}

void PortScene::openEntrance(const Entrance& entrance, Node& item)
{
    if (!isOpen(entrance))
        return createTip(Global::translate(entrance.tooEarly));
    if (std::string_view(entrance.screen) == "ActivityScene")
        FightMode::areSeen = true;
    openAfterFlash(item, [&entrance] {
        if (entrance.sound)
            AudioManager::instance()->playEffect(entrance.sound);
        openScreen(entrance.screen);
    });
}

void PortScene::flushEntrances()
{
    for (auto& [entrance, item] : m_entrances) {
        showPicture(*item, entrance->picture, !isOpen(*entrance));
        if (!entrance->glow || !isOpen(*entrance) || item->getChildByTag(glowTag))
            continue;
        auto glow = Sprite::createWithSpriteFrameName(entrance->glow);
        glow->setPosition(item->getContentSize().width / 2, item->getContentSize().height / 2);
        glow->runAction(repeatForever(sequence(fadeTo(1, 0), fadeTo(1, 255))));
        item->addChild(glow, 1, glowTag);
    }
}

void PortScene::flushAll()
{
    convertBuildFlush();
    flashBuildMenu();
    flashBuildProduceBorder();
    m_ships.flushShip();
}

void PortScene::addWeather()
{
    int weather = Global::player->getWeatherType();
    if (weather == 0) {
        m_sunshine = SunshineLayer::create();
        addChild(m_sunshine, 1002);
        m_sunshine->resetAndAddInitClouds();
        return;
    }
    if (weather == HomeView::snow)
        SnowCover::layOn(*as<Sprite>(getMap()));
    WeatherOptions options;
    options.rainDrops = weather == 1 ? this : nullptr;
    MyAnimManager::sharedAnimManager()->addWeatherEffect(weather, weather == 1 ? getMap() : this, 1002, options);
}

const std::vector<PortScene::Reaction> PortScene::reactions {
    { { Island::eventTroops, Island::eventDamagedShips, FleetHandler::eventDamagedShips }, &PortScene::flushShip },
    { { Produce::eventRunning, Produce::eventCancelled, ProduceHandler::eventCancelled, BuildHandler::eventReplaced },
        &PortScene::flashBuildProduceBorder },
    { { EmailPort::eventChanged, PlayerPushes::eventBulletins, EfficientPromotionsHandler::eventBulletins }, &PortScene::askForNews },
    { { EmailPort::eventRemoved, EmailHandler::eventCleared }, &PortScene::askWhetherNewsAreLeft },
    { { PlayerPushes::eventArenaNotice, PlayerPushes::eventArenaOpened, PlayerPushes::eventArenaClosed }, &PortScene::flushChampion },
    { { PlayerPushes::eventLevelRisen }, &PortScene::announceMissions },
    { { AssistantManager::eventSwitched }, &PortScene::flushTips },
    { { AssistantManager::eventLeadsOn }, &PortScene::showUsualSize },
    { { AssistantManager::eventHidesTips }, &PortScene::hideTips },
};

void PortScene::change(Object* source, int code)
{
    HomeView::change(source, code);
    for (const auto& [codes, react] : reactions)
        if (std::ranges::count(codes, code))
            (this->*react)();
    if (auto* level = as<Integer>(source); level && code == PlayerPushes::eventTip)
        m_tips->showLevelTip(level->value);
}

void PortScene::changeO(Object* source, int code, Object* object)
{
    HomeView::changeO(source, code, object);
    if (code == EmailPort::eventContent || code == EmailHandler::eventBulletinText) // something was read
        askWhetherNewsAreLeft();
    auto* building = as<Building>(object);
    if (code == Building::eventStarted && building && building->isUpgrading() && !GuideDisplay::isLeading()) {
        setBUildName(false); // they would lie under the job's bar
        std::string name = Global::translate(building->getName());
        PromptManager::instance()->addMsgInstance(building->getLevel() > 0
                ? Global::translate("building_upgrade_begin_prompt", name, building->getLevel())
                : Global::translate("building_begin_prompt", name));
    }
    if (code != BuildHandler::eventConverted) // a yard was converted
        return;
    flushAll();
    PromptManager::instance()->addMsgInstance(Global::translate("buildingConvert_success"));
}

void PortScene::changeOO(Object*, int code, Object*, Object*)
{
    if (code == Produce::eventDelivered)
        flashBuildProduceBorder();
}

void PortScene::askForNews() { make<NewsHandler>()->ask(); }

// Only what is marked as new can have been read.
void PortScene::askWhetherNewsAreLeft()
{
    if (Global::player->getHasNewBulletin() || Global::player->getHasNewSystemNews())
        askForNews();
}

// The tutorial and the little helper move the map by themselves, over which no names belong.
void PortScene::changeII(Object* source, int code, int x, int y)
{
    HomeView::changeII(source, code, x, y);
    if (code == eventScrollTo)
        setBUildName(false);
}

void PortScene::showUsualSize()
{
    zoomTo(1);
    setBUildName(false);
}

void PortScene::announceMissions()
{
    for (int level : { 10, 20, 30, 50, 60 })
        if (level == Global::player->getLevel())
            FightMode::areSeen = false;
}

void PortScene::zoomTo(float scale)
{
    m_namesSuppressed = true;
    getScrollView()->setZoomScale(scale);
}

void PortScene::setPortSceneMinScales() { zoomTo(minScale()); }

void PortScene::resetPortSceneScalesAni() { schedule(&PortScene::zoomIn); }

void PortScene::zoomIn(float seconds)
{
    constexpr float duration = 2;
    float scale = getScrollView()->getZoomScale() + seconds * (1 - minScale()) / duration;
    zoomTo(std::min(scale, 1.f));
    if (scale >= 1)
        unschedule(&PortScene::zoomIn);
}

void PortScene::createAerialViewAni()
{
    constexpr float duration = 8;
    Size view = getScrollView()->getViewSize();
    Size map = getMap()->getContentSize();
    Point far { view.width - map.width * minScale(), view.height - map.height * minScale() };
    std::vector<Point> corners { { 0, far.y }, far, { far.x / 2, far.y / 2 } };
    float way = 0;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        Point leg = corners[(i + 1) % corners.size()] - corners[i];
        way += std::hypot(leg.x, leg.y);
    }
    fly(corners, way / duration);
}

// From corner to corner
void PortScene::fly(std::vector<Point> corners, float speed)
{
    if (corners.empty())
        return;
    m_namesSuppressed = true;
    float duration = getScrollView()->startMove(corners.front(), speed);
    corners.erase(corners.begin());
    runAction(sequence(delay(duration), call([this, corners, speed](Node*) { fly(corners, speed); })));
}
