/*
 * Puts a building's card and its board of buttons on the first page and keeps both in step with
 * the game's events. open reads the site and runs init, which sets up the pages and calls flush
 * for the first time. Later, change and changeO either call flush again or close the screen when
 * the building on the site has come, gone or been converted. m_wasEmpty remembers whether the site
 * was empty at the last flush, and both methods use it to notice a new building.
 */
#include "scene/building/BuildingScene.h"

#include "game/building/BuildHandler.h"
#include "game/building/BuildingSite.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "sample/building/Building.h"
#include "sample/role/Player.h"
#include "scene/building/BuildInfo.h"
#include "scene/building/BuildingConvertScene.h"
#include "ui/ListPlace.h"

using namespace engine;

void BuildingScene::open(Object* site)
{
    auto* which = as<BuildingSite>(site);
    if (!which || !init(which->index, which->type))
        return;
    // The products page is chosen only if the building stands and the derived screen names further
    // pages; otherwise the first page stays.
    if (which->wantsProducts && getLevel() > 0 && !pageNames().empty())
        choose(ProducePage);
    slideIn();
    if (which->type) // a free site for any type of mine has no sound
        AudioManager::instance()->playBuildingAudio(which->type);
}

bool BuildingScene::init(int site, int type)
{
    if (!init())
        return false;
    // Set before anything else uses them: makeBoard, getLevel and getBuilding depend on both or
    // one of them.
    m_site = site;
    m_type = type;
    m_wasEmpty = !BuildBoard::buildingOn(site);
    GuideTarget::name("page_produce", *getTab(ProducePage));
    std::vector<const char*> captions = pageNames();
    // An offer ends here without a board or card. Its class has to return at least one caption,
    // because the first becomes the title.
    if (isOffer()) {
        setTitle(Global::translate(captions.front()));
        choose(ProducePage);
        return true;
    }
    if (hasTabs())
        captions.insert(captions.begin(), "building");
    setCaptions(captions);
    m_buildingPage = Node::create();
    setPage(BuildingPage, m_buildingPage);
    m_board = makeBoard();
    if (m_board) {
        // Has to come before flush, which places the costs. Without tabs they move up by the same
        // distance as the card.
        m_board->raiseCosts(hasTabs() ? 0 : tabsHeight);
        m_buildingPage->addChild(m_board);
    }
    flush();
    choose(BuildingPage);
    return true;
}

int BuildingScene::getLevel() const
{
    Ref<Building> building = BuildBoard::buildingOn(m_site);
    return building ? building->getLevel() : 0;
}

void BuildingScene::flush()
{
    // Updated on each flush, so that the next event is compared with what the screen shows now.
    m_wasEmpty = !BuildBoard::buildingOn(m_site);
    Ref<Building> building = getBuilding();
    setTitle(BuildInfo::titleOf(*building));
    if (m_info)
        m_info->removeFromParent();
    // The card is replaced as a whole, while the board below stays and only refreshes itself.
    m_info = makeInfo(*building);
    constexpr float infoHeight = 220;
    m_info->setPosition(listLeft, getContentSize().height - headHeight - infoHeight + (hasTabs() ? 0 : tabsHeight));
    m_buildingPage->addChild(m_info);
    if (m_board)
        m_board->flush();
}

Ref<Node> BuildingScene::makeInfo(Building& building)
{
    Ref<Node> card = BuildInfo::create(building);
    // The level check keeps the conversion button away from empty sites and from buildings that
    // are still on level 0.
    if (getLevel() > 0 && BuildingConvertScene::canConvert(building))
        BuildInfo::addConversion(*card, [this](Object*) { BuildingConvertScene::openFor(m_site); });
    return card;
}

void BuildingScene::change(Object*, int code)
{
    if (code != LoginHandle::eventLoaded && code != Player::eventChanged && code != BuildHandler::eventHelpAsked
        && code != BuildHandler::eventReplaced && code != Player::eventServices)
        return;
    // If nobody has answered the order, only the state after a new login shows that the building has begun or gone.
    if (m_wasEmpty != !BuildBoard::buildingOn(m_site))
        return close();
    flush();
}

void BuildingScene::changeO(Object*, int code, Object* object)
{
    auto* building = as<Building>(object);
    if (!building)
        return;
    bool isOurs = building->getIndex() == m_site;
    switch (code) {
    case Building::eventStarted:
        // A building begun on a site that was empty closes the screen; an upgrade of a standing
        // one goes on to the flush below. This must be tested first, because flush resets
        // m_wasEmpty.
        if (isOurs && m_wasEmpty)
            return close();
        [[fallthrough]];
    case Building::eventFinished:
    case Building::eventCancelled:
    case BuildHandler::eventHelped:
        if (isOurs)
            flush();
        return;
    case Building::eventRemoved:
        if (isOurs)
            close();
        return;
    case BuildHandler::eventConverted: // a converted yard stands on another site, so its old screen closes
        close();
    }
}
