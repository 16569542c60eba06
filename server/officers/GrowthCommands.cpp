#include "server/PlayerState.h"
#include "server/officers/OfficerCommands.h"

#include <algorithm>

namespace practice {

namespace {

OfficerState& readOfficer(Visit& visit)
{
    OfficerState* officer = visit.player().officers.find(visit.request.readInt());
    visit.request.readInt(); // his kind
    if (!officer)
        throw Refusal("not_now");
    return *officer;
}

// Who has neither learned nor done anything can be given away for another.
bool isSpare(const OfficerState& officer) { return officer.level == 1 && officer.exp == 0 && officer.rank == 1 && officer.location == 0; }

// Experience

// The level at which he stops
int highestLevel(const PlayerState& player, const OfficerState& officer)
{
    const Template& data = officer.data();
    const int byRank = officer.rank < data.number("maxRank") ? data.at("rankNeedLevel", officer.rank - 1) : data.number("maxLevel");
    return std::min({ player.level, byRank, data.number("maxLevel") });
}

// Up to the next level
void learn(OfficerState& officer, int& pool)
{
    const int needed = officer.data().at("exp", officer.level - 1) - officer.exp;
    const int learned = std::min(needed, pool);
    pool -= learned;
    officer.exp += learned;
    if (learned < needed)
        return;
    ++officer.level;
    officer.exp = 0;
    officer.takeSuperChips();
}

void train(Visit& visit)
{
    constexpr int wholePool = 2;
    PlayerState& player = visit.player();
    OfficerState& officer = readOfficer(visit);
    const bool isAll = visit.request.readShort() == wholePool;
    const int highest = highestLevel(player, officer);
    int& pool = player.officers.expPool;
    if (officer.level >= highest)
        throw Refusal("not_now");
    if (pool == 0)
        throw Refusal("officer_noFeats");
    do
        learn(officer, pool);
    while (isAll && pool > 0 && officer.level < highest);
    visit.reply.writeInt(pool);
    writeOfficers(visit.reply, { &officer });
}

// Ranks

void promote(Visit& visit)
{
    PlayerState& player = visit.player();
    OfficersState& state = player.officers;
    OfficerState& officer = readOfficer(visit);
    const Template& data = officer.data();
    const int step = officer.rank - 1;
    if (officer.rank >= data.number("maxRank"))
        throw Refusal("not_now");
    if (officer.level < data.at("rankNeedLevel", step))
        throw Refusal("officer_levelTooLow");
    std::vector<int> copies;
    const int kind = data.number("sidBefore", officer.sid);
    const auto needed = static_cast<std::size_t>(data.at("rankNeed", step));
    for (const OfficerState& other : state.hired)
        if (other.sid == kind && other.id != officer.id && isSpare(other) && copies.size() < needed)
            copies.push_back(other.id);
    if (copies.size() < needed)
        throw Refusal("officer_copiesLack");
    auto& money = player.resources[PlayerState::Money];
    if (money < data.at("rankNeedGold", step))
        throw Refusal("officer_goldLack");
    money -= data.at("rankNeedGold", step);
    player.news.resources = true;
    ++officer.rank;
    writeOfficers(visit.reply, { &officer });
    visit.reply.writeInt(static_cast<int>(copies.size()));
    for (int copy : copies)
        visit.reply.writeInt(copy);
    state.remove(copies);
}

} // namespace

Commands growthCommands()
{
    return {
        { { 1031, 5 }, train },
        { { 1031, 6 }, promote },
    };
}

} // namespace practice
