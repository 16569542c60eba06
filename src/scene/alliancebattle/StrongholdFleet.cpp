/*
 * Holds what the screens for an alliance's fleet at an island have in common. init() checks the
 * island and sets the texts and buttons, while flush() writes the leadership limit and the
 * strength. change() calls flush() again when an event touches these numbers, and ends the screen
 * when the membership is over. Subclasses get the node for the fleet's places, and a handler that
 * closes the screen once an order has succeeded.
 */
#include "scene/alliancebattle/StrongholdFleet.h"

#include "decor/BalancedLines.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/alliancebattle/AllianceFleetChoicer.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "sample/Factories.h"
#include "sample/island/AllianceIsland.h"
#include "scene/EndScreen.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Title = 1, LeadershipName, Leadership, Places = 6, Description = 11, StrengthName = 54, Strength };

} // namespace

bool StrongholdFleet::init(int island, const char* title, const char* description, Buttons buttons)
{
    constexpr float roomBesideSwitch = 390;
    const auto* data = IslandFactory::instance()->getSample<AllianceIsland>(island);
    // Island and alliance are checked before the layout is loaded, so m_root is ready for use from
    // here on.
    if (!data || !Alliance::own() || !SlidingScreen::init("fleetSettingAlliance.ccbi"))
        return false;
    m_island = island;
    setLabel(*m_root, Title, Global::translate(title));
    auto* text = m_root->getChildByTag<Label>(Description);
    // The garrison's switch takes up part of the row, so the text gets a fixed width beside it.
    // This comes before the text is set and its lines are balanced.
    if (buttons == GarrisonButtons)
        text->setDimensions({ roomBesideSwitch, 0 });
    text->setString(Global::translate(description, Global::translate(data->getName())));
    balanceLines(*text);
    m_root->getChildByTag(autoFullPanel)->setVisible(buttons == GarrisonButtons);
    // The enum values are the nodes' tags, so showing one group of buttons hides the other.
    for (Buttons each : { GarrisonButtons, AttackButtons })
        m_root->getChildByTag(each)->setVisible(each == buttons);
    return true;
}

Ref<AllianceFightHandler> StrongholdFleet::lastOrder()
{
    auto handler = make<AllianceFightHandler>();
    // The screen may be closed before the server answers, hence the weak reference. If the order
    // fails, the screen stays open and the player can try again.
    handler->setAnswered([self = Weak<StrongholdFleet>(this)](bool isDone) {
        if (self && isDone)
            self->removeFromParent();
    });
    return handler;
}

Node* StrongholdFleet::places() const { return m_root->getChildByTag(Places); }

// The buffer comes on top of a whole strength of 100, so 15 is shown as 115%.
std::string StrongholdFleet::tellStrength(int fightBuffer)
{
    constexpr int whole = 100;
    return std::to_string(whole + fightBuffer) + "%" + Global::translate("showAttackRank");
}

std::string StrongholdFleet::holderOf(int island)
{
    const AllianceFight* fight = AllianceFight::own();
    return fight ? fight->getHolder(island) : std::string();
}

bool StrongholdFleet::tellNewHolder(int island, const std::string& before)
{
    const std::string holder = holderOf(island);
    // An island that has become free, or that the player's own alliance has taken, doesn't count.
    // If `before` is "A" and "B" holds the island now, the player is told, unless "B" is his own
    // alliance.
    const bool isNew = !holder.empty() && holder != before && !Alliance::isOwn(holder);
    if (isNew)
        showDialog("stronghold_has_new_holder", holder);
    return isNew;
}

void StrongholdFleet::flush()
{
    const AllianceFight* fight = AllianceFight::own();
    if (!fight)
        return;
    auto* leadership = m_root->getChildByTag<Label>(Leadership);
    leadership->setString(std::to_string(AllianceFleetChoicer::limitOfAlliance()));
    placeBehind(*leadership, *m_root->getChildByTag(LeadershipName));
    auto* strength = m_root->getChildByTag<Label>(Strength);
    strength->setString(tellStrength(fight->getFightBuffer()));
    placeBehind(*strength, *m_root->getChildByTag(StrengthName));
}

void StrongholdFleet::change(Object*, int code)
{
    // Comes first, so that a screen whose alliance is gone isn't filled again.
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    switch (code) {
    case LoginHandle::eventPlayerReplaced:
    case Alliance::eventLevel:
    case AllianceFight::eventShips:
    case AllianceFight::eventFightBuffer:
        // The call is virtual, so a subclass that overrides flush() refreshes its own part on
        // these events too.
        flush();
    }
}
