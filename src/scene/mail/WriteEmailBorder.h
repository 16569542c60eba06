#pragma once

#include "game/core/Openable.h"
#include "game/mail/Email.h"
#include "scene/login/FormScreen.h"

// Lets the player write a mail. The form closes once the mail is sent.
class WriteEmailBorder : public FormScreen, public Openable, public TextInputDelegate {
public:
    // The parameter is the receiver's name or a draft; null for an empty form.
    void open(engine::Object* receiver) override;
    // Opens the form with as much of the subject as its box takes.
    static void write(const std::string& receiver, const std::string& subject);

    void onExit() override;
    void change(engine::Object* source, int code) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void keyboardWillShow(TextInputBox*) override;
    void keyboardWillHide(TextInputBox*) override;

protected:
    virtual bool init();
    virtual void sendMail(const engine::Ref<Email>& mail);
    virtual int sentEvent() const;

    engine::Ref<TextInputBox> m_receiver;
    int m_allianceId = 0; // of the alliance whose members all get the mail; 0 for a mail to one player

private:
    void takeUpLetter();
    void makeRoom() { showText(0.5f); }
    void showText(float share);
    void sendEmail();
    engine::Ref<Email> makeMail() const;

    engine::Ref<TextInputBox> m_subject;
    engine::Ref<TextInputBox> m_text;
};

// Lets the player write one mail to all members of his alliance.
class WriteAllianceEmailBorder : public WriteEmailBorder {
public:
    void change(engine::Object* source, int code) override;

protected:
    bool init() override;
    void sendMail(const engine::Ref<Email>& mail) override;
    int sentEvent() const override;
};
