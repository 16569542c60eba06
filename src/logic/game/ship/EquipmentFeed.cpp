/*
 * Collects the props and pieces of equipment that are to be fed to a target, and works out their
 * experience and cost. Every item enters through add, which refuses duplicates and keeps the
 * limits on items and kinds. oneKey fills a feed by itself: it adds props from the cheapest up
 * until the target's need is met, then leaveOut takes back what turned out to be too much. Items
 * are looked up again at each use, so those that the player has lost since add nothing to the
 * sums.
 */
#include "game/ship/EquipmentFeed.h"

#include "common/EquipmentRules.h"
#include "game/core/Global.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <set>
#include <tuple>

using namespace engine;

EquipmentFeed EquipmentFeed::oneKey(const Equipment& target)
{
    std::vector<Ref<EquipmentMaterial>> props = Global::player->getExpPropArray();
    std::ranges::stable_sort(props, {}, [](const Ref<EquipmentMaterial>& prop) { return prop->getExp(); });
    EquipmentFeed feed;
    // A need of 0 or less ends the loop at once and gives an empty feed.
    int missing = neededExp(target);
    for (const Ref<EquipmentMaterial>& prop : props) {
        if (missing <= 0 || !feed.add(EquipmentItem::of(*prop)))
            break;
        missing -= prop->getExp();
    }
    // With 100 missing and props of 10, 30 and 80, all three are added and the surplus is 20.
    // leaveOut keeps 80 and 30 and drops 10, which leaves 110. If the props fall short, the
    // surplus is negative and nothing is dropped.
    feed.leaveOut(-missing);
    return feed;
}

// Leaves out props that aren't needed to reach the highest level, beginning with those that are worth most.
void EquipmentFeed::leaveOut(int surplus)
{
    std::vector<EquipmentItem> kept;
    for (const EquipmentItem& item : std::views::reverse(m_items)) {
        Ref<EquipmentMaterial> prop = item.prop();
        if (prop && prop->getExp() <= surplus)
            surplus -= prop->getExp();
        else
            kept.push_back(item);
    }
    // kept was filled from the back, so it is copied in reverse to restore the old order.
    m_items.assign(kept.rbegin(), kept.rend());
}

bool EquipmentFeed::add(const EquipmentItem& item)
{
    if (contains(item) || !hasRoomFor(item))
        return false;
    m_items.push_back(item);
    return true;
}

bool EquipmentFeed::contains(const EquipmentItem& item) const { return std::ranges::find(m_items, item) != m_items.end(); }

bool EquipmentFeed::hasRoomFor(const EquipmentItem& item) const
{
    if (m_items.size() >= mostItems)
        return false;
    // Once all kinds are taken, a prop may still join others of its sid, as it adds no new kind. A
    // piece of equipment can't, since each is a kind of its own.
    return countKinds() < mostKinds || (item.isProp() && std::ranges::count(m_items, item.propSid, &EquipmentItem::propSid) > 0);
}

void EquipmentFeed::forgetLost()
{
    std::erase_if(m_items, [](const EquipmentItem& item) { return !item.piece() && !item.prop(); });
}

std::vector<EquipmentFeed::Kind> EquipmentFeed::getKinds() const
{
    using Key = std::tuple<bool, int, int, int, int>;
    // The map sorts by key: props come first, by experience and then sid; pieces follow by steps,
    // level, type from high to low, and uid. The sid and uid at the end keep different things with
    // equal values apart.
    std::map<Key, Kind> kinds;
    for (const EquipmentItem& item : m_items)
        if (Ref<EquipmentMaterial> prop = item.prop())
            ++kinds.try_emplace({ false, prop->getExp(), 0, 0, prop->getSid() }, prop->getIcon(), 0).first->second.count;
        else if (Ref<Equipment> piece = item.piece())
            kinds[{ true, piece->getSteps(), piece->Equipment::getLevel(), -piece->getType(), piece->getUid() }] = { piece->getIcon(), 1 };
    std::vector<Kind> sorted;
    for (const auto& [key, kind] : kinds)
        sorted.push_back(kind);
    return sorted;
}

int EquipmentFeed::countKinds() const
{
    std::set<std::pair<int, int>> kinds;
    // Props of one sid share the pair (sid, 0), while pieces differ by uid. Three equal props and
    // two pieces make 3 kinds.
    for (const EquipmentItem& item : m_items)
        kinds.emplace(item.propSid, item.isProp() ? 0 : item.uid);
    return static_cast<int>(kinds.size());
}

int EquipmentFeed::getExp() const
{
    int exp = 0;
    for (const EquipmentItem& item : m_items)
        if (Ref<EquipmentMaterial> prop = item.prop())
            exp += prop->getExp();
        else if (Ref<Equipment> piece = item.piece())
            exp += piece->getFeedExp();
    return exp;
}

// Divides and rounds up, so a begun book is paid in full: at 100 a book, 100 costs 1 and 101 costs
// 2.
int EquipmentFeed::costOf(int exp) { return (exp + EquipmentRules::expOfSkillBook - 1) / EquipmentRules::expOfSkillBook; }

int EquipmentFeed::neededExp(const Equipment& target) { return target.getLimitExp(target.getMaxLevel()) - target.getExp(); }
