/*
 * Builds the main screen, puts it on stage and takes it through entering and leaving. `init` makes
 * the port view, loads the layout, adds bars, shortcuts and floating icons, and then has `flush`
 * fill them from `Global::player`, without which it fails. What belongs to a stay on stage, such
 * as effect animations and the alert observer, is taken in `onEnter` and given back in `onExit`.
 * Pieces that hang on the running scene wait for `onEnterTransitionDidFinish`. The remaining
 * methods pick the chat line to show and open other screens, at most one per second through
 * `openOnceASecond`.
 */
#include "scene/main/MainScene.h"

#include "animatePacker/AnimatePacker.h"
#include "classLoad/ClassLoader.h"
#include "decor/TransMaker.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/OnTop.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/base/NotificationCenter.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Settings.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "extHelper/User.h"
#include "extHelper/exthelper.h"
#include "game/chat/MessagePort.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "game/login/GameVerificationManager.h"
#include "kit/random_kit.h"
#include "sample/role/Player.h"
#include "sample/task/Task.h"
#include "scene/chat/HornShowNode.h"
#include "scene/main/Marquee.h"
#include "scene/task/TaskManager.h"

#include <algorithm>

using namespace engine;

namespace {
Delegating<MainScene> mainScene("MainScene");
constexpr const char* effects = "UIResource/public/common_effect.xml";
constexpr const char* attackAlert = "MSG_PLAY_ATTACK_ALERT";
} // namespace

Ref<Scene> MainScene::scene()
{
    auto scene = Scene::createWith(create());
    AnimationLayer::instance()->mySetParent(scene.get());
    return scene;
}

// The object exists already but has no nodes yet, so `init` builds them here. If that fails, the
// running scene stays as it is.
void MainScene::open(Object*)
{
    if (!init())
        return;
    auto scene = Scene::createWith(Ref<MainScene>(this));
    AnimationLayer::instance()->mySetParent(scene.get());
    Director::instance().replaceScene(scene);
}

bool MainScene::init()
{
    if (!GameScreen::init() || !check(Global::player, "the main screen needs a player"))
        return false;
    exthelper::setPlayerID(Global::player->getId());
    User::loginSuccess();
    // Both levels are noted before `flush`, which compares them with the player's present ones.
    // Otherwise it would take the levels he already has for a rise.
    m_seenVipLevel = Global::player->getUser_state();
    m_seenLevel = Global::player->getLevel();

    // The other two entries of `m_views` are still null at this point; `isShown` allows for that.
    m_views[Port] = makeView(Port);
    m_root = LayoutReader::read("mainUI.ccbi", this).root;
    addChild(m_root, 5);
    makeViewTitles();
    // Must come before `flush`, because `flushActive` and `flushExp` look up the bars by the tags
    // given here.
    makeBars();
    initShortcutNode();
    resetNodeList();
    makeFloatingNodes();
    createMainScroll();
    flush();
    showView(Port);
    PromptManager::instance()->clear();
    Global::protectNotice(Global::player.get());
    welcome();
    auto quest = TaskManager::create();
    quest->setPosition(TransMaker::transPoint(92, 752, 1)); // below the head-up display
    m_root->addChild(quest, -1);
    scheduleOnce(&MainScene::playBackMusic, 0.1f);
    return true;
}

void MainScene::onEnter()
{
    GameScreen::onEnter();
    placeNodeList(); // some icons have found nothing to show, and leave no gap
    Singleton<AnimatePacker>::getInstance()->loadAnimations(effects);
    NotificationCenter::instance().observe(attackAlert, { this, &MainScene::playAttackAlert });
}

void MainScene::onEnterTransitionDidFinish()
{
    GameScreen::onEnterTransitionDidFinish();
    Global::hasCreatedMainScene = true;
    showTittleSystemTimeout();
    // Emptying `waiting` makes a demand fire only once. `lock` gives null if the manager has died
    // in the meantime.
    if (Ref<GameVerificationManager> demanding = std::exchange(GameVerificationManager::waiting, nullptr).lock())
        fire(GameVerificationManager::eventDemanded, demanding.get());
    // Created only now because it is a child of the running scene. Until then `m_horns` is null
    // and `showHorns` does nothing.
    m_horns = HornShowNode::create();
    Director::instance().getRunningScene()->addChild(m_horns, ZOrder::news);
    showHorns();
    Director::instance().getRunningScene()->addChild(Marquee::create(), ZOrder::news);
    // True once the tutorial is over, so none of the prompts below can break into it.
    if (!GuideManager::checkGuide())
        return;
    if (!Global::player->getIsRoleCreated())
        ::openScreen("CreateRoleScene", this);
    else if (Global::bindType == 0 && Global::recommendType != 0)
        recommendBinding(Global::recommendText, "jump", false);
    // The flag is cleared even if the player gets no reinforcements. `welcome` reads it too, but
    // earlier, during `init`.
    if (std::exchange(Global::guideFristOpenRef, false) && Global::player->getIsReinforcements())
        createReinforcements(true);
}

