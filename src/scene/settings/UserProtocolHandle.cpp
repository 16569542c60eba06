/*
 * Asks the player to agree to the terms of use and stores the version that he agreed to, so
 * another version of the terms brings the question up again. The player can agree at once or read
 * first, and the event to fire travels with either button.
 */
#include "scene/settings/UserProtocolHandle.h"

#include "dialogs/PromptDialogLayer.h"
#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "scene/settings/UserProtocol.h"

using namespace engine;

namespace {

constexpr const char* settingsKey = "PROTOCOL_KEY"; // the version of the terms that the player has agreed to

void remember(const std::string& version)
{
    Settings::instance().setText(settingsKey, version);
    Settings::instance().flush();
}

int eventOf(Object* event) { return as<Integer>(event)->value; }

} // namespace

bool UserProtocolHandle::showProtocol(int event)
{
    if (Settings::instance().getText(settingsKey) == Global::UserProtorcolVersion)
        return false;
    auto parameter = make<Integer>(event);
    PromptDialogLayer::create({}, Global::translate("read_agree"), { Global::translate("agreeTTF"), &agreeAtOnce, parameter },
        { Global::translate("readTTF"), &readFirst, parameter })
        ->show();
    return true;
}

void UserProtocolHandle::agreeAtOnce(Object* event) { agree(eventOf(event)); }

void UserProtocolHandle::readFirst(Object* event) { UserProtocol::open(UserProtocol::Terms, eventOf(event)); }

// Stores the version before it fires, so a listener that calls showProtocol again gets false.
void UserProtocolHandle::agree(int event)
{
    remember(Global::UserProtorcolVersion);
    if (event)
        fire(event);
}

void UserProtocolHandle::disagree() { remember({}); }
