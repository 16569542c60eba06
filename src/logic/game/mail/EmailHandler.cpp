/*
 * Sends the mailbox's requests to the mail, arena, chat and bulletin ports and turns each reply
 * into changes of the mail lists, counts and events. A public method stores what the reply will
 * need in m_mail, m_id, m_list, m_toDelete or m_show, then sends a command together with an action
 * id. When the reply comes, action() looks that id up in the answers table and runs its entry,
 * which reads the buffer in the server's field order. Replies don't repeat which mail or list was
 * asked for, so those fields must still hold the request's values at that point. Mails themselves
 * live in EmailPort, and dialogs learn of changes through the events fired last.
 */
#include "game/mail/EmailHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "engine/base/Values.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/core/AudioManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"
#include "game/core/RoleStore.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/mail/EmailPort.h"
#include "game/social/ShareHandler.h"
#include "sample/AwardObj.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// Action ids that need no name outside this namespace. They share one range of numbers with the
// handler's events, since both are keys of the answers table. The table is searched from the top,
// so a number used twice would reach only its first entry.
enum Action {
    Deleted = 1052,
    SelectionDeleted = 1220,
    Awarded = MailRequest::ClaimRewards,
    ShownInChat = 1057,
    SharedWithFriend = 1201,
    SpyReportSharedWithFriend = 2632,
    Bulletins = 1275,
};

// Arena reports have their own port and their own commands, so both have to be chosen by the same
// flag.
int portOf(bool isArena) { return isArena ? ServerPort::arena : ServerPort::mail; }

// Hands its argument back so that a caller can tell the player and decide on the result in one
// expression.
bool tellWhetherHeard(bool isHeard)
{
    toast(isHeard ? "read_email_report_share_sucess" : "Fight_Report_whisper_not_online");
    return isHeard;
}

// For each list: the command that empties it, and the text that then tells the player
constexpr struct {
    EmailHandler::List list;
    int command;
    const char* text;
} clearings[] = { { EmailHandler::Received, MailRequest::ClearReceived, "clear_email_normal" },
    { EmailHandler::Reports, MailRequest::ClearReports, "clear_email_fight" },
    { EmailHandler::Sent, MailRequest::ClearSent, "clear_email_send" },
    { EmailHandler::Arena, ArenaRequest::ClearReports, "clear_email_fight" },
    { EmailHandler::System, MailRequest::ClearSystem, "clear_notices" } };

// The result of the search is dereferenced at once, so a list passed here must have a row in
// clearings. A new kind of list needs its row before it can be cleared.
const auto& clearingOf(EmailHandler::List list)
{
    return *std::ranges::find(clearings, list, [](const auto& one) { return one.list; });
}

const RoleStore takenBulletins("taken_bulletins");

// Fills a mail from the reply to getEmailContent(). What the buffer holds depends on the type that
// the mail got from its head, so the type must be set before this is called.
void readDetails(Email& mail, IoBuffer& reply)
{
    switch (mail.getType()) {
    case Email::Report:
        if (mail.getFightReportType() == Email::Scout) {
            // The Email made here is dropped. The call only moves the reading position past the
            // head, so that the scout details start at the right byte.
            Email::bytesReadEmail(&reply, false); // the server repeats the report's head
            mail.readScoutDetail(&reply);
        } else if (mail.getFightReportType() == Email::Return) {
            mail.readReturnDetail(&reply);
        } else if (mail.getFightReportType() == Email::Fight) {
            mail.readFightDetail(&reply);
        }
        return;
    case Email::ArenaReport:
        // This reply has no version in front of the details, unlike that of a shared arena report
        // in takeReport(), so the current one is passed.
        return mail.readChallengeFightDetail(&reply, AwardObj::currentVersion);
    case Email::PlunderReport:
        // The argument is evaluated before the call, so the version is taken from the buffer first
        // and the details follow it.
        return mail.readPlunderFightDetail(&reply, reply.readInt());
    case Email::TorpedoReport:
        return mail.readTorpedoDetail(&reply);
    // For a type without a case above, the text is all that is read.
    default:
        return mail.setContent(reply.readUtf());
    }
}

// Drops the unsent letter if it has just been sent after all: the player may have closed the form before the answer came.
void dropUnsent(const Email& sent)
{
    // A reference, so that the assignment below empties EmailPort's own field. Receiver and
    // content must both be equal; a letter that was changed after sending is therefore kept.
    Ref<Email>& unsent = EmailPort::unsentLetter;
    if (unsent && unsent->getReceiver() == sent.getReceiver() && unsent->getContent() == sent.getContent())
        unsent = nullptr;
}

} // namespace