void MainScene::onExit()
{
    NotificationCenter::instance().stopObserving(attackAlert, this);
    Singleton<AnimatePacker>::getInstance()->freeAnimations(effects);
    GameScreen::onExit();
}

void MainScene::welcome()
{
    constexpr int greetings = 4;
    bool isOver = GuideManager::checkGuide();
    bool isBack = isOver && !Global::guideFristOpenRef; // neither in the tutorial nor right after it
    // A returning player gets one of four numbered greetings, all others the plain one.
    std::string key = isBack ? "welcome_to_norvanta_" + std::to_string(randomBelow(greetings)) : "welcome_to_norvanta";
    std::string text = Global::translate(key);
    const MessagePort::Messages& lines = MessagePort::getWorldMessageArray();
    // A greeting that already stands in the world chat isn't added a second time.
    if (std::ranges::none_of(lines, [&text](const Ref<Message>& line) { return line->content == text; }))
        MessagePort::addMessage(Message::createSystemLine(text), isOver);
    showChatLine();
}

void MainScene::showChatLine()
{
    const Message* latest = nullptr;
    // Looks only at the last message of each list, so it relies on the lists being in order of
    // time. On equal times the world's line wins, as it is compared second. If both lists are
    // empty, the line shown stays.
    for (const MessagePort::Messages* lines : { &MessagePort::getAllianceMessageArray(), &MessagePort::getWorldMessageArray() })
        if (!lines->empty() && (!latest || lines->back()->time >= latest->time))
            latest = lines->back().get();
    if (latest)
        showChatLine(*latest);
}

void MainScene::showHorns()
{
    if (!m_horns)
        return;
    bool isOn = GuideManager::checkGuide() && Settings::instance().getBool("horn_setting", true);
    m_horns->setVisible(isOn);
    m_horns->setShowAudioEffect(isOn);
}

void MainScene::keyBackDoubleClicked() { User::exit(); }

void MainScene::setShown(std::initializer_list<int> path, bool isShown)
{
    // A path that leads to no node is ignored.
    if (Node* node = part(path))
        node->setVisible(isShown);
}

void MainScene::openScreen(const ScreenOpening& opening, Object* source)
{
    // Without a `make` function, the screen is opened by its name. With one, a null result means
    // that nothing opens.
    if (!opening.make) {
        ::openScreen(opening.name, source);
        return;
    }
    Ref<Node> screen = opening.make(source);
    if (!screen)
        return;
    // A child of the main screen is hidden along with it; a child of the running scene isn't.
    Node* parent = opening.place == ScreenOpening::OnMain ? this : static_cast<Node*>(Director::instance().getRunningScene());
    parent->addChild(screen, opening.zOrder, opening.tag);
    if (opening.way == ScreenOpening::SlideUp)
        NodeTranslator::transUp(screen.get());
    else if (opening.way == ScreenOpening::ZoomIn)
        NodeTranslator::transZoomIn(screen.get());
}

void MainScene::lockClick()
{
    m_isClickLocked = true;
    // Drops the earlier timer so that the second starts afresh: locked at 0.0 s and again at 0.6
    // s, clicks stay locked until 1.6 s.
    unschedule(&MainScene::unlockClick);
    scheduleOnce(&MainScene::unlockClick, 1);
}

void MainScene::openOnceASecond(const ScreenOpening& opening)
{
    // A tap during the lock is dropped, not kept for later.
    if (m_isClickLocked)
        return;
    lockClick();
    openScreen(opening);
}

void MainScene::setDrawn(bool isDrawn)
{
    // Does nothing unless `optimizationDebug` is set and a main screen is on stage.
    if (auto* main = Global::optimizationDebug ? onStage<MainScene>() : nullptr)
        main->setVisible(isDrawn);
}
