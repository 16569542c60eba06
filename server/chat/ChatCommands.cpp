#include "client/ClientHelpers.h"
#include "common/ItemSid.h"
#include "common/MessageKind.h"
#include "common/OpeningLevels.h"
#include "common/SocialTerms.h"
#include "kit/oneLine.h"
#include "kit/timeKit.h"
#include "server/alliance/AllianceState.h"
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
void refuseHaste(Visit& visit)
{
    constexpr int mostLines = 20;
    const int since = client::currentTimeSeconds() - secondsAMinute;
    auto isRecent = [&](const LineState& line) { return line.speaker == visit.player().id && line.at > since; };
    if (std::ranges::count_if(visit.realm().part<ChatState>().lines, isRecent) >= mostLines)
        throw Refusal("not_now");
}

std::string readText(Visit& visit)
{
    std::string text = visit.request.readUtf();
    if (visit.player().part<SentenceState>().silentUntil > visit.player().clock)
        throw Refusal("chat_silenced");
    if (text.empty() || text.size() > longestText)
        throw Refusal("not_now");
    return onOneLine(text);
}

void tellWorld(Visit& visit)
{
    talk(visit, { .type = MessageKind::ToWorld, .text = readText(visit) });
    visit.reply.writeBoolean(true);
}

void tellAlliance(Visit& visit)
{
    talk(visit, { .type = MessageKind::ToAlliance, .text = readText(visit), .alliance = allianceOf(visit) });
    visit.reply.writeBoolean(true);
}

void whisper(Visit& visit)
{
    std::string text = readText(visit);
    std::string target = visit.request.readUtf();
    int reason = whyUnheard(visit, target);
    visit.reply.writeBoolean(reason == 0);
    if (reason)
        return visit.reply.writeByte(reason);
    talk(visit, { .type = MessageKind::ToOne, .text = text, .target = target });
}

// Sends the latest lines of all chats that the player may read.
void sendLatest(Visit& visit)
{
    const PlayerState& player = visit.player();
    recallTalk(visit.realm(), player, client::currentTimeSeconds());
    IoBuffer lines;
    int count = 0;
    for (const LineState& line : visit.realm().part<ChatState>().lines)
        if (mayRead(visit.realm(), line, player)) {
            writeLine(lines, line);
            ++count;
        }
    visit.reply.writeByte(count);
    visit.reply.write(lines.unread().data(), lines.length());
    greet(visit.realm(), player, client::currentTimeSeconds());
}

// Finds the report that the player shows. Of the reports by mail, only those of fights can be shown.
MailState readReport(Visit& visit, int type)
{
    const PlayerState& player = visit.player();
    int id = visit.request.readInt();
    if (MessageKind::of(type).content == MessageKind::SpyReport) {
        if (const SpyReportState* report = player.part<SpiesState>().findReport(id))
            return report->asMail();
        throw Refusal("email_is_gone");
    }
    auto mail = std::ranges::find(mailsOf(player), id, &MailState::id);
    if (mail == mailsOf(player).end() || (!mail->isReport() && !mail->isDuel())
        || (mail->type == MailType::Report && mail->kind != MailType::Fight))
        throw Refusal("not_now");
    return *mail;
}

// Keeps a copy of the player's report, and posts the line in the chat by which others find it.
void showReport(Visit& visit, LineState line)
{
    const PlayerState& player = visit.player();
    MailState mail = readReport(visit, line.type);
    refuseHaste(visit); // before the report is kept, since that can push out somebody else's
    ChatState& chat = visit.realm().part<ChatState>();
    line.report = ++chat.lastReport;
    line.speaker = player.id;
    chat.reports.push_back({ line.report, line, mail });
    if (chat.reports.size() > keptReports)
        chat.reports.erase(chat.reports.begin());
    talk(visit, line);
}

template <int type> void showToWorld(Visit& visit) { showReport(visit, { .type = type, .text = readText(visit) }); }
template <int type> void showToAlliance(Visit& visit)
{
    showReport(visit, { .type = type, .text = readText(visit), .alliance = allianceOf(visit) });
}