void EmailHandler::sendEmail(const Ref<Email>& mail)
{
    // takeSent() completes this same object with the server's id and files it among the mails.
    m_mail = mail;
    order(ServerPort::mail, command(MailRequest::SendMail).text(mail->getTitle()).text(mail->getReceiver()).text(mail->getContent()),
        eventSent);
}

// Sends no receiver. The answer brings no id either, so unlike a mail from sendEmail() this one
// isn't added to the lists.
void EmailHandler::sendAllianceEmail(const Ref<Email>& mail)
{
    m_mail = mail;
    order(ServerPort::mail, command(MailRequest::SendToAlliance).text(mail->getTitle()).text(mail->getContent()), eventSentToAlliance);
}

void EmailHandler::getEmail(List list, int page)
{
    m_list = list;
    // The value of a List is itself the number of the command that fetches its pages, so the
    // enum's values can't be renumbered freely. The page travels as one byte.
    access(portOf(list == Arena), command(list).byte(page), eventPage);
}

// Arena and System are counted by requests of their own. The other three lists share one request,
// whose reply updates them all, whichever of them was asked for.
void EmailHandler::getEmailNum(List list)
{
    m_list = list;
    if (list == Arena)
        access(ServerPort::arena, command(ArenaRequest::CountReports), eventArenaCounted);
    else if (list == System)
        access(ServerPort::mail, command(MailRequest::CountSystem), eventSystemCounted);
    else
        access(ServerPort::mail, command(MailRequest::CountAll), eventCounted);
}

void EmailHandler::getEmailContent(const Ref<Email>& mail)
{
    m_mail = mail;
    // Kept beside m_mail because takeContent() looks for the mail by id first and falls back on
    // the object.
    m_id = mail->getId();
    int type = mail->getType();
    bool isArena = type == Email::ArenaReport;
    bool isReport = type == Email::Report || type == Email::TorpedoReport || type == Email::PlunderReport;
    // The casts bring values of two different enums to one type, which the nested conditional
    // needs.
    access(portOf(isArena),
        command(isArena    ? int(ArenaRequest::GetReport)
                : isReport ? int(MailRequest::GetReport)
                           : int(MailRequest::GetText))
            .number(m_id),
        EmailPort::eventContent);
}

// Fetches a report that was shared in a chat. It is built anew in takeReport() and goes to the
// event and to show, not into the mailbox. An empty show is allowed.
void EmailHandler::getFightReport(int id, std::function<void(const Ref<Email>&)> show)
{
    m_id = id;
    m_show = std::move(show);
    access(ServerPort::mail, command(MailRequest::GetSharedReport).number(id), eventReport);
}

void EmailHandler::getAward(const Ref<Email>& mail)
{
    m_mail = mail;
    order(ServerPort::mail, command(MailRequest::ClaimRewards).number(mail->getId()), Awarded);
}

void EmailHandler::deleteEmail(const Ref<Email>& mail)
{
    AudioManager::instance()->playEffect("delete_email");
    m_mail = mail;
    bool isArena = mail->getType() == Email::ArenaReport;
    // Uses the same request as deletion of a selection: first the number of ids, here 1, then the
    // ids.
    order(portOf(isArena), command(isArena ? int(ArenaRequest::RemoveReports) : int(MailRequest::RemoveSome)).byte(1).number(mail->getId()),
        Deleted);
}

// Splits the selection in two: scout reports are removed on the spot, and the rest is queued in
// m_toDelete for the server. Ids that EmailPort doesn't know are passed over.
void EmailHandler::deleteSelectEmails(const std::vector<int>& ids, bool isArena)
{
    AudioManager::instance()->playEffect("delete_email");
    // Received stands for any list but the arena's here, since deleteNext() and someDeleted() only
    // ask whether m_list is Arena.
    m_list = isArena ? Arena : Received;
    std::vector<int> scouts; // ids of scout reports, which only this device has
    for (int id : ids)
        if (Ref<Email> mail = EmailPort::getEmailById(id))
            (mail->getFightReportType() == Email::Scout ? scouts : m_toDelete).push_back(id);
    EmailPort::getPort()->removeEmail(scouts);
    if (!m_toDelete.empty())
        return deleteNext();
    // Reached when nothing is left for the server to delete. No answer will come then, so the
    // message and the event are issued here instead of in someDeleted().
    toast("clear_select_report");
    fire(EmailPort::eventRemoved);
}

