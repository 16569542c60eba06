/*
 * Carries out what players ask of the chats: writing to the world, the alliance or one player,
 * fetching the latest lines, showing reports and sounding horns. Each handler takes its fields
 * from the request's body in the order in which they lie there, so moving one read shifts those
 * after it. Written lines and shown reports pass through talk, which refuses haste, says the line
 * and lets one of the server's own players answer. Shown reports are first copied into ChatState,
 * where sendReport finds them for other readers. A thrown Refusal ends a handler at once.
 */
#include "common/ItemSid.h"
#include "common/MessageKind.h"
#include "common/OpeningLevels.h"
#include "common/SocialTerms.h"
#include "kit/OneLine.h"
#include "kit/timeKit.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliancewar/HegemonyState.h"
#include "server/chat/ChatRoom.h"
#include "server/friends/FriendsState.h"
#include "server/mail/MailboxState.h"
#include "server/masters/GameMasters.h"
#include "server/spies/SpiesState.h"

#include <algorithm>

namespace practice {

namespace {

using client::IoBuffer;

constexpr std::size_t longestText = 400; // in bytes
constexpr std::size_t keptReports = 40; // shared reports that the server keeps, each with a whole battle

// Refuses a player who has written 20 lines within a minute. The game makes him wait after each line; a client that
// doesn't could push out everybody else's lines.
void refuseHaste(CommandRequest& request)
{
    constexpr int mostLines = 20;
    // The border itself is outside: at second 1000 this is 940, so a line of 940 no longer counts,
    // but one of 941 does. The lines of all channels count together.
    const int since = now() - secondsAMinute;
    auto isRecent = [&](const LineState& line) { return line.speaker == request.player().id && line.at > since; };
    if (std::ranges::count_if(request.realm().part<ChatState>().lines, isRecent) >= mostLines)
        throw Refusal("not_now");
}

// Takes the next text from the body and refuses it if the player is silenced or the text is empty
// or too long. The length is measured before onOneLine changes the text, and in bytes: a letter
// outside ASCII takes two or more of them in UTF-8.
std::string readText(CommandRequest& request)
{
    std::string text = request.body.readUtf();
    if (request.player().part<SentenceState>().silentUntil > request.player().clock)
        throw Refusal("chat_silenced");
    if (text.empty() || text.size() > longestText)
        throw Refusal("not_now");
    return onOneLine(text);
}

void tellWorld(CommandRequest& request)
{
    talk(request, { .type = MessageKind::ToWorld, .text = readText(request) });
    request.reply.writeBoolean(true);
}

void tellAlliance(CommandRequest& request)
{
    // Values in braces are evaluated from left to right, so a silenced player is refused for that
    // before his alliance is looked up.
    talk(request, { .type = MessageKind::ToAlliance, .text = readText(request), .alliance = allianceOf(request) });
    request.reply.writeBoolean(true);
}

void whisper(CommandRequest& request)
{
    std::string text = readText(request);
    std::string target = request.body.readUtf();
    // The answer has two forms: true alone, or false and then a byte with the reason. By now
    // whyUnheard has put the other player's present name into target, and talk needs that name.
    int reason = whyUnheard(request, target);
    request.reply.writeBoolean(reason == 0);
    if (reason)
        return request.reply.writeByte(reason);
    talk(request, { .type = MessageKind::ToOne, .text = text, .target = target });
}

// Sends the latest lines of all chats that the player may read.
void sendLatest(CommandRequest& request)
{
    const PlayerState& player = request.player();
    // Has to come before the loop, so that the talk it makes up for a silent alliance is among the
    // lines sent now.
    recallTalk(request.realm(), player, now());
    // The number of lines goes out ahead of them but is known only after the loop, so they are
    // gathered in a buffer of their own.
    IoBuffer lines;
    int count = 0;
    for (const LineState& line : request.realm().part<ChatState>().lines)
        if (mayRead(request.realm(), line, player)) {
            writeLine(lines, line);
            ++count;
        }
    request.reply.writeByte(count);
    request.reply.write(lines.unread().data(), lines.length());
    greet(request.realm(), player, now());
}

// Finds the report that the player shows. Of the reports by mail, only those of fights can be shown.
MailState readReport(CommandRequest& request, int type)
{
    const PlayerState& player = request.player();
    int id = request.body.readInt();
    // Reports of spies lie apart from the mails, so the type of the line decides where the id is
    // looked up. The id alone doesn't tell.
    if (MessageKind::of(type).content == MessageKind::SpyReport) {
        if (const SpyReportState* report = player.part<SpiesState>().findReport(id))
            return report->asMail();
        throw Refusal("email_is_gone");
    }
    // Looks only among the player's own mails, so nobody can show a report that he knows merely by
    // its id. Duels pass as well as reports.
    auto mail = std::ranges::find(mailsOf(player), id, &MailState::id);
    if (mail == mailsOf(player).end() || (!mail->isReport() && !mail->isDuel())
        || (mail->type == MailType::Report && mail->kind != MailType::Fight))
        throw Refusal("not_now");
    return *mail;
}

// Keeps a copy of the player's report, and posts the line in the chat by which others find it.
void showReport(CommandRequest& request, LineState line)
{
    const PlayerState& player = request.player();
    MailState mail = readReport(request, line.type);
    refuseHaste(request); // before the report is kept, since that can push out somebody else's
    ChatState& chat = request.realm().part<ChatState>();
    // Counted up before use: the first shared report gets 1,000,000,001.
    line.report = ++chat.lastReport;
    line.speaker = player.id;
    // The copy of the line needs its report and speaker by now, as sharedReport later asks mayRead
    // about this copy. The report must also be kept before talk, because the answer to the line
    // looks it up to see whether the battle was lost.
    chat.reports.push_back({ line.report, line, mail });
    // The 41st report pushes out the oldest. Its line may still stand in the chat, but whoever
    // opens it then gets "email_is_gone".
    if (chat.reports.size() > keptReports)
        chat.reports.erase(chat.reports.begin());
    talk(request, line);
}

template <int type> void showToWorld(CommandRequest& request) { showReport(request, { .type = type, .text = readText(request) }); }
template <int type> void showToAlliance(CommandRequest& request)
{
    showReport(request, { .type = type, .text = readText(request), .alliance = allianceOf(request) });
}

template <int type> void showToFriend(CommandRequest& request)
{
    // The body holds the text, then the friend's name, then the report's id, which readReport
    // takes. If the friend can't hear, the id stays unread and no copy is kept.
    std::string text = readText(request);
    std::string target = request.body.readUtf();
    bool isHeard = whyUnheard(request, target) == 0;
    request.reply.writeBoolean(isHeard);
    if (isHeard)
        showReport(request, { .type = type, .text = text, .target = target });
}

// Shares a fight of the alliances' war, whose report the server keeps itself.
template <int type> void showWarFight(CommandRequest& request)
{
    LineState line { .type = type, .text = readText(request) };
    const MessageKind::Channel channel = MessageKind::of(type).channel;
    if (channel == MessageKind::Alliance)
        line.alliance = allianceOf(request);
    if (channel == MessageKind::Whisper) {
        line.target = request.body.readUtf();
        // Only a whisper is answered with this boolean; for the world and the alliance nothing is
        // written here.
        bool isHeard = whyUnheard(request, line.target) == 0;
        request.reply.writeBoolean(isHeard);
        if (!isHeard)
            return;
    }
    line.report = request.body.readInt();
    int round = request.body.readInt();
    line.thing = { round, request.body.readInt() }; // the alliance from whose side the report is read
    // No copy goes into ChatState, so the line carries the id from HegemonyState itself, and the
    // report must still be there when it is shown.
    if (std::ranges::count(request.realm().part<HegemonyState>().reports, line.report, &HegemonyReportState::id) == 0)
        throw Refusal("email_is_gone");
    talk(request, line);
}

void sendReport(CommandRequest& request)
{
    const PlayerState& player = request.player();
    int id = request.body.readInt();
    // The player's own mails come first. Only an id that isn't among them is looked up among the
    // shared reports, where the reader must be allowed to see the line that shares it.
    auto own = std::ranges::find(mailsOf(player), id, &MailState::id);
    const MailState& mail = own == mailsOf(player).end() ? sharedReport(request.realm(), player, id).mail : *own;
    request.reply.writeByte(mail.type);
    request.reply.writeInt(mail.sentAt);
    if (mail.type == MailType::TorpedoReport) {
        request.reply.writeByte(mail.kind);
        request.reply.writeUtf(mail.target);
    }
    if (mail.isDuel()) {
        request.reply.writeByte(mail.fightType);
        request.reply.writeInt(reportVersion);
    }
    mail.writeDetails(request.reply);
}

void useHorn(CommandRequest& request)
{
    constexpr int sids[] { ItemSid::signalHorn, ItemSid::hornOfHearts, ItemSid::festivalHorn,
        ItemSid::birthdayHorn }; // the horns' sids, from kind 1 on
    PlayerState& player = request.player();
    int kind = request.body.readByte();
    std::string text = readText(request);
    // Guards the index below: kinds 1 to 4 lead to places 0 to 3 of the array, and 0 or 5 would
    // reach outside it.
    if (kind < 1 || kind > static_cast<int>(std::size(sids)))
        throw Refusal("not_now");
    if (player.level < OpeningLevels::horns || player.vipLevel() < OpeningLevels::vipForHorns)
        throw Refusal("player_limit_lv5_vip3");
    int sid = sids[kind - 1];
    // Uses up a horn that the player owns; only if there is none does he pay the horn's price in
    // gems. All checks of this handler are done by now, so a refused text or kind costs nothing.
    if (!player.removeProp(sid, 1))
        player.payGems(Catalog::shipped().find("propFactory", sid)->number("gemCost"));
    request.reply.writeInt(0);
    blowHorn(request.realm(), player, kind, text);
}

} // namespace

// The haste is checked first, so a refused line is neither kept nor answered. The answer is only
// planned here and said some seconds later.
void talk(CommandRequest& request, const LineState& line)
{
    refuseHaste(request);
    say(request.realm(), request.player(), line);
    answer(request.realm(), request.player(), line);
}

int allianceOf(CommandRequest& request) { return MemberRequest(request).alliance.id; }

int whyUnheard(CommandRequest& request, std::string& target)
{
    const PlayerState* other = request.realm().find(target);
    if (!other)
        return Unheard::Unknown;
    // The player wants to talk to himself, maybe by an old name of his.
    if (other->id == request.player().id)
        throw Refusal("message_scene_whiper_prompt");
    checkWelcome(request.player(), *other);
    // Set even if the other player is offline. Callers may rely on the present name whenever he is
    // known.
    target = other->name;
    return isPresent(request.realm(), *other, now()) ? 0 : Unheard::Offline;
}

const SharedReportState& sharedReport(const RealmState& realm, const PlayerState& reader, int id)
{
    auto report = std::ranges::find(realm.part<ChatState>().reports, id, &SharedReportState::id);
    // A report that was pushed out and one that the reader may not see get the same refusal. The
    // reference points into the list of reports, so it mustn't be held while reports are added or
    // dropped.
    if (report == realm.part<ChatState>().reports.end() || !mayRead(realm, report->line, reader))
        throw Refusal("email_is_gone");
    return *report;
}

// Ties each pair of port and request number to its handler. For shown reports the request's number
// is also the type of the line that is posted, which is why the templates get the same number as
// their key.
Commands chatCommands()
{
    Commands commands {
        { { ServerPort::chat, ChatRequest::TellWorld }, tellWorld },
        { { ServerPort::chat, ChatRequest::TellAlliance }, tellAlliance },
        { { ServerPort::chat, ChatRequest::Whisper }, whisper },
        { { ServerPort::chat, ChatRequest::ShowReportToFriend }, showToFriend<ChatRequest::ShowReportToFriend> },
        { { ServerPort::chat, ChatRequest::GetLatest }, sendLatest },
        { { ServerPort::chat, ChatRequest::ShowSpyReportToWorld }, showToWorld<ChatRequest::ShowSpyReportToWorld> },
        { { ServerPort::chat, ChatRequest::ShowSpyReportToAlliance }, showToAlliance<ChatRequest::ShowSpyReportToAlliance> },
        { { ServerPort::chat, ChatRequest::ShowSpyReportToFriend }, showToFriend<ChatRequest::ShowSpyReportToFriend> },
        { { ServerPort::chat, ChatRequest::ShowWarReportToWorld }, showWarFight<ChatRequest::ShowWarReportToWorld> },
        { { ServerPort::chat, ChatRequest::ShowWarReportToAlliance }, showWarFight<ChatRequest::ShowWarReportToAlliance> },
        { { ServerPort::chat, ChatRequest::ShowWarReportToFriend }, showWarFight<ChatRequest::ShowWarReportToFriend> },
        { { ServerPort::chat, ChatRequest::ShowReportToWorld }, showToWorld<ChatRequest::ShowReportToWorld> },
        { { ServerPort::chat, ChatRequest::ShowReportToAlliance }, showToAlliance<ChatRequest::ShowReportToAlliance> },
        { { ServerPort::mail, MailRequest::GetSharedReport }, sendReport },
        { { ServerPort::horn, HornRequest::Sound }, useHorn },
    };
    commands.merge(shareCommands());
    return commands;
}

} // namespace practice
