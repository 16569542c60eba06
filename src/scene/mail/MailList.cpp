#include "scene/mail/MailList.h"

#include "client/ClientHelpers.h"
#include "common/MailTerms.h"
#include "decor/IsPressed.h"
#include "dialogs/GlassPane.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/escort/ChargeDartHandler.h"
#include "game/login/LoginHandle.h"
#include "kit/timeKit.h"
#include "sample/role/Player.h"
#include "scene/ClosesWithDay.h"
#include "scene/EmptySign.h"
#include "scene/battle/ReadFightReportBorder.h"
#include "scene/mail/Letter.h"
#include "ui/CellOf.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <utility>

using namespace engine;

namespace {

// Nodes of email_item.ccbi
enum Part { NewMark = 2, Icon = 4, Subject, People, SentAt, BoxMenu, KeptFor = 10, Waiting, Tick = 100, Box };

enum OfBar { Total = 1, Unread, Buttons = 9 }; // nodes of email_bar.ccbi
enum Button { Delete = 1, Write, Select };
constexpr int more = 1; // tag of the caption in email_more.ccbi
constexpr int types = 1, firstType = 2; // the menu in emailDeleteSelect_node.ccbi, and its first item

constexpr float barHeight = 84;

// How many seconds the server keeps a mail.
int lifetimeOf(const Email& mail)
{
    switch (mail.getType()) {
    case Email::TorpedoReport:
    case Email::Notice:
        return secondsADay;
    case Email::Report:
        return 15 * secondsADay;
    default:
        return 30 * secondsADay;
    }
}

int daysLeft(const Email& mail)
{
    int lifetime = lifetimeOf(mail);
    int seconds = client::timeIn(lifetime, mail.getSendTime()) - client::currentRectifiedTimeSeconds();
    // The server's clock can be a second ahead, so the days left are kept within the mail's lifetime.
    return std::clamp((seconds + secondsADay - 1) / secondsADay, 1, lifetime / secondsADay);
}

const char* iconOf(const Email& mail)
{
    bool isRead = mail.getState() != 0;
    if (mail.getType() == Email::WarDeclaration)
        return isRead ? "mess_read.png" : "mess_unread.png";
    if (!mail.getAwardObjArray().empty())
        return isRead ? "ty_121.png" : "ty_120.png";
    return isRead ? "ty_84.png" : "ty_83.png";
}

bool isOfDuels(EmailHandler::List list) { return list == EmailHandler::Arena || list == EmailHandler::Escorts; }
bool isFromServer(const Ref<Email>& mail) { return mail->getFightReportType() != Email::Scout; }
bool isReport(const Email& mail) { return mail.getType() == Email::Report || mail.getType() == Email::TorpedoReport; }

bool lacksDetails(const Email& mail)
{
    if (mail.getType() == Email::TorpedoReport)
        return mail.getAttackShipInfoArray().empty() && mail.getDefenceShipInfoArray().empty();
    return mail.getFightReportType() == Email::Return || mail.getIslandIndex() == -1;
}

const char* readerOf(const Email& report)
{
    if (report.getType() == Email::Report && report.getFightReportType() == Email::Scout)
        return "ReadScoutBorder";
    if (report.getType() == Email::Report && report.getFightReportType() == Email::Return)
        return "ReadReturnReport";
    return "ReadFightReportBorder";
}

template <EmailPort::Emails& mails> EmailPort::Emails& of() { return mails; }
EmailPort::Emails& ofEscorts() { return ChargeDartDataManager::instance().getFightReportArray(); }

std::string resultOf(const Email& report)
{
    return Global::translate("fight_content_result") + ReadChallengeFightReportBorder::sideOf(report)
        + Global::translate(report.getFightResult() ? "fight_content_result_win" : "fight_content_result_defeat");
}

} // namespace

struct MailList::Kind {
    EmailHandler::List list;
    EmailPort::Emails& (*mails)();
    int (EmailPort::*total)() const; // how many mails the server has; null for a list of which the game always has all mails
    int (EmailPort::*read)() const; // how many mails have been read; null for a list without unread mails
    const char* emptyText;
    const char* clearQuestion;
};

