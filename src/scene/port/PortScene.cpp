#include "scene/port/PortScene.h"

#include "animatePacker/AnimatePacker.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/task/GuideManager.h"
#include "parser/Factories.h"
#include "sample/building/PropBuilding.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/role/Player.h"
#include "sample/technology/Technology.h"
#include "scene/main/ShortcutNode.h"
#include "support/MyAnimManager.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* sheets[] = { "port_scene.plist", "port_building.plist", "port_group.plist", "places.plist", "harbour.plist",
    "common.plist", "Cloud.plist", "portscene_dynamicelement.plist", "sunshine_effect.plist", "hud.plist" };

constexpr int bubbleTag = 133; // a site where something can be built
constexpr int borderTag = 132; // what a building makes
constexpr int markTag = 134; // something waits there
constexpr int commandCentre = 7;
constexpr int researchType = 8;

// What stands on a site, and the screen that shows it
constexpr struct {
    int site;
    int type;
} sites[] = { { 0, 7 }, { 1, 5 }, { 2, 8 }, { 3, 10 }, { 4, 10 }, { 5, 9 }, { 13, 15 } };
constexpr struct {
    int place; // of a yard; as a converted one it counts as site place + 40
    int type;
} yards[] = { { 10, 6 }, { 11, 6 }, { 12, 14 } };
constexpr int shipyard = 6;
constexpr int refitYard = 14;

const char* screenOf(int type)
{
    static constexpr struct {
        int type;
        const char* screen;
    } screens[] = { { 7, "CommandCenterScene" }, { 5, "ResourceScene" }, { 8, "TechnologyScene" }, { 10, "GodownScene" }, { 9, "PropBuildingScene" },
        { shipyard, "ChuanWuScene" }, { refitYard, "UpgradeBuildingScene" }, { 15, "AdvancedBuildingScene" } };
    const auto* found = std::ranges::find(screens, type, [](const auto& entry) { return entry.type; });
    return found == std::end(screens) ? "" : found->screen;
}

Ref<Sprite> makeBubble(const std::string& icon)
{
    auto bubble = Sprite::createWithSpriteFrameName("build_produce_border.png");
    auto sign = Sprite::createWithSpriteFrameName(icon);
    sign->setScale(46 / std::max(sign->getContentSize().width, 1.f));
    sign->setPosition(bubble->getContentSize().width / 2, bubble->getContentSize().height / 2 + 3);
    bubble->addChild(sign, 0, 1);
    return bubble;
}

