/*
 * Keeps what a player owns to equip his ships and works out levels and bonuses from it. The sid
 * decides where a thing goes: pieces and experience props are single objects that draw their uids
 * from one shared counter, while materials are mere counts. Adding and removing mark the equipment
 * as news, and writeEquipment turns the whole armoury into bytes for the game. Removing sorts the
 * pieces, so references and indexes into them don't survive it.
 */
#include "server/equipment/ArmouryState.h"

#include "common/EquipmentRules.h"
#include "kit/str_kit.h"
#include "server/PlayerState.h"

#include <algorithm>

namespace practice {

namespace {

// Returns an empty template instead of null for an unknown sid, so callers can read from it
// without a check. It is static because a reference to it is handed out.
const Template& dataOf(int sid)
{
    static const Template none;
    const Template* data = Catalog::shipped().find("EquipmentFactory", sid);
    return data ? *data : none;
}

bool isExpProp(int sid) { return sid >= EquipmentRules::firstToolbox && sid <= EquipmentRules::lastToolbox; }

} // namespace

const Template& EquipmentState::data() const { return dataOf(sid); }

// The level isn't stored but follows from the experience. With thresholds 100 and 300, 99 gives
// level 1, 100 gives level 2 and 300 gives level 3.
int EquipmentState::level() const
{
    std::vector<int> thresholds = data().list("maxexp");
    return 1 + static_cast<int>(std::ranges::count_if(thresholds, [this](int threshold) { return threshold <= exp; }));
}

void addEquipment(PlayerState& player, int sid, int count)
{
    ArmouryState& armoury = player.part<ArmouryState>();
    player.news.equipment = true;
    // Whatever is neither a piece nor an experience prop is counted as a material, even a sid that
    // the catalog doesn't know.
    if (dataOf(sid).kind != "Equipment" && !isExpProp(sid)) {
        armoury.materials[sid] += count;
        return;
    }
    for (; count > 0; --count)
        if (isExpProp(sid))
            armoury.expProps[++armoury.lastUid] = sid;
        else
            armoury.pieces.push_back({ ++armoury.lastUid, sid });
}

int ArmouryState::count(int sid) const
{
    if (isExpProp(sid))
        return static_cast<int>(std::ranges::count(expProps, sid, &std::pair<const int, int>::second));
    if (dataOf(sid).kind == "Equipment")
        return static_cast<int>(
            std::ranges::count_if(pieces, [sid](const EquipmentState& piece) { return piece.sid == sid && !piece.isWorn; }));
    return entryOf(materials, sid);
}

void removeEquipment(PlayerState& player, int sid, int count)
{
    ArmouryState& armoury = player.part<ArmouryState>();
    player.news.equipment = true;
    // The entry goes once its count reaches 0, so the map holds no empty materials.
    if (auto found = armoury.materials.find(sid); found != armoury.materials.end() && (found->second -= count) <= 0)
        armoury.materials.erase(found);
    // The sid is compared first, so count falls only for matching props and the erasing stops
    // after that many. If there are fewer, all of them go without an error.
    std::erase_if(armoury.expProps, [&](const auto& prop) { return prop.second == sid && count-- > 0; });
    if (dataOf(sid).kind != "Equipment")
        return;
    // Puts the least experienced pieces first. If 2 of three pieces with 0, 50 and 300 experience
    // are to go, the 300 stays. The new order is kept, so callers have to find their pieces again
    // by uid.
    std::ranges::stable_sort(armoury.pieces, {}, &EquipmentState::exp);
    std::erase_if(armoury.pieces, [&](const EquipmentState& piece) { return piece.sid == sid && !piece.isWorn && count-- > 0; });
}

std::map<std::pair<int, int>, int> ArmouryState::bonuses() const
{
    std::map<std::pair<int, int>, int> bonuses;
    for (const EquipmentState& piece : pieces) {
        if (!piece.isWorn)
            continue;
        // The text has a part for each level, separated by commas, and each part holds pairs of
        // attribute and amount. At level 2, "1:10,1:20:3:5" gives 20 for attribute 1 and 5 for
        // attribute 3. A level without a part makes at() throw.
        std::vector<std::string> levels = str_kit::split(piece.data().text("gain"), ",");
        std::vector<int> gain;
        str_kit::setIntArrayContent(gain, levels.at(static_cast<std::size_t>(piece.level()) - 1), ":");
        for (std::size_t i = 0; i + 1 < gain.size(); i += 2)
            bonuses[{ piece.data().number("style"), gain[i] }] += gain[i + 1];
    }
    return bonuses;
}

void outfit(PlayerState& player)
{
    ArmouryState& armoury = player.part<ArmouryState>();
    constexpr int shipTypes = 5, slots = 5, gun = 40111, learned = 36100, stores = 3;
    constexpr int toolboxes[] { 40, 20, 10, 5, 2 };
    for (int type = 1; type <= shipTypes; ++type)
        for (int slot = 1; slot <= slots; ++slot)
            addEquipment(player, 40000 + 100 * type + 10 * slot + 1, type == 1 ? 2 : 1);
    armoury.rooms.back() = 100;
    addEquipment(player, gun + 1, 1);
    // The indexes 0 and 1 rely on an armoury that was empty before and on the order in which the
    // loop above added the pieces.
    armoury.pieces[0].isWorn = true;
    armoury.pieces[1].exp = learned; // the piece is ready for its next tier
    for (int tier = 1; tier <= static_cast<int>(std::size(toolboxes)); ++tier)
        addEquipment(player, EquipmentRules::firstToolbox + tier - 1, toolboxes[tier - 1]);
    for (int store = 1; store <= stores; ++store)
        for (int tier : { 1, 2 })
            addEquipment(player, EquipmentRules::firstToolbox + 100 * store + tier - 1, 30 / tier);
}

void writeEquipment(const PlayerState& player, client::IoBuffer& buffer, int)
{
    const ArmouryState& armoury = player.part<ArmouryState>();
    buffer.writeByte(armoury.mark);
    // The game offers to make only the materials of which it hears here, so those that the player lacks are written, too.
    std::map<int, int> known = armoury.materials;
    // try_emplace leaves the count of a material that the player has and adds the others with 0.
    // This must be done before the size is written.
    for (const auto& [sid, thing] : Catalog::shipped().all("EquipmentFactory"))
        if (thing.kind == "EquipmentMaterial" && sid > EquipmentRules::lastToolbox && (thing.number("lastSid") || thing.number("nextSid")))
            known.try_emplace(sid, 0);
    buffer.writeByte(static_cast<int>(known.size()));
    for (auto [sid, count] : known) {
        buffer.writeShort(sid);
        buffer.writeInt(count);
    }
    buffer.writeByte(static_cast<int>(armoury.rooms.size()));
    for (int room : armoury.rooms)
        buffer.writeShort(room);
    buffer.writeShort(static_cast<int>(armoury.pieces.size()));
    for (const EquipmentState& piece : armoury.pieces) {
        buffer.writeInt(piece.uid);
        buffer.writeInt(piece.exp);
        buffer.writeBoolean(piece.isWorn);
        buffer.writeShort(piece.sid);
    }
    buffer.writeShort(static_cast<int>(armoury.expProps.size()));
    for (auto [uid, sid] : armoury.expProps) {
        buffer.writeInt(uid);
        buffer.writeShort(sid);
    }
}

} // namespace practice
