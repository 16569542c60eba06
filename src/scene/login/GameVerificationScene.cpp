/*
 * Asks the player to pick the option that matches a drawn code, until the number of right answers
 * that the manager requires is reached. flushVerificationCode puts up each question and sets its
 * deadline, which countDown compares with the clock every second. A wrong choice or a missed
 * deadline goes through fail, which drops the count to zero and reports to the server; the next
 * question then comes through change. m_open marks the screen as open from create until leave.
 */
#include "scene/login/GameVerificationScene.h"

#include "client/ClientHelpers.h"
#include "decor/MultipTextbox.h"
#include "dialogs/NodeTranslator.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"

using namespace engine;

namespace {

// Nodes of verification_scene.ccbi
constexpr int timeLabel = 4;
constexpr int codePlace = 6;
// The options have consecutive tags from here, so four of them take 8 to 11, just below
// countLabel.
constexpr int firstOption = 8;
constexpr int countLabel = 12;

constexpr Color3 orange { 255, 127, 0 };

} // namespace

Ref<Node> GameVerificationScene::create(Object* manager)
{
    // An object of another type gives null here and opens no screen.
    auto* demanding = as<GameVerificationManager>(manager);
    if (m_open || !demanding)
        return nullptr;
    auto screen = make<GameVerificationScene>();
    if (!screen->init(demanding))
        return nullptr;
    // Set after init has succeeded, so a screen that couldn't be built doesn't keep later ones
    // from opening.
    m_open = screen.get();
    return screen;
}

bool GameVerificationScene::init(GameVerificationManager* manager)
{
    if (!FormScreen::init("verification_scene.ccbi"))
        return false;
    // Has to be set before the two flushes, which ask the manager for the time and the required
    // count.
    m_manager = manager;
    for (int label : { timeLabel, countLabel })
        root().getChildByTag(label)->setColor(orange);
    flushVerificationCode();
    flushLocalVerificationCount();
    // create hands this screen to its caller without going through show, so the zoom is started
    // here, and leave plays the way out.
    NodeTranslator::transZoomIn(&root());
    return true;
}

MenuItem::Handler GameVerificationScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // "close" leads to leave and not to FormScreen::close, because the countdown has to stop and
    // m_open has to be cleared as well.
    return handlerNamed(name,
        { { "close", { this, &GameVerificationScene::leave } },
            { "changeVerificationCode", { this, &GameVerificationScene::flushVerificationCode } },
            { "sendVerificationCode", { this, &GameVerificationScene::sendVerificationCode } } });
}

void GameVerificationScene::flushVerificationCode()
{
    m_question = GameVerificationManager::myGenerateOneNewQuestion();
    Node* place = root().getChildByTag(codePlace);
    // Without this the new code would be drawn over the previous one.
    place->removeAllChildren();
    auto code = MultipTextbox::create();
    code->addText(m_question.code, {}, true, {}, true);
    code->setAnchorPoint(0.5f, 0.5f);
    code->setScale(2.8f);
    place->addChild(code);
    for (std::size_t i = 0; i < m_question.options.size(); ++i)
        setText({ firstOption + static_cast<int>(i) }, m_question.options[i]);
    // The deadline is a point in time and not a counter, so a late tick of countDown doesn't give
    // the player extra seconds.
    m_deadline = client::timeIn(m_manager->getTimeForAnswer());
    schedule(&GameVerificationScene::countDown, 1);
    // Shows the full time at once, since countDown first runs a second later.
    setText({ timeLabel }, Global::translate("costTime1", str_kit::getTimeStringBySecond(m_manager->getTimeForAnswer())));
}

void GameVerificationScene::flushLocalVerificationCount()
{
    setText({ countLabel }, Global::translate("verification_count_reqiured", m_rightAnswers, m_manager->getCountReqiuredForPass()));
}

// A double tap answers only one question, since the player can't have read the next one.
void GameVerificationScene::sendVerificationCode(Object* option)
{
    if (MenuItem::isSecondTap)
        return;
    // The tag tells which option was tapped: tag 10 is 10 - 8 = 2, the third one, and is compared
    // with the index of the right one.
    if (as<Node>(option)->getTag() - firstOption != m_question.right)
        return fail("verification_fail");
    ++m_rightAnswers;
    flushLocalVerificationCount();
    // If 3 right answers are required, the first two bring another question and the third goes on
    // to the report below.
    if (m_rightAnswers < m_manager->getCountReqiuredForPass()) {
        toast("verification_right");
        return flushVerificationCode();
    }
    // Cleared before the result is sent, so that the server's report on it can't bring up another
    // question while the screen closes.
    m_isAwaiting = false;
    m_manager->sendGameVerificationResultToServer(true);
    toast("verification_pass");
    leave();
}

void GameVerificationScene::countDown()
{
    int left = m_deadline - client::currentTimeSeconds();
    if (left > 0)
        return setText({ timeLabel }, Global::translate("costTime1", str_kit::getTimeStringBySecond(left)));
    // Stopped so that one missed deadline is reported once. flushVerificationCode schedules the
    // countdown again with the next question.
    unschedule(&GameVerificationScene::countDown);
    fail("verification_time_out");
}

// Reports that the player has failed. The server's answer brings the next question.
void GameVerificationScene::fail(const char* reason)
{
    m_rightAnswers = 0;
    m_isAwaiting = true;
    m_manager->sendGameVerificationResultToServer(false);
    toast(reason);
}

void GameVerificationScene::change(Object*, int code)
{
    // A new demand starts the count over, whether or not an answer is awaited. A report brings a
    // question just while one is awaited, and other events change nothing.
    if (code == GameVerificationManager::eventDemanded)
        m_rightAnswers = 0;
    else if (code != GameVerificationManager::eventReported || !m_isAwaiting)
        return;
    flushVerificationCode();
    flushLocalVerificationCount();
}

void GameVerificationScene::leave()
{
    unschedule(&GameVerificationScene::countDown);
    // Cleared before the zoom begins, so create can already open a new screen while this one is
    // still moving out.
    m_open = nullptr;
    if (beginClosing())
        NodeTranslator::transZoomOut(&root(), [this](Node*) { removeFromParent(); });
}
