/*
 * Counts down to the player's next reward for being online and reveals it when it is due.
 * showState runs at once and then twice a second, and switches between waiting and claiming. When
 * the reward is due it calls sendInfo; the server's answer arrives in action, and flush puts it on
 * the screen. Collecting goes through a handler of its own, whose events close the popup or bring
 * its state up to date in change.
 */
#include "scene/main/OnlineRewards.h"

#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/draw/Sprite.h"
#include "game/core/Command.h"
#include "game/main/OnlineRewardHandler.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"

using namespace engine;

namespace {

// Nodes of onlineRewardsTips.ccbi
constexpr int gift = 2; // tag of the picture that shows until the reward is known
constexpr int reward = 3;
constexpr int countdown = 4;
constexpr int message = 6;
constexpr int amountLabel = 7;
constexpr int claimGroup = 10;
constexpr int confirmGroup = 11;

constexpr float iconWidth = 110;

int secondsLeft() { return Global::player->getPlayerGetRewardsTime() - client::currentTimeSeconds(); }

} // namespace

bool OnlineRewards::init()
{
    if (!PopupScreen::init("onlineRewardsTips.ccbi"))
        return false;
    // Called before the first tick, so that the popup doesn't open with the layout's raw contents.
    showState();
    schedule(&OnlineRewards::showState, 0.5f);
    return true;
}

MenuItem::Handler OnlineRewards::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &OnlineRewards::close } }, { "getAward", [](Object*) { make<OnlineRewardHandler>()->collect(); } } });
}

void OnlineRewards::showState()
{
    int left = secondsLeft();
    bool isReady = left < 1;
    // A reward that is overdue shows zero and not a negative time.
    setText(countdown, str_kit::getTimeString(std::max(left, 0)));
    setText(message, Global::translate(isReady ? "onlineRewards_4" : "onlineRewards_2"));
    setShown({ countdown, confirmGroup }, !isReady);
    setShown({ claimGroup }, isReady);
    // Leaving here keeps a revealed reward on the screen; the lines below would cover it again at
    // the next tick. They run while the player waits, and clear m_isAsked so that the next reward
    // is asked for too.
    if (isReady)
        return sendInfo();
    m_isAsked = false;
    setShown({ gift }, true);
    setShown({ reward, amountLabel }, false);
}

void OnlineRewards::sendInfo()
{
    // The flag is set only if there is a connection, as the first test ends the check otherwise.
    // Without one, the next tick tries again; with one, a single question goes out although this
    // is called twice a second.
    if (!Global::isConnected() || std::exchange(m_isAsked, true))
        return;
    askQuietly(ServerPort::player, command(PlayerRequest::GetOnlineReward));
}

// If no answer comes, the picture of the gift stays closed, but the player can take the gift all the same.
void OnlineRewards::action(client::ActionEvent& event)
{
    if (!event.reply())
        return;
    // Read in a statement of its own because the id comes before the amount in the reply, and C++
    // doesn't fix the order in which arguments of a call are evaluated. The amount is one byte, so
    // at most 255.
    int sid = event.reply()->readUnsignedShort();
    flush(sid, event.reply()->readUnsignedByte());
}

void OnlineRewards::flush(int sid, int amount)
{
    setShown({ gift }, false);
    setShown({ reward, amountLabel }, true);
    setText(amountLabel, "x" + std::to_string(amount));
    auto* icon = part<Sprite>({ reward });
    RewardLook::ofSid(sid).picture({ icon }, iconWidth);
    // flush can run again for a later reward, so what hangs on the icon is cleared before a new
    // tip is attached.
    icon->removeAllChildren();
    if (PropFactory::instance()->getSample<Ship>(sid))
        ShowTips::attach(*icon, "ship_tip.ccbi", make<Integer>(sid));
    else
        ShowTips::attach(*icon, AwardObj(AwardObj::Item, amount, sid));
}

void OnlineRewards::change(Object*, int code)
{
    if (code == OnlineRewardHandler::eventTaken)
        close();
    // If the reward is still due, m_isAsked is still set, so a refusal doesn't lead to a second
    // question.
    if (code == OnlineRewardHandler::eventRefused)
        showState();
}
