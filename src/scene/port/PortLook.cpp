/*
 * Puts together the parts that ports share and keeps track of them for later updates. Buildings
 * are menu items known by their site, with their types in m_types; entrances are found in
 * m_entrances by the address of their table entry. The add methods create the items, and the show
 * methods change their picture, level and glow afterwards, so an item must be added before it is
 * shown. Name plates start hidden, and the scroll and zoom events switch them together. The
 * constructor and destructor load and release the sprite sheets and the champion's animation.
 */
#include "scene/port/PortLook.h"

#include "animatePacker/AnimatePacker.h"
#include "common/OpeningLevels.h"
#include "common/PortSite.h"
#include "decor/BalancedLines.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/guide/GuideManager.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "scene/Picture.h"

using namespace engine;

namespace {

constexpr const char* sheets[] = { "port_scene.plist", "port_building.plist", "port_group.plist", "places.plist", "harbour.plist",
    "common.plist", "Cloud.plist", "portscene_dynamicelement.plist", "sunshine_effect.plist", "hud.plist" };

constexpr const char* championAnimation = "UIResource/public/hq_tip.xml";

constexpr int glowTag = 134;
constexpr int chimneyTag = 120;

// Sites of the port that always have the same type of building.
constexpr struct {
    // Index into the island's table of positions, and the key for m_types.
    int site;
    int type;
} sites[] = { { 0, Building::CommandCentre }, { 1, Building::Money }, { 2, Building::Research }, { 3, Building::Warehouse },
    { 4, Building::Warehouse }, { 5, Building::Workshop }, { 13, Building::AdvancementYard } };
constexpr struct {
    int place; // the yard's site, unless it was converted
    int type;
} yards[] = { { PortSite::firstYard, Building::Shipyard }, { PortSite::secondYard, Building::Shipyard },
    { PortSite::refitYard, Building::RefitYard } };
// Pictures that hide parts of the trucks and ships behind them.
constexpr struct {
    const char* picture;
    Point place;
} covers[] = { { "door_cover_left1.png", { 1017, 794.5f } }, { "basement_cover.png", { 635, 1059 } }, { "ship_crane.png", { 1305, 812 } },
    { "ship_crane.png", { 445, 382 } } };
constexpr AnimatedSpot smoke[] = { { "building_smoke", { 49, 182 } }, { "building_smoke", { 70, 192 } } }; // above the workshop's chimneys

// The addresses of these entries are the keys of m_entrances, so the table must outlive every
// port.
constexpr PortEntrance entrances[] = {
    { "lian_meng.png", { 334, 1080 }, "alliance_list_scene_name", { 95, 60 }, 0, "", "AllianceScene" },
    { "jing_ji_chang.png", { 987, 1034 }, "activity_scene_title", { 90, 50 }, 0, "", "ActivityScene" },
    { "xu_kong_shi_yan_shi.png", { 1120, 978 }, "lab_scene_title", { 90, 45 }, OpeningLevels::laboratory, "lab_scene_level_require",
        "LabSkillScene", nullptr, true, "xu_kong_light_effect.png" },
    { "gong_gao.png", { 650, 720 }, "bulletin_1", { 38, 15 }, 0, "", "BulletinScene", "open_news.mp3" },
    { "officer_school.png", { 402, 698 }, "officer_college_title", { 90, 60 }, OpeningLevels::officers, "officer_school_build_tip",
        "OfficerCollegeScene" },
    { "portal.png", { 1555, 865 }, "newship_produce_scene_tittle", { 85, 60 }, OpeningLevels::stealthYard, "newship_prodcue_build_tip",
        "NewShipProduceScene" },
    { "espionageBuild.png", { 240, 831 }, "spy_tittle", { 85, 55 }, OpeningLevels::spies, "spy_build_tip", "spyMainScene", "open_spy.mp3" },
};

std::string pictureOf(const Building& building) { return pictureOr(building.getStyle(), "port_workshop.png"); }

} // namespace

