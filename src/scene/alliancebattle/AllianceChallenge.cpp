/*
 * Shows a sideways scrolling map of the stages from one of two lists, normal or advanced. choose()
 * sets m_isAdvanced, which challenges() turns into the list, and createStages() builds nodes and
 * routes from it under m_stages. flash() then puts the current state on nodes that already exist,
 * so it is enough when only progress changes. A tap on a stage opens AllianceChallengeScene;
 * answers with killers or fights arrive as events and open their own popups.
 */
#include "scene/alliancebattle/AllianceChallenge.h"

#include "classLoad/ClassLoader.h"
#include "decor/CCBlockMenu.h"
#include "decor/TransMaker.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancebattle/ChallengeAnswers.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"
#include "scene/EndScreen.h"
#include "scene/Tabs.h"
#include "scene/alliancebattle/AllianceChallengeScene.h"
#include "scene/alliancebattle/ChallengeFights.h"
#include "scene/alliancebattle/ChallengeKillers.h"
#include "scene/alliancebattle/ChallengeNode.h"
#include "support/AnimatedBg.h"
#include "ui/BobbingMark.h"

#include <cmath>

using namespace engine;

namespace {

Delegating<AllianceChallenge> allianceChallenge("AllianceChallenge");

constexpr float mapWidth = 1600;
enum Part { Top = 2, AdvancedMark = 4, NormalMark }; // nodes of alliance_challenge.ccbi
enum Tab { TabMenu = 1, NormalTab, AdvancedTab };

bool hasChest(const Alliance::Challenges& challenges)
{
    return Global::player->isShowBubble(Bubble::alliance, Alliance::eventChallenges, &challenges);
}

} // namespace

bool AllianceChallenge::init()
{
    if (!Alliance::own() || !GameScreen::init())
        return false;
    Size size = getContentSize();
    addChild(CCBlockMenu::create(), -100);
    m_mapContainer = Node::create();
    m_mapContainer->setContentSize(mapWidth, size.height);
    auto sea = AnimatedBg::createWithFileName_CoveredSize("animatedSeaBg.plist", m_mapContainer->getContentSize());
    sea->setPosition(mapWidth / 2, size.height / 2);
    m_mapContainer->addChild(sea, -10);
    m_mapScrollView = ScrollView::create(size, m_mapContainer);
    m_mapScrollView->setDirection(ScrollDirection::Horizontal);
    addChild(m_mapScrollView);
    m_root = LayoutReader::read("alliance_challenge.ccbi", this).root;
    addChild(m_root, 1);
    for (int mark : { AdvancedMark, NormalMark })
        bobMark(m_root->getChildByPath({ Top, mark }));
    // Comes last, because it uses the tabs in m_root, the map container and the scroll view.
    choose(false);
    return true;
}

void AllianceChallenge::open(Object*) { initAndSlideIn(zOnTop()); }

MenuItem::Handler AllianceChallenge::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &AllianceChallenge::close } }, { "choiceNormalChallenge", [this](Object*) { choose(false); } },
            { "choiceAdvanceChallenge", [this](Object*) { choose(true); } }, { "getAllAwards", [](Object*) { getAllAwards(); } },
            { "openChallengeDetails", [](Object*) { make<AllianceHandler>()->getChallengeInfo(); } } });
}

const Alliance::Challenges& AllianceChallenge::challenges() const
{
    return m_isAdvanced ? Alliance::own()->getAdvanceChallengeArray() : Alliance::own()->getChallengeArray();
}

void AllianceChallenge::choose(bool isAdvanced)
{
    m_isAdvanced = isAdvanced;
    for (int tag : { NormalTab, AdvancedTab })
        markTab(*m_root->getChildByPath<MenuItem>({ Top, TabMenu, tag }), (tag == AdvancedTab) == isAdvanced);
    createStages();
    m_mapScrollView->setContentOffset(m_mapScrollView->getMaxContainerOffset());
}

