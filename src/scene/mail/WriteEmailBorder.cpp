/*
 * Shows the form for writing a mail to one player or, in its derived form, to the whole alliance.
 * It opens with a receiver's name or with a draft; without a draft it takes up a letter that was
 * left unsent. onExit keeps typed text in EmailPort::unsentLetter, a single place that both forms
 * share, so receiver and alliance id decide where a letter belongs. sendEmail checks the receiver
 * and passes the mail to sendMail, and the form closes only when the event named by sentEvent
 * arrives.
 */
#include "scene/mail/WriteEmailBorder.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/MailTerms.h"
#include "decor/TypedName.h"
#include "dialogs/ZOrder.h"
#include "engine/touch/TapSeries.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

constexpr int longestName = 20;
// Nodes of write_email_content.ccbi
enum Part { Title = 1, ReceiverCaption, SubjectCaption, SendCaption, ReceiverBox = 11, SubjectBox, TextBox, TextGround };

constexpr Color3 orange { 255, 192, 0 };

Delegating<WriteEmailBorder> writeEmailBorder("WriteEmailBorder");
Delegating<WriteAllianceEmailBorder> writeAllianceEmailBorder("WriteAllianceEmailBorder");

} // namespace

void WriteEmailBorder::open(Object* receiver)
{
    if (!init())
        return;
    const auto* draft = as<Email>(receiver);
    // An empty name leaves the box as init has filled it, which in the alliance form is the
    // caption for all members.
    if (std::string name = draft ? draft->getReceiver() : textOf(receiver); !name.empty())
        m_receiver->fillIn(name);
    if (draft)
        m_text->fillIn(draft->getContent());
    else
        takeUpLetter();
    show(ZOrder::panels + 100);
    if (draft)
        m_text->openIME();
}

void WriteEmailBorder::takeUpLetter()
{
    const Ref<Email>& begun = EmailPort::unsentLetter;
    // Compares with the receiver box, so open must fill that first. A letter begun to one player
    // doesn't turn up in a form for another.
    if (!begun || begun->getId() != m_allianceId || begun->getReceiver() != typedName(*m_receiver))
        return;
    m_subject->fillIn(begun->getTitle());
    m_text->fillIn(begun->getContent());
}

void WriteEmailBorder::onExit()
{
    Ref<Email>& unsent = EmailPort::unsentLetter;
    // A form left without text forgets the kept letter only if it has the same receiver; a letter
    // begun to somebody else stays.
    if (hasTyped(*m_text))
        unsent = makeMail();
    else if (unsent && unsent->getReceiver() == typedName(*m_receiver))
        unsent = nullptr;
    FormScreen::onExit();
}

void WriteEmailBorder::write(const std::string& receiver, const std::string& subject)
{
    auto form = make<WriteEmailBorder>();
    auto name = make<String>(receiver);
    form->open(name.get());
    // Has to follow open, since init creates the box there. It also comes after takeUpLetter, so
    // the given subject replaces that of a letter taken up.
    form->m_subject->setInputText(subject);
}

bool WriteEmailBorder::init()
{
    if (!FormScreen::init("write_email_content.ccbi"))
        return false;
    setText({ Title }, Global::translate("email_write"));
    setText({ ReceiverCaption }, Global::translate("email_receiver"));
    setText({ SubjectCaption }, Global::translate("email_theme"));
    setText({ SendCaption }, Global::translate("email_send_button"));
    m_receiver = addBox({ ReceiverBox }, longestName, false);
    m_subject = addBox({ SubjectBox }, MailTerms::lettersOfSubject, false);
    for (const Ref<TextInputBox>& box : { m_receiver, m_subject })
        box->setFontColor({ 255, 255, 255 }); // the same colour as the mail's text
    Node* place = root().getChildByTag(TextBox);
    Size size = place->getContentSize();
    m_text = TextInputBox::create(
        static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::multiLine, nullptr, "Helvetica", 25);
    m_text->setMaxNum(MailTerms::lettersOfText);
    // Brings the keyboard's events to keyboardWillShow and keyboardWillHide.
    m_text->setInputDelegate(this);
    place->addChild(m_text);
    return true;
}

