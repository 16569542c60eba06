/*
 * Leads the player through a lottery draw and keeps the progress both on the device and on the
 * server. lottoAction() decides whether there is something to teach, creates the one manager and
 * opens the screen. After that, nextGuide() saves the progress of the current step and shows the
 * step that follows, until there is none. Steps that a tap doesn't end go on when a draw is
 * reported. Clearing the static reference ends the tutorial and may destroy the manager in the
 * middle of a call.
 */
#include "game/guide/LottoManager.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/file/Settings.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/OrderSender.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/lottery/LottoHandler.h"
#include "game/reward/DailyRewardHandler.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* chain = "lotto_";
constexpr int drawStep = 2, pickStep = 4;

// Whether the step asks for the draw, or comes right before that step
bool leadsToDraw(const LottoEvent& step)
{
    // The id is "lotto_2", so this holds for that step and for one whose next id is "lotto_2".
    const std::string draw = chain + std::to_string(drawStep);
    return step.getId() == draw || step.getNextId() == draw;
}

// Tells the server how far the player is in the lottery's tutorial.
class ProgressReport : public Object, public OrderSender {
public:
    void send(int index, bool finished)
    {
        m_index = index;
        order(ServerPort::player, command(PlayerRequest::SaveBoxLesson).byte(finished).number16(index));
    }
    void action(client::ActionEvent& event) override
    {
        if (!event.reply())
            return tellFailure(event);
        // Once this mark has reached the last index, lottoAction() stops repeating the final
        // report. After a failure it stays as it was.
        Global::player->setPlayerLottoMark(m_index);
    }

private:
    int m_index = 0;
};

} // namespace

Ref<LottoManager> LottoManager::lottoManager;

LottoManager::LottoManager() { Global::globalListenerList->addListener(this); }
LottoManager::~LottoManager() { Global::globalListenerList->removeListener(this); }

std::string LottoManager::markKey(const std::string& role)
{
    return Settings::instance().getText(LoginHandle::LAST_SERVER_ADDRESS) + "_" + role + "_lottoEvent";
}

int LottoManager::getMark()
{
    // The larger mark wins: with 3 on the device and 1 from the server, after a failed report, the
    // result is 3.
    return std::max(Settings::instance().getInteger(markKey(Global::player->getName())), Global::player->getPlayerLottoMark());
}

int LottoManager::getEventNum() { return numberOf("lottoEventNum"); }

bool LottoManager::isFinish() { return getMark() >= getEventNum(); }

void LottoManager::openLotto()
{
    // When lottoAction() begins the tutorial, it has opened the screen itself.
    if (!lottoAction())
        openScreen("DailyLotto");
}

// Begins with what the player can do now, since a draw may have reached the server without the progress that belongs to it.
int LottoManager::firstStep()
{
    if (LottoHandler::isWaiting(LottoHandler::Low))
        return pickStep;
    // With a free draw, mark 0 gives step 1, and mark 1 or more gives step 2. The result 0 means
    // that there is nothing to begin with.
    return LottoHandler::isFree(LottoHandler::Low) ? std::clamp(getMark() + 1, 1, drawStep) : 0;
}

bool LottoManager::lottoAction()
{
    if (isFinish()) {
        // The device knows of the end but the server doesn't, so the final report is sent again.
        if (Global::player->getPlayerLottoMark() < getEventNum())
            saveLottoIndex(getEventNum(), true);
        return false;
    }
    if (!firstStep())
        return false;
    // Set before the screen opens, so that isLeading() is already true by then.
    lottoManager = make<LottoManager>();
    openScreen("DailyLotto");
    lottoManager->beginSoon();
    return true;
}

void LottoManager::saveLottoIndex(int index, bool finished)
{
    // Written to the device first, so the progress is kept even if the report fails.
    Settings::instance().setInteger(markKey(Global::player->getName()), index);
    Settings::instance().flush();
    make<ProgressReport>()->send(index, finished);
}

void LottoManager::nextGuide()
{
    // finish() and leave() drop the static reference, which may be the last one to this object.
    Ref<LottoManager> held(this);
    Ref<LottoEvent> step(getStep<LottoEvent>());
    if (step && step->getLottoIndex() != 0)
        saveLottoIndex(step->getLottoIndex(), false);
    // Without a current step, this is the start of the tutorial, and firstStep() chooses the id.
    auto* next = stepNamed<LottoEvent>(step ? step->getNextId() : chain + std::to_string(firstStep()));
    if (!next)
        return step ? finish() : leave();
    setStep(next);
    getDisplay().setCornerShown(stepNamed<LottoEvent>(next->getNextId()) != nullptr);
    show();
}

void LottoManager::finish()
{
    saveLottoIndex(getEventNum(), true);
    leave();
}

void LottoManager::skipEvent()
{
    // The tutorial may end while the question is open, so the answer checks the static reference
    // instead of capturing this.
    PromptDialogLayer::ask(Global::translate("lotto_skip_prompt"), "confirm", [](Object*) {
        if (lottoManager)
            finish();
    });
}

void LottoManager::change(Object*, int code)
{
    const auto* step = getStep<LottoEvent>();
    if (code == DailyRewardHandler::eventDrawn && step && !step->getIsClickNext())
        nextGuide();
    else if (code == LoginHandle::eventPlayerReplaced && step && leadsToDraw(*step) && !firstStep())
        leave(); // ends the tutorial, since the player has used his free draw on another device
}