void AllianceChallenge::createStages()
{
    if (m_stages) {
        // The scroll view has the menus of the old nodes registered, so they are taken out before
        // the nodes go.
        m_mapScrollView->unregisterMenuRecursively(m_stages.get());
        m_stages->removeFromParent();
    }
    m_stages = Node::create();
    m_mapContainer->addChild(m_stages);
    const Challenge* before = nullptr;
    for (const Ref<Challenge>& challenge : challenges()) {
        if (before)
            addRoute(before->getPosition(), challenge->getPosition());
        // Captures the sid, not the challenge, so a tap looks the stage up in the data of that
        // moment.
        auto node = ChallengeNode::create(*challenge, [sid = challenge->getSid()] { openChallenge(sid); });
        node->setPosition(TransMaker::transPoint(challenge->getPosition(), 2));
        m_stages->addChild(node, 0, challenge->getSid());
        before = challenge.get();
    }
    m_mapScrollView->registerMenuRecursively(m_stages.get());
    flash();
}

// Lays the route picture at the middle between two stages, turned along the way and stretched to
// its length. From (10, 20) to (40, 60) way is (30, 40): the middle is (25, 40), the rotation
// about -53 degrees, and a picture 100 wide is scaled to 0.5. The order of -1 keeps it beneath the
// stages.
void AllianceChallenge::addRoute(Point from, Point to)
{
    constexpr float degrees = 180 / 3.14159265f;
    auto route = Sprite::createWithSpriteFrameName("stage_route.png");
    Point way = to - from;
    route->setPosition(TransMaker::transPoint((from + to) * 0.5f, 2));
    route->setRotation(-std::atan2(way.y, way.x) * degrees);
    route->setScaleX(std::hypot(way.x, way.y) / route->getContentSize().width);
    m_stages->addChild(route, -1);
}

// Expects a node for each stage of the chosen tab, so createStages() has to run first when the set
// of stages changes. The two marks are set for both tabs, whichever is chosen.
void AllianceChallenge::flash()
{
    for (const Ref<Challenge>& challenge : challenges())
        m_stages->getChildByTag<ChallengeNode>(challenge->getSid())->flash(*challenge);
    m_root->getChildByPath({ Top, NormalMark })->setVisible(hasChest(Alliance::own()->getChallengeArray()));
    m_root->getChildByPath({ Top, AdvancedMark })->setVisible(hasChest(Alliance::own()->getAdvanceChallengeArray()));
}

void AllianceChallenge::openChallenge(int stage)
{
    const Alliance* alliance = Alliance::own();
    const Challenge* challenge = alliance ? alliance->getChallenge(stage) : nullptr;
    if (!challenge)
        return;
    // A level equal to the limit is enough: with a limit of 5, level 5 enters and level 4 gets the
    // dialog.
    if (challenge->getLimiteLevel() > alliance->getLevel())
        return showDialog("need_alliance_level", challenge->getLimiteLevel());
    if (auto screen = AllianceChallengeScene::create(stage))
        screen->slideIn(zOnTop());
}

// Asks for the rewards in all chests. If there is no chest, the server refuses.
void AllianceChallenge::getAllAwards()
{
    // Drops the second tap, so that the same chests aren't asked for twice.
    if (MenuItem::isSecondTap)
        return;
    std::vector<int> stages;
    // Takes in both tabs, not only the chosen one. Just the value beaten counts;
    // AllianceChallengeScene also treats lower values as over, but they add no stage here.
    for (const Alliance::Challenges* list : { &Alliance::own()->getChallengeArray(), &Alliance::own()->getAdvanceChallengeArray() })
        for (const Ref<Challenge>& challenge : *list)
            if (challenge->getProgress() == Challenge::beaten)
                stages.push_back(challenge->getSid());
    make<AllianceHandler>()->getAllChallengeAward(stages);
}

void AllianceChallenge::change(Object*, int code)
{
    // Stands before the check for an alliance, because the screen has to close even if own() no
    // longer gives one.
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    if (!Alliance::own())
        return;
    // Replaced data may hold other stages, so the nodes are built anew; m_isAdvanced keeps the
    // chosen tab.
    if (code == LoginHandle::eventPlayerReplaced)
        createStages();
    if (code == Alliance::eventChallenges)
        flash();
}

void AllianceChallenge::changeO(Object*, int code, Object* stages)
{
    if (code == ChallengeAnswers::eventKillers)
        ChallengeKillers::create(as<Array>(stages)->items)->show(zOnTop());
}

void AllianceChallenge::changeOO(Object*, int code, Object* fights, Object* title)
{
    if (code == ChallengeAnswers::eventFights)
        ChallengeFights::create(as<Array>(fights)->items, as<Integer>(title)->value)->show(zOnTop());
}
