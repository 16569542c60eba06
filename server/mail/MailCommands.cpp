// Mails between players and from the system, and the bulletin board

#include "common/ClientPort.h"
#include "common/MailTerms.h"
#include "common/Pushes.h"
#include "server/Area.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/Wars.h"
#include "server/friends/FriendsState.h"
#include "server/mail/Bulletins.h"
#include "server/mail/MailboxState.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Neighbours.h"

#include <algorithm>
#include <functional>
#include <span>

namespace practice {

// The quoted names are the keys of the kept mailbox, so a new spelling would no longer match what
// was kept under the old one.
template <class Archive> void fields(MailboxState& box, Archive field)
{
    field("mails", box.mails);
    field("lastMailId", box.lastMailId);
    field("bulletinsSince", box.bulletinsSince);
    field("readBulletins", box.readBulletins);
    field("takenBulletins", box.takenBulletins);
}

namespace {

using client::IoBuffer;

// Whether a mail belongs to a list of the game. A list has the number of the request that gets its pages.
bool belongs(const MailState& mail, int list)
{
    // The cases come from two enumerations, whose numbers must differ here, or the switch doesn't
    // compile. The first two lists go by the type alone, whoever has sent the mail.
    switch (list) {
    case ArenaRequest::GetReports:
        return mail.type == MailType::ArenaReport;
    case MailRequest::GetConvoyReports:
        return mail.type == MailType::PlunderReport;
    case MailRequest::GetSent:
        return mail.isSent;
    case MailRequest::GetReports:
        return !mail.isSent && mail.isReport();
    case MailRequest::GetSystem:
        return !mail.isSent && mail.isOfSystem();
    // Letters from players: neither sent by the owner, nor a report, nor from the system, nor
    // about a duel. A number without a case of its own ends up here too.
    default:
        return !mail.isSent && !mail.isReport() && !mail.isOfSystem() && !mail.isDuel();
    }
}

// Whether a list counts the mail already. A mail that has come just now is pushed after the answer, and the game counts
// it then.
bool isIn(const PlayerState& player, const MailState& mail, int list)
{
    return belongs(mail, list) && !player.news.reports.contains(mail.id);
}

std::pair<int, int> count(const PlayerState& player, int list)
{
    std::pair<int, int> all;
    for (const MailState& mail : mailsOf(player))
        if (isIn(player, mail, list)) {
            ++all.first;
            all.second += mail.isRead;
        }
    return all;
}

void writeCount(IoBuffer& buffer, const PlayerState& player, int list)
{
    auto [all, read] = count(player, list);
    buffer.writeShort(all);
    // The list of sent mails has no second number, so a reader must know which list it gets.
    // sendMail marks those mails as read anyway.
    if (list != MailRequest::GetSent)
        buffer.writeShort(read);
}

// Returns the mail in the mailbox itself, so that callers can mark it as read or taken. The id
// comes from the game and may belong to a mail deleted meanwhile, hence the refusal.
MailState& find(PlayerState& player, int id)
{
    auto found = std::ranges::find(mailsOf(player), id, &MailState::id);
    if (found == mailsOf(player).end())
        throw Refusal("email_is_gone");
    return *found;
}

// Sends ten mails of a list, the newest first. Page 0 has the newest ten.
template <int list> void sendPage(CommandRequest& request)
{
    PlayerState& player = request.player();
    auto page = static_cast<std::size_t>(request.body.readUnsignedByte());
    std::vector<const MailState*> mails;
    for (const MailState& mail : mailsOf(player))
        if (isIn(player, mail, list))
            mails.push_back(&mail);
    std::ranges::reverse(mails); // mailsOf(player) has the oldest mail first
    // Clamping both ends lets a page past the end come out empty: of 23 mails, page 2 has those
    // from 20 to 22, and page 3 starts and ends at 23, so 0 is sent as its length.
    std::size_t first = std::min(page * MailTerms::mailsAPage, mails.size());
    std::size_t last = std::min(first + MailTerms::mailsAPage, mails.size());
    request.reply.writeByte(static_cast<int>(last - first));
    for (std::size_t i = first; i < last; ++i)
        mails[i]->writeHead(request.reply);
}

// Writes five numbers: all and read for received mails, the same for reports, and all alone for
// sent ones.
void sendCounts(CommandRequest& request)
{
    for (int list : { MailRequest::GetReceived, MailRequest::GetReports, MailRequest::GetSent })
        writeCount(request.reply, request.player(), list);
}

// The list is a template parameter, as a handler takes just the request: the table below names one
// instance for each list that needs it.
template <int list> void sendCount(CommandRequest& request) { writeCount(request.reply, request.player(), list); }

void sendText(CommandRequest& request)
{
    MailState& mail = find(request.player(), request.body.readInt());
    mail.isRead = true;
    request.reply.writeUtf(mail.text);
}

void sendReport(CommandRequest& request)
{
    MailState& mail = find(request.player(), request.body.readInt());
    mail.isRead = true;
    if (mail.type == MailType::PlunderReport)
        request.reply.writeInt(reportVersion);
    mail.writeDetails(request.reply);
}

// Sends as many reports of fights over convoys as the game keeps.
void sendConvoyReports(CommandRequest& request)
{
    constexpr std::size_t most = 30;
    std::vector<const MailState*> mails;
    const PlayerState& player = request.player();
    for (const MailState& mail : mailsOf(player))
        if (isIn(player, mail, MailRequest::GetConvoyReports))
            mails.push_back(&mail);
    std::size_t count = std::min(mails.size(), most);
    request.reply.writeByte(static_cast<int>(count));
    // Goes back from the end, where the newest mails are: with 40 reports, it sends those at 39
    // down to 10.
    for (std::size_t i = 1; i <= count; ++i)
        mails[mails.size() - i]->writeHead(request.reply);
}

template <int list> void tellWhetherUnread(CommandRequest& request)
{
    auto [all, read] = count(request.player(), list);
    request.reply.writeBoolean(all > read);
}

// Looks at received letters and reports together, including reports that isIn still leaves out.
// System mails are passed over, as tellWhetherUnread answers for them.
void tellWhetherMailWaits(CommandRequest& request)
{
    const PlayerState& player = request.player();
    request.reply.writeBoolean(std::ranges::any_of(
        mailsOf(player), [](const MailState& mail) { return !mail.isRead && !mail.isSent && !mail.isOfSystem() && !mail.isDuel(); }));
}

void post(RealmState& realm, const PlayerState& reader, const MailState& mail)
{
    if (reader.past == Past::Stranger) // players that the server has invented read no mails
        return;
    // The head that is pushed is that of the stored mail and not of the argument, because the id
    // comes from addMail.
    const MailState& arrived = addMail(realm.changeable(reader), mail);
    realm.push(reader, pushOf(ClientPort::mail, MailPush::NewMails, [&](IoBuffer& push) {
        push.writeByte(1);
        arrived.writeHead(push);
    }));
}

// A made-up player who answers every letter
constexpr const char* neighbour = "Barnaby";

struct Answer {
    const char* title;
    const char* text;
};
constexpr Answer neighboursAnswers[] {
    { "Thank you!", "Thanks for your letter! The gulls ate half of it, but the other half was lovely." },
    { "Supper", "You write well for someone with so many cannons. The fish is on the fire." },
    { "My parrot", "I read it to the parrot. He says you should build more warehouses." },
};
// Answers by mail of all players whom the server plays, but for Barnaby
constexpr Answer othersAnswers[] {
    { "Hello!", "A letter! Most people here only send cannonballs." },
    { "All quiet", "All quiet here, but for the cook. He sings." },
    { "Wet feet", "Your letter came in a bottle. I'll write more once my boots are dry." },
};

// The id picks the answer, so the letter must be stored first: with id 7 and three answers, 7 % 3
// = 1 gives the second. The receiver of the letter becomes the sender of the answer, which bears
// the letter's own time.
void answer(CommandRequest& request, const MailState& mail, std::span<const Answer> answers)
{
    const auto& [title, text] = answers[static_cast<std::size_t>(mail.id) % answers.size()];
    post(request.realm(), request.player(), { .title = title, .sender = mail.receiver, .text = text, .sentAt = mail.sentAt });
}

void sendMail(CommandRequest& request)
{
    PlayerState& sender = request.player();
    MailState mail { .sender = sender.name, .sentAt = now() };
    mail.title = readText(request.body, MailTerms::lettersOfSubject);
    mail.receiver = request.body.readUtf();
    mail.text = readText(request.body, MailTerms::lettersOfText);
    // A body that can't be read to its end is dropped here, before anything is stored or written.
    if (request.body.hasFailed())
        return;
    const PlayerState* other = request.realm().find(mail.receiver);
    if (other) {
        if (other->id == sender.id) // the receiver may be the sender's former name, or be spelt differently
            throw Refusal("email_cant_send_self");
        checkWelcome(sender, *other);
        mail.receiver = other->name; // the receiver may be a former name of the other player
    }
    bool isNeighbour = mail.receiver == neighbour;
    if (!isNeighbour && !other)
        throw Refusal("email_no_such_player");
    // The same mail serves for both mailboxes, so the receiver must get it before the marks for a
    // sent mail are set. An answer waits until the letter has its id and stands ahead of it in the
    // sender's mailbox.
    if (other)
        post(request.realm(), *other, mail);
    mail.isSent = true;
    mail.isRead = true;
    mail.id = addMail(sender, mail).id;
    request.reply.writeInt(mail.id);
    request.reply.writeUtf(mail.receiver); // the receiver's present name, as he spells it
    if (isNeighbour)
        answer(request, mail, neighboursAnswers);
    else if (other && isLeftToServer(request.world, request.session->realm, *other))
        answer(request, mail, othersAnswers);
}

// Declines a declaration of war that the player deletes, since he couldn't answer it any more.
void decline(RealmState& realm, const PlayerState& player, const MailState& mail)
{
    // A declaration still waits if it hasn't been taken and its term ends after the player's
    // clock. Others are deleted without an answer.
    const bool waits = mail.type == MailType::WarDeclaration && !mail.isTaken && mail.endsAt > player.clock;
    const AllianceState* attacker = waits ? whoDeclares(realm, mail) : nullptr;
    const AllianceState* own = realm.part<AlliancesState>().of(player.id);
    // A deletion by a member who doesn't lead the alliance declines nothing.
    if (attacker && own && own->leader() == player.id)
        answerWar(realm, *attacker, *own, false, player.clock);
}

// Deletes the chosen mails and tells the game which ones are gone: it waits for that push.
void remove(CommandRequest& request, const std::function<bool(const MailState&)>& isChosen)
{
    PlayerState& player = request.player();
    std::vector<int> ids;
    for (const MailState& mail : mailsOf(player))
        if (isChosen(mail)) {
            ids.push_back(mail.id);
            decline(request.realm(), player, mail);
        }
    // isChosen is asked a second time here, so it must give the same answer for a mail as in the
    // loop, or the game would be told the wrong ids.
    std::erase_if(mailsOf(player), isChosen);
    IoBuffer push;
    push.writeByte(MailPush::Removal);
    push.writeShort(static_cast<int>(ids.size()));
    for (int id : ids)
        push.writeInt(id);
    // Written after the removal, so these are the counts of what is left. The numbers are those of
    // lists, as belongs takes them.
    for (int list : { 5, 6, 7, 31 })
        writeCount(push, player, list);
    request.session->push(ClientPort::mail, push);
}

void removeSome(CommandRequest& request)
{
    std::set<int> ids;
    // hasFailed ends the loop if the body has fewer ids than it announces. The set merges an id
    // sent twice, and ids without a mail change nothing: 4, 4 and 9 with no mail 9 remove and
    // report just 4.
    for (int i = request.body.readUnsignedByte(); i > 0 && !request.body.hasFailed(); --i)
        ids.insert(request.body.readInt());
    remove(request, [&ids](const MailState& mail) { return ids.contains(mail.id); });
}

template <int list> void removeAll(CommandRequest& request)
{
    // Asks belongs and not isIn, so mails that haven't been counted yet go as well.
    remove(request, [](const MailState& mail) { return belongs(mail, list); });
}

void takeRewards(CommandRequest& request)
{
    PlayerState& player = request.player();
    MailState& mail = find(player, request.body.readInt());
    // A mail without rewards gets the same refusal as one already taken. The mark is set before
    // the rewards are given, so a second request is refused.
    if (mail.isTaken || mail.rewards.empty())
        throw Refusal("email_award_taken");
    mail.isTaken = true;
    player.giveAll(mail.rewards);
}

// Sends a mail to all members of the alliance, and one to the sender himself, for his list of sent mails.
void sendToAlliance(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    MailState mail { .sender = at.player.name, .sentAt = at.now, .isForAll = true };
    mail.title = readText(request.body, MailTerms::lettersOfSubject);
    mail.text = readText(request.body, MailTerms::lettersOfText);
    for (const MemberState& member : at.alliance.members) {
        const PlayerState* player = at.realm.find(member.id);
        if (!player || member.id == at.player.id)
            continue;
        if (hasBlocked(*player, at.player))
            continue;
        mail.receiver = player->name;
        post(at.realm, *player, mail);
    }
    mail.receiver = "all members";
    mail.isForAll = false; // the text in receiver already says that the mail went to all
    mail.isSent = mail.isRead = true;
    // The sender's copy goes through post, unlike in sendMail, so the game learns of it by a push
    // instead of by an id in the reply.
    post(at.realm, at.player, mail);
}

const auto& findBulletin(int id)
{
    const auto* found = std::ranges::find_if(bulletins, [id](const auto& bulletin) { return bulletin.id == id; });
    if (found == std::end(bulletins))
        throw Refusal("email_is_gone");
    return *found;
}

void sendBulletins(CommandRequest& request)
{
    PlayerState& player = request.player();
    // 0 stands for a board never opened. Until the time is set, bulletinSentAt counts from the
    // present clock, and the bulletins wouldn't age. With a board opened at 100000, a bulletin of
    // 2 hours ago is dated 92800 and ends 604800 seconds later.
    if (player.part<MailboxState>().bulletinsSince == 0)
        player.part<MailboxState>().bulletinsSince = player.clock;
    request.reply.writeByte(static_cast<int>(std::size(bulletins)));
    for (const auto& bulletin : bulletins) {
        request.reply.writeInt(bulletin.id);
        request.reply.writeUtf(bulletin.title);
        request.reply.writeUtf("");
        request.reply.writeInt(bulletinSentAt(player, bulletin.hoursAgo));
        request.reply.writeInt(bulletinEndsAt(player, bulletin.hoursAgo));
        request.reply.writeBoolean(player.part<MailboxState>().readBulletins.contains(bulletin.id));
    }
}

void giveBulletinAward(CommandRequest& request)
{
    const auto& bulletin = findBulletin(request.body.readInt());
    const bool isFirst = request.player().part<MailboxState>().takenBulletins.insert(bulletin.id).second;
    // 2 announces the two numbers that follow, the prop and its amount; 0 means that nothing
    // follows.
    request.reply.writeByte(2 * isFirst);
    if (!isFirst)
        return;
    request.reply.writeInt(bulletin.prop);
    request.reply.writeInt(1);
    request.player().addProp(bulletin.prop, 1);
}

void sendBulletin(CommandRequest& request)
{
    const auto& bulletin = findBulletin(request.body.readInt());
    // From now on hasNewBulletin passes over this one. Opening the list of bulletins alone doesn't
    // do that.
    request.player().part<MailboxState>().readBulletins.insert(bulletin.id);
    request.reply.writeUtf(bulletin.text);
}

// Mails keep names as text, so a new name has to be put into old letters. If the former name is
// also one that the server uses, the text can't tell who is meant: then just the sender of letters
// that the renamed player has sent himself changes, and receivers stay as they are.
void followInLetters(PlayerState& owner, const Renaming& renaming)
{
    const bool isServersName = MailType::isServersName(renaming.before);
    for (MailState& mail : mailsOf(owner)) {
        if (!isServersName || (mail.isSent && owner.id == renaming.player.id))
            renaming.follow(mail.sender);
        if (!isServersName)
            renaming.follow(mail.receiver);
    }
}

void tellWhetherBulletin(CommandRequest& request) { request.reply.writeBoolean(hasNewBulletin(request.player())); }

} // namespace

// The arena's reports lie in the same mailbox, so its commands are handled here too, with
// sendReport and removeSome shared as they are. Mailboxes are kept beside their owner and follow
// renamings, and the block "bulletin" carries the same flag that tellWhetherBulletin answers with.
extern const Area mailArea {
    .name = "mail",
    .commands = {
        { { ServerPort::mail, MailRequest::SendMail }, sendMail },
        { { ServerPort::mail, MailRequest::RemoveSome }, removeSome },
        { { ServerPort::mail, MailRequest::ClearReceived }, removeAll<MailRequest::GetReceived> },
        { { ServerPort::mail, MailRequest::ClearReports }, removeAll<MailRequest::GetReports> },
        { { ServerPort::mail, MailRequest::ClearSent }, removeAll<MailRequest::GetSent> },
        { { ServerPort::mail, MailRequest::GetReceived }, sendPage<MailRequest::GetReceived> },
        { { ServerPort::mail, MailRequest::GetReports }, sendPage<MailRequest::GetReports> },
        { { ServerPort::mail, MailRequest::GetSent }, sendPage<MailRequest::GetSent> },
        { { ServerPort::mail, MailRequest::GetText }, sendText },
        { { ServerPort::mail, MailRequest::CountAll }, sendCounts },
        { { ServerPort::mail, MailRequest::GetReport }, sendReport },
        { { ServerPort::mail, MailRequest::CheckForNew }, tellWhetherMailWaits },
        { { ServerPort::mail, MailRequest::SendToAlliance }, sendToAlliance },
        { { ServerPort::mail, MailRequest::ClaimRewards }, takeRewards },
        { { ServerPort::mail, MailRequest::GetConvoyReports }, sendConvoyReports },
        { { ServerPort::mail, MailRequest::ClearSystem }, removeAll<MailRequest::GetSystem> },
        { { ServerPort::mail, MailRequest::GetSystem }, sendPage<MailRequest::GetSystem> },
        { { ServerPort::mail, MailRequest::CountSystem }, sendCount<MailRequest::GetSystem> },
        { { ServerPort::mail, MailRequest::CheckForNewSystem }, tellWhetherUnread<MailRequest::GetSystem> },
        { { ServerPort::arena, ArenaRequest::GetReports }, sendPage<ArenaRequest::GetReports> },
        { { ServerPort::arena, ArenaRequest::ClearReports }, removeAll<ArenaRequest::GetReports> },
        { { ServerPort::arena, ArenaRequest::GetReport }, sendReport },
        { { ServerPort::arena, ArenaRequest::CountReports }, sendCount<ArenaRequest::GetReports> },
        { { ServerPort::arena, ArenaRequest::RemoveReports }, removeSome },
        { { ServerPort::bulletin, BulletinRequest::GetBulletin }, sendBulletin },
        { { ServerPort::bulletin, BulletinRequest::ClaimAward }, giveBulletinAward },
        { { ServerPort::bulletin, BulletinRequest::GetBulletins }, sendBulletins },
        { { ServerPort::bulletin, BulletinRequest::CheckForNew }, tellWhetherBulletin },
    },
    .player = { .kept = keptBesideOwner<MailboxState>, .renamed = followInLetters },
    .block = { { "bulletin", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeBoolean(hasNewBulletin(player)); } } },
};

} // namespace practice
