/*
 * Builds the page for one mail out of the Email in m_mail: its text, its buttons and its rewards.
 * The text may come later than the page: askForText requests it, and changeO puts it in when the
 * server has answered. Buttons only send requests or open other screens; the events that come back
 * through the change methods redraw the page or close it. A new login can put another object for
 * the same mail into the list, so mails are matched by id and m_mail may be swapped while the page
 * is open.
 */
#include "scene/mail/ReadEmailBorder.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/activity/AwardIcons.h"
#include "scene/mail/WriteEmailBorder.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Tag of the node that holds all reward strips, by which showAwards finds the old strips and
// removes them before it builds new ones.
constexpr int awardsTag = 1000;
enum StripPart { StripTitle = 1, FirstSlot = 11 }; // nodes of mail_awards.ccbi
constexpr std::size_t slots = 4; // rewards that stand side by side
constexpr float rowOfAwards = 124;
// Tag of the button for the action that suits the mail, whichever that is. showTimeLeft and
// showAwards look it up under Buttons to enable or disable it.
constexpr int firstButton = 1;
constexpr int deleteButton = 2;
constexpr int refuseButton = 3;

Delegating<ReadEmailBorder> readEmailBorder("ReadEmailBorder");

// Rounds up: 4 rewards give (4 + 3) / 4 = 1 row, 5 rewards give 2, and no rewards give 0.
std::size_t countRows(const Email::Awards& awards) { return (awards.size() + slots - 1) / slots; }

// An answer to an answer begins with "re:" only once, however its writer has spelt it.
std::string subjectOfAnswer(const std::string& subject)
{
    using Text = std::basic_string_view<char, str_kit::ignorecase_traits>;
    Text rest(subject.data(), subject.size());
    // Takes off one prefix per round, so "Re: RE: hello" becomes "RE: hello", then "hello", and
    // the answer's subject is "re: hello".
    while (rest.starts_with("re:")) {
        rest.remove_prefix(3);
        // If only spaces or nothing is left, the search gives npos; the minimum turns that into
        // the length of the rest, since removing more than the view holds is undefined.
        rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size()));
    }
    return "re: " + std::string(rest.begin(), rest.end());
}

} // namespace

void ReadEmailBorder::open(Object* mail)
{
    // An object that isn't an Email, or a layout that fails to load, leaves the screen as it was.
    if (!as<Email>(mail) || !init(as<Email>(mail)))
        return;
    slideIn(ZOrder::panels);
}

bool ReadEmailBorder::init(const Ref<Email>& mail)
{
    // Comes before the show methods, since they read the mail from here and not from the
    // parameter.
    m_mail = mail;
    bool isOwn = mail->getSender() == Global::player->getName();
    auto rows = static_cast<float>(countRows(mail->getAwardObjArray()));
    std::string from = isOwn ? Global::translate("email_to", mail->getReceiver()) : Global::translate("email_from", mail->getSender());
    const bool isDeclaration = mail->getType() == Email::WarDeclaration;
    // Five rewards need 2 rows, so 92 + 2 * 124 = 340, which leaves room for the strips that
    // showAwards stacks upwards from 90. A declaration of war gets 130 whatever its rewards are.
    float bottom = isDeclaration ? 130 : 92 + rows * rowOfAwards;
    if (!Letter::init(Global::translate("email_read"), subjectOf(*mail), from, mail->getSendTime(), bottom))
        return false;
    // The buttons come before the time left and the rewards, since those two look buttons up by
    // tag to switch them on or off.
    showButtons();
    if (!isOwn && mail->getType() == Email::PlayerMail)
        showSender();
    if (isDeclaration)
        showTimeLeft();
    askForText();
    // Shows what the mail holds at this moment, which may be nothing; changeO calls this again
    // when the text arrives.
    showText();
    showAwards();
    return true;
}

void ReadEmailBorder::askForText()
{
    // Text that is already there isn't requested again. This runs once from init and again after
    // each login, so a page that is on its way out has to be skipped too.
    if (m_mail->getContent().empty() && !isClosing())
        make<EmailHandler>()->getEmailContent(m_mail);
}

void ReadEmailBorder::showText()
{
    const int type = m_mail->getType();
    setText(m_mail->getContent(), type == Email::SystemMail || type == Email::SystemMail2);
}

