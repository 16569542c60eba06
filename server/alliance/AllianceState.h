#pragma once

#include "server/Records.h"
#include "server/alliancebattle/AllianceBattleState.h"

#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

struct Area;
extern const Area allianceArea;

enum Office { Ordinary, Deputy, Leader };

struct MemberState {
    int id = 0; // the player's
    int office = Ordinary;
    int seenAt = 0;
    int today = 0; // donations, in points
    int week = 0;
    int month = 0;
    int total = 0;
};

struct RequestState {
    int id = 0;
    int playerId = 0;
    int at = 0;
};

// An entry of the log. The types are the game's, which has a sentence for each.
struct AllianceEventState {
    enum Type {
        Accepted = 1,
        Removed = 2,
        Left = 4,
        CameInvited = 8,
        Founded = 16,
        Appointed = 32,
        StageBeaten = 64,
        LevelUp = 128,
        SkillUp = 129,
        HandedOver = 131,
        EnvelopeSent = 132,
        DonationsDoubled = 133,
        Renamed = 137,
        NewBanner = 139,
        NewEnemy = 140
    };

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
    int gems = 0; // that are left
    int shares = 0; // likewise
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
    int officeOf(int playerId) const; // -1 of those who aren't members
    int leader() const; // the player's id
    int room() const; // for more members
    void note(AllianceEventState event);

    int id = 0;
    std::string name;
    std::string info; // for everybody
    std::string notice; // for members
    std::array<int, 3> banner {}; // sids of picture, colour and model
    int freeBanners = 1;
    JoinRuleState joinRules;
    int level = 1;
    int exp = 0;
    std::map<int, SkillState> skills; // by sid
    std::vector<MemberState> members;
    std::vector<RequestState> requests;
    std::vector<InvitationState> invitations;
    std::vector<AllianceEventState> log; // the newest first
    std::vector<BookmarkState> notes; // on the map
    std::set<int> enemies; // ids
    int doubledUntil = 0;
    int coolsDownUntil = 0; // later than that
    std::vector<EnvelopeState> envelopes; // the newest first
    int points = 0; // of this period, by which alliances are ranked
    bool isLedByServer = false;
    AllianceBattleState battle;
};

// All alliances of one game server
struct AlliancesState {
    AllianceState* of(int playerId); // null where he has none
    AllianceState* find(const std::string& name);
    std::string nameOf(int playerId); // of his alliance; empty without one

    std::map<int, AllianceState> all; // by id
    int lastId = 0;
    int lastRequest = 0;
    int lastEnvelope = 0;
    int day = 0; // that the members' counters belong to
    int tick = 0; // up to which the server's own members have lived
    int home = 0; // the one of the server's own accounts
    std::set<int> changedHomes; // cells of those who have come or gone, or have a new banner: no map was told yet
};

// What one player gives to his alliance, and gets for it
struct DonorState {
    int day = 0; // that the next ones belong to
    std::array<int, 6> steps {}; // by kind
    int points = 0;
    bool hasFreeBox = true;
    int boxes = 0; // that he can open
    int pointsToBox = 0; // until the next one
    int rankedWeek = 0; // for which he has taken the reward
    bool wasInvited = false; // as newcomers are, once
    int fights = 0; // of his alliance's stages, today
};

} // namespace practice