// Deletes up to 255 mails. The next ones follow only after the answer, so that "Deleted." means that all are gone.
void EmailHandler::deleteNext()
{
    constexpr std::size_t most = 255; // a request has one byte for the number of ids
    const auto end = m_toDelete.begin() + static_cast<std::ptrdiff_t>(std::min(m_toDelete.size(), most));
    // With 600 ids queued, three requests carry 255, 255 and 90 of them. The current batch stays
    // in m_deleted because the reply doesn't name the ids, and someDeleted() needs them for the
    // arena.
    m_deleted.assign(m_toDelete.begin(), end);
    // The batch leaves the queue before it is sent, so an empty m_toDelete tells someDeleted()
    // that this was the last one.
    m_toDelete.erase(m_toDelete.begin(), end);
    const bool isArena = m_list == Arena;
    Command request = command(isArena ? int(ArenaRequest::RemoveReports) : int(MailRequest::RemoveSome));
    request.byte(static_cast<int>(m_deleted.size()));
    for (int id : m_deleted)
        request.number(id);
    order(portOf(isArena), request, SelectionDeleted);
}

void EmailHandler::deleteEmails(List list)
{
    AudioManager::instance()->playEffect("delete_email");
    // cleared() picks the lists to empty and the text to show by this value.
    m_list = list;
    order(portOf(list == Arena), command(clearingOf(list).command), eventCleared);
}

// Shares a report with the world or the player's alliance. Nothing is sent for a mail whose shared
// title is empty.
void EmailHandler::shareReport(const Email& report, bool withAlliance)
{
    bool isOfAlliances = report.isOfAlliances();
    std::string title = report.getSharedTitle();
    if (title.empty())
        return;
    // A report of this type is requested with its round and the player's alliance id besides its
    // own id, so it takes a different command.
    if (report.getType() == Email::NewAllianceWarReport)
        return shareNewAllianceWarFightReport(report, title, withAlliance);
    if (withAlliance)
        shareAllianceFightReport(report.getId(), title, isOfAlliances);
    else
        shareFightReport(report.getId(), title, isOfAlliances);
}

void EmailHandler::shareReportWithFriend(const Email& report, const std::string& friendName)
{
    std::string title = report.getSharedTitle();
    if (title.empty())
        return;
    if (report.getType() != Email::NewAllianceWarReport)
        return shareFriendFightReport(report.getId(), title, friendName, report.isOfAlliances());
    shareNewAllianceWarFriendFightReport(
        report.getId(), title, friendName, report.getRounds(), NewAllianceWarManager::getInstance().getMyAllianceId());
}

void EmailHandler::shareFightReport(int id, const std::string& title, bool isAllianceReport)
{
    order(ServerPort::chat, command(ChatRequest::ShowReportToWorld).text(title).number(id).byte(isAllianceReport), ShownInChat);
}

void EmailHandler::shareAllianceFightReport(int id, const std::string& title, bool isAllianceReport)
{
    order(ServerPort::chat, command(ChatRequest::ShowReportToAlliance).text(title).number(id).byte(isAllianceReport), ShownInChat);
}

// The reply has a boolean that tells whether the friend was reached, whereas the replies to the
// world and alliance requests are not read.
void EmailHandler::shareFriendFightReport(int id, const std::string& title, const std::string& friendName, bool isAllianceReport)
{
    order(ServerPort::chat, command(ChatRequest::ShowReportToFriend).text(title).text(friendName).number(id).byte(isAllianceReport),
        SharedWithFriend);
}

void EmailHandler::shareNewAllianceWarFightReport(const Email& report, const std::string& title, bool withAlliance)
{
    order(ServerPort::chat,
        command(withAlliance ? ChatRequest::ShowWarReportToAlliance : ChatRequest::ShowWarReportToWorld)
            .text(title)
            .number(report.getId())
            .number(report.getRounds())
            .number(NewAllianceWarManager::getInstance().getMyAllianceId()),
        ShownInChat);
}

void EmailHandler::shareNewAllianceWarFriendFightReport(
    int id, const std::string& title, const std::string& friendName, int round, int allianceId)
{
    order(ServerPort::chat,
        command(ChatRequest::ShowWarReportToFriend).text(title).text(friendName).number(id).number(round).number(allianceId),
        SharedWithFriend);
}

