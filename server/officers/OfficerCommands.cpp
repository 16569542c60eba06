/*
 * Answers the requests by which a player recruits officers, places them, reads in the library,
 * buys in the shop, builds formations and goes through the tutorial. Searches and boxes both end
 * in receive(), which adds chips to OfficersState, and summon() later trades enough chips of one
 * kind for an officer. The handlers read the numbers of a request in a fixed order, and even those
 * that the server ignores have to be read to reach the next ones. A request that breaks a rule
 * ends with a Refusal. Where the answer leaves out something that has changed, a flag in
 * state.news makes a push follow.
 */
#include "server/officers/OfficerCommands.h"

#include "common/ItemSid.h"
#include "common/OfficerRules.h"
#include "common/Prices.h"
#include "common/Pushes.h"
#include "kit/str_kit.h"
#include "server/Chance.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

namespace {

using client::IoBuffer;

// Turns an unknown sid into a refusal, so callers can use the result without a check, even if the
// sid comes from the client.
const Template& find(const char* factory, int sid)
{
    if (const Template* found = Catalog::shipped().find(factory, sid))
        return *found;
    throw Refusal("not_now");
}

// Chooses the officer whose chips the player gets: of those whom he doesn't have and whose chips aren't complete, the one with
// the most chips.
int chooseChip(const OfficersState& state, std::vector<int> chips)
{
    // The value -1 is below any real count, even 0, so an officer whom the player has or whose
    // chips are complete is chosen only if the list offers nobody else. Counts of 12, 5 and -1
    // lead to the one with 12.
    auto progress = [&state](int chip) {
        const int kind = chip - OfficersState::chipSid;
        const int count = entryOf(state.chips, chip);
        return state.has(kind) || count >= find("GeneralsFactory", kind).number("summon") ? -1 : count;
    };
    // max_element() returns the first of equal values, so without the shuffle the order of the
    // list would decide between officers with the same count. The list must not be empty, as the
    // result is dereferenced.
    std::ranges::shuffle(chips, chance());
    return *std::ranges::max_element(chips, {}, progress);
}

// Picks one officer from the list and adds all the chips to him; they are never split between
// several officers.
RewardState receive(OfficersState& state, const std::vector<int>& chips, int count)
{
    const int chip = chooseChip(state, chips);
    state.chips[chip] += count;
    return { RewardType::Officer, count, chip };
}

// Makes one search: chance decides on the quality, and chooseChip() on the officer. The chances are those of the qualities 1 to 4.
RewardState search(OfficersState& state, const std::vector<int>& chances, int fewest, int most)
{
    // The drawn place counts from 0 and qualities from 1, so with the chances 0, 55, 37 and 8,
    // place 1 means quality 2. The vector is a copy, which lets the loop below turn kinds into
    // chips without changing the table.
    std::vector<int> chips = kindsByQuality().at(static_cast<int>(drawPlace(chances)) + 1);
    for (int& chip : chips)
        chip += OfficersState::chipSid;
    return receive(state, chips, between(fewest, most));
}

// Costs one warrant and finds only qualities 1 and 2, as the chances of the other two are 0.
void lowSearch(CommandRequest& request)
{
    request.player().payProp(ItemSid::recruitingWarrant, 1);
    note(request.player(), Deed::Search);
    writeChips(request.reply, { search(request.player().part<OfficersState>(), { 70, 30, 0, 0 }, 1, 3) });
}

// The first ten searches are free. Later a bundle pays for all ten, and without one the player
// needs ten single warrants. The flag is tested first, so the free searches don't use up a bundle.
// This has to run before highSearch() sets hasSearchedTen.
void payTenSearches(PlayerState& player, int single)
{
    if (!player.part<OfficersState>().hasSearchedTen || player.removeProp(ItemSid::bundleOfWarrants, 1))
        return;
    player.payProp(single, 10);
}

void highSearch(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& state = player.part<OfficersState>();
    const int count = request.body.readUnsignedByte();
    if (count == 10)
        payTenSearches(player, ItemSid::sealedWarrant);
    else if (count == 1)
        player.payProp(ItemSid::sealedWarrant, 1);
    else
        throw Refusal("not_now");
    std::vector<RewardState> chips;
    // The first time that a player makes ten searches at once, he gets all chips for Ada, whom the tutorial is about.
    if (count == 10 && !std::exchange(state.hasSearchedTen, true))
        chips.push_back(
            receive(state, { OfficerRules::ada + OfficersState::chipSid }, find("GeneralsFactory", OfficerRules::ada).number("summon")));
    // Fills the list up to the number of searches: nine more after the chips for Ada, otherwise
    // all ten, or one. A single search leaves hasSearchedTen alone, because the condition above
    // stops before std::exchange().
    while (static_cast<int>(chips.size()) < count)
        chips.push_back(search(state, { 0, 55, 37, 8 }, 4, 8));
    note(player, Deed::Search, count);
    writeChips(request.reply, chips);
}

void openBox(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int sid = request.body.readUnsignedByte();
    const Template& box = find("generalsBoxFactory", sid);
    // A reference into the map, so the increment below is stored. A box that was never opened
    // starts at 0.
    int& opened = player.part<OfficersState>().boxes[sid];
    if (opened >= box.number("timeLimit"))
        throw Refusal("not_now");
    player.payGems(box.number("price"));
    ++opened;
    const std::vector<BoxPrize> prizes = prizesOf(box);
    std::vector<int> chances;
    for (const BoxPrize& prize : prizes)
        chances.push_back(prize.chance);
    // The chances were collected in the order of the prizes, so the drawn place fits both lists.
    const BoxPrize& prize = prizes[drawPlace(chances)];
    const RewardState letters = receive(player.part<OfficersState>(), prize.chips, between(prize.fewest, prize.most));
    note(player, Deed::Search);
    request.reply.writeShort(sid);
    request.reply.writeByte(2); // how many numbers follow: a sid and an amount
    request.reply.writeShort(letters.sid);
    request.reply.writeByte(static_cast<int>(letters.amount));
    request.reply.writeByte(opened);
}

void summon(CommandRequest& request)
{
    OfficersState& state = request.player().part<OfficersState>();
    int sid = request.body.readInt();
    // the rarity 0 marks the sid of an officer's chips
    if (find("GeneralsFactory", sid).fraction("coefficientRarity") == 0)
        sid -= OfficersState::chipSid;
    // A need of 0 marks a kind that chips can't summon, and it is refused below like a lack of
    // chips.
    const int needed = find("GeneralsFactory", sid).number("summon");
    auto chips = state.chips.find(sid + OfficersState::chipSid);
    if (needed == 0 || chips == state.chips.end() || chips->second < needed)
        throw Refusal("officer_lettersLack");
    if (state.hired.size() >= OfficerRules::mostOfficers)
        throw Refusal("officer_max_num_limit");
    // Chips beyond the need stay: if 40 are needed, 45 leave 5.
    chips->second -= needed;
    if (chips->second == 0)
        state.chips.erase(chips);
    writeOfficers(request.reply, { &state.add(sid) });
}

// Stores the officers' places in the fleet. Of two officers of the same kind, only the first gets a place.
void setPlaces(CommandRequest& request)
{
    // The whole list is read and checked before any officer moves, so a refused request leaves the
    // fleet as it was.
    OfficersState& state = request.player().part<OfficersState>();
    std::map<int, int> places; // ids of the officers, by their places in the fleet
    std::set<int> kinds;
    for (int i = request.body.limitCount(request.body.readInt(), 10); i > 0; --i) {
        const OfficerState* officer = state.find(request.body.readInt());
        request.body.readInt(); // skips the sid of the officer's kind, which the server knows
        int location = request.body.readShort();
        // Places count from 1, because location 0 means that an officer isn't in the fleet.
        if (!officer || location < 1 || location > OfficersState::places || places.contains(location))
            throw Refusal("not_now");
        // A second officer of a kind is passed over without a refusal, and the place named for him
        // stays free.
        if (kinds.insert(officer->sid).second)
            places[location] = officer->id;
    }
    // Clears all places first, so officers whom the request doesn't name leave the fleet.
    for (OfficerState& officer : state.hired)
        officer.location = 0;
    for (auto [location, id] : places)
        state.find(id)->location = location;
    writePlaces(request.reply, state);
    writeCombinations(request.reply, state);
}

// The merits come at once; the reading time only keeps the shelf busy.
void read(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& officers = player.part<OfficersState>();
    const int sid = request.body.readUnsignedByte();
    const Template& shelf = find("GeneralsFactory", sid);
    int& end = officers.readings[sid];
    // The end of the last reading is 0 for a new shelf. A reading that starts at 1000 and takes
    // 600 blocks the shelf until 1600, when it is free again.
    if (shelf.kind != "bookShelf" || player.level < shelf.number("limiteLevel") || end > player.clock)
        throw Refusal("not_now");
    // Checked before the end is set, so a full pool doesn't cost the player the use of the shelf.
    if (officers.expPool >= OfficersState::expLimit(player.level))
        throw Refusal("officer_feats_full");
    end = player.clock + shelf.number("costTime");
    officers.addExp(shelf.number("value"), player.level);
    request.reply.writeByte(sid);
    request.reply.writeInt(shelf.number("costTime"));
    request.reply.writeInt(officers.expPool);
}

void buy(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& state = player.part<OfficersState>();
    const int id = request.body.readUnsignedByte();
    const std::vector<OfficerGood> goods = goodsOf(state);
    // The id is the good's position in goodsOf(), counted from 0, and each position can be bought
    // once.
    if (id >= static_cast<int>(goods.size()) || state.bought.contains(id))
        throw Refusal("not_sold");
    const OfficerGood& good = goods[static_cast<std::size_t>(id)];
    // Tested before the gems are paid, so a lack of spirit costs no gems.
    if (state.spirit < good.spirit)
        throw Refusal("coin is not enough");
    player.payGems(good.gems);
    state.spirit -= good.spirit;
    state.bought.insert(id);
    player.give(good.content);
    state.news.state = true; // the answer doesn't tell the player's spirit, so OfficerPush::State follows
    request.reply.writeByte(id);
}

void renewGoods(CommandRequest& request)
{
    OfficersState& state = request.player().part<OfficersState>();
    if (state.renewals >= OfficersState::renewalsADay)
        throw Refusal("not_now");
    request.player().payGems(Prices::otherOfficerGoods);
    ++state.renewals;
    state.renewGoods();
    state.news.goods = false; // the answer already has the new goods, so the news don't repeat them
    writeShop(request.reply, state);
}

void activate(CommandRequest& request)
{
    OfficersState& state = request.player().part<OfficersState>();
    const int sid = request.body.readShort();
    // try_emplace() adds the formation only if it isn't there yet, so a second activation is
    // refused. Completeness is tested first, or a refused formation would stay in the map.
    if (!isComplete(state, find("generalsAtlasFactory", sid)) || !state.formations.try_emplace(sid).second)
        throw Refusal("not_now");
    state.news.formations = true;
}

// Uses up spare officers to raise a formation. They are removed at the very end, so a refusal
// costs none of them.
void upgrade(CommandRequest& request)
{
    OfficersState& state = request.player().part<OfficersState>();
    const int sid = request.body.readShort();
    auto formation = state.formations.find(sid);
    std::set<int> fed;
    int exp = 0;
    for (int i = request.body.readUnsignedByte(); i > 0; --i) {
        int id = request.body.readInt();
        request.body.readShort(); // skips the sid of the officer's kind, which the server knows
        const OfficerState* officer = state.find(id);
        // Only untrained officers outside the fleet can be given away. The insertion fails for an
        // id that comes twice, so nobody counts double.
        if (!officer || officer->location > 0 || officer->level > 1 || officer->exp > 0 || !fed.insert(id).second)
            throw Refusal("not_now");
        exp += officer->data().number("generalsAtlasExp");
    }
    const Template& data = find("generalsAtlasFactory", sid);
    const int highest = data.number("levelMax");
    if (fed.empty() || formation == state.formations.end() || formation->second.level >= highest)
        throw Refusal("not_now");
    auto& [level, gathered] = formation->second;
    gathered += exp;
    // The entry at the current level is the price of the next one, and one request can raise
    // several levels. If the entries 2 and 3 are 50 and 60, level 2 with 130 gathered becomes
    // level 4 with 20 left, provided that entry 4 is higher than 20.
    while (level < highest && gathered >= data.at("exp", level))
        gathered -= data.at("exp", level++);
    // At the highest level there is nothing left to gather for, so the surplus is dropped.
    if (level == highest)
        gathered = 0;
    state.remove({ fed.begin(), fed.end() });
}

void noteGuideStep(CommandRequest& request)
{
    request.body.readBoolean(); // skips whether the player has finished the tutorial
    int& mark = request.player().part<OfficersState>().guideMark;
    // The mark never goes back, even if an earlier step is reported again.
    mark = std::max(mark, request.body.readShort());
}

void skipGuide(CommandRequest& request)
{
    request.body.readUtf(); // skips the step at which the player has left the tutorial
    request.player().part<OfficersState>().hasSkippedGuide = true;
}

} // namespace