// The text moves up only after a moment, since the second of two quick taps beside it would close the keyboard again.
void WriteEmailBorder::keyboardWillShow(TextInputBox*) { scheduleOnce(&WriteEmailBorder::makeRoom, TapSeries::habit); }

void WriteEmailBorder::keyboardWillHide(TextInputBox*)
{
    // A makeRoom that is still waiting would otherwise shrink the text after the keyboard has
    // gone.
    unschedule(&WriteEmailBorder::makeRoom);
    showText(1);
}

// Shows the text in the upper share of its place: while the player writes, a phone's keyboard covers the rest.
void WriteEmailBorder::showText(float share)
{
    constexpr float margin = 20;
    const Size size = root().getChildByTag(TextBox)->getContentSize();
    const float height = size.height * share;
    // Keeps the upper edge in place: with a height of 400 and a share of 0.5, the text is 200 high
    // and starts at 200.
    m_text->setPositionY(size.height - height);
    m_text->setViewSize({ size.width, height });
    m_text->moveCursor(0); // scrolls to the cursor
    Node* ground = root().getChildByTag(TextGround);
    ground->setContentSize(ground->getContentSize().width, height + margin);
}

MenuItem::Handler WriteEmailBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &WriteEmailBorder::close } }, { "sendEmail", { this, &WriteEmailBorder::sendEmail } } });
}

void WriteEmailBorder::sendEmail()
{
    std::string receiver = typedName(*m_receiver);
    // A refused receiver leaves the form open with all that has been typed.
    if (receiver.empty())
        return showDialog("email_receiver_null");
    if (receiver == Global::player->getName())
        return showDialog("email_cant_send_self");
    auto mail = makeMail();
    // makeMail doesn't set the sender, so a letter kept by onExit has none until it is really
    // sent.
    mail->setSender(Global::player->getName());
    sendMail(mail);
}

Ref<Email> WriteEmailBorder::makeMail() const
{
    auto mail = make<Email>();
    mail->setId(m_allianceId); // keeps a letter to all from being taken up in another alliance
    mail->setTitle(typedName(*m_subject));
    mail->setReceiver(typedName(*m_receiver));
    mail->setContent(m_text->getInputText());
    mail->setSendTime(client::currentRectifiedTimeSeconds());
    return mail;
}

void WriteEmailBorder::sendMail(const Ref<Email>& mail) { make<EmailHandler>()->sendEmail(mail); }
int WriteEmailBorder::sentEvent() const { return EmailHandler::eventSent; }

void WriteEmailBorder::change(Object*, int code)
{
    // Each form waits for its own event, so a mail to the alliance doesn't close a form for a
    // single player.
    if (code != sentEvent())
        return;
    if (code == EmailHandler::eventSent)
        toast("email_send_sucess");
    // Must come before close: onExit would take the text for an unsent letter and offer it again
    // next time.
    m_text->clearInput();
    close();
}

bool WriteAllianceEmailBorder::init()
{
    if (!WriteEmailBorder::init())
        return false;
    // Set before open calls takeUpLetter, which compares it. It stays the id from the time of
    // opening, so change can tell whether the player has left that alliance.
    m_allianceId = Alliance::ownId();
    m_receiver->setFontColor(orange);
    m_receiver->setInputText(Global::translate("alliance_scene_all_member"));
    // The receiver box holds only a caption here, and the player mustn't change it: it is also
    // what a kept letter is matched by.
    m_receiver->setTouchEnabled(false);
    return true;
}

void WriteAllianceEmailBorder::change(Object* source, int code)
{
    // The form closes without sending. Typed text is still kept by onExit, under the id of the
    // alliance that the player has left.
    if (AllianceMembership::hasLeft(code, m_allianceId))
        return close();
    WriteEmailBorder::change(source, code);
}

void WriteAllianceEmailBorder::sendMail(const Ref<Email>& mail) { make<EmailHandler>()->sendAllianceEmail(mail); }
int WriteAllianceEmailBorder::sentEvent() const { return EmailHandler::eventSentToAlliance; }
