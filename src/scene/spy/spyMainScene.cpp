/*
 * Builds a screen with two pages, a scrolling list of spies under a strip of buffs and an energy
 * page, and keeps them up to date while it is open. open() builds the screen and slides it in
 * before it asks for the spy data, so the pages first show what spySystem already holds. Later
 * news comes in through change() and changeO(), which choose by code whether to refill the list,
 * refresh the energy page or close. The list calls back into this class to make, match and refresh
 * its cells.
 */
#include "scene/spy/spyMainScene.h"

#include "classLoad/ClassLoader.h"
#include "game/login/LoginHandle.h"
#include "game/main/MainRequests.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spyGuideManager.h"
#include "game/spy/spySystem.h"
#include "sample/role/Player.h"
#include "scene/spy/SpyBuffs.h"
#include "scene/spy/SpyCard.h"
#include "scene/spy/SpyPanel.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/ListScroll.h"

using namespace engine;

namespace {

Delegating<spyMainScene> spyMainSceneClass("spyMainScene");

const spyInfo& spyOf(Object* item) { return *as<spyInfo>(item); }

} // namespace

void spyMainScene::open(Object*)
{
    if (!init())
        return;
    slideIn();
    make<SpyHandler>()->requestSpyAllData();
    spyGuideManager::guideAction();
}

bool spyMainScene::init()
{
    if (!PagedScreen::init("spy_tittle", { "spy_spy", "spy_information" }))
        return false;
    choose(FirstPage);
    // The marks are worked out inside the callback, so each run of it reads the current state of
    // spySystem.
    keepFresh(Ref<Node>(this), [this](Node&) {
        showMark(FirstPage, spySystem::instance().isSpyWaiting());
        showMark(SecondPage, spySystem::instance().isEnergyFull());
    });
    return true;
}

Ref<Node> spyMainScene::makePage(Page page)
{
    constexpr float bottom = 10, gap = 6;
    auto node = Node::create();
    Size size = pageSize();
    // m_energy stays null until this page is made, which is why change() tests it first. m_list
    // has no such test, so the first page must exist before flushSpyNode() runs.
    if (page == SecondPage) {
        m_energy = SpyEnergyPage::create(size);
        m_energy->setPosition(listLeft, bottom);
        node->addChild(m_energy);
        return node;
    }
    auto strip = SpyBuffStrip::create();
    float stripHeight = strip->getContentSize().height;
    // With a page height of 600 and a strip of 80, the strip sits at 10 + 600 - 80 = 530. The list
    // is 600 - 80 - 6 = 514 high and ends at 524, which leaves the gap of 6.
    strip->setPosition(listLeft, bottom + size.height - stripHeight);
    node->addChild(strip);
    m_list = BuildScrollView::create({ size.width, size.height - stripHeight - gap }, spySystem::instance().getTheSpyArray(), this, 5);
    m_list->setSubSetEnd(false);
    m_list->setPosition(listLeft, bottom);
    scrollToFirst(*m_list, SpyCard::isMarked);
    node->addChild(m_list);
    return node;
}

Ref<Node> spyMainScene::createInfoNode(Object* item) { return SpyCard::create(spyOf(item)); }
Ref<Node> spyMainScene::createContentNode(Object* item, BuildScrollView*) { return SpyPanel::create(spyOf(item)); }

// Compares the spies' sids, since each load makes new objects for the same spies.
int spyMainScene::hasNode(Object* item, const Cells& cells)
{
    // The tag of a match lets the list keep that cell, while newCell means that no shown spy has
    // this sid.
    for (const auto& [tag, shown] : cells)
        if (spyOf(shown.get()).getSid() == spyOf(item).getSid())
            return tag;
    return newCell;
}

void spyMainScene::flashNode(Object* item, Node* cell) { SpyCard::flush(*cell, spyOf(item)); }
void spyMainScene::flashContentNode(Object* item, Node* detail) { SpyPanel::flush(*detail, spyOf(item)); }

void spyMainScene::flushSpyNode() { m_list->reset(spySystem::instance().getTheSpyArray(), this); }

void spyMainScene::change(Object*, int code)
{
    if (code == MainRequests::eventSpyTarget)
        return close();
    // These two codes renew both pages; the others concern just one of them.
    bool isNew = code == spySystem::eventState || code == LoginHandle::eventPlayerReplaced;
    if (isNew || code == Player::eventServices || spySystem::concernsSpies(code))
        flushSpyNode();
    if (m_energy && (isNew || code == spySystem::eventEnergy))
        m_energy->flush();
}

void spyMainScene::changeO(Object*, int code, Object*)
{
    if (code == spySystem::eventTrained)
        flushSpyNode();
}
