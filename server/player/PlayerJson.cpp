/*
 * Turns players and the realm into JSON and back. Each fields() overload names what a type keeps
 * and serves both JsonWriter and JsonReader, so the two directions can't drift apart. What areas
 * keep goes under "areas", by area name, except for areas marked isBesideOwner, whose fields stand
 * at the top level next to the player's own. A name under "areas" also records that the area has
 * begun, even if its object is empty.
 */
#include "server/player/PlayerJson.h"

#include "server/RealmState.h"
#include "server/tasks/Deeds.h"

namespace practice {

template <class Archive> void fields(Order& order, Archive field)
{
    field("sid", order.sid);
    field("count", order.count);
    field("seconds", order.seconds);
    field("endsAt", order.endsAt);
}

// Orders within a building go through the overload for Order above, since a vector is written item
// by item.
template <class Archive> void fields(BuildingState& building, Archive field)
{
    field("sid", building.sid);
    field("level", building.level);
    field("endsAt", building.endsAt);
    field("seconds", building.seconds);
    field("orders", building.orders);
    field("researched", building.researched);
    field("pretendType", building.pretendType);
    field("fights", building.fights);
}

template <class Archive> void fields(VoyageState& voyage, Archive field)
{
    field("id", voyage.id);
    field("stays", voyage.stays);
    field("returns", voyage.returns);
    field("startsAt", voyage.startsAt);
    field("endsAt", voyage.endsAt);
    field("target", voyage.target);
    field("source", voyage.source);
    field("islandSid", voyage.islandSid);
    field("mission", voyage.mission);
    field("owner", voyage.owner);
    field("targetName", voyage.targetName);
    field("fleets", voyage.fleets);
    field("gathered", voyage.gathered);
    field("limit", voyage.limit);
    field("returnsAt", voyage.returnsAt);
    field("cargo", voyage.cargo);
    field("avenges", voyage.avenges);
}

// A name missing from the file leaves its member as it was, so a field added here needs a sensible
// initial value in PlayerState.
template <class Archive> void fields(PlayerState& player, Archive field)
{
    field("id", player.id);
    field("name", player.name);
    field("formerNames", player.formerNames);
    field("isCreated", player.isCreated);
    field("level", player.level);
    field("exp", player.exp);
    field("rank", player.rank);
    field("commanderLevel", player.commanderLevel);
    field("reputation", player.reputation);
    field("reputationLevel", player.reputationLevel);
    field("taskMark", player.taskMark);
    // The name in the file is head, whatever the member is called; another string here would leave
    // headSid at its default for players already saved.
    field("head", player.headSid);
    field("frame", player.frameSid);
    field("cell", player.cell);
    field("weather", player.weather);
    field("fightScore", player.fightScore);
    field("honour", player.honour);
    field("luckyRate", player.luckyRate);
    field("prosperity", player.prosperity);
    field("mostProsperity", player.mostProsperity);
    field("buildsByItself", player.buildsByItself);
    field("planes", player.planes);
    field("reinforcementsAt", player.reinforcementsAt);
    field("resources", player.resources);
    field("energy", player.energy);
    field("energyAt", player.energyAt);
    field("energyBought", player.energyBought);
    field("buildQueues", player.buildQueues);
    field("options", player.options);
    field("monthCardEndsAt", player.monthCardEndsAt);
    field("buildings", player.buildings);
    field("ships", player.ships);
    field("damagedShips", player.damagedShips);
    field("torpedoedShips", player.torpedoedShips);
    field("defence", player.defence);
    field("guard", player.guard);
    field("voyages", player.voyages);
    field("lastVoyage", player.lastVoyage);
    field("coverFleet", player.coverFleet);
    field("presets", player.presets);
    field("props", player.props);
    field("services", player.services);
    field("skills", player.skills);
    field("labSkills", player.labSkills);
    field("reinforcements", player.reinforcements);
    field("onlineRewardAt", player.onlineRewardAt);
    field("onlineRewardsTaken", player.onlineRewardsTaken);
    field("jobHelp", player.jobHelp);
    field("orderHelp", player.orderHelp);
    field("clock", player.clock);
    field("past", player.past);
}

namespace {

// Fields that stood elsewhere in the players' file before they belonged to an area
constexpr struct {
    const char* before;
    const char* area;
    const char* field;
} moved[] = {
    { "shopBought", "quartermaster", "bought" },
    { "shopPeriod", "quartermaster", "period" },
};

// Writes only areas that have begun for this owner, since readAreas takes a name's presence as the
// mark for that.
template <class Owner> Json::Value writtenAreas(const Owner& owner)
{
    Json::Value all(Json::objectValue);
    for (const Area* area : areas) {
        const AreaPart<Owner>& part = area->part<Owner>();
        if (!owner.begunAreas.contains(area->name))
            continue;
        // An area that keeps nothing, or keeps it beside the owner, still gets an empty object if
        // it has a beginning. Without that, readAreas wouldn't mark it as begun, and it would
        // begin again after loading.
        if (part.kept.write && !part.kept.isBesideOwner)
            all[area->name] = part.kept.write(owner);
        else if (part.begin)
            all[area->name] = Json::objectValue;
    }
    return all;
}

// Reads what the file has of each area. Areas that it lacks begin when the owner is next brought up to date.
template <class Owner> void readAreas(Owner& owner, const Json::Value& all)
{
    // isMember is false on a null value, so a file without areas leaves the owner as it was.
    for (const Area* area : areas) {
        if (!all.isMember(area->name))
            continue;
        owner.begunAreas.insert(area->name);
        if (const Kept<Owner>& kept = area->part<Owner>().kept; kept.read && !kept.isBesideOwner)
            kept.read(owner, all[area->name]);
    }
}

} // namespace

Json::Value written(const PlayerState& player)
{
    PlayerState copy = player; // fields() takes the player as changeable, since it also serves to read him
    Json::Value value = JsonWriter::put(copy);
    for (const Area* area : areas)
        if (const Kept<PlayerState>& kept = area->player.kept; kept.isBesideOwner) {
            // These go in whether or not the area has begun, and a name equal to one of the
            // player's own would replace it.
            Json::Value fields = kept.write(player);
            for (const std::string& name : fields.getMemberNames())
                value[name] = std::move(fields[name]);
        }
    value["areas"] = writtenAreas(player);
    return value;
}

PlayerState readPlayer(const Json::Value& value)
{
    PlayerState player;
    JsonReader::get(value, player);
    for (const Area* area : areas)
        if (const Kept<PlayerState>& kept = area->player.kept; kept.isBesideOwner)
            kept.read(player, value);
    Json::Value all = value["areas"];
    // A top-level shopBought of 4 becomes 4 under quartermaster, bought, and replaces a value
    // there. This also creates the area's object, so readAreas counts the quartermaster as begun.
    for (const auto& [before, area, field] : moved)
        if (value.isMember(before))
            all[area][field] = value[before];
    // Sees the player's own fields and those beside him, but not yet what readAreas takes from the
    // areas.
    countEarlierDeeds(player);
    readAreas(player, all);
    return player;
}

Json::Value written(const RealmState& realm)
{
    Json::Value value;
    value["clock"] = realm.clock;
    value["areas"] = writtenAreas(realm);
    return value;
}

// Fills a realm that exists already: areas missing from the file are left alone, while a missing
// clock reads as 0.
void readRealm(RealmState& realm, const Json::Value& value)
{
    realm.clock = value["clock"].asInt();
    readAreas(realm, value["areas"]);
}

} // namespace practice
