/*
 * Keeps the player's mails in static lists and counts them, as pushes from the server come in.
 * transmit reads the first byte of a push and lets one branch read the rest: new mails, a mail's
 * text, or a removal. A mail's sender and type choose its list in addEmail and its counter in
 * counterOf, so a new type has to be handled in both. The counters belong to the port object but
 * the lists don't, so clear can empty the lists even while there is no port.
 */
#include "game/mail/EmailPort.h"

#include "client/Client.h"
#include "client/ConnectFactory.h"
#include "common/Pushes.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartDataManager.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

using Emails = EmailPort::Emails;

// Compares names, so it needs Global::player, and a mail sent under a former name no longer counts
// as the player's own.
bool isOwn(const Email& mail) { return mail.getSender() == Global::player->getName(); }

// Shows a toast for battles, and for declarations of war, which have to be answered within minutes: the player may be
// looking elsewhere.
void tellIfUrgent(const Email& mail)
{
    // A Report counts as a battle only if it tells of a fight, so a scout report brings no toast.
    const bool isBattle
        = mail.getType() == Email::TorpedoReport || (mail.getType() == Email::Report && mail.getFightReportType() == Email::Fight);
    if (isBattle)
        PromptManager::instance()->addMsg(Global::translate("email_new_report", mail.getTitle()), PromptManager::timeToRead);
    else if (mail.getType() == Email::WarDeclaration)
        queueToastText(mail.getTitle());
}

bool isScout(const Ref<Email>& mail) { return mail->getFightReportType() == Email::Scout; }

// The list that keeps received mails of a type; null if there is none.
Emails* listOf(int type)
{
    switch (type) {
    case Email::PlayerMail:
    case Email::WarDeclaration:
        return &EmailPort::receiveEmailArray;
    case Email::Report:
    case Email::TorpedoReport:
        return &EmailPort::reportEmailArray;
    case Email::ArenaReport:
        return &EmailPort::challengeEmailArray;
    case Email::SystemMail:
    case Email::SystemMail2:
    case Email::Notice:
        return &EmailPort::systemEmailArray;
    default:
        return nullptr;
    }
}

// Searches the lists in the given order and returns the first match, or null if no list has the
// id.
Ref<Email> findIn(std::initializer_list<const Emails*> lists, int id)
{
    for (const Emails* list : lists) {
        auto found = std::ranges::find(*list, id, [](const Ref<Email>& mail) { return mail->getId(); });
        if (found != list->end())
            return *found;
    }
    return nullptr;
}

} // namespace

EmailPort* EmailPort::getPort() { return as<EmailPort>(client::getConnectFactory()->getPortService().getPort(clientPort).get()); }

void EmailPort::clear(bool isSamePlayer)
{
    for (Emails* list : { &receiveEmailArray, &sendEmailArray, &challengeEmailArray, &systemEmailArray })
        list->clear();
    // For the same player only the scout reports stay; for another one the whole list goes.
    std::erase_if(reportEmailArray, [&](const Ref<Email>& mail) { return !isSamePlayer || !isScout(mail); });
    if (!isSamePlayer)
        unsentLetter = nullptr;
    if (EmailPort* port = getPort()) {
        // With -1, counterOf returns no counter for arena reports, so pushes can't change a number
        // that the server hasn't told yet.
        port->m_challenge.all = -1;
        port->m_counted.clear();
    }
}

void EmailPort::transmit(client::Connect&, IoBuffer& body)
{
    switch (body.readUnsignedByte()) {
    case MailPush::NewMails:
        return addEmails(&body, true);
    case MailPush::Content:
        return receiveContent(body);
    case MailPush::Removal:
        return receiveRemoval(body);
    default:
        return;
    }
}

void EmailPort::receiveContent(IoBuffer& body)
{
    int id = body.readInt();
    Ref<Email> mail = getEmail(id);
    // The text of a mail that isn't in these lists is dropped with a warning, and no event
    // follows.
    if (!mail)
        return logWarning("email not find,emailId=%d", id);
    mail->setContent(body.readUtf());
    Global::globalListenerList->changeO(this, eventContent, mail.get());
}

void EmailPort::receiveRemoval(IoBuffer& body)
{
    // Each id takes four bytes, which limitCount gets along with the number that the server
    // claims.
    std::vector<int> ids(static_cast<std::size_t>(body.limitCount(body.readUnsignedShort(), 4)));
    for (int& id : ids)
        id = body.readInt();
    // Goes before the counters are read, since removeEmail lowers them and the server's numbers
    // must have the last word. The message has no numbers for arena reports, so for those the
    // lowering is what counts.
    if (Global::player)
        removeEmail(ids);
    for (int* counter : { &m_normal.all, &m_normal.read, &m_battle.all, &m_battle.read, &m_send.all, &m_system.all, &m_system.read })
        *counter = body.readUnsignedShort();
    // The numbers just read lack the scout reports: if the server says 12 and the list holds 3 of
    // them, the total becomes 15.
    resetBattleReportNum();
    fire(eventRemoved);
}

