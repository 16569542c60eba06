#include "common/OfficerRules.h"
#include "server/PlayerState.h"
#include "server/officers/OfficerCommands.h"
#include "server/officers/OfficersState.h"

#include <algorithm>

namespace practice {

namespace {

OfficerState& readOfficer(CommandRequest& request)
{
    OfficerState* officer = request.player().part<OfficersState>().find(request.body.readInt());
    request.body.readInt(); // skips the sid of the officer's kind, which the server knows
    if (!officer)
        throw Refusal("not_now");
    return *officer;
}

// The level up to which an officer can learn: it is limited by the player's level, his own rank and his kind.
int highestLevel(const PlayerState& player, const OfficerState& officer)
{
    const Template& data = officer.data();
    const int byRank = officer.rank < data.number("maxRank") ? data.at("rankNeedLevel", officer.rank - 1) : data.number("maxLevel");
    return std::min({ player.level, byRank, data.number("maxLevel") });
}

// Moves merits from the pool to the officer, as many as he needs for the next level.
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

void train(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& officers = player.part<OfficersState>();
    OfficerState& officer = readOfficer(request);
    const bool isAll = request.body.readShort() == MeritPortion::WholePool;
    const int highest = highestLevel(player, officer);
    int& pool = officers.expPool;
    if (officer.level >= highest)
        throw Refusal("not_now");
    if (pool == 0)
        throw Refusal("officer_noFeats");
    const int leadership = officers.leadership();
    do
        learn(officer, pool);
    while (isAll && pool > 0 && officer.level < highest);
    // The answer doesn't tell how many ships a fleet can have now, so the game gets this number with the news.
    officers.news.fleet |= officers.leadership() != leadership;
    request.reply.writeInt(pool);
    writeOfficers(request.reply, { &officer });
}

void promote(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& state = player.part<OfficersState>();
    OfficerState& officer = readOfficer(request);
    const Template& data = officer.data();
    const int step = officer.rank - 1;
    if (officer.rank >= data.number("maxRank"))
        throw Refusal("not_now");
    if (officer.level < data.at("rankNeedLevel", step))
        throw Refusal("officer_levelTooLow");
    const std::vector<int> copies = state.spareCopies(officer, data.at("rankNeed", step));
    player.payMoney(data.at("rankNeedGold", step), "officer_goldLack");
    ++officer.rank;
    writeOfficers(request.reply, { &officer });
    request.reply.writeInt(static_cast<int>(copies.size()));
    for (int copy : copies)
        request.reply.writeInt(copy);
    state.remove(copies);
}

// All merits that an officer has used up. When he writes a book, the player gets them back, as well as the officers that his promotions
// have cost, but not his super chips.

int everythingLearned(const OfficerState& officer)
{
    int sum = officer.exp;
    for (int level = 1; level < officer.level; ++level)
        sum += officer.data().at("exp", level - 1);
    return sum;
}

int copiesSpent(const OfficerState& officer)
{
    int sum = 0;
    for (int rank = 1; rank < officer.rank; ++rank)
        sum += officer.data().at("rankNeed", rank - 1);
    return sum;
}

void compile(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& state = player.part<OfficersState>();
    const OfficerState before = readOfficer(request);
    const int copies = copiesSpent(before);
    if (before.level < 2 || before.location > 0 || before.data().number("sidBefore") != 0)
        throw Refusal("not_now");
    if (static_cast<int>(state.hired.size()) + copies > OfficerRules::mostOfficers)
        throw Refusal("officer_withdrawal_noRoom");
    player.payGems(Catalog::shipped().rules("GeneralsFactory").number("gemCost"));
    state.expPool += everythingLearned(before);
    state.hasSuperChips |= !before.superChips.empty();
    *state.find(before.id) = { .id = before.id, .sid = before.sid };
    for (int copy = 0; copy < copies; ++copy)
        state.add(before.sid);
    std::vector<const OfficerState*> officers { state.find(before.id) };
    for (auto copy = state.hired.end() - copies; copy != state.hired.end(); ++copy)
        officers.push_back(&*copy);
    request.reply.writeInt(state.expPool);
    writeOfficers(request.reply, officers);
}

void dismiss(CommandRequest& request)
{
    OfficersState& state = request.player().part<OfficersState>();
    std::vector<int> ids;
    int feats = 0, spirit = 0;
    for (int left = request.body.readUnsignedByte(); left > 0; --left) {
        const OfficerState& officer = readOfficer(request);
        if (officer.level > 1 || officer.exp > 0 || officer.location > 0 || std::ranges::count(ids, officer.id) > 0)
            throw Refusal("not_now");
        ids.push_back(officer.id);
        feats += officer.data().at("disbandExp", officer.rank - 1);
        spirit += officer.data().at("disbandSpirit", officer.rank - 1);
    }
    if (ids.empty())
        throw Refusal("not_now");
    state.remove(ids);
    state.expPool += feats;
    state.spirit += spirit;
    request.reply.writeInt(state.expPool);
    request.reply.writeLongLong(state.spirit);
}

} // namespace

Commands growthCommands()
{
    return {
        { { ServerPort::officer, OfficerRequest::Train }, train },
        { { ServerPort::officer, OfficerRequest::Promote }, promote },
        { { ServerPort::officer, OfficerRequest::CompileBook }, compile },
        { { ServerPort::officer, OfficerRequest::Dismiss }, dismiss },
    };
}

} // namespace practice