void ReadEmailBorder::showButtons()
{
    struct Choice {
        int tag;
        const char* caption;
        MenuItem::Handler handler;
    };
    // Gathers the choices before placing one, since the distance between the buttons depends on
    // how many there are.
    std::vector<Choice> choices;
    bool isOwn = m_mail->getSender() == Global::player->getName();
    // Rewards go before the type: a player's mail that brings rewards gets the button to take them
    // and none to reply. Rewards already taken still give the button, and showAwards then disables
    // it.
    if (!m_mail->getAwardObjArray().empty())
        choices.push_back({ firstButton, "email_get_award", [this](Object*) { make<EmailHandler>()->getAward(m_mail); } });
    else if (m_mail->getType() == Email::WarDeclaration) {
        choices.push_back({ firstButton, "accept_declare", [this](Object*) { answer(true); } });
        choices.push_back({ refuseButton, "refuse_declare", [this](Object*) { answer(false); } });
    } else if (m_mail->getType() == Email::Notice)
        choices.push_back({ firstButton, "grab_red_packet", { this, &ReadEmailBorder::openPaychecks } });
    else if (!isOwn && m_mail->getType() == Email::PlayerMail)
        choices.push_back({ firstButton, "email_reply", { this, &ReadEmailBorder::reply } });
    // Each mail gets this button, so the count that divides the room below is at least 1.
    choices.push_back({ deleteButton, "email_delete", { this, &ReadEmailBorder::askToDelete } });

    constexpr float widest = 220;
    constexpr float room = 600;
    auto count = static_cast<float>(choices.size());
    // Two buttons stand 220 apart, since 600 / 2 is more than the widest step; three stand 200
    // apart. The row is centred, so with three the first is 200 left of the middle.
    float step = std::min(widest, room / count);
    float x = (getContentSize().width - step * (count - 1)) / 2;
    for (const Choice& choice : choices) {
        showButton(choice.tag, choice.caption, choice.handler, x);
        x += step;
    }
}

// Puts buttons beside the subject that open the sender's card, make him a friend or block him.
void ReadEmailBorder::showSender()
{
    constexpr int ofSender = 1; // menu in mail_sender.ccbi
    constexpr float margin = 12;
    const std::string& sender = m_mail->getSender();
    using Card = PlayerMessageInfoScene;
    Ref<Node> buttons = LayoutReader::read("mail_sender.ccbi").root;
    auto* menu = buttons->getChildByTag(ofSender);
    // The order must match the tags in the menu: ways[0] belongs to the item with tag 1, and so
    // on.
    const std::function<void(const std::string&)> ways[]
        = { [](const std::string& name) { Card::ask(name, Card::Mail | Card::Whisper | Card::Report); }, Card::befriend, Card::block };
    // The handler keeps its own copies of the name and the function, since the array is gone by
    // the time the player taps.
    for (int i = 0; i < static_cast<int>(std::size(ways)); ++i)
        menu->getChildByTag<MenuItem>(i + 1)->setHandler([sender, way = ways[i]](Object*) { way(sender); });
    auto* label = root().getChildByTag<Label>(Subject);
    // Taken before the label is narrowed below. A label at 40 that is 500 wide ends at 540;
    // buttons 150 wide then start at 390, and the label shrinks to 338, which leaves the margin of
    // 12 between them.
    float right = label->getPositionX() + label->getDimensions().width;
    buttons->setPosition(right - buttons->getContentSize().width, label->getPositionY() - buttons->getContentSize().height / 2);
    label->setDimensions(label->getDimensions().width - buttons->getContentSize().width - margin, label->getDimensions().height);
    root().addChild(buttons, 1);
}

// Shows how long the player can still answer a declaration of war, or why he can't any more.
void ReadEmailBorder::showTimeLeft()
{
    Ref<Label> label(root().getChildByTag<Label>(TimeLeft));
    label->setVisible(true);
    // Reads m_mail afresh on each call, so it also follows an object that changeII has swapped in.
    keepFresh(label, [this](Node& node) {
        int left = m_mail->getDeclareActivityTime() - client::currentRectifiedTimeSeconds();
        // An answer counts before the time: an answered declaration says so even when its time is
        // over. With exactly 0 seconds left it is already over.
        as<Label>(&node)->setString(m_mail->getReplyState() ? Global::translate("email_declare_answered")
                : left > 0                                  ? Global::translate("email_declare_time", str_kit::getTimeString(left))
                                                            : Global::translate("alliance_declaration_over"));
        // While an answer is still possible, the colour and the buttons stay as they are.
        // Afterwards both answers are disabled, and nothing here enables them again.
        if (m_mail->isUnanswered())
            return;
        node.setColor({ 188, 214, 230 }); // red is for the time that runs out
        for (int button : { firstButton, refuseButton })
            root().getChildByPath<MenuItem>({ Buttons, button })->setEnabled(false);
    });
}

// Only sends the answer; the page stays open until eventWarAnswered reaches change.
void ReadEmailBorder::answer(bool isAccepted) { make<AllianceHandler>()->replyDeclareWar(m_mail->getId(), isAccepted); }

void ReadEmailBorder::openPaychecks()
{
    // Without an alliance the player gets a message and the mail stays open.
    if (!Alliance::own())
        return toast("Not_have_Alliance");
    openScreen("AllianceRedEnvelopesScene");
    close();
}

