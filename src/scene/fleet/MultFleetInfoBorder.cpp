/*
 * Shows an enemy's fleets behind tabs, one fleet at a time. The ships are kept in m_groups by the
 * number of the fleet, and changeFleet draws the tabs and cells from there. showGreat fills the
 * map at once from the game's samples, while showRuins opens a bare panel and leaves the filling
 * to action, which works the ships out from the seed in the server's reply.
 */
#include "scene/fleet/MultFleetInfoBorder.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "common/Requests.h"
#include "common/RuinsEnemy.h"
#include "common/ServerPort.h"
#include "dialogs/ZOrder.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/campaign/GreatPoint.h"
#include "sample/campaign/RuinsPoint.h"
#include "scene/Unanswered.h"
#include "scene/fleet/EnemyCell.h"

using namespace engine;

namespace {

constexpr int titleLabel = 7;
constexpr int tabMenu = 8;
constexpr int marks = 9;

} // namespace

Ref<MultFleetInfoBorder> MultFleetInfoBorder::open()
{
    auto border = createNode<MultFleetInfoBorder>();
    border->show(ZOrder::notices);
    return border;
}

void MultFleetInfoBorder::showRuins(int point)
{
    Ref<MultFleetInfoBorder> border = open();
    // Has to be set before the reply comes, because action finds the sample by it.
    border->m_point = point;
    border->access(ServerPort::fleet, command(FleetRequest::GetRuinsSeed).number16(point));
}

void MultFleetInfoBorder::showGreat(int sid, int group)
{
    auto* point = CheckPointFactory::instance()->getSample<GreatPoint>(sid);
    if (!point)
        return;
    Ref<MultFleetInfoBorder> border = open();
    constexpr std::size_t entry = 5; // numbers that describe ships of one kind: slot, sid, attack, life, count
    for (int i = 0; i < point->getGroup(); ++i) {
        const std::vector<int>* list = point->getTroopArray(i);
        if (!list)
            break;
        const std::vector<int>& numbers = *list;
        // Takes whole entries only, and no more than there are cells. A list of 12 numbers gives
        // entries at 0 and 5, and the last two numbers are ignored.
        for (std::size_t at = 0; at + entry <= std::min(numbers.size(), entry * EnemyCell::places); at += entry) {
            auto troop = make<CheckPointTroopInfo>();
            troop->setIndex(numbers[at]);
            troop->setSid(numbers[at + 1]);
            troop->setAttackPower(numbers[at + 2]);
            troop->setLife(numbers[at + 3]);
            troop->setNumber(numbers[at + 4]);
            // The sample counts its groups from 0 and the tabs count from 1. A group without
            // entries gets no place in the map, and so no tab.
            border->m_groups[i + 1].push_back(troop);
        }
    }
    // Falls back to the first fleet if the wanted one has no ships.
    border->changeFleet(border->m_groups.contains(group) ? group : 1);
}

bool MultFleetInfoBorder::init()
{
    if (!PopupScreen::init("mult_fleet_info.ccbi"))
        return false;
    setText(titleLabel, Global::translate("alliance_challenge_enemy_info"));
    for (int group = 1; group <= mostGroups; ++group)
        m_root->getChildByPath<MenuItem>({ tabMenu, group })->setHandler([this, group](Object*) { changeFleet(group); });
    // No ships are known yet, so this clears the cells and leaves just the first tab visible.
    changeFleet(1);
    return true;
}

// The first tab is visible even without ships. The tab of the shown fleet is disabled, so a tap
// can't choose it again.
void MultFleetInfoBorder::changeFleet(int shown)
{
    for (int group = 1; group <= mostGroups; ++group) {
        bool exists = group == 1 || m_groups.contains(group);
        auto* tab = m_root->getChildByPath<MenuItem>({ tabMenu, group });
        tab->setVisible(exists);
        tab->setEnabled(group != shown);
        m_root->getChildByPath({ marks, group })->setVisible(exists && group == shown);
    }
    for (int place = 1; place <= EnemyCell::places; ++place)
        EnemyCell::clear(*m_root->getChildByTag(place));
    for (const Ref<CheckPointTroopInfo>& troop : m_groups[shown])
        if (const Node* cell = m_root->getChildByTag(troop->getIndex()))
            EnemyCell::show(*cell, *troop, troop->getNumber());
    // Reading m_groups[shown] creates an entry if there was none. It is removed again, or
    // contains() would report a fleet without ships and its tab would appear.
    if (m_groups[shown].empty())
        m_groups.erase(shown);
}

void MultFleetInfoBorder::action(client::ActionEvent& event)
{
    if (!event.reply())
        return closeUnanswered(*this, event);
    auto* point = CheckPointFactory::instance()->getSample<RuinsPoint>(m_point);
    int group = 0;
    // The seed is the only number read from the reply; the ships and the number of groups come
    // from the sample.
    for (const RuinsEnemy::Group& stacks : RuinsEnemy::draw(point->getTroopArray(), point->getGroup(), event.reply()->readInt())) {
        // Counts up before use, so the first group drawn becomes fleet 1.
        Troops& troops = m_groups[++group];
        for (const RuinsEnemy::Stack& stack : stacks) {
            auto troop = make<CheckPointTroopInfo>();
            troop->setIndex(stack.place);
            troop->setSid(stack.ship);
            troop->setAttackPower(stack.attack);
            troop->setLife(stack.life);
            troop->setNumber(stack.number);
            troops.push_back(troop);
        }
    }
    // Draws again, now with the tabs of the fleets that have just been added.
    changeFleet(1);
}
