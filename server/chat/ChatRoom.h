#pragma once

#include "server/Command.h"
#include "server/chat/ChatState.h"

// What the files of the chat offer to each other and to the rest of the server.

namespace practice {

bool mayRead(const RealmState& realm, const LineState& line, const PlayerState& player);
void writeLine(client::IoBuffer& buffer, const LineState& line);
// Keeps a line by the speaker, but sends it to no player yet.
const LineState& file(RealmState& realm, const PlayerState& speaker, LineState line);
// Finds a report that a player has shown. Refuses a reader whom he hasn't shown it to.
const SharedReportState& sharedReport(const RealmState& realm, const PlayerState& reader, int id);
void blowHorn(RealmState& realm, const PlayerState& speaker, int kind, const std::string& text);

Commands chatCommands();
Commands shareCommands(); // requests to share achievements, equipment, ships and officers
// Posts the player's line in its chat. One of the server's own players may answer.
void talk(CommandRequest& request, const LineState& line);
// The id of the player's alliance. Refuses a player without one.
int allianceOf(CommandRequest& request);
// Why the target can't hear a whisper, as a number that the game knows; 0 if he can. Corrects the target's name: the
// player may have written it with other capitals, or used an old one.
int whyUnheard(CommandRequest& request, std::string& target);

// Whether a player can be talked to: somebody plays him, or the server does and he isn't taking a break from the chat.
bool isPresent(const RealmState& realm, const PlayerState& player, int now);
void answer(RealmState& realm, const PlayerState& asker, const LineState& line);
void greet(RealmState& realm, const PlayerState& newcomer, int now);
// Fills the chat of the player's alliance with made-up earlier talk of its members if nothing has been said there yet.
void recallTalk(RealmState& realm, const PlayerState& player, int now);
void beginChatter(RealmState& realm, int now);
void goOnChatting(RealmState& realm, int now);
int nextInChat(const RealmState& realm);

} // namespace practice
