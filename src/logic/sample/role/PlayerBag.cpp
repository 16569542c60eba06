/*
 * Keeps the player's props in m_propArray, where a NormalProp is a stack with a count and another
 * prop takes an entry for itself. Adding tops up stacks that exist before it creates new ones, and
 * removing by sid takes from the back of the list. Both tell the listeners of eventBag once the
 * list has its new state.
 */
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace {
constexpr std::size_t mostEntries = 400;
}

int Player::getPropNum(int sid) const
{
    int number = 0;
    for (const Ref<Prop>& prop : m_propArray)
        if (prop->getSid() == sid) {
            const auto* stack = as<NormalProp>(prop);
            number += stack ? stack->getCount() : 1;
        }
    return number;
}

Prop* Player::getPropBySid(int sid) const
{
    for (const Ref<Prop>& prop : m_propArray | std::views::reverse)
        if (prop->getSid() == sid)
            return prop.get();
    return nullptr;
}

bool Player::setBundleLength(int length)
{
    if (length <= m_bundleLength)
        return false;
    m_bundleLength = length;
    return true;
}

// A NormalProp isn't stored itself: only its sid goes on, to the overload that fills stacks. Other
// props are refused if already in the bag or if the bundle is full.
bool Player::addProp(const Ref<Prop>& prop)
{
    if (m_propArray.size() >= mostEntries)
        return false;
    if (as<NormalProp>(prop))
        return addProp(prop->getSid(), 1);
    if (std::ranges::find(m_propArray, prop) != m_propArray.end() || static_cast<int>(m_propArray.size()) >= m_bundleLength)
        return false;
    m_propArray.push_back(prop);
    fire(eventBag, this);
    return true;
}

bool Player::addProp(int sid, int count)
{
    for (const Ref<Prop>& prop : m_propArray | std::views::reverse)
        if (auto* stack = as<NormalProp>(prop); stack && count > 0 && stack->getSid() == sid)
            count = stack->increasePossible(count);
    while (count > 0) {
        Ref<Prop> prop = PropFactory::instance()->create<Prop>(sid);
        if (!prop)
            return false;
        auto* stack = as<NormalProp>(prop);
        // What the new stack can't hold stays in count and goes to the next one; a prop without a
        // stack uses up one.
        count = stack ? stack->increasePossible(count) : count - 1;
        m_propArray.push_back(prop);
    }
    fire(eventBag, this);
    return true;
}

bool Player::removeProp(int sid, int count)
{
    if (!checkOwnProp(sid, count))
        return false;
    // Going backwards, an erased entry shifts only those already visited. With three entries, i is
    // 3 for index 2, and erasing it leaves 0 and 1 in place.
    for (std::size_t i = m_propArray.size(); i > 0 && count > 0; --i) {
        Ref<Prop> prop = m_propArray[i - 1];
        if (prop->getSid() != sid)
            continue;
        auto* stack = as<NormalProp>(prop);
        count = stack ? stack->decreasePossible(count) : count - 1;
        if (!stack || stack->getCount() == 0)
            m_propArray.erase(m_propArray.begin() + static_cast<std::ptrdiff_t>(i) - 1);
    }
    fire(eventBag, this);
    return true;
}

bool Player::removeProp(const Prop* prop)
{
    return std::erase_if(m_propArray, [prop](const Ref<Prop>& own) { return own.get() == prop; }) > 0;
}
