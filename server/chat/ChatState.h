#pragma once

#include "server/mail/MailState.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

class PlayerState;
class RealmState;

// A line of the chats. MessageKind tells what its type means.
struct LineState {
    int type = 0;
    int at = 0;
    int speaker = 0; // the player's id; 0 for the system
    std::string text;
    std::string target; // the name of the player to whom the line is whispered; empty for other lines
    int alliance = 0; // the id of the alliance whose members read the line; 0 for other lines
    int report = 0; // the id of the report that the line shares
    // Numbers of the officer, equipment or other thing that the line shares; its sid comes first.
    std::vector<int> thing;
    // The speaker's name and looks at the time when he said the line
    std::string name;
    int rank = 0;
    int headSid = 0;
    int frameSid = 0;
    int vipLevel = 0;
};

// Ids of shared reports begin here, far from those of mails: the game asks for both with the same request.
inline constexpr int firstSharedReport = 1'000'000'000;

// A copy of a report that a player has shown to others, since he may delete his own.
struct SharedReportState {
    int id = 0;
    LineState line; // the line that shares the report, and tells who may read it
    MailState mail;
};

// Players whom the server plays leave the chat for a while after some answers.
struct TalkState {
    int answers = 0;
    int leavesAt = 0; // when this invented player leaves the chat
    int backAt = 0; // when this invented player is back in the chat
};

// What is said on one game server
struct ChatState {
    using Owner = RealmState;
    std::vector<LineState> lines; // all kept lines of the world, of alliances and of whispers, the oldest first
    std::vector<LineState> coming; // what the server's own players are about to say
    std::vector<SharedReportState> reports;
    int lastReport = firstSharedReport;
    std::map<int, TalkState> talks; // by the id of the player whom the server plays
    int chatterAt = 0; // when the server's own players next talk in the world's chat
    int crewsTalkAt = 0; // when the server's own players next talk in the chats of their alliances
    std::set<int> greeted; // ids of the new players who have been welcomed
};

// Keeps a line by the speaker, and pushes it to all who may read it, the speaker among them.
void say(RealmState& realm, const PlayerState& speaker, LineState line);
// Lets a member of the alliance welcome the newcomer in its chat.
void greetMember(RealmState& realm, int alliance, const PlayerState& newcomer, int now);
// Tells the members of an alliance something in their chat, as the system.
void sayAsSystem(RealmState& realm, int alliance, const std::string& text, int now);

} // namespace practice
