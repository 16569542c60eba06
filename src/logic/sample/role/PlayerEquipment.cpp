/*
 * Manages the equipment that the player owns and wears, and the materials for it. m_allEquipArray
 * holds the owned pieces, while m_equipped tells by style and type which are worn. Wearing a piece
 * or clearing the slots ends in resetAdjustment(). Toolboxes are single entries in m_expPropArray,
 * whereas other materials are one entry per lookup by sid in m_materialArray, with a number. New
 * pieces and toolboxes come from EquipmentFactory, and a sid it can't create adds nothing.
 */
#include "common/EquipmentRules.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int noneLeft = 999999999; // the experience of the piece that getEquipSortExp() makes up if no real one is free

// Copies the references, not the items, so a caller who changes an item in the result changes the
// player's own. The order of the list is kept.
template <class T, class Fits> std::vector<Ref<T>> allOf(const std::vector<Ref<T>>& list, Fits fits)
{
    std::vector<Ref<T>> found;
    std::ranges::copy_if(list, std::back_inserter(found), [fits](const Ref<T>& item) { return fits(*item); });
    return found;
}

template <class T> void removeFrom(std::vector<Ref<T>>& list, int sid, int uid)
{
    std::erase_if(list, [=](const Ref<T>& item) { return item->getSid() == sid && item->getUid() == uid; });
}

} // namespace

void Player::equip(const Ref<Equipment>& piece)
{
    // Creates the style and the slot if they don't exist yet. The old piece loses its mark before
    // the new one gets it, so putting on the piece already worn leaves it marked.
    Ref<Equipment>& slot = m_equipped[piece->getStyle()][piece->getType()];
    if (slot)
        slot->setIsEquiped(false);
    slot = piece;
    piece->setIsEquiped(true);
    resetAdjustment();
}

// Looks up with find(), since operator[] would add an entry. A style without any gets the shared
// empty map, so the returned reference is valid either way.
const Player::EquipmentSlots& Player::getEquipList(int style) const
{
    static const EquipmentSlots none;
    auto found = m_equipped.find(style);
    return found == m_equipped.end() ? none : found->second;
}

Equipment* Player::getEquip(int style, int type) const { return findIn(getEquipList(style), type); }

void Player::clearEquipmentList()
{
    for (auto& [style, slots] : m_equipped)
        slots.clear();
    resetAdjustment();
}

std::vector<Ref<Equipment>> Player::getEquip(int sid) const
{
    return allOf(m_allEquipArray, [sid](const Equipment& piece) { return piece.getSid() == sid; });
}

std::vector<Ref<Equipment>> Player::getEquipArray(int style, bool sell) const
{
    // Marks and prices all pieces, not just those of the asked style; the method is const, but the
    // pieces behind the references aren't. A piece of 3 steps at level 4 costs 12 times
    // priceOfAStep.
    for (const Ref<Equipment>& piece : m_allEquipArray) {
        piece->setsell(sell);
        piece->setPrice(piece->getSteps() * piece->Equipment::getLevel() * EquipmentRules::priceOfAStep);
    }
    return allOf(m_allEquipArray, [style](const Equipment& piece) { return piece.getStyle() == style; });
}

std::vector<Ref<Equipment>> Player::getEquipArray(int style, int type) const
{
    return allOf(m_allEquipArray, [=](const Equipment& piece) { return piece.getStyle() == style && piece.getType() == type; });
}

Equipment* Player::getEquipMentByUid(int uid) const { return findIn(m_allEquipArray, uid, &Equipment::getUid); }

// Finds the piece with the least experience among those of this sid whose getUpState() is false;
// on a tie the first in the list wins. If there is none, the caller gets a new piece that isn't in
// the player's list, recognisable by its experience of noneLeft, or null if the factory can't
// create it.
Ref<Equipment> Player::getEquipSortExp(int sid) const
{
    std::vector<Ref<Equipment>> free
        = allOf(m_allEquipArray, [sid](const Equipment& piece) { return piece.getSid() == sid && !piece.getUpState(); });
    if (!free.empty())
        return *std::ranges::min_element(free, {}, [](const Ref<Equipment>& piece) { return piece->getExp(); });
    Ref<Equipment> none = EquipmentFactory::instance()->create<Equipment>(sid);
    if (none)
        none->setExp(noneLeft);
    return none;
}

// Returns the player's own list, not a copy, so whatever the caller adds or removes changes the
// bag of toolboxes.
std::vector<Ref<EquipmentMaterial>>& Player::getExpPropArray(bool sell)
{
    for (const Ref<EquipmentMaterial>& prop : m_expPropArray)
        prop->setsell(sell);
    return m_expPropArray;
}

int Player::getExpPropCountBySid(int sid) const
{
    return static_cast<int>(std::ranges::count(m_expPropArray, sid, [](const Ref<EquipmentMaterial>& prop) { return prop->getSid(); }));
}

// Makes one new item per toolbox sid, both ends of the range included, and gives it the number
// owned. Kinds the player has none of appear with 0.
std::vector<Ref<EquipmentMaterial>> Player::getExpPropAndCountArray() const
{
    std::vector<Ref<EquipmentMaterial>> kinds;
    for (int sid = EquipmentRules::firstToolbox; sid <= EquipmentRules::lastToolbox; ++sid)
        if (Ref<EquipmentMaterial> kind = EquipmentFactory::instance()->create<EquipmentMaterial>(sid)) {
            kind->setNum(getExpPropCountBySid(sid));
            kinds.push_back(kind);
        }
    return kinds;
}

EquipmentMaterial* Player::getMaterialFromArray(int sid) const { return findIn(m_materialArray, sid, &EquipmentMaterial::getSid); }

int Player::getEquipmentMaterialNumBySid(int sid) const
{
    if (sid >= EquipmentRules::firstToolbox && sid <= EquipmentRules::lastToolbox)
        return getExpPropCountBySid(sid);
    EquipmentMaterial* material = getMaterialFromArray(sid);
    return material ? material->getNum() : 0;
}

void Player::addEquipmentBySid(int sid, int exp, int uid)
{
    Ref<Equipment> piece = EquipmentFactory::instance()->create<Equipment>(sid);
    if (!piece)
        return;
    piece->setUid(uid);
    piece->setExp(exp);
    // The level follows from the experience and isn't passed in.
    piece->setLevel(piece->getLevel(exp));
    // New pieces go to the front, so the latest one added comes first in the lists that allOf()
    // makes.
    m_allEquipArray.insert(m_allEquipArray.begin(), piece);
}

void Player::addExpPropBySid(int sid, int uid)
{
    Ref<EquipmentMaterial> prop = EquipmentFactory::instance()->create<EquipmentMaterial>(sid);
    if (!prop)
        return;
    prop->setUid(uid);
    prop->setPrice(prop->getSteps() * EquipmentRules::priceOfAStep);
    m_expPropArray.insert(m_expPropArray.begin(), prop);
}

void Player::removeEquipmentBySid(int sid, int uid) { removeFrom(m_allEquipArray, sid, uid); }
void Player::removeExpPropBySid(int sid, int uid) { removeFrom(m_expPropArray, sid, uid); }

// Sets the number rather than adding to it. A negative count is ignored, and so is a sid without
// an entry, since none is created here.
void Player::setEquipmentMaterialBySid(int sid, int count)
{
    EquipmentMaterial* material = getMaterialFromArray(sid);
    if (material && count >= 0)
        material->setNum(count);
}