std::string iconOfProduct(Building& building)
{
    auto* producer = dynamic_cast<Produce*>(&building);
    if (!producer || producer->getProduceQueue().empty())
        return {};
    int sid = producer->getProduceQueue().front()->sid;
    if (building.getType() == researchType) {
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
    const char* sound;
    int area; // of Player::isShowBubble; 0 for none
    bool needsCommandLevel = false; // instead of the player's
};

const PortScene::Entrance PortScene::entrances[] = {
    { "lian_meng.png", { 334, 1080 }, "alliance_list_scene_name", { 95, 60 }, 0, "", "AllianceScene", nullptr, 6 },
    { "jing_ji_chang.png", { 987, 1034 }, "activity_scene_title", { 90, 50 }, 0, "", "ActivityScene", nullptr, 101 },
    { "xu_kong_shi_yan_shi.png", { 1120, 978 }, "lab_scene_title", { 90, 45 }, 30, "lab_scene_level_require", "LabSkillScene", nullptr, 0, true },
    { "gong_gao.png", { 650, 720 }, "bulletin_1", { 38, 15 }, 0, "", "BulletinScene", "open_news.mp3", 0 },
    { "officer_school.png", { 402, 698 }, "officer_college_title", { 90, 60 }, 10, "officer_school_build_tip", "OfficerCollegeScene", nullptr, 100 },
    { "portal.png", { 1555, 865 }, "newship_produce_scene_tittle", { 85, 60 }, 25, "newship_prodcue_build_tip", "NewShipProduceScene", nullptr, 0 },
    { "espionageBuild.png", { 240, 831 }, "spy_tittle", { 85, 55 }, 25, "spy_build_tip", "spyMainScene", "open_spy.mp3", 104 },
};

bool PortScene::init()
{
    for (const char* sheet : sheets)
        SpriteFrameCache::instance().addSheet(sheet);
    constexpr float tallMinScale = 0.914f;
    bool isTall = Director::instance().getDesignSize().height > 960;
    if (!HomeView::init(Sprite::createWithSpriteFrameName("port_scene.png"), isTall ? tallMinScale : 0.8f))
        return false;
    for (auto [picture, place] : { std::pair("door_cover_left1.png", Point { 1017, 794.5f }), { "basement_cover.png", Point { 635, 1059 } } }) {
        auto cover = Sprite::createWithSpriteFrameName(picture);
        cover->setPosition(place);
        getMap()->addChild(cover, 1);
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
    addChild(m_tips, 999);
    initBuilding();
    flushAll();
    m_sky.start(*getMap(), Sky::FromTheRight);
    getMap()->addChild(PortAmbience::create(*getMap()), 1);
    addWeather();
    m_namesSuppressed = true;
    pending("AirEgg::create");
    pending("PortScene::createChallengeInfoNotice");
    return true;
}

PortScene::~PortScene()
{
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
    constexpr int workshop = 9;
    if (type == workshop) {
        auto smoke = Sprite::create();
        smoke->setPosition(51, 103);
        if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate("building_smoke"))
            smoke->runAction(repeatForever(frames));
        item->addChild(smoke, 1);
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
            createBuildMenu(site, isConverted ? shipyard + refitYard - type : type);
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
    label->setScale(std::min(1.f, 116 / std::max(label->getContentSize().width, 1.f)));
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
        return createTip(Global::translate("port_scene_building_tip_" + std::to_string(site)));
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
        showLevel(*item, type, building ? building->getLevel() : 0);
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
        item->removeChildByTag(markTag);
        bool isBulletin = std::string_view(entrance->screen) == "BulletinScene";
        const Player& player = *Global::player;
        bool waits = isBulletin ? player.getHasNewBulletin() || player.getHasNewSystemNews() || player.getShowBulletinBubble()
                                : entrance->area && isOpen(*entrance) && player.isShowBubble(entrance->area, 0);
        if (!waits)
            continue;
        auto mark = Sprite::createWithSpriteFrameName("hud_mark.png");
        mark->setPosition(item->getContentSize().width / 2 + 30, item->getContentSize().height - 10);
        ShortcutNode::pulse(*mark);
        item->addChild(mark, 100, markTag);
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
    WeatherOptions options;
    options.rainDrops = weather == 1 ? this : nullptr;
    MyAnimManager::sharedAnimManager()->addWeatherEffect(weather, weather == 1 ? getMap() : this, 1002, options);
}

void PortScene::change(Object* source, int code)
{
    HomeView::change(source, code);
    switch (code) {
    case Island::eventTroops:
    case Island::eventDamagedShips:
    case 1098:
        return m_ships.flushShip();
    case 1010: // orders began, ended or were cancelled
    case Produce::eventRunning:
    case Produce::eventCancelled:
    case 2065:
        return flashBuildProduceBorder();
    case Player::eventLevelUp:
    case Player::eventChanged:
    case 2066: // the little helper was switched
        return flashBuildMenu();
    case 1141: // what waits behind the entrances
    case 1144:
    case 1145:
    case 1156:
    case 1157:
    case 1228:
    case 1229:
    case 1196:
    case 2617:
    case 2837:
        return flushEntrances();
    case 1242:
        if (auto* level = as<Integer>(source))
            m_tips->showLevelTip(level->value);
        return;
    case 2070:
        return m_tips->hide();
    }
}

void PortScene::changeO(Object* source, int code, Object* object)
{
    HomeView::changeO(source, code, object);
    auto* building = as<Building>(object);
    if (code == Building::eventStarted && building && building->isUpgrading())
        PromptManager::instance()->addMsgInstance(
            Global::translate("building_upgrade_begin_prompt", Global::translate(building->getName()), building->getLevel()));
    if (code != 2954) // a yard was converted
        return;
    flushAll();
    PromptManager::instance()->addMsgInstance(Global::translate("buildingConvert_success"));
}

void PortScene::changeOO(Object*, int code, Object*, Object*)
{
    if (code == Produce::eventDelivered)
        flashBuildProduceBorder();
}

void PortScene::setPortSceneMinScales()
{
    m_namesSuppressed = true;
    getScrollView()->setZoomScale(Director::instance().getDesignSize().height > 960 ? 0.914f : 0.8f);
}

void PortScene::resetPortSceneScalesAni()
{
    m_namesSuppressed = true;
    getMap()->runAction(scaleTo(2, 1));
}
