// The ladder of all servers: captains fight for points, which make their rank, and for tokens, which buy goods.

#include "common/ClientPort.h"
#include "common/FightKind.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/Realm.h"
#include "server/activities/Week.h"
#include "server/crossserver/LadderState.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Battle.h"
#include "server/sea/Deployment.h"
#include "server/sea/Duel.h"
#include "server/sea/InventedCaptains.h"
#include "server/shop/ShopOffers.h"

#include <algorithm>

namespace practice {

// The archive gets every member by reference under a key, so one function can serve both reading
// and writing.
template <class Archive> void fields(LadderOpponentState& opponent, Archive field)
{
    field("id", opponent.id);
    field("isBeaten", opponent.isBeaten);
}

// The three flags for unsent news are not handed to the archive, so they are no part of what is
// kept under these keys. A new member of LadderState needs a line here if it is to be kept.
template <class Archive> void fields(LadderState& ladder, Archive field)
{
    field("points", ladder.points);
    field("tokens", ladder.tokens);
    field("fleets", ladder.fleets);
    field("strongest", ladder.strongest);
    field("opponents", ladder.opponents);
    field("draws", ladder.draws);
    field("day", ladder.day);
    field("fights", ladder.fights);
    field("boughtFights", ladder.boughtFights);
    field("refreshes", ladder.refreshes);
    field("bought", ladder.bought);
}

namespace {

using client::IoBuffer;

// How many places sendRanking puts on a page. The game asks for pages by number, so a page has to
// mean the same length on both sides.
constexpr int pageLength = 20;

int rule(const char* name) { return Catalog::shipped().rules("roleFactory").number(name); }
// The limit for today, not the number of fights left. If the rules gave 5 free fights and the
// player had bought 2, this would be 7, and fight refuses once ladder.fights reaches it.
int mostFights(const LadderState& ladder) { return rule("CSCfreeChallengeCount") + ladder.boughtFights; }

// Somebody on the ladder: an invented captain of another server, or a player of this one
struct Place {
    // Points into the realm or into captains() and owns nothing. The address also identifies the
    // captain when rankOf looks him up.
    const PlayerState* state;
    std::string server;
    int points = 0;
};

// Takes the points from the captain's position in captains(), so the argument has to be a
// reference into that list. The address of a copy would give nonsense.
int pointsOf(const Captain& captain)
{
    constexpr int pointsAPlace = 8;
    // The last captain gets 1 * 8 = 8 points, the one before him 16, and the first of 100 would
    // get 800.
    return static_cast<int>(&captains().back() - &captain + 1) * pointsAPlace;
}

// Builds the whole ladder anew at each call, highest points first. Callers that need several ranks
// should build it once and pass it on, as writeOpponents does.
std::vector<Place> ranking(const RealmState& realm)
{
    std::vector<Place> places;
    // Players without points are left out, which is why writeInfo sends rank 0 for them.
    for (const PlayerState* player : realm.everybody())
        if (player->part<LadderState>().points > 0)
            places.push_back({ player, realm.name(), player->part<LadderState>().points });
    // Invented captains who bear this realm's own name are skipped, since the real players stand
    // for this server.
    for (const Captain& captain : captains())
        if (captain.server != realm.name())
            places.push_back({ &captain.state, captain.server, pointsOf(captain) });
    // The sort is stable, so players come before invented captains with the same points, and ranks
    // don't change between two calls with the same data.
    std::ranges::stable_sort(places, std::greater(), &Place::points);
    return places;
}

// The captain's rank, counted from 1; 0 for a captain without points
int rankOf(const std::vector<Place>& places, const PlayerState& captain) { return placeAmong(places, &captain, &Place::state); }

// Returns a reference into captains() itself, as pointsOf needs it. An id that is not in the list,
// such as one from an older saved state, ends the command with a refusal.
const Captain& captainOf(int id)
{
    auto found = std::ranges::find(captains(), id, [](const Captain& captain) { return captain.state.id; });
    if (found == captains().end())
        throw Refusal("not_now");
    return *found;
}

// The order and width of these fields are the format in which the game reads a place, so they
// can't be changed on this side alone. Pages of the ranking leave isBeaten at false.
void writePlace(IoBuffer& buffer, const Place& place, int rank, bool isBeaten = false)
{
    buffer.writeInt(place.state->id);
    buffer.writeUtf(place.state->name);
    buffer.writeUtf(place.server);
    buffer.writeInt(place.points);
    buffer.writeInt(place.state->fightScore);
    buffer.writeByte(place.state->level);
    buffer.writeInt(rank);
    buffer.writeShort(place.state->headSid);
    buffer.writeShort(place.state->frameSid);
    buffer.writeBoolean(isBeaten);
}

// The places should come from ranking() for the player's realm, because the opponent's rank is
// looked up in them.
void writeCaptain(IoBuffer& buffer, const std::vector<Place>& places, const LadderOpponentState& opponent)
{
    const Captain& captain = captainOf(opponent.id);
    writePlace(buffer, { &captain.state, captain.server, pointsOf(captain) }, rankOf(places, captain.state), opponent.isBeaten);
}

// Writes the player's points, tokens, rank and fights.
void writeInfo(const PlayerState& player, IoBuffer& buffer)
{
    const LadderState& ladder = player.part<LadderState>();
    buffer.writeInt(ladder.points);
    buffer.writeInt(ladder.tokens);
    // A player without points is not in the ranking, so the costly list isn't built for him.
    buffer.writeInt(ladder.points > 0 ? rankOf(ranking(*player.realm), player) : 0);
    // The game gets the limit and the used fights separately. It sends the limit back in buyFight
    // and the number of refreshes back in refresh, where both are compared with the server's
    // values.
    buffer.writeShort(mostFights(ladder));
    buffer.writeShort(ladder.fights);
    buffer.writeShort(ladder.refreshes);
    buffer.writeBoolean(true); // whether the ladder is open
}

void writeOpponents(const PlayerState& player, IoBuffer& buffer)
{
    const std::vector<LadderOpponentState>& opponents = player.part<LadderState>().opponents;
    // One ranking serves all opponents. Without opponents there is nobody to look up, so none is
    // built.
    std::vector<Place> places = opponents.empty() ? std::vector<Place>() : ranking(*player.realm);
    buffer.writeByte(static_cast<int>(opponents.size()));
    for (const LadderOpponentState& opponent : opponents)
        writeCaptain(buffer, places, opponent);
}

// The fleet that the player has saved, or else his strongest one
const std::vector<FleetState>& fleetsOf(const LadderState& ladder) { return ladder.fleets.empty() ? ladder.strongest : ladder.fleets; }

// Lists the goods of the day on which the given time falls, with the daily limit and what the
// player has already bought of each.
void writeGoods(const PlayerState& player, IoBuffer& buffer, int time)
{
    const std::vector<LadderGood>& goods = ladderGoods(dayOf(time));
    buffer.writeByte(static_cast<int>(goods.size()));
    for (const LadderGood& good : goods) {
        buffer.writeShort(good.sid);
        buffer.writeInt(good.price());
        buffer.writeShort(good.most);
        buffer.writeShort(entryOf(player.part<LadderState>().bought, good.sid));
    }
    // The goods and the purchase limits change with the day, so the game learns how long this list
    // holds.
    buffer.writeInt(secondsToMidnight(time));
}

// The push in enter, the reply in sendState and the block for the whole player share this layout,
// so a change here changes all three.
void writeAll(const PlayerState& player, IoBuffer& buffer, int time)
{
    writeInfo(player, buffer);
    writeOpponents(player, buffer);
    writeFleets(buffer, fleetsOf(player.part<LadderState>()));
    writeGoods(player, buffer, time);
}

// Draws three opponents from other servers: a stronger one, one like the player, and a weaker one.
void drawOpponents(PlayerState& player)
{
    // The candidates are a window of 3 * 5 = 15 neighbouring captains around the player's
    // strength, and each group of five yields one opponent.
    constexpr int kinds = 3, ofEach = 5;
    LadderState& ladder = player.part<LadderState>();
    std::vector<const Captain*> others;
    for (const Captain& captain : captains())
        if (captain.server != player.realm->name())
            others.push_back(&captain);
    auto isWeaker = [&](const Captain* captain) { return captain->state.fightScore <= player.fightScore; };
    // The index of the first captain who is not stronger than the player, or the size of the list
    // if all are stronger. This relies on captains() running from the strongest to the weakest.
    int equal = static_cast<int>(std::ranges::find_if(others, isWeaker) - others.begin());
    // With equal = 20 the window starts at 20 - 7 = 13, so the groups are 13 to 17, 18 to 22 and
    // 23 to 27. The clamp keeps the window inside the list: equal = 3 starts at 0. It needs at
    // least 15 captains of other servers, as the upper bound must not fall below 0.
    int strongest = std::clamp(equal - kinds * ofEach / 2, 0, static_cast<int>(others.size()) - kinds * ofEach);
    ++ladder.draws;
    ladder.opponents.clear();
    for (int kind = 0; kind < kinds; ++kind) {
        // Draw 1 takes turns 1, 2, 3 and draw 2 takes 2, 4, 1. As 1, 2 and 3 share no factor with
        // 5, five draws in a row go through all five captains of each group.
        int turn = ladder.draws * (kind + 1) % ofEach; // so that not always the same three opponents come together
        // The order of pushing matters: fight picks the reward by the opponent's position, and the
        // strongest group comes first.
        ladder.opponents.push_back({ others[static_cast<std::size_t>(strongest + kind * ofEach + turn)]->state.id });
    }
}

// Can be called at any time, as it does nothing while the day stays the same.
void beginDay(PlayerState& player, int time)
{
    LadderState& ladder = player.part<LadderState>();
    int before = std::exchange(ladder.day, dayOf(time));
    if (before == ladder.day)
        return;
    // Points, tokens, saved fleets and opponents outlast the day. The counters and purchases start
    // again.
    ladder.fights = ladder.boughtFights = ladder.refreshes = 0;
    ladder.bought.clear();
    // A day of 0 means that the ladder had no day yet, so there is nothing outdated in the game to
    // correct.
    ladder.hasNews = ladder.hasNewGoods = before != 0;
}

void begin(PlayerState& player, int)
{
    if (player.past == Past::Veteran)
        player.part<LadderState>().tokens = 60;
}

void tell(PlayerState& player, std::vector<Push>& pushes, int time)
{
    LadderState& ladder = player.part<LadderState>();
    // Reading a flag also clears it, so a change is pushed once, however many commands set the
    // flag before.
    if (std::exchange(ladder.hasNews, false))
        pushes.push_back(pushOf(ClientPort::ladder, LadderPush::Info, [&](IoBuffer& push) { writeInfo(player, push); }));
    if (std::exchange(ladder.hasNewGoods, false))
        pushes.push_back(pushOf(ClientPort::ladder, LadderPush::Goods, [&](IoBuffer& push) { writeGoods(player, push, time); }));
    if (std::exchange(ladder.hasNewOpponents, false))
        pushes.push_back(pushOf(ClientPort::ladder, LadderPush::Opponents, [&](IoBuffer& push) { writeOpponents(player, push); }));
}

// The level check for the commands of the ladder. All handlers but sendRanking pass through here,
// some of them by way of opponentIn.
PlayerState& captainIn(CommandRequest& request)
{
    PlayerState& player = request.player();
    if (player.level < rule("CSCchallengeLevelLimit"))
        throw Refusal("not_now");
    return player;
}

// As long as the player has saved no fleet, his strongest one fights. His game is told if the strongest fleet has changed.
void enter(CommandRequest& request)
{
    PlayerState& player = captainIn(request);
    LadderState& ladder = player.part<LadderState>();
    // The strongest fleet is renewed even if the player has saved one, so that it is up to date
    // should the saved one become empty.
    const std::vector<FleetState> before = std::exchange(ladder.strongest, bestFleet(player));
    // Two fleets count as the same if type, number and slot of their ships agree in the same
    // order.
    auto parts = [](const FleetState& stack) { return std::tuple(stack.sid, stack.count, stack.slot); };
    if (!ladder.fleets.empty() || std::ranges::equal(before, ladder.strongest, {}, parts, parts))
        return;
    const Push push = pushOf(ClientPort::ladder, LadderPush::Everything, [&](IoBuffer& buffer) { writeAll(player, buffer, now()); });
    request.session->pushLater(push.clientPort, push.payload);
}

void sendState(CommandRequest& request)
{
    PlayerState& player = captainIn(request);
    // The list is empty until the first draw. Later, fight and refresh replace the opponents, so
    // they stay the same between visits.
    if (player.part<LadderState>().opponents.empty())
        drawOpponents(player);
    // Has to come before writeAll, which sends this fleet if the player has saved none.
    player.part<LadderState>().strongest = bestFleet(player);
    writeAll(player, request.reply, now());
}

// Draws new opponents. The game sends the number of refreshes that it knows of, so that nobody pays twice for the same one.
void refresh(CommandRequest& request)
{
    PlayerState& player = captainIn(request);
    LadderState& ladder = player.part<LadderState>();
    // If the numbers differ, nothing is paid or drawn. The reply still holds the current
    // opponents, and the news brings the right number of refreshes to the game.
    if (request.body.readShort() == ladder.refreshes) {
        bool isFree = ladder.refreshes < rule("CSCfreeFlushChallengeListCount");
        // Paying comes before the count and the draw, so a refused payment leaves both as they
        // were.
        if (!isFree)
            player.payGems(rule("CSCflushChallengeListGemCost"));
        ++ladder.refreshes;
        drawOpponents(player);
    }
    ladder.hasNews = true;
    writeOpponents(player, request.reply);
}

void buyFight(CommandRequest& request)
{
    PlayerState& player = captainIn(request);
    LadderState& ladder = player.part<LadderState>();
    // Set before the check, so that a game with an outdated number is corrected even though
    // nothing is bought.
    ladder.hasNews = true;
    if (request.body.readShort() != mostFights(ladder))
        return;
    const std::vector<int> prices = Catalog::shipped().rules("roleFactory").list("CSCaddChallengeCountGemCostArray");
    // The price rises with the fights bought today, and the last one holds for all further fights:
    // with prices 10, 20, 30 the fourth fight costs 30 again. The list must have at least one
    // entry.
    player.payGems(prices[std::min(static_cast<std::size_t>(ladder.boughtFights), prices.size() - 1)]);
    ++ladder.boughtFights;
}

void exchange(CommandRequest& request)
{
    PlayerState& player = captainIn(request);
    LadderState& ladder = player.part<LadderState>();
    int sid = request.body.readShort();
    const std::vector<LadderGood>& goods = ladderGoods(dayOf(now()));
    auto good = std::ranges::find(goods, sid, &LadderGood::sid);
    if (good == goods.end()) // the shop sells other goods each day
        throw Refusal("not_sold");
    // Both conditions are checked before anything changes. The limit holds for a day, since
    // beginDay clears the purchases.
    if (entryOf(ladder.bought, sid) >= good->most || ladder.tokens < good->price())
        throw Refusal("not_now");
    ladder.tokens -= good->price();
    ++ladder.bought[sid];
    player.addProp(sid, 1);
    request.reply.writeShort(sid);
    // The reply carries the tokens that are left, so this command doesn't set hasNews.
    request.reply.writeInt(ladder.tokens);
}

void saveFleet(CommandRequest& request)
{
    PlayerState& player = captainIn(request);
    std::vector<FleetState> fleets = readSquadrons(request);
    // The ships are checked when the fleet is saved. Saving an empty fleet would make the
    // strongest one fight again.
    if (!player.hasShips(fleets))
        throw Refusal("needFleet");
    player.part<LadderState>().fleets = fleets;
}

// Finds the opponent among those drawn for this player, so no other captain can be fought or
// inspected. The reference points into the player's list and ends with the next draw.
LadderOpponentState& opponentIn(CommandRequest& request)
{
    std::vector<LadderOpponentState>& opponents = captainIn(request).part<LadderState>().opponents;
    auto found = std::ranges::find(opponents, request.body.readInt(), &LadderOpponentState::id);
    if (found == opponents.end())
        throw Refusal("ranking_error");
    return *found;
}

void sendDetails(CommandRequest& request)
{
    const LadderOpponentState& opponent = opponentIn(request);
    writeCaptain(request.reply, ranking(request.realm()), opponent);
    // The same defence that fight uses, so the game shows the fleet that the player would meet.
    writeFleets(request.reply, captainOf(opponent.id).state.defence);
    writeCrew(request.reply, captainOf(opponent.id).state);
}

void fight(CommandRequest& request)
{
    // The wins stand in the order in which drawOpponents adds the opponents: the stronger one is
    // worth 30 points and 8 tokens, the weaker one 10 and 4. A defeat still brings 2 points and 1
    // token.
    constexpr struct {
        int points;
        int tokens;
        const char* rewards;
    } wins[] { { 30, 8, "5,5000:10,30" }, { 20, 6, "5,4000:10,20" }, { 10, 4, "5,3000:10,10" } }, defeat { 2, 1, "" };
    LadderOpponentState& opponent = opponentIn(request);
    PlayerState& player = request.player();
    LadderState& ladder = player.part<LadderState>();
    const std::vector<FleetState>& fleets = fleetsOf(ladder);
    if (fleets.empty())
        throw Refusal("needFleet");
    if (ladder.fights >= mostFights(ladder))
        throw Refusal("challenge_cout_is_over");
    if (opponent.isBeaten)
        throw Refusal("alliance_challenge_successed");
    const PlayerState& captain = captainOf(opponent.id).state;
    Battle battle(BattleSide::of(player, fleets), BattleSide::of(captain, captain.defence), static_cast<unsigned>(now() + opponent.id));
    countDuel(player, battle, Battle::Attacker);
    // The opponent's distance from the start of the list is his index, 0 to 2, and so selects the
    // entry in wins. This needs a reference into the list and no draw in between.
    const auto& gain = battle.attackerWins() ? wins[&opponent - ladder.opponents.data()] : defeat;
    // A lost fight uses up one of the day's fights, too.
    ++ladder.fights;
    ladder.points += gain.points;
    ladder.tokens += gain.tokens;
    opponent.isBeaten = battle.attackerWins();
    std::vector<RewardState> rewards = grownSpoils(rewardsIn(gain.rewards), player.level);
    player.giveAll(rewards);
    // Points and tokens are added after giveAll because the ladder has already counted them. They
    // are here for the game to show.
    rewards.push_back({ RewardType::Points, gain.points });
    rewards.push_back({ RewardType::Tokens, gain.tokens });
    writeRewards(request.reply, rewards);
    request.reply.writeBoolean(battle.attackerWins());
    battle.write(request.reply, BattleKind::Ladder);
    // Must come after the last use of opponent, since a draw clears the list to which it refers.
    if (std::ranges::all_of(ladder.opponents, &LadderOpponentState::isBeaten))
        drawOpponents(player);
    ladder.hasNews = ladder.hasNewOpponents = true;
}

void sendRanking(CommandRequest& request)
{
    std::vector<Place> places = ranking(request.realm());
    // Pages count from 0. With 45 places, page 2 starts at 40, ends at 45 and holds ranks 41 to
    // 45.
    std::size_t first = static_cast<std::size_t>(pageLength * request.body.readUnsignedByte());
    std::size_t end = std::min(first + pageLength, places.size());
    // For a page beyond the end, say first = 60 with 45 places, end is 45 and the count 45 - 45 =
    // 0. Without the inner min the unsigned subtraction would wrap around.
    request.reply.writeByte(static_cast<int>(end - std::min(first, end)));
    for (std::size_t i = first; i < end; ++i)
        writePlace(request.reply, places[i], static_cast<int>(i) + 1);
}

} // namespace

// Computed from the prop itself, so the price shown by writeGoods and the one taken by exchange
// agree.
int LadderGood::price() const { return priceOf(Good { sid }.content(), tokenShare); }

const std::vector<LadderGood>& ladderGoods(int day)
{
    // Each pair is the sid of a prop and how many of it a player can buy in a day.
    static const std::vector<LadderGood> turns[] {
        { { 2021, 5 }, { 2018, 3 }, { 2009, 3 }, { 4002, 1 }, { 2051, 3 } },
        { { 2022, 2 }, { 2041, 2 }, { 2009, 3 }, { 4001, 3 }, { 902, 5 } },
        { { 2021, 5 }, { 4003, 1 }, { 2052, 2 }, { 2018, 3 }, { 2044, 1 } },
    };
    // Three lists take turns: day 7 gives 7 % 3 = 1, the second list. They are static, so the
    // returned reference stays valid.
    return turns[static_cast<std::size_t>(day) % std::size(turns)];
}

// A const object at namespace scope would be visible in its own file alone, so extern is needed
// for others to refer to it.
extern const Area ladderArea {
    .name = "ladder",
    .commands = {
        { { ServerPort::ladder, LadderRequest::RenewOpponents }, refresh },
        { { ServerPort::ladder, LadderRequest::Exchange }, exchange },
        { { ServerPort::ladder, LadderRequest::GetRanking }, sendRanking },
        { { ServerPort::ladder, LadderRequest::SaveFleet }, saveFleet },
        { { ServerPort::ladder, LadderRequest::Fight }, fight },
        { { ServerPort::ladder, LadderRequest::GetOpponent }, sendDetails },
        { { ServerPort::ladder, LadderRequest::GetLadder }, sendState },
        { { ServerPort::ladder, LadderRequest::BuyFight }, buyFight },
        { { ServerPort::ladder, LadderRequest::Enter }, enter },
    },
    .player = { .kept = kept<LadderState>, .begin = begin, .advance = beginDay },
    .block = { { "server war",
        [](const PlayerState& player, IoBuffer& buffer, int time) {
            buffer.writeBoolean(true);
            buffer.writeBoolean(true);
            writeAll(player, buffer, time);
        } } },
    .tell = tell,
};

} // namespace practice