const MailList::Kind MailList::kinds[] = {
    { EmailHandler::Received, of<EmailPort::receiveEmailArray>, &EmailPort::getNormalEmailNum, &EmailPort::getNormalReadEmailNum,
        "there_no_receive_email", "email_clear_confirm" },
    { EmailHandler::Reports, of<EmailPort::reportEmailArray>, &EmailPort::getBattleEmailNum, &EmailPort::getBattleReadEmailNum,
        "there_no_report_email", "report_clear_confirm" },
    { EmailHandler::Sent, of<EmailPort::sendEmailArray>, &EmailPort::getSendEmailNum, nullptr, "there_no_send_email",
        "send_clear_confirm" },
    { EmailHandler::System, of<EmailPort::systemEmailArray>, &EmailPort::getSystemEmailNum, &EmailPort::getSystemReadEmailNum,
        "there_no_news_email", "notices_clear_confirm" },
    { EmailHandler::Arena, of<EmailPort::challengeEmailArray>, &EmailPort::getChallengeEmailNum, &EmailPort::getChallengeEmaiReadlNum,
        "haveNoFightRecord", "report_clear_confirm" },
    { EmailHandler::Escorts, ofEscorts, nullptr, nullptr, "haveNoFightRecord", nullptr },
};

const MailList::Kind& MailList::kindOf(EmailHandler::List list) { return *std::ranges::find(kinds, list, &Kind::list); }

int MailList::countUnread(EmailHandler::List list)
{
    const Kind& kind = kindOf(list);
    const EmailPort& port = *EmailPort::getPort();
    return kind.read ? (port.*kind.total)() - (port.*kind.read)() : 0;
}

bool MailList::init(EmailHandler::List list, Size size)
{
    if (!GameScreen::init())
        return false;
    m_kind = &kindOf(list);
    setContentSize(size);
    m_list = BuildScrollView::create({ listWidth, size.height - barHeight - 8 }, {}, this, 8);
    m_list->setPosition((size.width - listWidth) / 2, barHeight);
    addChild(m_list);
    m_bar = LayoutReader::read("email_bar.ccbi", this).root;
    m_bar->getChildByPath({ Buttons, Delete })->setVisible(list != EmailHandler::Escorts);
    m_bar->getChildByPath({ Buttons, Write })->setVisible(list != EmailHandler::System && !isOfDuels(list));
    m_bar->getChildByPath({ Buttons, Select })->setVisible(list == EmailHandler::System);
    addChild(m_bar);
    m_emptySign = addEmptySign(*this, m_kind->emptyText, { size.width / 2, size.height / 2 + 40 });
    show();
    return true;
}

void MailList::onEnter()
{
    ReturningPage::onEnter();
    load();
}

void MailList::askAnew()
{
    m_first.clear();
    m_firstSince = 0;
    show();
    load();
}

// Drops the ticks when the player leaves the page, so that he doesn't delete mails that he has forgotten about.
void MailList::setVisible(bool isVisible)
{
    ReturningPage::setVisible(isVisible);
    if (isVisible)
        return;
    m_hasLostTicks = false;
    if (!m_ticked.empty()) {
        m_ticked.clear();
        show();
    }
}

int MailList::getTotal() const
{
    return m_kind->total ? (EmailPort::getPort()->*m_kind->total)() : static_cast<int>(m_kind->mails().size());
}

bool MailList::isCounted() const
{
    if (m_kind->list != EmailHandler::Escorts)
        return EmailPort::getPort()->isCounted(m_kind->list);
    return ChargeDartDataManager::instance().hasAskedForReports() && getTotal() <= ChargeDartDataManager::mostReports;
}

// Asks the server how many mails there are, unless the game knows. Then fill() follows.
void MailList::load()
{
    m_isLoading = false;
    if (isCounted())
        fill();
    else if (m_kind->list == EmailHandler::Escorts)
        make<ChargeDartHandler>()->getFigthReportList();
    else
        make<EmailHandler>()->getEmailNum(m_kind->list);
    showBar();
}

// Scouting reports, which only this device has, don't count: however many there are, the newest battles have to show, too.
void MailList::fill()
{
    const EmailPort::Emails& mails = m_kind->mails();
    const auto held = static_cast<int>(std::ranges::count_if(mails, isFromServer));
    const int scouts = static_cast<int>(mails.size()) - held;
    if (held < std::min(getTotal() - scouts, MailTerms::mailsAPage))
        loadMore();
}