// The three methods for spy reports take an id and a finished title instead of an Email, so the
// caller has to make the title.
void EmailHandler::shareSpyFightReport(int id, const std::string& title)
{
    order(ServerPort::chat, command(ChatRequest::ShowSpyReportToWorld).text(title).number(id), ShownInChat);
}
void EmailHandler::shareSpyAllianceFightReport(int id, const std::string& title)
{
    order(ServerPort::chat, command(ChatRequest::ShowSpyReportToAlliance).text(title).number(id), ShownInChat);
}

void EmailHandler::shareSpyFriendFightReport(int id, const std::string& title, const std::string& friendName)
{
    // Has an action id of its own because the reply is treated differently: sharing a spy report
    // isn't passed to ShareHandler::noteShared().
    order(ServerPort::chat, command(ChatRequest::ShowSpyReportToFriend).text(title).text(friendName).number(id), SpyReportSharedWithFriend);
}

void EmailHandler::getBulletins() { access(ServerPort::bulletin, command(BulletinRequest::GetBulletins), Bulletins); }

void EmailHandler::getBulletinAward(int id)
{
    m_id = id;
    order(ServerPort::bulletin, command(BulletinRequest::ClaimAward).number(id), eventBulletinAwardTaken);
}

bool EmailHandler::isBulletinAwardTaken(int id) { return takenBulletins.has(id); }

void EmailHandler::getBulletin(int id)
{
    m_id = id;
    access(ServerPort::bulletin, command(BulletinRequest::GetBulletin).number(id), eventBulletinText);
}

// Pairs an action id with the code that reads its reply. Being a member of EmailHandler, the table
// can hold lambdas that call private methods; they capture nothing, so they convert to plain
// function pointers.
struct EmailHandler::Answer {
    int action;
    void (*take)(EmailHandler& handler, IoBuffer& reply);
};

const EmailHandler::Answer EmailHandler::answers[] = {
    { eventSent, [](EmailHandler& handler, IoBuffer& reply) { handler.takeSent(reply); } },
    { eventSentToAlliance,
        [](EmailHandler& handler, IoBuffer&) {
            dropUnsent(*handler.m_mail);
            toast("alliance_scene_email_send_success");
            fire(eventSentToAlliance);
        } },
    { eventPage, [](EmailHandler& handler, IoBuffer& reply) { handler.takePage(reply); } },
    { eventCounted, [](EmailHandler& handler, IoBuffer& reply) { handler.takeCounts(reply); } },
    { eventArenaCounted,
        [](EmailHandler& handler, IoBuffer& reply) {
            // The list's total comes first and the number of read mails second; the same order
            // holds for the system mails below.
            EmailPort::getPort()->setChallengeEmailNum(reply.readUnsignedShort());
            EmailPort::getPort()->setChallengeEmaiReadlNum(reply.readUnsignedShort());
            EmailPort::getPort()->noteCounted({ Arena });
            fire(eventArenaCounted, &handler);
        } },
    { eventSystemCounted,
        [](EmailHandler& handler, IoBuffer& reply) {
            EmailPort::getPort()->setSystemEmailNum(reply.readUnsignedShort());
            EmailPort::getPort()->setSystemReadEmailNum(reply.readUnsignedShort());
            EmailPort::getPort()->noteCounted({ System });
            fire(eventSystemCounted, &handler);
        } },
    { EmailPort::eventContent, [](EmailHandler& handler, IoBuffer& reply) { handler.takeContent(reply); } },
    { eventReport, [](EmailHandler& handler, IoBuffer& reply) { handler.takeReport(reply); } },
    { Deleted,
        [](EmailHandler& handler, IoBuffer&) {
            // Of these reports, no push tells that they are gone.
            if (handler.m_mail->getType() == Email::ArenaReport || handler.m_mail->getFightReportType() == Email::Scout)
                EmailPort::getPort()->removeEmail({ handler.m_mail->getId() });
            EmailPort::getPort()->removeEmail(handler.m_mail.get(), true);
            fire(EmailPort::eventRemoved, handler.m_mail.get());
        } },
    { eventCleared, [](EmailHandler& handler, IoBuffer&) { handler.cleared(); } },
    { SelectionDeleted, [](EmailHandler& handler, IoBuffer&) { handler.someDeleted(); } },
    { Awarded, [](EmailHandler& handler, IoBuffer&) { handler.awardTaken(); } },
    { ShownInChat, [](EmailHandler&, IoBuffer&) { toast("read_email_report_share_sucess"); } },
    { SharedWithFriend,
        [](EmailHandler&, IoBuffer& reply) {
            // Only a share that reached the friend is noted.
            if (tellWhetherHeard(reply.readBoolean()))
                ShareHandler::noteShared(ShareHandler::Report);
        } },
    { SpyReportSharedWithFriend, [](EmailHandler&, IoBuffer& reply) { tellWhetherHeard(reply.readBoolean()); } },
    { eventBulletinText, [](EmailHandler& handler, IoBuffer& reply) { handler.takeBulletin(reply); } },
    { eventBulletinAwardTaken, [](EmailHandler& handler, IoBuffer& reply) { handler.takeBulletinAward(reply); } },
    { Bulletins, [](EmailHandler&, IoBuffer& reply) { EfficientPromotionsHandler::byteReadBulletinData(&reply); } },
};

