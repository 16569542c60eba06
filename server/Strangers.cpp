#include "server/Strangers.h"

#include "client/ClientHelpers.h"
#include "common/PortSite.h"
#include "server/sea/Neighbours.h"
#include "server/sea/Sea.h"

#include <set>
#include <vector>

namespace practice {

namespace {

constexpr int topLevel = 81; // the highest level of a stranger: there are no ships for a higher one

constexpr const char* titles[] { "Captain", "Commodore", "Skipper", "Bosun", "Lady", "Doctor", "Old" };
constexpr const char* firstNames[] { "Ada", "Bram", "Celia", "Dorian", "Edda", "Finn", "Greta", "Hugo", "Imke", "Jonah", "Keira", "Levin",
    "Mara", "Nils", "Odette", "Piet", "Quinn", "Rosa", "Sander", "Tilda", "Ulf", "Vera", "Wim", "Yara", "Zeno" };
constexpr const char* surnames[] { "Abbott", "Ashdown", "Barlow", "Beck", "Birch", "Blackwood", "Brandt", "Calloway", "Carver", "Castell",
    "Corrigan", "Crane", "Dahl", "Darrow", "Drake", "Dunmore", "Eklund", "Ellery", "Fairweather", "Falk", "Farrow", "Fenwick", "Finch",
    "Garrick", "Gale", "Grimsby", "Hale", "Harker", "Hartog", "Haven", "Hollis", "Holm", "Ibsen", "Jansen", "Keel", "Kestrel", "Kirk",
    "Lacey", "Larkin", "Lind", "Locke", "Marlowe", "Mercer", "Merrow", "Moss", "Norling", "Oakes", "Osborne", "Pell", "Pike", "Quill",
    "Rackham", "Ravn", "Rhodes", "Rowe", "Salter", "Sayer", "Shaw", "Sloane", "Sommer", "Sorrel", "Stark", "Strand", "Swift", "Tarn",
    "Teague", "Thorne", "Tolland", "Vance", "Voss", "Wake", "Weller", "Wren", "Yates", "Zander" };
constexpr const char* qualities[] { "Salty", "Iron", "Lucky", "Silent", "Rusty", "Merry", "Stormy", "Grey", "Bold", "Sleepy", "Golden",
    "Windy", "Tidy", "Wild", "Frosty" };
constexpr const char* things[] { "Otter", "Anchor", "Gull", "Lantern", "Heron", "Barnacle", "Compass", "Pelican", "Rudder", "Walrus",
    "Hammock", "Seal", "Kettle", "Puffin", "Cannon" };

template <class List> const char* pick(const List& list, int number) { return list[static_cast<std::size_t>(number) % std::size(list)]; }

// How strong the stranger with this number is: from 0 for the weakest to almost 1. Neighbouring numbers are far apart.
float placeOf(int number) { return static_cast<float>((number * 97 + 130) % strangerCount) / strangerCount; }

// Finds the homes as if the strangers were alone at sea. So they live in the same places after each start, also beside
// players who have come since.
std::vector<int> findHomes()
{
    World world;
    std::vector<int> homes;
    for (int number = 0; number < strangerCount; ++number) {
        homes.push_back(Sea(world, 0).findStrangersHome(number, placeOf(number)));
        world.strangers[0][homes.back()];
    }
    return homes;
}

// The names of all players and of the strangers whom they have met, in small letters. Other strangers with these names are left out.
std::set<std::string> namesOfMet(const RealmState& realm)
{
    std::set<std::string> names;
    for (const PlayerState* player : realm.met())
        names.insert(client::strlwr(player->name));
    return names;
}

} // namespace

std::string strangersName(int number)
{
    constexpr int styles = 4;
    // Other rules name these two: "Commodore Reed" is an old friend of experienced players, and "Barnaby" answers every letter.
    constexpr const char* known[] { "Commodore Reed", "Barnaby" };
    if (number < static_cast<int>(std::size(known)))
        return known[number];
    int turn = number / styles;
    int surnameRound = turn / static_cast<int>(std::size(surnames));
    int nicknameRound = turn / static_cast<int>(std::size(qualities) * std::size(things));
    switch (number % styles) {
    case 0:
        return std::string(pick(firstNames, turn * 7 + surnameRound)) + " " + pick(surnames, turn);
    case 1:
        return std::string(pick(titles, turn)) + " " + pick(surnames, turn * 2 + 1);
    case 2:
        return std::string(pick(qualities, turn)) + pick(things, turn * 4 + turn / 15)
            + (nicknameRound ? std::to_string(nicknameRound + 1) : "");
    default:
        return pick(firstNames, turn) + std::to_string(10 + turn * 37 % 90);
    }
}

PlayerState PlayerState::ofLevel(int reached, int now, int variety)
{
    constexpr int captainsLevel = 25; // above this level buildings grow more slowly, and the player researches ships' technologies
    constexpr int ranks = 12;
    constexpr int mostShipClasses = 4;
    PlayerState state = fromData(now);
    int further = std::max(reached - captainsLevel, 0);
    int early = std::min(reached, captainsLevel);
    for (auto [site, sid] : { std::pair { 1, 5 }, { 2, 8 }, { 3, 10 }, { 10, 6 }, { 15, 1 }, { 16, 2 }, { 17, 3 } })
        state.buildings[site].sid = sid;
    for (const auto& [sid, technology] : Catalog::shipped().all("technologyFactory"))
        if (further > 0 && technology.number("attributeType"))
            state.buildings[PortSite::research].researched[sid] = further * 2 / 5 + (variety + sid) % 3;
    const int more = variety * 7 % (1 + reached / 3); // so that players of the same level don't all have equally many ships
    for (int shipClass = 0; shipClass < std::min(1 + reached / 10, mostShipClasses); ++shipClass)
        state.ships[10000 + 10 * shipClass + 1 + (reached - 1) / 9] = 4 + reached * reached * 2 / 5 + more;
    state.rise(now, reached, 1 + reached * (ranks - 1) / topLevel, std::max(early * early / 42, 1) + further / 5);
    state.fightScore = state.strength();
    state.news = {};
    return state;
}

PlayerState PlayerState::stranger(int number, int now)
{
    constexpr int lowestLevel = 3;
    constexpr int heads = 8, frames = 5;
    constexpr int barnaby = 1, helmsman = 2; // the number of the stranger Barnaby, and of a man's portrait for him
    float place = placeOf(number);
    // Low levels have more strangers than high ones.
    int reached = lowestLevel + static_cast<int>((topLevel - lowestLevel + 1) * place * place);
    PlayerState state = ofLevel(reached, now, number);
    state.past = Past::Stranger;
    state.name = strangersName(number);
    state.headSid += number == barnaby ? helmsman : number * 5 % heads;
    state.frameSid += number * 3 % frames;
    state.resources[GemsBought] = number % 4 == 0 ? reached * reached : 0;
    state.standingFleet = state.ships;
    return state;
}

void addStrangers(World& world)
{
    static const std::vector<int> homes = findHomes();
    int now = client::currentTimeSeconds();
    std::map<int, Role>& known = world.accounts[knownStrangers].roles;
    for (std::size_t realm = 0; realm < realmCount; ++realm) {
        const std::set<std::string> taken = namesOfMet(*world.realms[realm]);
        const Sea sea(world, realm);
        for (int number = 0; number < strangerCount; ++number) {
            PlayerState state = PlayerState::stranger(number, now);
            state.id = strangerId(realm, number);
            if (auto met = known.find(state.id); met != known.end()) {
                met->second.state.standingFleet = state.standingFleet;
                continue;
            }
            if (taken.contains(client::strlwr(state.name)))
                continue;
            state.realm = world.realms[realm];
            const int home = homes[static_cast<std::size_t>(number)];
            state.cell = sea.isFree(home) ? home : sea.findStrangersHome(number, placeOf(number));
            muster(state);
            int cell = state.cell;
            world.strangers[realm][cell] = { realm, std::move(state) };
        }
    }
}

} // namespace practice
