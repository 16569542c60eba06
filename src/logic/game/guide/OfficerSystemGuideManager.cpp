/*
 * Runs the tutorial of the officers' house on top of GuideChain, which it supplies with the mark,
 * the tests for goals and the ways to save, skip and finish. The mark is taken from the device,
 * the server's data and a lowest value, so a lost report or a change of device doesn't throw the
 * player back. Events about officers arrive in change() and move the tutorial on if the current
 * step waits for them. Skipping is a request to the server, and the last step is shown after its
 * answer.
 */
#include "game/guide/OfficerSystemGuideManager.h"

#include "client/ClientHelpers.h"
#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "game/guide/GuideGoal.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

// Lowest mark that currentMark() returns, so a player without progress starts from 201.
constexpr int firstStep = 201;

OfficerSystem& officers() { return OfficerSystem::instance(); }

bool hasHired(int sid, int)
{
    return std::ranges::any_of(officers().getTheOfficersArray(), [sid](const auto& officer) { return officer->getTheSid() == sid; });
}

bool isReading(int shelfSid, int)
{
    const BookShelfInfo* shelf = officers().getBookShelfInfo(shelfSid);
    // A shelf whose end time is the present second no longer counts as being read.
    return shelf && shelf->getEndTime() > client::currentTimeSeconds();
}

bool hasTrained(int, int)
{
    // Either sign is enough: an officer at level 2 with 0 experience counts, one at level 1 with 0
    // doesn't.
    return std::ranges::any_of(
        officers().getTheOfficersArray(), [](const auto& officer) { return officer->getLevel() > 1 || officer->getCurExp() > 0; });
}

// Maps the number of a goal to its test. Goals 2 and 4 use the first argument as a sid; the others
// ignore both. The tests ask officers() when they are called, not when this table is built.
const GuideGoal::Conditions goals { { 1, [](int, int) { return !officers().getIsFirstGetAdvanceSearch(); } }, { 2, hasHired },
    { 3, [](int, int) { return !officers().getTheOfficersInUseArray().empty(); } }, { 4, isReading }, { 5, hasTrained } };

} // namespace

Ref<OfficerSystemGuideManager> OfficerSystemGuideManager::officerSystemGuideManager;

OfficerSystemGuideManager::OfficerSystemGuideManager() { Global::globalListenerList->addListener(this); }
OfficerSystemGuideManager::~OfficerSystemGuideManager() { Global::globalListenerList->removeListener(this); }

std::string OfficerSystemGuideManager::markKey(const std::string& role)
{
    return Settings::instance().getText(LoginHandle::LAST_SERVER_KEY) + "_" + role + "_officerSystemMark";
}

int OfficerSystemGuideManager::getLastIndex() { return numberOf("officerGuideLastIndex"); }

int OfficerSystemGuideManager::currentMark()
{
    // A skipped tutorial counts as done, whatever marks were saved.
    if (officers().getIsOfficerSystemSkipGuide())
        return getLastIndex();
    return std::max(
        { Settings::instance().getInteger(markKey(Global::player->getName())), officers().getOfficerSystemGuideMark(), firstStep });
}

// The player is tested first, because currentMark() reads the player's name.
bool OfficerSystemGuideManager::checkGuide() { return !Global::player || isLast(currentMark()); }

bool OfficerSystemGuideManager::guideAction()
{
    const int known = officers().getOfficerSystemGuideMark();
    // With 203 from the server and 205 on the device, 205 is sent again. A new player's mark is
    // 201, which isn't above firstStep, so nothing is sent.
    if (!officers().getIsOfficerSystemSkipGuide() && known < currentMark() && currentMark() > firstStep)
        saveGuideIndex(currentMark(), checkGuide()); // an earlier report didn't reach the server
    if (checkGuide())
        return false;
    officerSystemGuideManager = make<OfficerSystemGuideManager>();
    officerSystemGuideManager->beginSoon();
    return true;
}

void OfficerSystemGuideManager::saveGuideIndex(int index, bool finished)
{
    Settings::instance().setInteger(markKey(Global::player->getName()), index);
    Settings::instance().flush();
    make<OfficerHandler>()->finishOfficerGuide(index, finished);
}

// The control must be named, visible and not covered by a full screen, or find() returns nothing.
bool OfficerSystemGuideManager::isAtStart() const { return GuideTarget::find("#officerSearch").has_value(); }

bool OfficerSystemGuideManager::isReached(const std::string& goal, bool isPassingOver) const
{
    return GuideGoal::isReached(goal, isPassingOver, goals);
}

void OfficerSystemGuideManager::finish(bool isSilent)
{
    // Both ways of finishing save the last index, but a silent one doesn't report the tutorial as
    // finished.
    saveGuideIndex(getLastIndex(), !isSilent);
    leave();
}

// The tutorial stays open here; eventGuideSkipped brings change() to showLastStep().
void OfficerSystemGuideManager::sureSkipGuide() { make<OfficerHandler>()->skipOfficerGuide(getLastIndex(), getStep()->getId()); }

void OfficerSystemGuideManager::showLastStep()
{
    // Dropped so that the tutorial doesn't go on from the step that was showing. After a skip,
    // getMark() gives the last index.
    setStep(nullptr);
    nextGuide();
}

void OfficerSystemGuideManager::change(Object*, int code)
{
    switch (code) {
    case OfficerSystem::eventGuideSkipped:
        return showLastStep();
    case LoginHandle::eventPlayerReplaced: // the player may have skipped the tutorial, or done the step, without an answer
        // A step without a next id is already the last one, so it isn't shown anew.
        if (officers().getIsOfficerSystemSkipGuide() && getStep() && !getStep()->getNextId().empty())
            return showLastStep();
        checkCurrentGuideIndex();
        return;
    case OfficerSystem::eventHighSearch:
    case OfficerSystem::eventSummoned:
    case OfficerSystem::eventPlaces:
    case OfficerSystem::eventTrained:
    case OfficerSystem::eventPromoted:
    case OfficerSystem::eventRead:
        if (isWaitingFor(code))
            nextGuide();
    }
}
