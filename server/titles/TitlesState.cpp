#include "server/titles/TitlesState.h"

#include "common/AttributeId.h"
#include "common/ClientPort.h"
#include "common/MessageKind.h"
#include "common/Pushes.h"
#include "common/SocialTerms.h"
#include "server/RealmState.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/Islands.h"
#include "server/arena/ArenaState.h"
#include "server/chat/ChatState.h"
#include "server/equipment/ArmouryState.h"
#include "server/officers/OfficersState.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Battle.h"
#include "server/tasks/Achievements.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <limits>
#include <set>

namespace practice {

template <class Archive> void fields(TitlesState& titles, Archive field)
{
    field("won", titles.won);
    field("worn", titles.worn);
    field("progress", titles.progress);
}

template <class Archive> void fields(TitleWeekState& state, Archive field) { field("week", state.week); }

namespace {

using client::IoBuffer;

const std::map<int, Template>& all() { return Catalog::shipped().all("tittleSystemFactory"); }

int duels(const PlayerState& player) { return timesOf(player, Deed::Duel); }
int ships(const PlayerState& player) { return timesOf(player, Deed::Ship); }
int commandLevel(const PlayerState& player) { return player.commandLevel(); }

int highestResearch(const PlayerState& player)
{
    int highest = 0;
    for (const auto& [site, building] : player.buildings)
        for (auto [technology, level] : building.researched)
            highest = std::max(highest, level);
    return highest;
}

int kindsOfEquipment(const PlayerState& player)
{
    std::set<int> kinds;
    for (const EquipmentState& piece : player.part<ArmouryState>().pieces)
        kinds.insert(piece.sid);
    return static_cast<int>(kinds.size());
}

int campaignStars(const PlayerState& player)
{
    constexpr int sumOfStars = 25;
    return static_cast<int>(achievementValue(player, sumOfStars));
}

int victories(const PlayerState& player) { return timesOf(player, Deed::Victory); }
int help(const PlayerState& player) { return timesOf(player, Deed::Help); }
int conquests(const PlayerState& player) { return timesOf(player, Deed::Conquest); }
int raids(const PlayerState& player) { return timesOf(player, Deed::Raid); }
int assaults(const PlayerState& player) { return timesOf(player, Deed::Assault); }
int given(const PlayerState&) { return 0; } // titles that the server gives have no progress

using enum AttributeId::OfShips;

// A title's progress, and what the title adds to the ships of a player who wears it, in percent
struct Rule {
    int (*progress)(const PlayerState& player);
    std::map<int, int> effects;
};
const std::map<int, Rule> rules {
    { 1, { victories, { { Attack, 1 } } } },
    { 2, { commandLevel, { { Defence, 1 } } } },
    { 3, { ships, { { Life, 1 } } } },
    { 4, { help, { { Steadiness, 2 } } } },
    { 5, { conquests, { { Evasion, 1 } } } },
    { 6, { duels, { { Attack, 2 } } } },
    { 7, { highestResearch, { { Accuracy, 2 } } } },
    { 8, { ships, { { Life, 2 } } } },
    { 9, { kindsOfEquipment, { { Defence, 2 } } } },
    { 10, { raids, { { Critical, 2 } } } },
    { 11, { duels, { { Attack, 3 } } } },
    { 12, { commandLevel, { { Defence, 3 } } } },
    { 13, { assaults, { { Evasion, 3 } } } },
    { 14, { campaignStars, { { Life, 3 } } } },
    { 15, { given, { { Defence, 4 } } } },
    { 16, { given, { { Life, 5 } } } },
    { 17, { given, { { Attack, 5 } } } },
    { 18, { given, { { Critical, 5 } } } },
    { 19, { given, { { Attack, 5 }, { Life, 5 } } } },
    { 20, { given, { { Attack, 5 }, { Defence, 5 }, { Life, 5 } } } },
};

int progressOf(const PlayerState& player, int sid)
{
    auto rule = rules.find(sid);
    const Template* data = Catalog::shipped().find("tittleSystemFactory", sid);
    return data && rule != rules.end() ? std::min(rule->second.progress(player), data->number("totalProgresses")) : 0;
}

// Notes which titles' progress has changed since the last time, and which titles the player has won.
void follow(PlayerState& player)
{
    TitlesState& titles = player.part<TitlesState>();
    for (const auto& [sid, data] : all()) {
        int progress = progressOf(player, sid);
        if (std::exchange(titles.progress[sid], progress) != progress)
            titles.changed.insert(sid);
        if (progress > 0 && progress == data.number("totalProgresses") && titles.won.emplace(sid, 0).second)
            titles.changed.insert(sid);
    }
}

// A title of the week ends a little after the week does, so that a player who wins it again can keep wearing it.
int endOfWeek(int now)
{
    constexpr int overlap = 60;
    return now + secondsToNextWeek(now) + overlap;
}

// Gives a new player the titles for what he has already reached, without telling him any news.
void begin(PlayerState& player, int now)
{
    constexpr int allianceShield = 15;
    constexpr int earned = 14; // titles with sids from 1 to this one are won by progress
    TitlesState& state = player.part<TitlesState>();
    if (player.past == Past::Stranger) {
        if (player.id % 3 == 0)
            state.won[state.worn = player.id / 3 % earned + 1] = 0;
        return;
    }
    follow(player);
    // Veterans and captains begin with the title that members of a victorious alliance get.
    if (player.past == Past::Veteran || player.past == Past::Captain)
        state.won[allianceShield] = endOfWeek(now);
    state.changed.clear();
}

// A captain whom the server has invented wears his title with the highest sid, since nobody chooses for him.
void wearBest(PlayerState& player)
{
    const auto& won = player.part<TitlesState>().won;
    if (player.past == Past::Stranger && !won.empty())
        player.part<TitlesState>().worn = won.rbegin()->first;
}

void advance(PlayerState& player, int now)
{
    TitlesState& titles = player.part<TitlesState>();
    std::erase_if(titles.won, [&](const auto& title) {
        auto [sid, endsAt] = title;
        if (endsAt == 0 || endsAt > now)
            return false;
        titles.changed.insert(sid);
        if (titles.worn == sid)
            titles.ended = std::exchange(titles.worn, 0);
        else
            titles.hasOtherEnded = true;
        return true;
    });
    wearBest(player);
}

int nextDue(const PlayerState& player)
{
    int next = std::numeric_limits<int>::max();
    for (auto [sid, endsAt] : player.part<TitlesState>().won)
        if (endsAt > 0)
            next = std::min(next, endsAt);
    return next;
}

void writeTitle(const PlayerState& player, int sid, IoBuffer& buffer, int now)
{
    auto won = player.part<TitlesState>().won.find(sid);
    bool isWon = won != player.part<TitlesState>().won.end();
    buffer.writeShort(sid);
    buffer.writeInt(isWon && won->second > 0 ? std::max(won->second - now, 1) : 0);
    buffer.writeInt(progressOf(player, sid));
    buffer.writeBoolean(isWon);
}

// Writes the titles that the player has won or has made progress with.
void writeTitles(const PlayerState& player, IoBuffer& buffer, int now)
{
    std::vector<int> known;
    for (const auto& [sid, data] : all())
        if (player.part<TitlesState>().won.contains(sid) || progressOf(player, sid) > 0)
            known.push_back(sid);
    buffer.writeShort(player.part<TitlesState>().worn);
    buffer.writeByte(static_cast<int>(known.size()));
    for (int sid : known)
        writeTitle(player, sid, buffer, now);
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    follow(player);
    TitlesState& titles = player.part<TitlesState>();
    for (int sid : std::exchange(titles.changed, {}))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::Title, [&](IoBuffer& push) { writeTitle(player, sid, push, now); }));
    if (std::exchange(titles.ended, 0))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::TitleNotice, [&](IoBuffer& push) {
            push.writeByte(TitleNotice::Ended);
            push.writeShort(titles.worn);
        }));
    if (std::exchange(titles.hasOtherEnded, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::TitleNotice, [](IoBuffer& push) { push.writeByte(TitleNotice::OtherEnded); }));
}

