/*
 * Keeps the lines of the world's chat, of the alliances and of whispers in one list of the realm,
 * and pushes new lines to the players who may read them. A line's data tells where it belongs: a
 * target makes it a whisper, an alliance's number a line of that alliance, and without both it is
 * the world's. say() lets file() stamp the speaker's data on the line and store it, and then tells
 * the readers; file() alone stores without telling. Since lines hold names, renamed and departed
 * players need changes to lines already stored.
 */
#include "common/ClientPort.h"
#include "common/MessageKind.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/chat/ChatRoom.h"
#include "server/friends/FriendsState.h"
#include "server/player/PlayerJson.h"

#include <algorithm>

namespace practice {

template <class Archive> void fields(LineState& line, Archive field)
{
    field("type", line.type);
    field("at", line.at);
    field("speaker", line.speaker);
    field("text", line.text);
    field("target", line.target);
    field("alliance", line.alliance);
    field("report", line.report);
    field("thing", line.thing);
    field("name", line.name);
    field("rank", line.rank);
    field("headSid", line.headSid);
    field("frameSid", line.frameSid);
    field("vipLevel", line.vipLevel);
}

template <class Archive> void fields(SharedReportState& report, Archive field)
{
    field("id", report.id);
    field("line", report.line);
    field("mail", report.mail);
}

template <class Archive> void fields(TalkState& talk, Archive field)
{
    field("answers", talk.answers);
    field("leavesAt", talk.leavesAt);
    field("backAt", talk.backAt);
}

template <class Archive> void fields(ChatState& chat, Archive field)
{
    field("lines", chat.lines);
    field("coming", chat.coming);
    field("reports", chat.reports);
    field("lastReport", chat.lastReport);
    field("talks", chat.talks);
    field("chatterAt", chat.chatterAt);
    field("crewsTalkAt", chat.crewsTalkAt);
    field("greeted", chat.greeted);
}

namespace {

using client::IoBuffer;

// Lines that the server keeps of the world's chat, of each alliance's, and of all whispers.
constexpr std::ptrdiff_t keptLines = 50;

// Lines are appended, so the first one found of the same chat is its oldest. The new line is
// counted too: at 51, the oldest goes. All whispers share one limit, whoever writes them, while
// each alliance has its own.
const LineState& keep(std::vector<LineState>& lines, const LineState& line)
{
    lines.push_back(line);
    auto isThere
        = [&line](const LineState& other) { return other.alliance == line.alliance && other.target.empty() == line.target.empty(); };
    if (std::ranges::count_if(lines, isThere) > keptLines)
        lines.erase(std::ranges::find_if(lines, isThere));
    // The reference is taken after the erase, which moves the lines behind the gap. It holds until
    // the list changes again.
    return lines.back();
}

void writeThing(IoBuffer& buffer, const MessageKind& kind, const LineState& line)
{
    if (kind.content == MessageKind::Report || kind.content == MessageKind::SpyReport)
        return buffer.writeInt(line.report);
    if (kind.content == MessageKind::WarReport) {
        buffer.writeInt(line.report);
        for (int number : line.thing)
            buffer.writeInt(number);
        return;
    }
    if (kind.content != MessageKind::Officer) {
        // No count is written before these numbers, so the reader has to know from the line's type
        // how many follow. A line without a thing adds nothing.
        for (int number : line.thing)
            buffer.writeShort(number);
        return;
    }
    // An officer's line must have at least these three numbers. With five, the count written is 5
    // - 3 = 2, followed by the two chips.
    constexpr std::size_t ownNumbers = 3; // sid, rank and level of the officer; his chips follow
    buffer.writeShort(line.thing[0]);
    buffer.writeByte(line.thing[1]);
    buffer.writeShort(line.thing[2]);
    buffer.writeByte(static_cast<int>(line.thing.size() - ownNumbers));
    for (std::size_t i = ownNumbers; i < line.thing.size(); ++i)
        buffer.writeShort(line.thing[i]);
}

void follow(RealmState& realm, const Renaming& renaming)
{
    // mayRead() compares a whisper's target with the player's name, so without this a renamed
    // player would no longer see the whispers to him.
    for (LineState& line : realm.part<ChatState>().lines) {
        renaming.follow(line.name);
        renaming.follow(line.target);
    }
    for (SharedReportState& report : realm.part<ChatState>().reports)
        renaming.follow(report.line.target);
}

// Without this, whoever takes the name of a player who is gone could read the whispers to him.
void dropWhispersTo(RealmState& realm, const PlayerState& player, int)
{
    ChatState& chat = realm.part<ChatState>();
    // Only the target is compared, so whispers that the player himself sent stay with those who
    // got them.
    auto isToHim = [&player](const LineState& line) { return line.target == player.name; };
    std::erase_if(chat.lines, isToHim);
    std::erase_if(chat.coming, isToHim);
    std::erase_if(chat.reports, [&](const SharedReportState& report) { return isToHim(report.line); });
}

} // namespace

// The block list is checked before anything else, so it also covers whispers and lines of an
// alliance, but only kinds of message that can be blocked.
bool mayRead(const RealmState& realm, const LineState& line, const PlayerState& player)
{
    // Players are blocked by id, since the speaker may have a new name.
    if (player.part<FriendsState>().blocked.contains(line.speaker) && MessageKind::of(line.type).isBlockable)
        return false;
    // A whisper is read by its two parties alone. The speaker is known by id, but the target only
    // by name.
    if (!line.target.empty())
        return player.id == line.speaker || player.name == line.target;
    // Alliance 0 stands for the world. If the alliance no longer exists, nobody can read its
    // lines.
    const AllianceState* alliance = realm.part<AlliancesState>().find(line.alliance);
    return line.alliance == 0 || (alliance && alliance->find(player.id));
}

void writeLine(IoBuffer& buffer, const LineState& line)
{
    const MessageKind& kind = MessageKind::of(line.type);
    buffer.writeByte(line.type);
    buffer.writeInt(line.at);
    buffer.writeUtf(line.text);
    // A system line ends after its text. For the others, the kind decides which parts follow, so a
    // reader has to know the type before he can read on.
    if (kind.isOfSystem())
        return;
    for (int number : { line.headSid, line.frameSid, line.vipLevel })
        buffer.writeShort(number);
    buffer.writeUtf(line.name);
    writeThing(buffer, kind, line);
    if (kind.hasTarget())
        buffer.writeUtf(line.target);
    if (kind.hasRank())
        buffer.writeByte(line.rank);
}

namespace {

void tellReaders(const RealmState& realm, const LineState& line)
{
    // The line is written once, and all readers get the same bytes.
    Push push { ClientPort::chat };
    writeLine(push.payload, line);
    for (const PlayerState* player : realm.everybody())
        if (mayRead(realm, line, *player))
            realm.push(*player, push);
}

} // namespace

const LineState& file(RealmState& realm, const PlayerState& speaker, LineState line)
{
    // A caller can set an earlier or later time; 0 stands for the present. The speaker's data, in
    // contrast, always replaces what the caller has put into the line.
    if (line.at == 0)
        line.at = now();
    line.speaker = speaker.id;
    line.name = speaker.name;
    line.rank = speaker.rank;
    line.headSid = speaker.headSid;
    line.frameSid = speaker.frameSid;
    line.vipLevel = speaker.vipLevel();
    return keep(realm.part<ChatState>().lines, line);
}

// The reference from file() is used up at once, before another line can change the list.
void say(RealmState& realm, const PlayerState& speaker, LineState line) { tellReaders(realm, file(realm, speaker, std::move(line))); }

void sayAsSystem(RealmState& realm, int alliance, const std::string& text, int now)
{
    constexpr int ofAlliance = 25;
    // Without a target, mayRead() goes on to ask whether the player belongs to the alliance.
    tellReaders(realm, keep(realm.part<ChatState>().lines, { .type = ofAlliance, .at = now, .text = text, .alliance = alliance }));
}

void blowHorn(RealmState& realm, const PlayerState& speaker, int kind, const std::string& text)
{
    // The kind counts from 1 and must not exceed 4, as it picks the type by its place: kind 2
    // gives 31. The caller has to make sure of that.
    constexpr int types[] { 27, 31, 32, 33 };
    realm.pushToAll(pushOf(ClientPort::news, NewsPush::Horn, [&](IoBuffer& push) {
        push.writeByte(kind);
        push.writeUtf(speaker.name);
        push.writeUtf(text);
    }));
    // The push above is shown once and not kept. This adds the same text to the world's chat,
    // where it can be read later.
    say(realm, speaker, { .type = types[kind - 1], .text = text });
}

// The renamed and gone entries keep the names in stored lines true to their players; mayRead()
// depends on both.
extern const Area chatArea {
    .name = "chat",
    .commands = chatCommands(),
    .realm = { .kept = kept<ChatState>, .begin = beginChatter, .advance = goOnChatting, .nextDue = nextInChat, .renamed = follow },
    .gone = dropWhispersTo,
};

} // namespace practice
