/*
 * Declares the page that shows one mail, which open receives as a plain Object and the change
 * methods keep up to date.
 */
#pragma once

#include "game/core/Openable.h"
#include "game/mail/Email.h"
#include "scene/mail/Letter.h"

// Shows a mail from a player or from the system, with the rewards that it brings.
class ReadEmailBorder : public Letter, public Openable {
public:
    void open(engine::Object* mail) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int id) override;
    void changeII(engine::Object* source, int code, int list, int count) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    using Letter::init;
    bool init(const engine::Ref<Email>& mail);
    void showAwards();
    void askToDelete();
    void reply();
    void answer(bool isAccepted);
    void openPaychecks();
    void askForText();
    void showText();
    void showButtons();
    void showSender();
    void showTimeLeft();

    // Set at the start of init. changeII may replace it by another object with the same id, so
    // compare mails by id and not by pointer.
    engine::Ref<Email> m_mail;
};