// Works out the next page from the number of mails that the game has, since deleting moves older mails to earlier
// pages.
void MailList::loadMore()
{
    if (std::exchange(m_isLoading, true))
        return;
    auto held = std::ranges::count_if(m_kind->mails(), isFromServer);
    make<EmailHandler>()->getEmail(m_kind->list, static_cast<int>(held) / MailTerms::mailsAPage);
}

// Unread mails come first. A mail that the player reads stays in its place until new mail comes, and further pages come
// at the end.
ListItems MailList::items()
{
    EmailPort::Emails mails = m_kind->mails();
    std::set<int> unread;
    for (const Ref<Email>& mail : mails)
        if (mail->getState() == 0 && mail->getSendTime() >= m_firstSince && !isOfDuels(m_kind->list))
            unread.insert(mail->getId());
    const ScrollView& view = *m_list->getScrollView();
    // While the player is scrolled down, mails that he has read stay among the first.
    if (view.getContentOffset().y > view.getMinContainerOffset().y + 1)
        m_first.merge(unread);
    else if (!std::ranges::includes(m_first, unread))
        m_first = std::move(unread);
    std::ranges::stable_partition(mails, [this](const Ref<Email>& mail) { return m_first.contains(mail->getId()); });
    ListItems items = mails;
    if (static_cast<int>(mails.size()) < getTotal() && !mails.empty())
        items.push_back(make<String>("showMore"));
    return items;
}

void MailList::show()
{
    if (isPressed(*m_list)) // a new list would take the row away from under the player's finger
        return scheduleOnce(&MailList::show, 0);
    const auto gone = std::erase_if(m_ticked,
        [this](int id) { return std::ranges::none_of(m_kind->mails(), [id](const Ref<Email>& mail) { return mail->getId() == id; }); });
    m_hasLostTicks |= gone > 0 && !isCounted(); // a new login has emptied the list: the ticks are lost, the mails are not
    m_list->reset(items(), this, { this, &MailList::tapCell });
    showBar();
}

void MailList::showBar() const
{
    int total = std::max(getTotal(), static_cast<int>(m_kind->mails().size()));
    m_bar->getChildByTag<Label>(Total)->setVisible(isCounted());
    setLabel(*m_bar, Total, Global::translate("email_total_num", total));
    auto* unread = m_bar->getChildByTag<Label>(Unread);
    unread->setVisible(m_kind->read && isCounted());
    unread->setString(Global::translate("email_unread_num", std::max(countUnread(m_kind->list), 0)));
    m_bar->getChildByPath<MenuItem>({ Buttons, Delete })->setEnabled(total > 0);
    m_emptySign->setVisible(total == 0 && isCounted());
    if (m_kind->total)
        return;
    setLabel(*m_bar, Total, formatText("%d/%d", total, ChargeDartDataManager::mostReports));
    unread->setVisible(true);
    unread->setString(Global::translate("fight_report_clean_rule"));
}

Ref<Node> MailList::createInfoNode(Object* item)
{
    auto* mail = as<Email>(item);
    Ref<Node> cell = LayoutReader::read(mail ? "email_item.ccbi" : "email_more.ccbi").root;
    BuildScrollView::createMenuItem(cell.get());
    if (!mail) {
        setLabel(*cell, more, Global::translate("showMore"));
        return cell;
    }
    cell->setUserObject(mail);
    if (m_kind->list == EmailHandler::Escorts) {
        constexpr float right = 586; // rows of reports about convoys have no box to tick, so the time stands in its place
        cell->getChildByTag(Box)->setVisible(false);
        cell->getChildByTag(SentAt)->setPositionX(right);
        fillCell(*cell, *mail);
        return cell;
    }
    auto box = MenuItem::create([this, id = mail->getId()](Object*) { tick(id); });
    box->setContentSize(84, cell->getContentSize().height);
    box->setAnchorPoint(1, 0);
    box->setPosition(cell->getContentSize().width, 0);
    cell->getChildByTag(BoxMenu)->addChild(box);
    fillCell(*cell, *mail);
    return cell;
}

int MailList::hasNode(Object* item, const Cells& cells) { return cellOf(item, cells); }

void MailList::flashNode(Object* item, Node* cell)
{
    if (auto* mail = as<Email>(item))
        fillCell(*cell, *mail);
}

