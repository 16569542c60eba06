/*
 * Answers the client's requests about the war between alliances of two game servers, and names the
 * fields under which the state of that war is stored. Most requests start by building a
 * WarRequest, which finds the war of the player's own alliance in the realm's HegemonyState;
 * reports are looked up in the realm directly. The handlers check the request and write the reply
 * in a fixed order of bytes, while enrolment itself is left to the two enrol functions. The area
 * at the end ties each handler to its request, and hooks the functions that begin and advance the
 * war into the realm.
 */
#include "common/AllianceLimits.h"
#include "common/FightKind.h"
#include "common/MailType.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceNews.h"
#include "server/alliancewar/Hegemony.h"
#include "server/alliancewar/HegemonyState.h"
#include "server/alliancewar/WarChest.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Deployment.h"
#include "server/sea/InventedCaptains.h"

#include <algorithm>
#include <functional>
#include <tuple>

namespace practice {

template <class Archive> void fields(HegemonyFighterState& fighter, Archive field)
{
    field("id", fighter.id);
    field("name", fighter.name);
    field("level", fighter.level);
    field("headSid", fighter.headSid);
    field("frameSid", fighter.frameSid);
    field("power", fighter.power);
    field("fleets", fighter.fleets);
    field("isBeaten", fighter.isBeaten);
    field("fights", fighter.fights);
    field("victories", fighter.victories);
    field("sunk", fighter.sunk);
}

template <class Archive> void fields(HegemonyTeamState& team, Archive field)
{
    field("id", team.id);
    field("name", team.name);
    field("server", team.server);
    field("fighters", team.fighters);
}

// Fighters are stored as places in the teams' lists, not as ids, so a stored fight can only be
// read together with the teams of its war.
template <class Archive> void fields(HegemonyFightState& fight, Archive field)
{
    field("report", fight.report);
    field("round", fight.round);
    field("number", fight.number);
    field("isOwnAttack", fight.isOwnAttack);
    field("isOwnVictory", fight.isOwnVictory);
    field("fighters", fight.fighters);
}

template <class Archive> void fields(HegemonyWarState& war, Archive field)
{
    field("teams", war.teams);
    field("fights", war.fights);
    field("rounds", war.rounds);
    field("isWon", war.isWon);
}

template <class Archive> void fields(HegemonyReportState& report, Archive field)
{
    field("id", report.id);
    field("round", report.round);
    field("at", report.at);
    field("alliances", report.alliances);
    field("names", report.names);
    field("servers", report.servers);
    field("attackerWins", report.attackerWins);
    field("battle", report.battle);
}

template <class Archive> void fields(HegemonyState& state, Archive field)
{
    field("stage", state.stage);
    field("endsAt", state.endsAt);
    field("nextAt", state.nextAt);
    field("round", state.round);
    field("number", state.number);
    field("wars", state.wars);
    field("reports", state.reports);
    field("lastReport", state.lastReport);
}

namespace {

using client::IoBuffer;
using State = HegemonyState;
using War = HegemonyWarState;
using Fighter = HegemonyFighterState;

// A request about the war, together with the war of the player's alliance
struct WarRequest : MemberRequest {
    // Looks the war up by the alliance's id and leaves the pointer null if there is none. Handlers
    // that can answer without a war test the pointer themselves, the others call getWar.
    explicit WarRequest(CommandRequest& request, int office = Ordinary)
        : MemberRequest(request, office)
        , state(realm.part<HegemonyState>())
    {
        if (auto found = state.wars.find(alliance.id); found != state.wars.end())
            war = &found->second;
    }
    // The war, if the alliance has enrolled and its enemy is known. Otherwise the request is refused.
    War& getWar() const
    {
        // A war exists from the alliance's enrolment on, but its enemy keeps the id 0 until one is
        // found. The null test has to come first, since the second test reads through the pointer.
        if (!war || war->teams[War::Enemy].id == 0)
            throw Refusal("no_war_here");
        return *war;
    }

