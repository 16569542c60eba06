#pragma once

#include "common/AllianceTerms.h"
#include "server/Records.h"
#include "server/alliancebattle/AllianceBattleState.h"

#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

class PlayerState;
class RealmState;

using enum AllianceOffice::Office;

struct MemberState {
    int id = 0;
    int office = Ordinary;
    int seenAt = 0;
    int today = 0; // points of the day's donations
    int week = 0;
    int month = 0;
    int total = 0;
};

struct RequestState {
    int id = 0;
    int playerId = 0;
    int at = 0;
};

// An entry of the log. The game has a sentence for each type.
struct AllianceEventState {
    using enum AllianceEventType::Type;

    int type = 0;
    int at = 0;
    std::string player;
    std::string passive;
    std::string info;
};

struct SkillState {
    int level = 0;
    int exp = 0;
};

struct JoinRuleState {
    bool isAutomatic = false;
    int level = 0;
    int power = 0;
    bool needsLevel = false;
    bool needsPower = false;
};

struct ShareState {
    int playerId = 0;
    int gems = 0;
};

struct EnvelopeState {
    int id = 0;
    std::string sender;
    int sid = 0;
    int gems = 0; // gems left in the red envelope
    int shares = 0; // shares left in the red envelope
    int endsAt = 0;
    std::vector<ShareState> taken;
};

struct InvitationState {
    int playerId = 0;
    std::string by;
    int at = 0;
};

struct AllianceState {
    MemberState* find(int playerId);
    const MemberState* find(int playerId) const;
    int officeOf(int playerId) const; // -1 for players who aren't members
    int leader() const; // the leader's player id; 0 if there is none
    bool hasAsked(int playerId) const; // whether the player waits for an officer to let him in
    int room() const; // how many more members the alliance can have
    void note(AllianceEventState event);

    int id = 0;
    std::string name;
    std::string info; // what the alliance tells everybody
    std::string notice; // what the alliance tells its members
    std::array<int, 3> banner {}; // sids of picture, colour and model
    int freeBanners = 1;
    JoinRuleState joinRules;
    int level = 1;
    int exp = 0;
    std::map<int, SkillState> skills;
    std::vector<MemberState> members;
    std::vector<RequestState> requests;
    std::vector<InvitationState> invitations;
    std::vector<AllianceEventState> log; // the newest entry first
    std::vector<BookmarkState> notes; // places on the map that members have noted
    std::set<int> enemies; // ids of alliances
    int doubledUntil = 0;
    int coolsDownUntil = 0; // when an officer can double the donations again, which is after doubledUntil
    std::vector<EnvelopeState> envelopes; // the newest envelope first
    int points = 0; // points of the week's donations, by which alliances are ranked
    bool isLedByServer = false;
    AllianceBattleState battle;
};

struct AlliancesState {
    using Owner = RealmState;
    AllianceState* of(int playerId); // null if the player has no alliance
    AllianceState* find(const std::string& name);
    AllianceState* find(int id);
    const AllianceState* find(int id) const;
    std::string nameOf(int playerId); // name of the player's alliance; empty if he has none

    std::map<int, AllianceState> all;
    int lastId = 0;
    int lastRequest = 0;
    int lastEnvelope = 0;
    int day = 0; // the day to which the members' counters belong
    int tick = 0; // the last tick in which the invented members have done something
    int home = 0; // id of the alliance that the accounts admiral, captain and skipper share
    // Cells of players who have joined or left an alliance or have a new banner, and whose neighbours don't know it
    // yet.
    std::set<int> changedHomes;
};

// A player's donations to his alliance, and what he gets for them
struct DonorState {
    using Owner = PlayerState;
    int day = 0; // the day to which steps, points, hasFreeBox and fights belong
    std::array<int, 6> steps {}; // how often the player has donated today, by kind of resource
    int points = 0;
    bool hasFreeBox = true;
    int boxes = 0; // how many boxes the player can open besides the free one
    int pointsToBox = 0; // points that already count towards the next box
    int rankedWeek = 0; // the last week whose ranking prize the player has taken
    bool wasInvited = false; // whether an alliance has invited the player, which happens once to each newcomer
    int fights = 0; // today's fights against the alliance's stages
};

} // namespace practice
