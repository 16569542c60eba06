/*
 * Keeps a player's equipment in three stores: materials as counts by sid, exp props and wearable
 * pieces one by one under uids. The sid alone decides the store, so adding, counting and removing
 * must sort it alike. Worn pieces are neither counted nor removed, and they alone yield bonuses.
 * writeEquipment sends the stores and the rooms in a fixed order.
 */
#include "common/EquipmentRules.h"
#include "kit/str_kit.h"
#include "server/PlayerState.h"

#include <algorithm>

namespace practice {

namespace {

// An unknown sid yields a shared empty template rather than null, so callers can read its kind
// without a check.
const Template& dataOf(int sid)
{
    static const Template none;
    const Template* data = Catalog::shipped().find("EquipmentFactory", sid);
    return data ? *data : none;
}

bool isExpProp(int sid) { return sid >= EquipmentRules::firstToolbox && sid <= EquipmentRules::lastToolbox; }

} // namespace

const Template& EquipmentState::data() const { return dataOf(sid); }

// With thresholds 100 and 300, an exp of 99 gives level 1, 100 gives level 2 and 300 gives level
// 3.
int EquipmentState::level() const
{
    std::vector<int> thresholds = data().list("maxexp");
    return 1 + static_cast<int>(std::ranges::count_if(thresholds, [this](int threshold) { return threshold <= exp; }));
}

void PlayerState::addEquipment(int sid, int count)
{
    news.equipment = true;
    if (dataOf(sid).kind != "Equipment" && !isExpProp(sid)) {
        materials[sid] += count;
        return;
    }
    for (; count > 0; --count)
        if (isExpProp(sid))
            expProps[++lastEquipmentUid] = sid;
        else
            equipment.push_back({ ++lastEquipmentUid, sid });
}

int PlayerState::countEquipment(int sid) const
{
    if (isExpProp(sid))
        return static_cast<int>(std::ranges::count(expProps, sid, &std::pair<const int, int>::second));
    if (dataOf(sid).kind == "Equipment")
        return static_cast<int>(
            std::ranges::count_if(equipment, [sid](const EquipmentState& piece) { return piece.sid == sid && !piece.isWorn; }));
    auto found = materials.find(sid);
    return found == materials.end() ? 0 : found->second;
}

void PlayerState::removeEquipment(int sid, int count)
{
    news.equipment = true;
    // The count falls inside the condition: 3 held less 2 leaves 1, while less 3 or more erases
    // the entry.
    if (auto found = materials.find(sid); found != materials.end() && (found->second -= count) <= 0)
        materials.erase(found);
    // Tests the sid first, so that only a match uses up count.
    std::erase_if(expProps, [&](const auto& prop) { return prop.second == sid && count-- > 0; });
    if (dataOf(sid).kind != "Equipment")
        return;
    // Brings the pieces with the least exp to the front, so that they go first. The list stays in
    // this order afterwards.
    std::ranges::stable_sort(equipment, {}, &EquipmentState::exp);
    std::erase_if(equipment, [&](const EquipmentState& piece) { return piece.sid == sid && !piece.isWorn && count-- > 0; });
}

std::map<std::pair<int, int>, int> PlayerState::equipmentBonuses() const
{
    std::map<std::pair<int, int>, int> bonuses;
    for (const EquipmentState& piece : equipment) {
        if (!piece.isWorn)
            continue;
        std::vector<std::string> levels = str_kit::split(piece.data().text("gain"), ",");
        std::vector<int> gain;
        // The text holds one entry per level between commas, so level 2 reads index 1; at() throws
        // if the level has no entry. The numbers go in pairs of key and amount: 7:20:9:5 for style
        // 2 adds 20 under {2, 7} and 5 under {2, 9}.
        str_kit::setIntArrayContent(gain, levels.at(static_cast<std::size_t>(piece.level()) - 1), ":");
        for (std::size_t i = 0; i + 1 < gain.size(); i += 2)
            bonuses[{ piece.data().number("style"), gain[i] }] += gain[i + 1];
    }
    return bonuses;
}

void PlayerState::outfit()
{
    constexpr int shipTypes = 5, slots = 5, gun = 40111, learned = 36100, stores = 3;
    constexpr int toolboxes[] { 40, 20, 10, 5, 2 };
    // The first pass adds sid 40000 + 100 + 10 + 1 = 40111, the gun, twice. The lines below reach
    // these two as equipment[0] and equipment[1], so the list must be empty before.
    for (int type = 1; type <= shipTypes; ++type)
        for (int slot = 1; slot <= slots; ++slot)
            addEquipment(40000 + 100 * type + 10 * slot + 1, type == 1 ? 2 : 1);
    equipmentRooms.back() = 100;
    addEquipment(gun + 1, 1);
    equipment[0].isWorn = true;
    equipment[1].exp = learned; // the piece is ready for its next tier
    for (int tier = 1; tier <= static_cast<int>(std::size(toolboxes)); ++tier)
        addEquipment(EquipmentRules::firstToolbox + tier - 1, toolboxes[tier - 1]);
    for (int store = 1; store <= stores; ++store)
        for (int tier : { 1, 2 })
            addEquipment(EquipmentRules::firstToolbox + 100 * store + tier - 1, 30 / tier);
}

void PlayerState::writeEquipment(client::IoBuffer& buffer) const
{
    buffer.writeByte(equipmentMark);
    // The game offers to make only the materials of which it hears here, so those that the player lacks are written,
    // too.
    std::map<int, int> known = materials;
    // try_emplace adds a zero only where the player has no entry, so real counts stay.
    for (const auto& [sid, thing] : Catalog::shipped().all("EquipmentFactory"))
        if (thing.kind == "EquipmentMaterial" && sid > EquipmentRules::lastToolbox && (thing.number("lastSid") || thing.number("nextSid")))
            known.try_emplace(sid, 0);
    buffer.writeByte(static_cast<int>(known.size()));
    for (auto [sid, count] : known) {
        buffer.writeShort(sid);
        buffer.writeInt(count);
    }
    buffer.writeByte(static_cast<int>(equipmentRooms.size()));
    for (int room : equipmentRooms)
        buffer.writeShort(room);
    buffer.writeShort(static_cast<int>(equipment.size()));
    for (const EquipmentState& piece : equipment) {
        buffer.writeInt(piece.uid);
        buffer.writeInt(piece.exp);
        buffer.writeBoolean(piece.isWorn);
        buffer.writeShort(piece.sid);
    }
    buffer.writeShort(static_cast<int>(expProps.size()));
    for (auto [uid, sid] : expProps) {
        buffer.writeInt(uid);
        buffer.writeShort(sid);
    }
}

} // namespace practice