// A title can't be seen in the chat, so a chat line tells everybody what a player wears. Trying on the same title again adds no
// second line while the first is still there.
void announce(RealmState& realm, const PlayerState& player)
{
    const std::string mark = "[@#$]"; // the game makes a link of a name between two such marks
    const std::string& title = Catalog::shipped().rules("objects").text(all().at(player.part<TitlesState>().worn).text("name"));
    const std::string text = mark + player.name + mark + " wears a new title: " + title;
    if (std::ranges::count(realm.part<ChatState>().lines, text, &LineState::text) == 0)
        say(realm, player, { .type = MessageKind::OfSystem, .text = text });
}

void wear(CommandRequest& request)
{
    int sid = request.body.readUnsignedShort();
    TitlesState& titles = request.player().part<TitlesState>();
    if (!titles.won.contains(sid))
        throw Refusal("tittle_scene_lock");
    titles.worn = sid;
    request.reply.writeShort(sid);
    announce(request.realm(), request.player());
}

// The game reports that a title's time is over. The reply is empty: the server tells the title's end right after it, as news.
void noteEnd(CommandRequest& request) { request.player(); }

// Gives the title to all members of the alliance but captains whom the server has invented.
void giveMembers(RealmState& realm, const AllianceState& alliance, int title, int endsAt)
{
    for (const MemberState& member : alliance.members)
        if (const PlayerState* player = realm.find(member.id); player && player->past != Past::Stranger)
            winTitle(realm.changeable(*player), title, endsAt);
}