template <class View> PortLook<View>::PortLook()
{
    // Done in the constructor, since the methods that build the port create their sprites from
    // frame names.
    for (const char* sheet : sheets)
        SpriteFrameCache::instance().addSheet(sheet);
    Singleton<AnimatePacker>::getInstance()->loadAnimations(championAnimation);
}

template <class View> PortLook<View>::~PortLook()
{
    Singleton<AnimatePacker>::getInstance()->freeAnimations(championAnimation);
    for (const char* sheet : sheets)
        SpriteFrameCache::instance().removeSheet(sheet);
}

// A design height of exactly 960 still gets 0.8.
template <class View> float PortLook<View>::minScale() { return Director::instance().getDesignSize().height > 960 ? 0.914f : 0.8f; }

template <class View> Ref<Node> PortLook<View>::createMap()
{
    auto map = Sprite::createWithSpriteFrameName("port_scene.png");
    for (auto [picture, place] : covers) {
        auto cover = Sprite::createWithSpriteFrameName(picture);
        cover->setPosition(place);
        // One above the vehicles, which PortAmbience adds to the map at 2.
        map->addChild(cover, 3);
    }
    return map;
}

template <class View> void PortLook<View>::addLife()
{
    // The map must be in place already, as everything here becomes part of it.
    Node& map = *this->getMap();
    auto harbourMenu = CCScrollMenu::create();
    harbourMenu->setAnchorPoint(0, 0);
    map.addChild(harbourMenu, 6);
    this->getScrollView()->registerMenuDelegate(harbourMenu.get());
    m_ships.init(map, *harbourMenu);
    m_sky.start(map, Sky::FromTheRight);
    map.addChild(PortAmbience::create(map), 1);
    m_champion = ChampionNotice::create();
    m_champion->setPosition(908, 1078);
    m_champion->setRotation(27);
    m_champion->setSkew(-27, 0);
    map.addChild(m_champion, 7);
}

template <class View> void PortLook<View>::addBuildings()
{
    for (auto [site, type] : sites)
        addBuilding(site, type);
    for (const PortEntrance& entrance : entrances)
        addEntrance(entrance);
}

template <class View> void PortLook<View>::addBuilding(int site, int type)
{
    const auto* sample = BuildingFactory::instance()->getSample<Building>(type);
    // Leaves before anything is stored, so an unknown type gives neither an item nor an entry in
    // m_types.
    if (!check(sample, "bad buildType value!"))
        return;
    auto picture = Sprite::createWithSpriteFrameName(pictureOf(*sample));
    auto item = MenuItemSprite::create(picture, picture, nullptr, [this, site, type](Object*) { tapBuilding(site, type); });
    const std::vector<int>& place = Island::getIndexArrayForPosition()[static_cast<std::size_t>(site)];
    this->addSite(site, item, { static_cast<float>(place[0]), static_cast<float>(place[1]) });
    // showBuilding relies on this entry to find the sample and the place of the level.
    m_types[site] = type;
    Point badge = View::levelLoc(type);
    addName(*item, Global::translate(sample->getName()), { badge.x, badge.y - 32 });
    if (type == Building::Workshop) {
        auto chimney = Node::create();
        addAnimatedSpots(*chimney, smoke);
        item->addChild(chimney, 1, chimneyTag);
    }
    this->sortBuildMenu();
}

// Can be called again whenever the yards change: it removes the item of the site that doesn't
// apply and adds the other only if it is missing. On the first call there is nothing to remove
// yet.
template <class View> void PortLook<View>::convertYards(const std::function<bool(int site)>& isBuilt)
{
    for (auto [place, type] : yards) {
        int other = place + PortSite::converted;
        bool isConverted = isBuilt(other);
        this->removeSite(isConverted ? place : other);
        int site = isConverted ? other : place;
        // The sum of both types minus one of them gives the other, so a converted shipyard becomes
        // a refit yard and the reverse.
        if (!this->getBuildItem(site))
            addBuilding(site, isConverted ? Building::Shipyard + Building::RefitYard - type : type);
    }
}