template <int type> void showToFriend(Visit& visit)
{
    std::string text = readText(visit);
    std::string target = visit.request.readUtf();
    bool isHeard = whyUnheard(visit, target) == 0;
    visit.reply.writeBoolean(isHeard);
    if (isHeard)
        showReport(visit, { .type = type, .text = text, .target = target });
}

// Shares a fight of the alliances' war, whose report the server keeps itself.
template <int type> void showWarFight(Visit& visit)
{
    LineState line { .type = type, .text = readText(visit) };
    const MessageKind::Channel channel = MessageKind::of(type).channel;
    if (channel == MessageKind::Alliance)
        line.alliance = allianceOf(visit);
    if (channel == MessageKind::Whisper) {
        line.target = visit.request.readUtf();
        bool isHeard = whyUnheard(visit, line.target) == 0;
        visit.reply.writeBoolean(isHeard);
        if (!isHeard)
            return;
    }
    line.report = visit.request.readInt();
    int round = visit.request.readInt();
    line.thing = { round, visit.request.readInt() }; // the alliance from whose side the report is read
    if (std::ranges::count(visit.realm().part<HegemonyState>().reports, line.report, &HegemonyReportState::id) == 0)
        throw Refusal("email_is_gone");
    talk(visit, line);
}

void sendReport(Visit& visit)
{
    const PlayerState& player = visit.player();
    int id = visit.request.readInt();
    auto own = std::ranges::find(mailsOf(player), id, &MailState::id);
    const MailState& mail = own == mailsOf(player).end() ? sharedReport(visit.realm(), player, id).mail : *own;
    visit.reply.writeByte(mail.type);
    visit.reply.writeInt(mail.sentAt);
    if (mail.type == MailType::TorpedoReport) {
        visit.reply.writeByte(mail.kind);
        visit.reply.writeUtf(mail.target);
    }
    if (mail.isDuel()) {
        visit.reply.writeByte(mail.fightType);
        visit.reply.writeInt(reportVersion);
    }
    mail.writeDetails(visit.reply);
}

void useHorn(Visit& visit)
{
    constexpr int sids[] { ItemSid::signalHorn, ItemSid::hornOfHearts, ItemSid::festivalHorn,
        ItemSid::birthdayHorn }; // the horns' sids, from kind 1 on
    PlayerState& player = visit.player();
    int kind = visit.request.readByte();
    std::string text = readText(visit);
    if (kind < 1 || kind > static_cast<int>(std::size(sids)))
        throw Refusal("not_now");
    if (player.level < OpeningLevels::horns || player.vipLevel() < OpeningLevels::vipForHorns)
        throw Refusal("player_limit_lv5_vip3");
    int sid = sids[kind - 1];
    if (!player.removeProp(sid, 1) && !player.payGems(Catalog::shipped().find("propFactory", sid)->number("gemCost")))
        throw Refusal("gem_lack");
    visit.reply.writeInt(0);
    blowHorn(visit.realm(), player, kind, text);
}

} // namespace

void talk(Visit& visit, const LineState& line)
{
    refuseHaste(visit);
    say(visit.realm(), visit.player(), line);
    answer(visit.realm(), visit.player(), line);
}

int allianceOf(Visit& visit)
{
    const AllianceState* alliance = visit.realm().part<AlliancesState>().of(visit.player().id);
    if (!alliance)
        throw Refusal("Not_have_Alliance");
    return alliance->id;
}

int whyUnheard(Visit& visit, std::string& target)
{
    const PlayerState* other = visit.realm().find(target);
    if (!other)
        return Unheard::Unknown;
    // The player wants to talk to himself, maybe by an old name of his.
    if (other->id == visit.player().id)
        throw Refusal("message_scene_whiper_prompt");
    checkWelcome(visit.player(), *other);
    target = other->name;
    return isPresent(visit.realm(), *other, client::currentTimeSeconds()) ? 0 : Unheard::Offline;
}

const SharedReportState& sharedReport(const RealmState& realm, const PlayerState& reader, int id)
{
    auto report = std::ranges::find(realm.part<ChatState>().reports, id, &SharedReportState::id);
    if (report == realm.part<ChatState>().reports.end() || !mayRead(realm, report->line, reader))
        throw Refusal("email_is_gone");
    return *report;
}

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