void giveTitlesOfWeek(RealmState& realm, int now)
{
    constexpr int shield = 15, lordOfIslands = 16, masterDuellist = 17;
    constexpr int fortThunder = 15006;
    if (std::exchange(realm.part<TitleWeekState>().week, weekOf(now)) == weekOf(now))
        return;
    const int endsAt = endOfWeek(now);
    if (const PlayerState* champion = championOf(realm))
        winTitle(realm.changeable(*champion), masterDuellist, endsAt);
    for (int island : fightIslands())
        if (const AllianceState* holder = holderOf(realm, island)) {
            giveMembers(realm, *holder, shield, endsAt);
            if (island == fortThunder)
                giveMembers(realm, *holder, lordOfIslands, endsAt);
        }
}

} // namespace

void winTitle(PlayerState& player, int sid, int endsAt)
{
    TitlesState& titles = player.part<TitlesState>();
    titles.won[sid] = endsAt;
    titles.changed.insert(sid);
    // he wore this title until it ended while the server was off; now that he has won it again, he goes on wearing it
    if (titles.ended == sid)
        titles.worn = std::exchange(titles.ended, 0);
    wearBest(player);
}

void addTitle(const PlayerState& player, BattleSide& side)
{
    auto worn = rules.find(player.part<TitlesState>().worn);
    if (worn == rules.end())
        return;
    for (auto [attribute, percent] : worn->second.effects)
        for (int slot = 0; slot < OfficersState::places; ++slot)
            side.ofPlaces[{ slot, attribute }] += percent;
}

extern const Area titlesArea {
    .name = "titles",
    .commands
    = { { { ServerPort::player, PlayerRequest::WearTitle }, wear }, { { ServerPort::player, PlayerRequest::ReportTitleEnd }, noteEnd } },
    .player = { .kept = kept<TitlesState>, .begin = begin, .advance = advance, .nextDue = nextDue },
    .realm = { .kept = kept<TitleWeekState>,
        .begin = [](RealmState& realm, int now) { realm.part<TitleWeekState>().week = weekOf(now); },
        .advance = giveTitlesOfWeek,
        .nextDue = [](const RealmState& realm) { return realm.clock + secondsToNextWeek(realm.clock); } },
    .block = { { "titles", writeTitles } },
    .tell = tell,
};

} // namespace practice
