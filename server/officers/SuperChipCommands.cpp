// Super chips, the mines for their materials, and the awakening of officers who carry all chips

#include "common/ItemSid.h"
#include "common/OfficerRules.h"
#include "kit/timeKit.h"
#include "server/PlayerState.h"
#include "server/officers/OfficerCommands.h"
#include "server/officers/OfficersState.h"

#include <algorithm>

namespace practice {

namespace {

constexpr const char* chipFactory = "generalEquipmentFactory";

const Template& find(int sid, std::string_view kind)
{
    // The handlers pass sids from the request, so an unknown sid and one of another kind are both
    // refused, such as a chip's sid sent to startMine.
    const Template* found = Catalog::shipped().find(chipFactory, sid);
    if (!found || found->kind != kind)
        throw Refusal("not_now");
    return *found;
}

// Whatever the chip catalogue does not know is taken for a prop, which lies in the bag and not
// among the materials.
bool isProp(int sid) { return Catalog::shipped().find(chipFactory, sid) == nullptr; }

// Callers add and subtract through this reference. Asking for a material that the player never had
// creates an entry of 0, which writeMines leaves out.
int& stockOf(PlayerState& player, int sid) { return isProp(sid) ? player.props[sid] : player.part<OfficersState>().materials[sid]; }

// The conditional yields one of the two flags itself, not a copy, so the assignment marks the same
// store that stockOf chose.
void tellOf(PlayerState& player, int sid) { (isProp(sid) ? player.news.bag : player.part<OfficersState>().news.mines) = true; }

// How many pieces of a material a mine brings in an hour. The deep mine brings less of each, but has more kinds.
int hourlyYield(const Template& mine, int sid)
{
    constexpr int ores = 2;
    if (isProp(sid))
        return 1;
    // Props have returned above, so find has a template to give here. Of the rest, a mine with
    // five kinds brings 5 an hour and one with four brings 10.
    if (Catalog::shipped().find(chipFactory, sid)->number("type") == ores)
        return 3;
    return mine.list("dropSid").size() > 4 ? 5 : 10;
}

void harvest(CommandRequest& request, const Template& mine, int seconds)
{
    PlayerState& player = request.player();
    // Only whole pieces count: at 10 an hour, 90 minutes bring 15 and five minutes bring 0. Kinds
    // that come to 0 are left out, so the map has to be filled before its size can be written.
    std::map<int, int> found;
    for (int sid : mine.list("dropSid"))
        if (int count = hourlyYield(mine, sid) * seconds / secondsAnHour)
            found[sid] = count;
    request.reply.writeByte(static_cast<int>(found.size()));
    for (auto [sid, count] : found) {
        request.reply.writeShort(sid);
        request.reply.writeInt(count);
        stockOf(player, sid) += count;
        tellOf(player, sid);
    }
}

void startMine(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& officers = player.part<OfficersState>();
    const int sid = request.body.readShort();
    // The result is not needed; the call is there to refuse a sid that is no mine.
    find(sid, "OfficerMine");
    if (officers.mine != 0)
        throw Refusal("not_now");
    officers.mine = sid;
    // Only the start is stored. endMine works out the yield from it, so nothing has to run while
    // the officers dig.
    officers.mineStart = player.clock;
    request.reply.writeShort(sid);
    request.reply.writeInt(player.clock);
}

void endMine(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& officers = player.part<OfficersState>();
    const int sid = request.body.readShort();
    const Template& mine = find(sid, "OfficerMine");
    if (officers.mine != sid)
        throw Refusal("not_now");
    const int longest = Catalog::shipped().rules(chipFactory).number("maxDipTime");
    officers.mine = 0;
    request.reply.writeShort(sid);
    // Time beyond maxDipTime brings nothing more, and a clock behind mineStart counts as 0
    // seconds.
    harvest(request, mine, std::clamp(player.clock - officers.mineStart, 0, longest));
}

void digDeep(CommandRequest& request)
{
    PlayerState& player = request.player();
    const Template& rules = Catalog::shipped().rules(chipFactory);
    int& digs = player.part<OfficersState>().deepDigs;
    const int sid = request.body.readShort();
    const Template& mine = find(sid, "OfficerMine");
    if (digs >= rules.at("deepDigCount", player.vipLevel()))
        throw Refusal("not_now");
    // The digs made so far serve as the index, so the first dig of a day reads entry 0 for both
    // its price and its time. That is why digs goes up only after harvest.
    player.payGems(rules.at("deepDigGemCost", digs));
    request.reply.writeShort(sid);
    harvest(request, mine, rules.at("deepDigEarnTime", digs));
    ++digs;
}

void raiseChip(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int before = request.body.readShort();
    const int id = request.body.readInt();
    OfficerState* officer = player.part<OfficersState>().find(id);
    const Template& chip = find(before, "OfficerEquipment");
    const int next = chip.number("nextLvSid");
    if (!officer || next == 0)
        throw Refusal("not_now");
    // The officer must carry this very chip. The new one takes its slot, so the order of the chips
    // stays the same.
    auto slot = std::ranges::find(officer->superChips, before);
    if (slot == officer->superChips.end())
        throw Refusal("not_now");
    const std::vector<int> needs = chip.list("needProps"); // sids of the materials, each followed by its number
    // The whole list is checked before anything is taken, so a refusal leaves the stock as it was.
    for (std::size_t i = 0; i + 1 < needs.size(); i += 2)
        if (stockOf(player, needs[i]) < needs[i + 1])
            throw Refusal("prop_lack");
    for (std::size_t i = 0; i + 1 < needs.size(); i += 2) {
        stockOf(player, needs[i]) -= needs[i + 1];
        tellOf(player, needs[i]);
    }
    *slot = next;
    request.reply.writeInt(id);
    request.reply.writeShort(before);
    request.reply.writeShort(next);
}

// Awakens an officer. He keeps his rank, his level, his super chips and his place in the fleet.
void awake(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& state = player.part<OfficersState>();
    const int id = request.body.readInt();
    OfficerState* officer = state.find(id);
    if (!officer || officer->data().number("sidAfter") == 0)
        throw Refusal("not_now");
    const Template& data = officer->data();
    // Each chip must have been raised at least once, to an Lv above 0.
    const bool hasAllChips
        = std::ranges::all_of(officer->superChips, [](int chip) { return Catalog::shipped().find(chipFactory, chip)->number("Lv") > 0; });
    if (officer->level < OfficerRules::superChipLevel || !hasAllChips
        || officer->rank < Catalog::shipped().rules("GeneralsFactory").number("awakeNeedRank"))
        throw Refusal("not_now");
    // spareCopies may refuse, so it runs before the payment and before the officer changes.
    const std::vector<int> copies = state.spareCopies(*officer, data.number("awakeNeedGer"));
    player.payProp(ItemSid::goldenSolder, data.number("awakeNeedSoul"));
    // data still refers to the template of the old sid, which names the new one.
    officer->sid = data.number("sidAfter");
    state.known.insert(officer->sid);
    state.news.fieldGuide = true;
    request.reply.writeInt(id);
    officer->write(request.reply);
    writePlaces(request.reply, state);
    writeCombinations(request.reply, state);
    request.reply.writeInt(static_cast<int>(copies.size()));
    for (int copy : copies)
        request.reply.writeInt(copy);
    // The copies go last, because erasing them can move the officer to whom the pointer leads.
    // They are all ashore, so the places and combinations written above remain right.
    state.remove(copies);
}

} // namespace

Commands superChipCommands()
{
    return {
        { { ServerPort::officer, OfficerRequest::StartMine }, startMine },
        { { ServerPort::officer, OfficerRequest::EndMine }, endMine },
        { { ServerPort::officer, OfficerRequest::DigDeep }, digDeep },
        { { ServerPort::officer, OfficerRequest::RaiseSuperChip }, raiseChip },
        { { ServerPort::officer, OfficerRequest::Awaken }, awake },
    };
}

} // namespace practice