    State& state;
    War* war = nullptr; // null before the alliance has enrolled
};

int sizeOf(const HegemonyTeamState& team) { return static_cast<int>(team.fighters.size()); }

int powerOf(const HegemonyTeamState& team)
{
    int sum = 0;
    for (const Fighter& fighter : team.fighters)
        sum += fighter.power;
    return sum;
}

void writeFighter(IoBuffer& buffer, const Fighter& fighter)
{
    buffer.writeByte(fighter.level);
    buffer.writeUtf(fighter.name);
}

void writeHead(IoBuffer& buffer, const Fighter& fighter)
{
    buffer.writeInt(fighter.headSid);
    buffer.writeInt(fighter.frameSid);
}

// Writes the fights of one round, each from the attacker's side: first the attacker, then whether
// he won, then the defender. A round without fights gives just the count 0.
void writeFights(IoBuffer& buffer, const War& war, int round)
{
    // The fights are gathered first because their number goes ahead of them in the reply.
    std::vector<const HegemonyFightState*> fights;
    for (const HegemonyFightState& fight : war.fights)
        if (fight.round == round)
            fights.push_back(&fight);
    buffer.writeByte(static_cast<int>(fights.size()));
    for (const HegemonyFightState* fight : fights) {
        // The index of the attacking team. If the enemy attacked it is 1, and 1 - first below
        // gives 0, the own team, as defender.
        std::size_t first = fight->isOwnAttack ? War::Own : War::Enemy;
        // The stored number is a place in the team's list, so the order of a team's fighters must
        // not change once it has fought.
        auto fighter
            = [&](std::size_t team) -> const Fighter& { return war.teams[team].fighters[static_cast<std::size_t>(fight->fighters[team])]; };
        buffer.writeByte(fight->round);
        buffer.writeByte(fight->number);
        buffer.writeInt(fight->report);
        buffer.writeInt(war.teams[first].id);
        writeFighter(buffer, fighter(first));
        // Turns the own team's result into the attacker's. If the enemy attacked and the own team
        // lost, both flags are false, so they are equal and the attacker has won.
        buffer.writeBoolean(fight->isOwnVictory == fight->isOwnAttack);
        writeHead(buffer, fighter(first));
        writeFighter(buffer, fighter(1 - first));
        writeHead(buffer, fighter(1 - first));
    }
}

// Writes both teams and the state of the war. The teams go out own first, but the numbers of
// unbeaten fighters go out enemy first, and the client reads them by position.
void writeWar(IoBuffer& buffer, const War& war, int round)
{
    const auto& [own, enemy] = war.teams;
    buffer.writeInt(own.id);
    buffer.writeUtf(own.name);
    buffer.writeUtf(own.server);
    buffer.writeInt(sizeOf(own));
    buffer.writeInt(powerOf(own));
    buffer.writeInt(enemy.id);
    buffer.writeUtf(enemy.name);
    buffer.writeUtf(enemy.server);
    buffer.writeInt(sizeOf(enemy));
    buffer.writeInt(powerOf(enemy));
    buffer.writeBoolean(!war.isWon);
    buffer.writeInt(leftIn(enemy));
    buffer.writeInt(leftIn(own));
    buffer.writeBoolean(war.isWon);
    // The realm counts one round for its wars together, while each war has its own number of
    // rounds. With the realm in round 7 and a war of 5 rounds, the fights of round 5 are sent.
    int current = std::min(round, war.rounds);
    buffer.writeInt(current);
    buffer.writeInt(war.rounds);
    writeFights(buffer, war, current);
}

// The reply's length depends on the stage: without a war it ends after the flag, during enrolment
// and matching it holds a few facts about the own team, and in other stages the whole war.
void sendData(CommandRequest& request)
{
    WarRequest at(request);
    IoBuffer& reply = request.reply;
    reply.writeByte(at.state.stage);
    reply.writeInt(0);
    reply.writeBoolean(at.war != nullptr);
    if (!at.war)
        return;
    const HegemonyTeamState& own = at.war->teams[War::Own];
    reply.writeInt(own.id);
    switch (at.state.stage) {
    case State::Enrolment:
        reply.writeBoolean(hasEnrolled(at.realm, at.alliance.id, at.player.id));
        return reply.writeInt(sizeOf(own));
    case State::Matching:
        reply.writeInt(sizeOf(own));
        reply.writeInt(powerOf(own));
        return reply.writeUtf(own.server);
    }
    writeWar(reply, *at.war, at.state.round);
}

// Tells whether the player can enrol himself or his alliance now.
void sendBubble(CommandRequest& request)
{
    WarRequest at(request);
    // An alliance is enrolled by its officers, so ordinary members aren't told about that chance.
    bool canEnrolAlliance = canEnrol(at.realm, at.alliance) && at.member.office != Ordinary;
    // The same three conditions that enrolPlayer checks. A war in the map means that the alliance
    // has enrolled, which has to happen before its members can.
    bool canEnrolHimself = at.war && at.state.stage == State::Enrolment && !hasEnrolled(at.realm, at.alliance.id, at.player.id);
    request.reply.writeBoolean(canEnrolAlliance || canEnrolHimself);
}

// Level and material are checked before canEnrol, so that the player learns the particular reason
// instead of a general one.
void enrolAlliance(CommandRequest& request)
{
    WarRequest at(request, Deputy);
    if (at.alliance.level < AllianceLimits::hegemonyLevel)
        throw Refusal("allianceWar_Technology_Limit_Level");
    if (chestOf(at.realm, at.alliance).material < AllianceLimits::hegemonyMaterial)
        throw Refusal("newAllianceWar_material_lack");
    // An existing war tells the two remaining reasons apart: with one the alliance is already in,
    // without one enrolment isn't open to it.
    if (!canEnrol(at.realm, at.alliance))
        throw Refusal(at.war ? "has_enrolled" : "enrolment_closed");
    enrol(at.realm, at.alliance, at.now);
}

// Enrols the player with the fleets from the request. While he is in the team a second request is
// refused, so the fleets of the first one stand.
void enrolPlayer(CommandRequest& request)
{
    WarRequest at(request);
    std::vector<FleetState> fleets = readPlacesLast(request.body);
    checkShips(at.player, fleets);
    checkSize(at.player, fleets);
    if (!at.war || at.state.stage != State::Enrolment)
        throw Refusal("enrolment_closed");
    if (hasEnrolled(at.realm, at.alliance.id, at.player.id))
        throw Refusal("not_now");
    enrol(at.realm, at.alliance, at.player, fleets, at.now);
}

// Joins two sources: name, power, level and ships come from the copy made for the war, the crew
// from the player's state as it is passed in.
void writeLineUp(IoBuffer& buffer, const Fighter& fighter, const PlayerState& player)
{
    buffer.writeUtf(fighter.name);
    buffer.writeInt(fighter.power);
    buffer.writeInt(fighter.level);
    writeHead(buffer, fighter);
    buffer.writeBoolean(fighter.isBeaten);
    writeFleets(buffer, fighter.fleets);
    // Members whom the server plays get their crew from withCrew, others have it in their own
    // state.
    if (player.past == Past::Stranger)
        writeCrew(buffer, withCrew(player));
    else
        writeCrew(buffer, player);
}

void sendTeam(CommandRequest& request)
{
    WarRequest at(request);
    int id = request.body.readInt();
    // Needed before the choice below, because the branch for the own team reads the war without
    // getWar.
    if (!at.war)
        throw Refusal("no_war_here");
    // The own team can be seen as soon as the alliance has enrolled. Any other id stands for the
    // enemy, whatever its value, and is refused until the enemy is known.
    const HegemonyTeamState& team = id == at.alliance.id ? at.war->teams[War::Own] : at.getWar().teams[War::Enemy];
    request.reply.writeInt(team.id);
    request.reply.writeByte(sizeOf(team));
    for (const Fighter& fighter : team.fighters) {
        // Enemies are invented, so their state is made anew from their number. Own fighters are
        // looked up in the realm, and one who isn't found there is written with an empty
        // PlayerState.
        if (team.id != at.alliance.id)
            writeLineUp(request.reply, fighter, foreigner(fighter.id, at.now));
        else if (const PlayerState* player = at.realm.find(fighter.id))
            writeLineUp(request.reply, fighter, *player);
        else
            writeLineUp(request.reply, fighter, PlayerState());
    }
}

void sendFights(CommandRequest& request)
{
    WarRequest at(request);
    writeFights(request.reply, at.getWar(), request.body.readInt());
}

void sendRanks(CommandRequest& request)
{
    // The WarRequest is a temporary, but getWar returns a reference into the realm's state, so the
    // teams outlive it.
    for (const HegemonyTeamState& team : WarRequest(request).getWar().teams) {
        std::vector<const Fighter*> ranks;
        for (const Fighter& fighter : team.fighters)
            ranks.push_back(&fighter);
        // Sorts downwards by victories, then sunk ships, then power: 3 victories with 10 sunk come
        // before 2 with 40. Equal fighters keep the team's order. Pointers are sorted because the
        // fights refer to places in the team's own list.
        std::ranges::stable_sort(
            ranks, std::greater(), [](const Fighter* fighter) { return std::tuple(fighter->victories, fighter->sunk, fighter->power); });
        request.reply.writeByte(sizeOf(team));
        for (const Fighter* fighter : ranks) {
            request.reply.writeUtf(fighter->name);
            for (int number : { fighter->power, fighter->sunk, fighter->victories })
                request.reply.writeInt(number);
        }
    }
}

// Sends a fight's report, also to players who know it from the chat. It counts as won if the named alliance has won.
void sendReport(CommandRequest& request)
{
    int alliance = request.body.readInt();
    request.body.readInt(); // skips the round's number
    const std::vector<HegemonyReportState>& reports = request.realm().part<HegemonyState>().reports;
    auto report = std::ranges::find(reports, request.body.readInt(), &HegemonyReportState::id);
    // Reports are kept only for a while, so an id that was shared earlier may no longer be found.
    if (report == reports.end())
        throw Refusal("email_is_gone");
    IoBuffer& reply = request.reply;
    reply.writeInt(report->round);
    reply.writeInt(report->id);
    reply.writeByte(MailType::NewAllianceWarReport);
    for (std::size_t side : { 0, 1 }) {
        reply.writeUtf(report->names[side]);
        reply.writeUtf(report->servers[side]);
    }
    reply.writeInt(report->at);
    // Only the defender's id turns the result round. With alliances 5 and 9 and a victory of the
    // attacker 5, the report counts as lost for 9, but as won for 5 and for any third alliance.
    reply.writeBoolean(report->attackerWins == (alliance != report->alliances[1]));
    reply.writeByte(ReportKind::NewAllianceWar);
    // The battle is stored as hexadecimal digits but sent as plain bytes, which end the reply.
    std::string battle = bytesOf(report->battle);
    reply.write(battle.data(), static_cast<int>(battle.size()));
}

void sendRemaining(CommandRequest& request)
{
    const auto& [own, enemy] = WarRequest(request).getWar().teams;
    request.reply.writeInt(leftIn(enemy));
    request.reply.writeInt(leftIn(own));
}

// Reports hold names as text, so a renaming has to be carried into each of them.
void follow(RealmState& realm, const Renaming& renaming)
{
    for (HegemonyReportState& report : realm.part<HegemonyState>().reports)
        for (std::string& name : report.names)
            renaming.follow(name);
}

} // namespace

// A const at namespace scope would be visible in this file only, hence the extern. The realm's
// hooks come from Hegemony.h.
extern const Area hegemonyArea {
    .name = "hegemony",
    .commands = {
        { { ServerPort::newAllianceWar, NewAllianceWarRequest::GetWar }, sendData },
        { { ServerPort::newAllianceWar, NewAllianceWarRequest::CheckEnrolment }, sendBubble },
        { { ServerPort::newAllianceWar, NewAllianceWarRequest::EnrolAlliance }, enrolAlliance },
        { { ServerPort::newAllianceWar, NewAllianceWarRequest::EnrolPlayer }, enrolPlayer },
        { { ServerPort::newAllianceWar, NewAllianceWarRequest::GetTeam }, sendTeam },
        { { ServerPort::newAllianceWar, NewAllianceWarRequest::GetFights }, sendFights },
        { { ServerPort::newAllianceWar, NewAllianceWarRequest::GetRanking }, sendRanks },
        { { ServerPort::newAllianceWar, NewAllianceWarRequest::GetReport }, sendReport },
        { { ServerPort::newAllianceWar, NewAllianceWarRequest::CountRemaining }, sendRemaining },
    },
    .realm = { .kept = kept<HegemonyState>, .begin = beginHegemony, .advance = liveInHegemony, .nextDue = nextInHegemony, .renamed = follow },
};

} // namespace practice
