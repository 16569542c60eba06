#pragma once

#include "server/Command.h"
#include "server/chat/ChatState.h"

// What the chat's commands, the area itself and the server's own players share.

namespace practice {

// What people say themselves, as MessageKind knows it
enum TalkType { ToWorld = 1, ToAlliance = 2, ToOne = 4 };

bool mayRead(const RealmState& realm, const LineState& line, const PlayerState& player);
void writeLine(client::IoBuffer& buffer, const LineState& line);
const LineState& file(RealmState& realm, const PlayerState& speaker, LineState line); // no game hears of it yet
// What its owner has shown; refuses those whom he hasn't meant.
const SharedReportState& sharedReport(const RealmState& realm, const PlayerState& reader, int id);
void blowHorn(RealmState& realm, const PlayerState& speaker, int kind, const std::string& text);

Commands chatCommands();
Commands shareCommands(); // of what isn't a report
void talk(Visit& visit, const LineState& line); // somebody may answer
// Refuses a player without one.
int allianceOf(Visit& visit);
// 0 where somebody hears it. The target is then named as he is now, however the player has written it.
int whyUnheard(Visit& visit, std::string& target);

// The server's own players. They answer who talks to them, or say something by themselves.
bool isPresent(const RealmState& realm, const PlayerState& player, int now); // as is who plays
void answer(RealmState& realm, const PlayerState& asker, const LineState& line);
void greet(RealmState& realm, const PlayerState& newcomer, int now);
// Whoever comes finds that the members of his alliance have talked.
void recallTalk(RealmState& realm, const PlayerState& player, int now);
void beginChatter(RealmState& realm, int now);
void goOnChatting(RealmState& realm, int now);
int nextInChat(const RealmState& realm);

} // namespace practice
