/*
 * Ties the officers to the rest of the server through one Area object. The fields() templates name
 * what is kept of a player, begin() fills OfficersState according to his past, and openHouse()
 * runs at the start and whenever the area advances. Commands and rewards change the state and set
 * flags in state.news, which tell() later turns into pushes and clears. The login block writes the
 * state, the mines and the formations in full, so begin() ends without news.
 */
#include "common/ClientPort.h"
#include "common/ItemSid.h"
#include "common/OfficerRules.h"
#include "common/OpeningLevels.h"
#include "common/Pushes.h"
#include "server/officers/OfficerCommands.h"
#include "server/officers/OfficersState.h"
#include "server/player/PlayerJson.h"

#include <algorithm>

namespace practice {

// The strings are the names under which an archive knows the members. Data kept under an old name
// would no longer match after a renaming.
template <class Archive> void fields(OfficerState& officer, Archive field)
{
    field("id", officer.id);
    field("sid", officer.sid);
    field("rank", officer.rank);
    field("level", officer.level);
    field("exp", officer.exp);
    field("location", officer.location);
    field("superChips", officer.superChips);
}

template <class Archive> void fields(FormationState& formation, Archive field)
{
    field("level", formation.level);
    field("exp", formation.exp);
}

// The news aren't listed, because they only say what tell() still has to send. A new member that
// has to outlast a session needs a line here.
template <class Archive> void fields(OfficersState& state, Archive field)
{
    field("hired", state.hired);
    field("lastId", state.lastId);
    field("chips", state.chips);
    field("known", state.known);
    field("expPool", state.expPool);
    field("spirit", state.spirit);
    field("formations", state.formations);
    field("readings", state.readings);
    field("duels", state.duels);
    field("duelStars", state.duelStars);
    field("materials", state.materials);
    field("hasSuperChips", state.hasSuperChips);
    field("mine", state.mine);
    field("mineStart", state.mineStart);
    field("deepDigs", state.deepDigs);
    field("boxes", state.boxes);
    field("hasSearchedTen", state.hasSearchedTen);
    field("day", state.day);
    field("period", state.period);
    field("renewals", state.renewals);
    field("goods", state.goods);
    field("bought", state.bought);
    field("guideMark", state.guideMark);
    field("hasSkippedGuide", state.hasSkippedGuide);
}

namespace {

using client::IoBuffer;

// Gives the player these officers. The first six of them stand in the fleet.
void hire(OfficersState& state, std::initializer_list<OfficerState> officers)
{
    // Counts up to OfficersState::places; officers after that get location 0, which means outside
    // the fleet.
    int location = 0;
    for (const OfficerState& officer : officers)
        state.add(officer.sid, officer.rank, officer.level).location = location < OfficersState::places ? ++location : 0;
}

// Gives a veteran many officers, some of them to give away, and a mine that has just been dug out.
void hireCrew(OfficersState& state, int now)
{
    hire(state,
        { { .sid = 60009, .rank = 8, .level = 90 }, { .sid = 60001, .rank = 7, .level = 90 }, { .sid = 60002, .rank = 7, .level = 62 },
            { .sid = 60012, .rank = 6, .level = 55 }, { .sid = 60007, .rank = 5, .level = 48 }, { .sid = 60014, .rank = 5, .level = 40 } });
    // One officer of each kind of the two lowest qualities. They don't go through hire(), which
    // would give them places.
    for (int quality : { 1, 2 })
        for (int kind : kindsByQuality().at(quality))
            state.add(kind);
    // Kinds may repeat: 60001 comes twice here and also stands in the fleet, so there are copies
    // to spend on a promotion.
    for (int kind : { 60001, 60001, 60009, 60029, 60030 })
        state.add(kind);
    // Formation 1 starts at level 3, formation 2 at level 2 and formation 3 at level 1.
    for (int sid : { 1, 2, 3 })
        state.formations[sid] = { 4 - sid };
    state.chips = { { 61003, 30 }, { 61005, 12 }, { 61010, 25 }, { 61016, 40 } };
    state.spirit = 2500;
    state.expPool = 200000;
    state.materials = { { 101, 60 }, { 102, 45 }, { 103, 40 }, { 104, 30 }, { 107, 12 }, { 108, 4 } };
    state.mine = 1;
    // Sets the start back by the longest digging time, so that the time is over right now.
    state.mineStart = now - Catalog::shipped().rules("generalEquipmentFactory").number("maxDipTime");
}

void begin(PlayerState& player, int now)
{
    OfficersState& state = player.part<OfficersState>();
    state.openHouse(now);
    // Only a newcomer still has the tutorial and the free ten searches ahead of him. For all
    // others payTenSearches() asks for warrants from the start.
    state.hasSearchedTen = state.hasSkippedGuide = player.past != Past::Newcomer;
    // A player below the level for officers is treated like a newcomer here and gets no officers
    // or warrants, whatever his past. The flags above still follow his real past.
    switch (player.level < OpeningLevels::officers ? Past::Newcomer : player.past) {
    case Past::Settled:
        hire(state, { { .sid = 60004, .rank = 2, .level = 12 }, { .sid = 60017, .level = 9 }, { .sid = 60030, .level = 5 } });
        for (int kind : { 60029, 60031, 60032, 60029 })
            state.add(kind);
        state.chips = { { 61002, 30 }, { 61018, 14 }, { 61033, 6 } };
        player.props[ItemSid::recruitingWarrant] += 3;
        player.props[ItemSid::sealedWarrant] += 1;
        break;
    case Past::Captain:
    case Past::Skipper:
        hire(state,
            { { .sid = 60006, .rank = 3, .level = 22 }, { .sid = 60021, .rank = 2, .level = 18 },
                { .sid = 60033, .rank = 2, .level = 15 } });
        break;
    case Past::Veteran:
        hireCrew(state, now);
        player.props[ItemSid::chipBlank] += 20;
        player.props[ItemSid::recruitingWarrant] += 40;
        player.props[ItemSid::sealedWarrant] += 12;
        player.props[ItemSid::bundleOfWarrants] += 3;
        break;
    default:
        break;
    }
    state.news = {}; // the login tells the game everything, so no news are left to send
}

// Adds up the percentages that formations of type 0 give to one attribute. Formations of other
// types work only on certain ships and are added in addOfficers().
int bonus(const PlayerState& player, int attribute)
{
    int percent = 0;
    for (const auto& [sid, formation] : player.part<OfficersState>().formations)
        if (const Template* data = Catalog::shipped().find("generalsAtlasFactory", sid); data->number("type") == 0)
            percent += static_cast<int>(std::ranges::count(data->list("skillBaseType"), attribute))
                * data->at("effectSize", formation.level - 1);
    return percent;
}

// Gives the player merits, or an officer, or an officer's chips. Returns false for any other reward.
bool give(PlayerState& player, const RewardState& reward)
{
    OfficersState& state = player.part<OfficersState>();
    // RewardType::Officer stands for officers and for chips; as in summon(), the rarity 0 tells
    // that the sid means chips. Officers for whom there is no room are dropped: with 2 places left
    // under the limit, a reward of 5 brings 2.
    if (reward.type == RewardType::OfficerMerits)
        state.addExp(static_cast<int>(reward.amount), player.level);
    else if (reward.type != RewardType::Officer)
        return false;
    else if (Catalog::shipped().find("GeneralsFactory", reward.sid)->fraction("coefficientRarity") == 0)
        state.chips[reward.sid] += static_cast<int>(reward.amount);
    else
        for (std::int64_t left = reward.amount; left > 0 && state.hired.size() < OfficerRules::mostOfficers; --left)
            state.add(reward.sid);
    // Reached only if the reward was one of this area's, so other rewards cause no push.
    state.news.state = true;
    return true;
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    const OfficersState& state = player.part<OfficersState>();
    auto push = [&pushes](int type, auto write) { pushes.push_back(pushOf(ClientPort::officer, type, write)); };
    // Takes the flags and clears them in one step, so each piece of news is sent once.
    const OfficersState::News news = std::exchange(player.part<OfficersState>().news, {});
    if (news.state)
        push(OfficerPush::State, [&](IoBuffer& buffer) { writeState(buffer, state, now); });
    // The fleet, the goods and the field guide need no push of their own when the whole state goes
    // out. The mines and formations aren't part of it, so their flags are followed in any case.
    if (news.fleet && !news.state)
        push(OfficerPush::InUse, [&](IoBuffer& buffer) { writeCombinations(buffer, state); });
    if (news.goods && !news.state)
        push(OfficerPush::Offers, [&](IoBuffer& buffer) { writeShop(buffer, state); });
    if (news.fieldGuide && !news.state)
        push(OfficerPush::FieldGuide, [&](IoBuffer& buffer) { writeFieldGuide(buffer, state); });
    if (news.mines)
        push(OfficerPush::Mines, [&](IoBuffer& buffer) { writeMines(buffer, state); });
    if (news.formations)
        push(OfficerPush::Formations, [&](IoBuffer& buffer) { writeFormations(buffer, state); });
}

Commands everything()
{
    Commands all = officerCommands();
    all.merge(growthCommands());
    all.merge(superChipCommands());
    all.merge(duelCommands());
    return all;
}

} // namespace

// A const at namespace scope is visible only in its own source file by default; extern lets others
// link to it.
extern const Area officersArea {
    .name = "officers",
    .commands = everything(),
    .player = { .kept = kept<OfficersState>,
        .begin = begin,
        .advance = [](PlayerState& player, int now) { player.part<OfficersState>().openHouse(now); },
        .nextDue = [](const PlayerState& player) { return player.part<OfficersState>().nextOpening(player.clock); } },
    .block = { { "officers",
        [](const PlayerState& player, IoBuffer& buffer, int now) {
            // The three parts follow each other in one buffer without a mark between them here, so
            // their order is part of the format.
            writeState(buffer, player.part<OfficersState>(), now);
            writeMines(buffer, player.part<OfficersState>());
            writeFormations(buffer, player.part<OfficersState>());
        } } },
    .tell = tell,
    .bonus = bonus,
    .give = give,
};

} // namespace practice
