#include "scene/building/BuildingScene.h"

#include "decor/CCBlockMenu.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/building/BuildHandler.h"
#include "game/building/BuildingSite.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/task/GuideTarget.h"
#include "sample/role/Player.h"
#include "scene/NodeTranslator.h"
#include "scene/building/BuildInfo.h"

using namespace engine;

namespace {

constexpr int titleTag = 3;
constexpr int tabMenu = 10;
constexpr int firstTab = 11;
constexpr int firstCaption = 6;
constexpr float headHeight = 124; // title and tabs
constexpr float infoHeight = 220;

} // namespace

void BuildingScene::open(Object* site)
{
    auto* which = as<BuildingSite>(site);
    if (!which || !init(which->index, which->type))
        return;
    if (which->wantsProducts && getLevel() > 0 && !pageNames().empty())
        choose(ProducePage);
    Director::instance().getRunningScene()->addChild(Ref<Node>(this), 100);
    NodeTranslator::transUp(this);
    AudioManager::instance()->playBuildingAudio(which->type);
}

bool BuildingScene::init(int site, int type)
{
    if (!GameScreen::init())
        return false;
    m_site = site;
    m_type = type;
    m_wasEmpty = !BuildBoard::buildingOn(site);
    addChild(CCBlockMenu::create(), -100);
    m_root = LayoutReader::read("produceScene.ccbi", this).root;
    addChild(m_root);
    GuideTarget::name("page_produce", *m_root->getChildByPath({ tabMenu, firstTab + 1 }));
    makeTabs();
    if (isOffer()) {
        m_root->getChildByPath<Label>({ 2, titleTag })->setString(Global::translate(pageNames().front()));
        choose(ProducePage);
        return true;
    }
    m_pages[BuildingPage] = Node::create();
    addChild(m_pages[BuildingPage]);
    m_board = BuildBoard::create(site, type);
    m_pages[BuildingPage]->addChild(m_board);
    flush();
    choose(BuildingPage);
    return true;
}

Size BuildingScene::pageSize() const { return { 606, getContentSize().height - headHeight - 12 }; }

int BuildingScene::getLevel() const
{
    Ref<Building> building = BuildBoard::buildingOn(m_site);
    return building ? building->getLevel() : 0;
}

void BuildingScene::makeTabs()
{
    std::vector<const char*> names = pageNames();
    for (int page = 0; page < 3; ++page) {
        bool isUsed = !isOffer() && !names.empty() && page <= static_cast<int>(names.size());
        m_root->getChildByPath({ tabMenu, firstTab + page })->setVisible(isUsed);
        auto* caption = m_root->getChildByTag<Label>(firstCaption + page);
        caption->setVisible(isUsed);
        if (isUsed)
            caption->setString(Global::translate(page ? names[static_cast<std::size_t>(page - 1)] : "building"));
    }
}

MenuItem::Handler BuildingScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &BuildingScene::close } }, { "choiceBuilding", [this](Object*) { choose(BuildingPage); } },
            { "choiceProduce", [this](Object*) { choose(ProducePage); } }, { "choiceProcess", [this](Object*) { choose(ProcessPage); } } });
}

void BuildingScene::choose(Page page)
{
    m_page = page;
    if (!m_pages[page] && (m_pages[page] = makePage(page)))
        addChild(m_pages[page]);
    for (int other = 0; other < 3; ++other) {
        auto* tab = m_root->getChildByPath<MenuItem>({ tabMenu, firstTab + other });
        tab->setEnabled(other != page);
        if (other == page)
            tab->selected();
        else
            tab->unselected();
        if (m_pages[other])
            m_pages[other]->setVisible(other == page);
    }
}

void BuildingScene::flush()
{
    Ref<Building> building = getBuilding();
    m_root->getChildByPath<Label>({ 2, titleTag })->setString(Global::translate("building_title", Global::translate(building->getName()), getLevel()));
    if (m_info)
        m_info->removeFromParent();
    m_info = BuildInfo::create(*building);
    m_info->setPosition(17, getContentSize().height - headHeight - infoHeight);
    m_pages[BuildingPage]->addChild(m_info);
    m_board->flush();
}

void BuildingScene::change(Object*, int code)
{
    if (code == LoginHandle::eventLoaded || code == Player::eventChanged || code == BuildHandler::eventHelpAsked || code == 2065)
        flush();
}

void BuildingScene::changeO(Object*, int code, Object* object)
{
    auto* building = as<Building>(object);
    if (!building)
        return;
    bool isOurs = building->getIndex() == m_site;
    constexpr int eventHelped = 2181;
    switch (code) {
    case Building::eventStarted:
        if (isOurs && m_wasEmpty)
            return close();
        [[fallthrough]];
    case Building::eventFinished:
    case Building::eventCancelled:
    case eventHelped:
        if (isOurs)
            flush();
        return;
    case Building::eventRemoved:
    case BuildHandler::eventConverted:
        if (isOurs)
            close();
    }
}

void BuildingScene::close()
{
    if (!std::exchange(m_isClosing, true))
        NodeTranslator::transDown(this, [this](Node*) { removeFromParent(); });
}