void MailList::fillCell(Node& cell, const Email& mail) const
{
    cell.getChildByTag<Sprite>(Icon)->setSpriteFrame(iconOf(mail));
    cell.getChildByTag(NewMark)->setVisible(mail.getState() == 0);
    cell.getChildByTag(Tick)->setVisible(m_ticked.contains(mail.getId()));
    setLabel(cell, Subject, Letter::subjectOf(mail) + (mail.getMassEmail() ? " (" + Global::translate("mass_email") + ")" : ""));
    bool isOwn = mail.getSender() == Global::player->getName();
    setLabel(cell, People, isOwn ? Global::translate("email_to", mail.getReceiver()) : Global::translate("email_from", mail.getSender()));
    setLabel(cell, SentAt, Letter::timeText(mail.getSendTime()));
    if (mail.getType() == Email::PlunderReport) {
        setLabel(cell, People, resultOf(mail));
        cell.getChildByTag(People)->setColor(mail.getFightResult() ? Global::globalGreen : Global::globalRed);
        return setLabel(cell, KeptFor, "");
    }
    bool isKeptHere = mail.getFightReportType() == Email::Scout;
    setLabel(cell, KeptFor, isKeptHere ? "" : Global::translate("email_delete_time", daysLeft(mail)));
    bool isWaiting = !mail.getAwardObjArray().empty() && !mail.getAwardState();
    setLabel(cell, Waiting, isWaiting ? Global::translate("email_unclaimed") : "");
    constexpr float gap = 10;
    const Node* keepingTime = cell.getChildByTag(KeptFor);
    cell.getChildByTag(Waiting)->setPositionX(keepingTime->getPositionX() - keepingTime->getContentSize().width - gap);
}

void MailList::tapCell(Object* item)
{
    Node* cell = as<Node>(item)->getParent()->getParent();
    if (Ref<Email> mail = cell->getUserObject<Email>())
        openMail(mail);
    else
        showMore();
}

void MailList::showMore()
{
    if (m_firstSince == 0)
        if (auto last = std::ranges::find_if(m_kind->mails().rbegin(), m_kind->mails().rend(), isFromServer);
            last != m_kind->mails().rend())
            m_firstSince = (*last)->getSendTime();
    loadMore();
}

void MailList::openMail(const Ref<Email>& mail)
{
    if (isOfDuels(m_kind->list)) {
        if (mail->getTargetName().empty()) // the report's details haven't come yet
            make<EmailHandler>()->getEmailContent(mail);
        openScreen("ReadChallengeFightReportBorder", mail.get());
        return;
    }
    if (!isReport(*mail)) {
        openScreen("ReadEmailBorder", mail.get());
        return;
    }
    if (lacksDetails(*mail))
        make<EmailHandler>()->getEmailContent(mail);
    openScreen(readerOf(*mail), mail.get());
}

void MailList::tick(int id)
{
    m_hasLostTicks = false;
    if (!m_ticked.erase(id))
        m_ticked.insert(id);
    show();
}

// Lets the player tick all mails of one type at once.
void MailList::tickByType()
{
    auto pane = GlassPane::createNextPane();
    Ref<Node> choice = TipPanel::createNode("emailDeleteSelect_node.ccbi", pane.get());
    constexpr struct {
        int type;
        const char* caption;
    } kinds[] = { { Email::Notice, "bulletin_alliance_type" }, { Email::SystemMail2, "bulletin_system_type" },
        { Email::SystemMail, "bulletin_notice_type" } };
    for (int i = 0; i < 3; ++i) {
        setLabel(*choice, firstType + i, Global::translate(kinds[i].caption));
        auto* item = choice->getChildByPath<MenuItem>({ types, firstType + i });
        auto toggle = [this, type = kinds[i].type](Object* tapped) {
            tickType(type);
            markType(*as<MenuItem>(tapped), type);
        };
        item->setHandler({ this, toggle });
        markType(*item, kinds[i].type);
    }
    Director::instance().getRunningScene()->addChild(pane, ZOrder::panes);
}

std::set<int> MailList::idsOf(int type) const
{
    std::set<int> ids;
    for (const Ref<Email>& mail : m_kind->mails())
        if (mail->getType() == type)
            ids.insert(mail->getId());
    return ids;
}

