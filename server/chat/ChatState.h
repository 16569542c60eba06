#pragma once

#include "server/PlayerState.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

struct Area;
class RealmState;
extern const Area chatArea;

// A line of the chats. The types are the game's (MessageKind).
struct LineState {
    int type = 0;
    int at = 0;
    int speaker = 0; // a player's id; 0: the system
    std::string text;
    std::string target; // of whispers
    int alliance = 0; // an id: only its members read it
    int report = 0; // that it shows
    std::vector<int> thing; // or what else: a sid, and what makes the speaker's own one different from others
    // Of the speaker, as he was then
    std::string name;
    int rank = 0;
    int headSid = 0;
    int frameSid = 0;
    int vipLevel = 0;
};

// Far from the numbers of mails, for which the game asks alike
inline constexpr int firstSharedReport = 1'000'000'000;

// A report that its owner has shown: he may delete his own.
struct SharedReportState {
    int id = 0;
    LineState line; // that says who may read it
    MailState mail;
};

// How long a player of the server's own has been talking to others
struct TalkState {
    int answers = 0;
    int leavesAt = 0; // from when on nobody reaches him
    int backAt = 0; // until then
};

// What is said on one game server
struct ChatState {
    std::vector<LineState> lines; // of the world, of the alliances and of whispers, the oldest first
    std::vector<LineState> coming; // what the server's own players are about to say
    std::vector<SharedReportState> reports;
    int lastReport = firstSharedReport;
    std::map<int, TalkState> talks; // by player's id
    int chatterAt = 0; // when one of them says something by himself
    int crewsTalkAt = 0; // the same in alliances
    std::set<int> greeted; // players' ids
};

// Files a line by a player and pushes it to all who may read it, also to himself. Whatever is shared in the chats is such a line.
void say(RealmState& realm, const PlayerState& speaker, LineState line);
// By another member, once he has come
void greetMember(RealmState& realm, int alliance, const PlayerState& newcomer, int now);
// What the game tells the members of an alliance, in their chat
void sayAsSystem(RealmState& realm, int alliance, const std::string& text, int now);

} // namespace practice