template <class View> void PortLook<View>::showBuilding(int site, const Building* building, bool isGrey, std::uint8_t opacity)
{
    // The site must have been added before: the item is used without a check, and reading m_types
    // for an unknown site would insert type 0.
    MenuItemSprite* item = this->getBuildItem(site);
    int type = m_types[site];
    // Without a building the sample lends its picture, the level is 0 and the chimneys don't
    // smoke.
    const auto* shown = building ? building : BuildingFactory::instance()->getSample<Building>(type);
    this->showPicture(*item, pictureOf(*shown), isGrey, opacity);
    this->showLevel(*item, View::levelLoc(type), building ? building->getLevel() : 0);
    if (Node* chimney = item->getChildByTag(chimneyTag))
        chimney->setVisible(building && building->getLevel() > 0);
}

template <class View> Ref<MenuItemSprite> PortLook<View>::addEntrance(const PortEntrance& entrance)
{
    auto picture = Sprite::createWithSpriteFrameName(entrance.picture);
    auto item = MenuItemSprite::create(picture, picture);
    item->setPosition(entrance.place);
    this->m_buildMenu->addChild(item);
    addName(*item, Global::translate(entrance.name), entrance.namePlace);
    // The key is the address, not the content. Pass an entry that lives on, never a temporary or a
    // copy.
    return m_entrances[&entrance] = item;
}

template <class View> void PortLook<View>::showEntrance(const PortEntrance& entrance, bool isOpen)
{
    // Throws std::out_of_range if the entrance was never added.
    MenuItemSprite& item = *m_entrances.at(&entrance);
    this->showPicture(item, entrance.picture, !isOpen);
    // The tag shows whether the light is there already, so repeated calls don't stack several
    // lights.
    if (!entrance.glow || !isOpen || item.getChildByTag(glowTag))
        return;
    auto glow = Sprite::createWithSpriteFrameName(entrance.glow);
    glow->setPosition(item.getContentSize().width / 2, item.getContentSize().height / 2);
    glow->runAction(repeatForever(sequence(fadeTo(1, 0), fadeTo(1, 255))));
    item.addChild(glow, 1, glowTag);
}

template <class View> void PortLook<View>::showAllianceLevel(int level)
{
    constexpr Point badge { 95, 92 };
    // Compares the text through string_view, since comparing the two pointers would not tell
    // whether the names are equal.
    for (const auto& [entrance, item] : m_entrances)
        if (std::string_view(entrance->screen) == "AllianceScene")
            this->showLevel(*item, badge, level);
}

template <class View> void PortLook<View>::addName(Node& item, const std::string& text, Point place)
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
    // The item owns the plate; this list holds it only weakly, so removing a site also frees its
    // name.
    m_names.push_back(name.get());
}

template <class View> void PortLook<View>::setBUildName(bool isShown)
{
    // A wish to show the names yields to the tutorial and to a zoom just before; hiding always
    // works.
    isShown = isShown && GuideManager::checkGuide() && !m_namesSuppressed;
    // Names of removed sites are null by now and must go before the loop uses the pointers.
    std::erase_if(m_names, [](const Weak<Node>& name) { return !name; });
    for (const Weak<Node>& name : m_names)
        name->setVisible(isShown);
}

template <class View> void PortLook<View>::scrollViewDidScroll(Scroller*)
{
    // The flag is cleared only after the call. After a zoom the first scroll event therefore keeps
    // the names hidden, and the second shows them.
    setBUildName(true);
    m_namesSuppressed = false;
}

template <class View> void PortLook<View>::scrollViewDidZoom(Scroller*)
{
    setBUildName(false);
    m_namesSuppressed = true;
    // The clouds fade by the map's scale, so this has to follow each zoom.
    m_sky.zoom(this->getMap()->getScale());
}

// The methods are defined in this source file, and the header declares both instances extern.
// Another kind of view needs a line here and one there.
template class PortLook<MapView>;
template class PortLook<HomeView>;