// Which chips a box can hold, and how many. The most expensive box holds all that an officer needs.
std::vector<BoxPrize> prizesOf(const Template& box)
{
    constexpr int captainsCrate = 100; // boxes that cost gems hold 10 chips up to this price
    std::vector<BoxPrize> prizes;
    // Colons divide the groups. The first number of a group is its quality, which also picks its
    // chance from probs, and the others are sids of chips: "2,61005,61010" means two chips of
    // quality 2.
    for (const std::string& group : str_kit::split(box.text("generalsSids"), ":")) {
        std::vector<int> chips;
        str_kit::setIntArrayContent(chips, group, ",");
        const int quality = chips.front();
        chips.erase(chips.begin());
        // The need of the first officer stands for the whole group.
        const int all = find("GeneralsFactory", chips.front() - OfficersState::chipSid).number("summon");
        const int price = box.number("price");
        const auto [fewest, most] = price == 0 ? std::pair(4, 8) : price <= captainsCrate ? std::pair(10, 10) : std::pair(all, all);
        prizes.push_back({ box.at("probs", quality - 1), std::move(chips), fewest, most });
    }
    return prizes;
}

Commands officerCommands()
{
    return {
        { { ServerPort::officer, OfficerRequest::LowSearch }, lowSearch },
        { { ServerPort::officer, OfficerRequest::HighSearch }, highSearch },
        { { ServerPort::officer, OfficerRequest::Summon }, summon },
        { { ServerPort::officer, OfficerRequest::SetPlaces }, setPlaces },
        { { ServerPort::officer, OfficerRequest::Read }, read },
        { { ServerPort::officer, OfficerRequest::SaveGuideStep }, noteGuideStep },
        { { ServerPort::officer, OfficerRequest::SkipGuide }, skipGuide },
        { { ServerPort::officer, OfficerRequest::BuyOffer }, buy },
        { { ServerPort::officer, OfficerRequest::RenewOffers }, renewGoods },
        { { ServerPort::officer, OfficerRequest::ActivateFormation }, activate },
        { { ServerPort::officer, OfficerRequest::UpgradeFormation }, upgrade },
        { { ServerPort::officer, OfficerRequest::OpenBox }, openBox },
    };
}

} // namespace practice
