#include "server/alliance/AllianceLife.h"

#include "common/AllianceLimits.h"
#include "common/Pushes.h"
#include "common/SocialTerms.h"
#include "server/LocalTime.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceState.h"
#include "server/friends/FriendCommands.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

namespace {

constexpr int tick = 20; // seconds between two acts of the invented members
constexpr int patience = 20; // seconds until the server answers a request or an invitation to join an alliance

constexpr struct {
    const char* name;
    const char* info;
} ledAlliances[] = {
    { "Open Harbour", "Everybody is welcome, with any ship that floats." },
    { "Night Watch", "We answer when the lamp is lit. Give us a moment." },
    { "Gulls and Terns", "We look out for newcomers and show them the ropes." },
    { "Iron Keel", "Heavy ships, light hearts." },
    { "Saltwind", "Donations first, then dinner." },
    { "The Lanterns", "No ship of ours sails home alone." },
    { "Reef Runners", "Fast hulls and flat water." },
    { "Brass Compass", "We know where we are. Mostly." },
    { "Old Anchor", "Together since the first harbour." },
    { "Stormglass", "We sail when others stay in." },
    { "Blue Pennant", "Fair fights and good manners." },
    { "Cormorants", "We dive deep and come up with something." },
    { "Tidewater", "Slow and steady, every day." },
    { "Northern Lights", "Up late, and awake before you." },
    { "Copper Hulls", "Our ships shine. Our cooks are worse." },
    { "Windlass", "Many hands lift every anchor." },
    { "Coral Guard", "Whoever touches one of us meets all." },
    { "Fog Signal", "You hear us before you see us." },
    { "Deep Sounding", "Thinkers with cannons." },
    { "Halyard", "Pull together, rest together." },
    { "Kingfisher", "Small, quick and colourful." },
    { "Long Swell", "For commanders with patience." },
    { "Driftwood", "Everything finds its shore." },
    { "Sextant Club", "We count the stars and our ships." },
    { "Harbour Rats", "Small crew, big appetite." },
};
enum Led { TakesAll, TakesLater, InvitesNewcomers };

bool isStranger(const PlayerState& player) { return player.past == Past::Stranger; }

std::vector<const PlayerState*> freeStrangers(RealmState& realm)
{
    std::vector<const PlayerState*> free;
    for (const PlayerState* player : realm.everybody())
        if (isStranger(*player) && !realm.part<AlliancesState>().of(player->id))
            free.push_back(player);
    return free;
}

std::array<int, 3> bannerOf(int number)
{
    constexpr int pictures = 8, colors = 9, models = 4;
    return { 52101 + number % pictures, 52201 + number % colors, 52001 + number / 2 % models };
}

constexpr int longAgo = 30 * secondsADay; // seconds since the server's alliances were founded, at the beginning of a realm

void train(AllianceState& alliance)
{
    constexpr int share = 5; // the skills' level is the alliance's, divided by this
    for (int sid : { 3001, 3002, 3003, 3005, 3006 })
        alliance.skills[sid] = { .level = alliance.level / share };
}

// Adds invented members who have joined on different days of the last weeks, and were online in the last days.
void man(RealmState& realm, AllianceState& alliance, std::vector<const PlayerState*>& free, int count, int now)
{
    constexpr int lately = 3 * secondsADay;
    for (; count > 0 && !free.empty() && alliance.room() > 0; --count) {
        const int joinedAt = now - lately - free.back()->id * 198'491 % (longAgo - lately);
        join(realm, alliance, *free.back(),
            { .type = AllianceEventState::Accepted, .at = joinedAt, .player = nameOf(realm, alliance.leader()) }, now);
        MemberState& member = alliance.members.back();
        member.seenAt = now - member.id * 7919 % lately;
        member.total = member.id * 131 % 2000;
        free.pop_back();
    }
}

void beginDay(RealmState& realm, int now)
{
    int day = dayOf(now);
    int before = std::exchange(realm.part<AlliancesState>().day, day);
    if (before == day)
        return;
    const bool isNewWeek = before != 0 && weekOfDay(day) != weekOfDay(before);
    if (isNewWeek)
        mailRankRewards(realm, weekOfDay(before), now);
    for (auto& [id, alliance] : realm.part<AlliancesState>().all) {
        if (isNewWeek)
            alliance.points = 0;
        for (MemberState& member : alliance.members) {
            member.today = 0;
            if (isNewWeek)
                member.week = 0;
            if (monthOfDay(day) != monthOfDay(before))
                member.month = 0;
            if (member.total > 0)
                AllianceNews(realm, alliance, now).tellDonations(member);
        }
    }
}

// Whether the server has to answer for the alliance's leader and deputies, because none of them is played. Otherwise a player who asks to
// join would wait in vain.
bool isLeftToServer(const RealmState& realm, const AllianceState& alliance)
{
    const PlayerState* leader = realm.find(alliance.leader());
    return leader && isAnsweredByServer(*leader) && std::ranges::none_of(alliance.members, [&realm](const MemberState& member) {
        const PlayerState* deputy = member.office == Deputy ? realm.find(member.id) : nullptr;
        return deputy && realm.isPlayed(*deputy);
    });
}

// Answers players who have asked to join. Invented players wait until the alliance's leader himself decides.
void answerRequests(RealmState& realm, AllianceState& alliance, int now)
{
    for (const RequestState& request : std::vector(alliance.requests)) {
        const PlayerState* player = realm.find(request.playerId);
        if (!player || isStranger(*player) || request.at + patience > now)
            continue;
        if (alliance.room() > 0)
            accept(realm, alliance, *player, nameOf(realm, alliance.leader()), now);
        else
            turnAway(realm, alliance, player->id, now);
    }
}

// Answers for invented players whom the alliance has invited. They only join if a member is at least as strong as they
// are.
void answerInvitations(RealmState& realm, AllianceState& alliance, int now)
{
    int best = 0;
    for (const MemberState& member : alliance.members)
        if (const PlayerState* player = realm.find(member.id))
            best = std::max(best, player->fightScore);
    for (const InvitationState& invitation : std::vector(alliance.invitations)) {
        const PlayerState* player = realm.find(invitation.playerId);
        if (!player || !isStranger(*player) || invitation.at + patience > now)
            continue;
        if (player->fightScore <= best && alliance.room() > 0) {
            join(realm, alliance, *player, { .type = AllianceEventState::CameInvited, .player = invitation.by }, now);
            continue;
        }
        std::erase_if(alliance.invitations, [&](const InvitationState& other) { return other.playerId == player->id; });
        const std::string reason
            = alliance.room() > 0 ? " looks for an alliance with stronger captains." : " has found no room in your alliance.";
        if (const PlayerState* host = realm.find(invitation.by))
            mail(realm, host->id, { player->name + " doesn't come", player->name + reason }, now);
    }
}

void inviteNewcomers(RealmState& realm, AllianceState& alliance, int now)
{
    constexpr int ready = 3; // the player's level from which on alliances invite him
    for (const PlayerState* player : realm.everybody())
        if (!isStranger(*player) && player->isCreated && player->level >= ready && !realm.part<AlliancesState>().of(player->id)
            && !player->part<DonorState>().wasInvited && alliance.room() > 0) {
            realm.changeable(*player).part<DonorState>().wasInvited = true;
            invite(realm, alliance, *player, nameOf(realm, alliance.leader()), now);
        }
}

// Lets one of the invented members come online and donate something.
void lookIn(RealmState& realm, AllianceState& alliance, int now)
{
    constexpr int most = 20; // most points that an invented member donates at once
    // Only every sixth tick an invented member takes a share of a red envelope, so that real players find some, too.
    constexpr int pause = 6;
    if (alliance.members.empty())
        return;
    MemberState& member = alliance.members[static_cast<std::size_t>(now / tick) % alliance.members.size()];
    const PlayerState* player = realm.find(member.id);
    if (!player || !isStranger(*player))
        return;
    member.seenAt = now;
    AllianceNews(realm, alliance, now).tellName(AlliancePush::MemberOnline, player->name);
    if (now / tick % pause == 0)
        takeShare(realm, alliance, member.id, now);
    // The number differs from member to member, so that alliances don't grow at the same pace.
    int points = 1 + (now / tick + member.id) % most;
    if (member.today + points > AllianceLimits::pointsADay)
        return;
    countPoints(realm, alliance, member.id, points, now);
    addExp(realm, alliance, points, now);
}

// Lets an invented player join an alliance that players lead, or ask to if it doesn't take him at once.
void applyForOne(RealmState& realm, AllianceState& alliance, int now)
{
    constexpr std::size_t mostWaiting = 3;
    constexpr int pause = 6; // ticks between two requests to join an alliance
    std::vector<const PlayerState*> free = freeStrangers(realm);
    if (now / tick % pause || free.empty() || alliance.requests.size() >= mostWaiting || alliance.room() <= 0)
        return;
    const PlayerState& player = *free[static_cast<std::size_t>(now / tick) % free.size()];
    if (isWelcome(alliance, player))
        join(realm, alliance, player, { .type = AllianceEventState::Accepted }, now);
    else
        ask(realm, alliance, player, now);
}

} // namespace