// Shows the type as chosen if there are such mails and all of them are ticked.
void MailList::markType(MenuItem& item, int type) const
{
    const std::set<int> ids = idsOf(type);
    item.setEnabled(!ids.empty());
    if (!ids.empty() && std::ranges::includes(m_ticked, ids))
        item.selected();
    else
        item.unselected();
}

void MailList::tickType(int type)
{
    m_hasLostTicks = false;
    std::set<int> ids = idsOf(type);
    if (std::ranges::includes(m_ticked, ids))
        std::erase_if(m_ticked, [&ids](int id) { return ids.contains(id); });
    else
        m_ticked.merge(ids);
    show();
}

void MailList::askToDelete()
{
    if (MenuItem::isSecondTap) // a second quick tap comes before the player can see what the first one did
        return;
    // A new login has dropped the player's ticks, and without ticks the question would be about all mails.
    if (std::exchange(m_hasLostTicks, false))
        return toast("email_ticks_gone");
    const bool areAll = m_ticked.empty();
    std::set<int> ids = m_ticked;
    if (areAll)
        for (const Ref<Email>& mail : m_kind->mails())
            ids.insert(mail->getId());
    auto sure = [areAll, ids, kind = m_kind](Object*) {
        // A mail that has come while the player was asked stays.
        if (areAll && std::ranges::all_of(kind->mails(), [&ids](const Ref<Email>& mail) { return ids.contains(mail->getId()); }))
            make<EmailHandler>()->deleteEmails(kind->list);
        else
            make<EmailHandler>()->deleteSelectEmails({ ids.begin(), ids.end() }, kind->list == EmailHandler::Arena);
    };
    auto concerns = [&](auto isLost) {
        return std::ranges::any_of(m_kind->mails(), [&](const Ref<Email>& mail) { return ids.contains(mail->getId()) && isLost(*mail); });
    };
    bool hasRewards = concerns([](const Email& mail) { return !mail.getAwardObjArray().empty() && !mail.getAwardState(); });
    bool hasDeclaration = concerns([](const Email& mail) { return mail.isUnanswered(); });
    bool goesFurther = areAll && m_kind->list == EmailHandler::System && static_cast<int>(m_kind->mails().size()) < getTotal();
    const char* question = hasRewards ? "email_delete_with_awards"
        : hasDeclaration              ? "email_delete_declarations"
        : goesFurther                 ? "notices_clear_unseen" // the server has more mails than the game, and they may hold rewards
        : areAll                      ? m_kind->clearQuestion
                                      : "email_select_clear_confirm";
    std::string text = Global::translate(question);
    // Without ticks all mails go, which the questions about rewards and declarations don't say.
    if (areAll && (hasRewards || hasDeclaration))
        text = Global::translate(m_kind->clearQuestion) + " " + text;
    auto dialog = PromptDialogLayer::create({}, text, { Global::translate("confirm"), sure });
    closeWithDay(*dialog); // after a new login, the game may not know yet which mails have come meanwhile
    dialog->show();
}

MenuItem::Handler MailList::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "deleteEmails", { this, &MailList::askToDelete } }, { "writeEmail", [](Object*) { openScreen("WriteEmailBorder"); } },
            { "choiceType", { this, &MailList::tickByType } } });
}

void MailList::change(Object*, int code)
{
    switch (code) {
    case LoginHandle::eventLoaded: // the new login has emptied the lists of mails
        m_hasLostTicks |= !m_ticked.empty();
        m_ticked.clear();
        show();
        return load();
    case EmailHandler::eventCounted:
    case EmailHandler::eventSystemCounted:
    case EmailHandler::eventArenaCounted:
    case ChargeDartHandler::eventReports:
        fill();
        return show();
    case EmailPort::eventRemoved:
        quietly([this] { fill(); });
        [[fallthrough]];
    case EmailHandler::eventSent:
    case EmailHandler::eventAwardTaken:
    case EmailHandler::eventCleared:
    case EmailPort::eventChanged:
        show();
    }
}

void MailList::changeO(Object*, int code, Object*)
{
    if (code == EmailPort::eventContent)
        show();
}

void MailList::changeII(Object*, int code, int list, int)
{
    if (code != EmailHandler::eventPage || list != m_kind->list)
        return;
    m_isLoading = false;
    show();
}