// Entry point for the outcome of each request. A missing reply means failure; otherwise the
// matching entry of answers reads the buffer, and an action id without an entry is ignored.
void EmailHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        // A failed page is reported as one with 0 mails, through the same event as in takePage(),
        // so a waiting list gets an end to its request. Outdated requests are left out.
        if (event.actionId() == eventPage && !isOutdated(event))
            Global::globalListenerList->changeII(this, eventPage, m_list, 0);
        if (event.actionId() == EmailPort::eventContent && !isOutdated(event))
            Global::globalListenerList->changeI(this, EmailPort::eventNoContent, m_id);
        return tellFailure(event);
    }
    // Without a player the reply is dropped unread.
    if (!Global::player)
        return;
    const auto* answer = std::ranges::find(answers, event.actionId(), &Answer::action);
    if (answer != std::end(answers))
        answer->take(*this, *event.reply());
}

void EmailHandler::takeSent(IoBuffer& reply)
{
    // Must come before setReceiver(). The unsent letter has the name as the player typed it, so
    // after a correction from "bob" to "Bob" the comparison could fail and the letter would stay.
    dropUnsent(*m_mail);
    m_mail->setId(reply.readInt());
    if (reply.length() > 0) // some servers also answer with the receiver's name in its right spelling
        m_mail->setReceiver(reply.readUtf());
    // 1 means read: the player wrote this mail, so it shouldn't show up as new.
    m_mail->setState(1);
    EmailPort* port = EmailPort::getPort();
    port->addEmail(m_mail, false);
    port->setSendEmailNum(port->getSendEmailNum() + 1);
    fire(eventSent, m_mail.get());
}

void EmailHandler::takePage(IoBuffer& reply)
{
    if (!LoginHandle::instance().isLoaded()) // a new login has emptied the lists, and they ask for their first page soon
        return;
    // Passes the fewest bytes a head can take along with the announced count, so that the count
    // can be held against the size of the reply. The loop also stops once a read has failed.
    int count = reply.limitCount(reply.readUnsignedByte(), Email::smallestHead);
    for (int i = 0; i < count && !reply.hasFailed(); ++i)
        EmailPort::getPort()->addEmail(Email::bytesReadEmail(&reply, false), false);
    Global::globalListenerList->changeII(this, eventPage, m_list, count);
}

// Reads five numbers in a fixed order. A reply of 30, 25, 12, 10, 4 means 30 received mails with
// 25 read, 12 reports with 10 read, and 4 sent mails, which have no read count.
void EmailHandler::takeCounts(IoBuffer& reply)
{
    EmailPort* port = EmailPort::getPort();
    port->setNormalEmailNum(reply.readUnsignedShort());
    port->setNormalReadEmailNum(reply.readUnsignedShort());
    port->setBattleEmailNum(reply.readUnsignedShort());
    port->setBattleReadEmailNum(reply.readUnsignedShort());
    port->setSendEmailNum(reply.readUnsignedShort());
    port->resetBattleReportNum();
    port->noteCounted({ Received, Reports, Sent });
    fire(eventCounted, this);
}

void EmailHandler::takeContent(IoBuffer& reply)
{
    // Details belong in the object that the list holds now, which may differ from the one the
    // request was made with.
    Ref<Email> mail = EmailPort::getEmailById(m_id);
    if (!mail) // a new login has left only the latest mails in the list
        mail = m_mail;
    readDetails(*mail, reply);
    EmailPort::getPort()->markRead(*mail);
    Global::globalListenerList->changeO(mail.get(), EmailPort::eventContent, mail.get());
}

