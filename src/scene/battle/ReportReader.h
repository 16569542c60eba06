#pragma once

#include "decor/ScrollView.h"
#include "engine/layout/SelectorResolver.h"
#include "game/core/Openable.h"
#include "game/mail/Email.h"
#include "scene/GameScreen.h"

// The base of screens that show a report from the mailbox or from a chat: a title, a body to scroll, and a row of buttons. If the
// details of a report haven't come from the server yet, the body appears when they do.
class ReportReader : public GameScreen<>, public engine::SelectorResolver, public Openable {
public:
    void open(engine::Object* mail) override;
    void close();
    void keyBackSingleClicked() override { close(); }
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int id) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    struct Button {
        const char* picture;
        engine::MenuItem::Handler handler;
        bool isEnabled = true;
    };

    Email& mail() const { return *m_mail; }
    virtual std::string getTitle() const = 0;
    virtual bool isComplete() const { return m_mail->getIslandIndex() >= 0; }
    virtual engine::Ref<engine::Node> makeBody() = 0;
    virtual std::vector<Button> getButtons() = 0;
    Button deleteButton() { return { "ty_105.png", { this, &ReportReader::deleteReport } }; }
    virtual void deleteReport();
    // Fills the body anew, and keeps it scrolled as the player has left it.
    void showAnew();

private:
    bool init(const engine::Ref<Email>& mail);
    void showContent();
    void showButtons();

    engine::Ref<Email> m_mail;
    engine::Ref<engine::Node> m_root;
    engine::Ref<ScrollView> m_scrollView;
    bool m_isKept = false; // whether the report lies in the player's mailbox
};