void ReadEmailBorder::showAwards()
{
    // This runs again when rewards have been taken or the mail's object has been swapped, so the
    // old strips must go first or they would lie under the new ones.
    removeChildByTag(awardsTag);
    const Email::Awards& awards = m_mail->getAwardObjArray();
    if (awards.empty())
        return;
    constexpr float room = 92; // for the amount in a slot
    bool isTaken = m_mail->getAwardState();
    auto strips = Node::create();
    const std::size_t rows = countRows(awards);
    for (std::size_t row = 0; row < rows; ++row) {
        Ref<Node> strip = LayoutReader::read("mail_awards.ccbi").root;
        // The first row stands highest: of two rows, row 0 is at 90 + 124 = 214 and row 1 at 90.
        strip->setPosition(listLeft, 90 + static_cast<float>(rows - 1 - row) * rowOfAwards);
        setLabel(*strip, StripTitle, row == 0 ? Global::translate("email_award") : "");
        strips->addChild(strip, 0, static_cast<int>(row));
    }
    // Goes through the empty slots too, to hide their icons: 5 rewards make 2 rows with 8 slots,
    // so slots 5 to 7 have none. Reward 5, counted from 0, would be in strip 5 / 4 = 1 under the
    // tag 11 + 1 = 12.
    for (std::size_t i = 0; i < rows * slots; ++i) {
        Node* slot = strips->getChildByTag(static_cast<int>(i / slots))->getChildByTag(FirstSlot + static_cast<int>(i % slots));
        slot->getChildByTag(AwardIcons::Icon)->setVisible(i < awards.size());
        if (i >= awards.size())
            continue;
        RewardLook::Sprites sprites { slot->getChildByTag<Sprite>(AwardIcons::Icon), slot->getChildByTag<Sprite>(AwardIcons::Frame),
            slot->getChildByTag<Sprite>(AwardIcons::Badge) };
        RewardLook::of(awards[i]).picture(sprites, 74, 30);
        if (isTaken)
            for (Sprite* sprite : { sprites.icon, sprites.frame, sprites.badge })
                GraySprite::turnGrey(*sprite);
        auto* amount = slot->getChildByTag<Label>(AwardIcons::Amount);
        amount->setString("x" + std::to_string(awards[i].getNum()));
        fit(*amount, room);
        ShowTips::attach(*slot, awards[i]);
    }
    addChild(strips, 0, awardsTag);
    // Relies on showButtons, which has made the first button the one for taking rewards because
    // the mail has some.
    root().getChildByPath<MenuItem>({ Buttons, firstButton })->setEnabled(!isTaken);
    setLabel(root(), FirstCaption, Global::translate(isTaken ? "dailyScene_Button" : "email_get_award"));
}

// Asks the player first if the mail has rewards that he hasn't taken, or a declaration of war that he hasn't answered.
void ReadEmailBorder::askToDelete()
{
    // Holds the mail itself and not the page, so the answer to the question still concerns this
    // mail if m_mail is swapped meanwhile.
    auto sure = [mail = m_mail](Object*) { make<EmailHandler>()->deleteEmail(mail); };
    const bool hasRewards = !m_mail->getAwardObjArray().empty() && !m_mail->getAwardState();
    if (!hasRewards && !m_mail->isUnanswered())
        return sure(nullptr);
    const char* question = hasRewards ? "email_delete_with_award" : "email_delete_declaration";
    PromptDialogLayer::ask(Global::translate(question), "email_delete", sure);
}

void ReadEmailBorder::reply() { WriteEmailBorder::write(m_mail->getSender(), subjectOfAnswer(m_mail->getTitle())); }

void ReadEmailBorder::change(Object*, int code)
{
    if (code == LoginHandle::eventLoaded) // the first question may be lost
        askForText();
    if (code == EmailHandler::eventAwardTaken)
        showAwards();
    // The code doesn't tell which mail has gone, so the page looks for its own by id.
    if (code == EmailPort::eventRemoved && !EmailPort::getEmailById(m_mail->getId()))
        close();
    if (code == AllianceHandler::eventWarAnswered) {
        m_mail->setReplyState(true);
        close();
    }
}

void ReadEmailBorder::changeI(Object*, int code, int id)
{
    // Closes only while there is nothing to read; text that has already come keeps the page open.
    if (code == EmailPort::eventNoContent && id == m_mail->getId() && m_mail->getContent().empty())
        close();
}

// After a new login the list has another object for the mail, which may say that the rewards have been taken on another
// device.
void ReadEmailBorder::changeII(Object*, int code, int, int)
{
    Ref<Email> mail = EmailPort::getEmailById(m_mail->getId());
    if (code != EmailHandler::eventPage || !mail || mail == m_mail)
        return;
    // Carries the loaded text over before m_mail lets go of the old object, so it needn't be
    // requested again.
    mail->setContent(m_mail->getContent());
    m_mail = mail;
    showAwards();
}

void ReadEmailBorder::changeO(Object*, int code, Object* object)
{
    auto* mail = as<Email>(object);
    // Answers for other mails arrive here too, and only the id tells them apart.
    if (code != EmailPort::eventContent || !mail || mail->getId() != m_mail->getId())
        return;
    m_mail->setContent(mail->getContent()); // after a new login, the two may be different objects for one mail
    showText();
}