void beginAlliances(RealmState& realm, int now)
{
    constexpr int fewest = 6;
    constexpr int spread = 7;
    std::vector<const PlayerState*> free = freeStrangers(realm);
    int number = 0;
    for (const auto& [name, info] : ledAlliances) {
        if (free.empty())
            return;
        AllianceState& alliance = found(realm, { name, bannerOf(number), free.back()->id }, now - longAgo);
        alliance.members.front().seenAt = now - number * 1301 % secondsADay;
        free.pop_back();
        alliance.info = info;
        alliance.notice = "Donate every day, and say hello.";
        alliance.isLedByServer = true;
        alliance.joinRules = { .isAutomatic = number == TakesAll, .level = 5 };
        alliance.level = 2 + number * 5 % 17;
        train(alliance);
        alliance.points = number * 97 % 900;
        man(realm, alliance, free, fewest + number * 3 % spread, now);
        ++number;
    }
}

void liveInAlliances(RealmState& realm, int now)
{
    AlliancesState& alliances = realm.part<AlliancesState>();
    beginDay(realm, now);
    int before = std::exchange(alliances.tick, now / tick);
    if (before == now / tick)
        return;
    int number = 0;
    for (auto& [id, alliance] : alliances.all) {
        lookIn(realm, alliance, now);
        if (alliance.isLedByServer) {
            if (number == InvitesNewcomers)
                inviteNewcomers(realm, alliance, now);
            answerRequests(realm, alliance, now);
        } else {
            if (isLeftToServer(realm, alliance))
                answerRequests(realm, alliance, now);
            answerInvitations(realm, alliance, now);
            applyForOne(realm, alliance, now);
        }
        ++number;
    }
}