// Builds a shared report from nothing. No head was read before, so fields such as the fight type,
// which a mailbox report already has, come first in this reply and must be read ahead of the
// details.
void EmailHandler::takeReport(IoBuffer& reply)
{
    auto report = make<Email>();
    report->setId(m_id);
    report->setIsShared(true);
    report->setType(reply.readUnsignedByte());
    report->setSendTime(reply.readInt());
    switch (report->getType()) {
    case Email::Report:
        report->readFightDetail(&reply);
        break;
    case Email::ArenaReport:
        report->setFightType(reply.readUnsignedByte());
        report->readChallengeFightDetail(&reply, reply.readInt());
        break;
    case Email::PlunderReport:
        report->setFightType(reply.readUnsignedByte());
        report->readPlunderFightDetail(&reply, reply.readInt());
        break;
    case Email::AllianceWarReport:
        reply.readInt(); // skips the version of the report
        report->readAllianceWarFightDetail(&reply);
        break;
    case Email::TorpedoReport:
        report->setFightReportType(reply.readUnsignedByte());
        report->setTitleTargetName(reply.readUtf());
        report->readTorpedoDetail(&reply);
        break;
    case Email::NewAllianceWarReport:
        // This number is passed over too. Without the read, everything after it would be taken
        // from four bytes too early.
        reply.readInt();
        report->readNewAllianceWarFightDetail(&reply);
    }
    // Listeners get a bare pointer, while m_show gets the Ref and can keep the report beyond this
    // call.
    fire(eventReport, report.get());
    if (m_show)
        m_show(report);
}

// Runs once for each batch. The arena's mails must be removed first, because deleteNext()
// overwrites m_deleted with the next batch.
void EmailHandler::someDeleted()
{
    if (m_list == Arena) // the server pushes the removal of all mails but those of the arena
        EmailPort::getPort()->removeEmail(m_deleted);
    if (m_toDelete.empty())
        toast("clear_select_email");
    else
        deleteNext();
    fire(EmailPort::eventRemoved);
}

void EmailHandler::cleared()
{
    EmailPort* port = EmailPort::getPort();
    // Scout reports exist only on this device, so the server's clearing doesn't cover them.
    if (m_list == Reports)
        port->clearScoutEmails();
    // The arena's list is emptied by hand, and both counts go to 0 with it so that they still
    // agree with the list.
    if (m_list == Arena) {
        port->challengeEmailArray.clear();
        port->setChallengeEmailNum(0);
        port->setChallengeEmaiReadlNum(0);
    }
    toast(clearingOf(m_list).text);
    fire(eventCleared);
}

void EmailHandler::awardTaken()
{
    // The mail the player claimed from is marked as well as the one in the list, since a dialog
    // may still show the former.
    m_mail->setAwardState(true);
    if (Ref<Email> mail = EmailPort::getEmailById(m_mail->getId())) // a new login has replaced the mail by another object
        mail->setAwardState(true);
    fire(eventAwardTaken);
    queueToast("get_email_award_success");
}

void EmailHandler::takeBulletin(IoBuffer& reply)
{
    // Whoever asked for the text is gone, so the reply is dropped and the bulletin stays unread.
    if (!m_asker.isThere())
        return;
    std::string text = reply.readUtf();
    // Walks over a copy, so a listener to the event below can change m_bulletinArray without
    // breaking the loop. There is no early exit: each bulletin with this id gets the text.
    for (const Ref<EfficientPromotion>& bulletin : std::vector(EfficientPromotionsHandler::m_bulletinArray)) {
        if (bulletin->getBulletinId() != m_id)
            continue;
        bulletin->setContent(text);
        bulletin->setIsRead(true);
        Global::globalListenerList->changeO(nullptr, eventBulletinText, bulletin.get());
    }
}

// A reply without a reward means that the player has taken it before, perhaps on another device.
void EmailHandler::takeBulletinAward(IoBuffer& reply) const
{
    std::vector<AwardObj> awards;
    // The byte counts numbers, not rewards, and each reward has two: 6 means 3 rewards. The 8 is
    // the size of one reward, two ints of four bytes.
    for (int i = reply.limitCount(reply.readByte() / 2, 8); i > 0; --i) {
        // Read in a statement of its own because C++ doesn't fix the order in which function
        // arguments are evaluated; with both reads in one call, sid and amount could be swapped.
        int sid = reply.readInt();
        awards.emplace_back(AwardObj::Item, reply.readInt(), sid);
    }
    // Noted for an empty reply as well, and before the event, so listeners that ask
    // isBulletinAwardTaken() already get the new answer.
    takenBulletins.add(m_id);
    fire(eventBulletinAwardTaken);
    if (awards.empty())
        showDialog("daily_reward_recevie");
    else
        AwardPane::showPictures(awards);
}