EmailPort::Counter* EmailPort::counterOf(const Email& mail)
{
    // The sender is checked before the type, because a mail that the player wrote may have the
    // same type as one he received.
    if (isOwn(mail))
        return &m_send;
    Emails* list = listOf(mail.getType());
    return list == &receiveEmailArray                          ? &m_normal
        : list == &reportEmailArray                            ? &m_battle
        : list == &systemEmailArray                            ? &m_system
        : list == &challengeEmailArray && m_challenge.all >= 0 ? &m_challenge
                                                               : nullptr;
}

void EmailPort::addEmails(IoBuffer* buffer, bool notify)
{
    if (!Global::player)
        return;
    // Stops early once the buffer has failed, so a cut-off message doesn't add one mail after
    // another from missing data.
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), Email::smallestHead); i > 0 && !buffer->hasFailed(); --i) {
        Ref<Email> mail = Email::bytesReadEmail(buffer, false);
        addNewEmail(mail);
        if (notify)
            tellIfUrgent(*mail);
    }
    if (notify)
        fire(eventChanged, this);
}

// Needs Global::player, because counterOf compares names; addEmails checks that before it calls
// this.
void EmailPort::addNewEmail(const Ref<Email>& mail)
{
    if (Counter* counter = counterOf(*mail))
        counter->count(*mail, 1);
    addEmail(mail, false);
}

void EmailPort::addEmail(const Ref<Email>& mail, bool notify)
{
    if (!Global::player)
        return;
    if (isOwn(*mail)) {
        addEmailAndSort(sendEmailArray, mail);
    } else if (mail->getType() == Email::PlunderReport) {
        // Reports about convoys are kept by ChargeDartDataManager and not in a list of this class,
        // so eventChanged isn't fired for them.
        addEmailAndSort(ChargeDartDataManager::instance().getFightReportArray(), mail);
        notify = false;
    } else if (Emails* list = listOf(mail->getType())) {
        addEmailAndSort(*list, mail);
    }
    if (notify)
        fire(eventChanged, this);
}

void EmailPort::addEmailAndSort(Emails& list, const Ref<Email>& mail)
{
    if (findIn({ &list }, mail->getId()))
        return logInfo("email %d is there already", mail->getId());
    // Searches from the oldest mail for the first one that is newer, and inserts right behind it.
    // With times 90, 70, 50 and a new mail of 60, the search stops at 70 and the list becomes 90,
    // 70, 60, 50. If none is newer, the mail goes to the front.
    auto newer
        = std::find_if(list.rbegin(), list.rend(), [&](const Ref<Email>& other) { return other->getSendTime() > mail->getSendTime(); });
    list.insert(newer.base(), mail);
}

void EmailPort::removeEmail(Email* mail, bool notify)
{
    Ref<Email> held = mail; // the list may be the mail's last owner
    // Looks in every list: the mail's sender may have another name by now, and then counterOf would name the wrong
    // list.
    for (Emails* list : { &receiveEmailArray, &reportEmailArray, &sendEmailArray, &challengeEmailArray, &systemEmailArray,
             &ChargeDartDataManager::instance().getFightReportArray() })
        std::erase(*list, held);
    if (notify)
        fire(eventChanged, this);
}

void EmailPort::removeEmail(const std::vector<int>& ids)
{
    for (int id : ids) {
        Ref<Email> mail = getEmailById(id);
        if (!mail)
            continue;
        // The list decides here and not the sender's name, so a sent mail still lowers m_send
        // after the player has changed his name.
        bool isSent = findIn({ &sendEmailArray }, id) == mail;
        if (Counter* counter = isSent ? &m_send : counterOf(*mail))
            counter->count(*mail, -1);
        removeEmail(mail.get(), false);
    }
}

void EmailPort::removeEmails(int kind, bool notify)
{
    // Other kinds are looked up as mail types by listOf. The counters are left as they are, and so
    // are the arena reports.
    constexpr int sent = 2;
    Emails* list = kind == sent ? &sendEmailArray : listOf(kind);
    if (list && list != &challengeEmailArray)
        list->clear();
    if (notify)
        fire(eventChanged, this);
}

void EmailPort::clearScoutEmails()
{
    // Collects the ids first, because removeEmail erases from the list that this loop walks
    // through.
    std::vector<int> ids;
    for (const Ref<Email>& mail : reportEmailArray)
        if (isScout(mail))
            ids.push_back(mail->getId());
    removeEmail(ids);
}

void EmailPort::markRead(Email& mail)
{
    // A mail that has been read already is skipped, so opening it again doesn't raise the counter
    // twice.
    if (mail.getState() != 0)
        return;
    mail.setState(1);
    if (Counter* counter = counterOf(mail))
        ++counter->read;
}

Ref<Email> EmailPort::getEmail(int id) { return findIn({ &receiveEmailArray, &reportEmailArray, &sendEmailArray, &systemEmailArray }, id); }

Ref<Email> EmailPort::getEmailById(int id)
{
    return findIn({ &receiveEmailArray, &reportEmailArray, &sendEmailArray, &challengeEmailArray, &systemEmailArray,
                      &ChargeDartDataManager::instance().getFightReportArray() },
        id);
}

void EmailPort::resetBattleReportNum()
{
    // Adds to the present numbers and doesn't replace them, so a second call without new numbers
    // would count each scout report twice.
    for (const Ref<Email>& mail : reportEmailArray)
        if (isScout(mail))
            m_battle.count(*mail, 1);
}