// If the server has stood still for long, only the last tick is made up for.
int nextInAlliances(const RealmState& realm) { return std::max((realm.part<AlliancesState>().tick + 1) * tick, now() - tick); }

void beginInAlliance(PlayerState& player, int now)
{
    struct Share {
        AllianceOffice::Office office;
        int donations;
    };
    static const std::map<Past, Share> shares { { Past::Veteran, { Leader, 600 } }, { Past::Captain, { Deputy, 150 } },
        { Past::Skipper, { Ordinary, 0 } } };
    constexpr int level = 20;
    constexpr int pointsADonation = 3;
    constexpr int others = 12;
    RealmState& realm = *player.realm;
    AlliancesState& alliances = realm.part<AlliancesState>();
    auto share = shares.find(player.past);
    if (share == shares.end() || !realm.find(player.id) || alliances.of(player.id))
        return;
    int& home = alliances.home;
    if (!alliances.all.contains(home)) {
        AllianceState& alliance = found(realm, { "Home Fleet", bannerOf(4) }, now);
        home = alliance.id;
        alliance.info = "Founded by three old friends. Whoever likes their songs has stayed.";
        alliance.notice = "The bridge is open. Bring your own cup.";
        alliance.level = level;
        train(alliance);
        std::vector<const PlayerState*> free = freeStrangers(realm);
        man(realm, alliance, free, others, now);
    }
    AllianceState& alliance = alliances.all.at(home);
    join(realm, alliance, player, { .type = AllianceEventState::Accepted, .at = now - longAgo, .player = nameOf(realm, alliance.leader()) },
        now);
    // So that the others find the port that they want to guard
    alliance.notes.push_back({ player.cell, player.name, BookmarkType::Friendly });
    MemberState& member = *alliance.find(player.id);
    const bool isLed = alliance.leader() != 0; // an earlier player of the admiral's account may still lead the alliance
    member.office = share->second.office == Leader && isLed ? Ordinary : share->second.office;
    member.total = pointsADonation * share->second.donations;
    countDeed(player, Deed::Donation, share->second.donations);
}

} // namespace practice
