#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "scene/ReturningPage.h"
#include "ui/BuildScrollView.h"

#include <set>

// One list of the player's mails. It loads ten mails at a time; the player reads, ticks and deletes them. New mails
// show at once, and removed ones go at once, also after a new login.
class MailList : public ReturningPage, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<MailList> create(EmailHandler::List list, engine::Size size) { return engine::createNode<MailList>(list, size); }
    using GameScreen::init;
    bool init(EmailHandler::List list, engine::Size size);
    void onEnter() override;
    void setVisible(bool isVisible) override;
    // How many mails of the list are unread, as the server has counted them.
    static int countUnread(EmailHandler::List list);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeII(engine::Object* source, int code, int list, int count) override;

private:
    struct Kind;
    static const Kind kinds[];
    static const Kind& kindOf(EmailHandler::List list);

    void askAnew() override;
    void show();
    void showBar() const;
    void load();
    bool isCounted() const;
    void loadMore();
    // Loads the first page again if too few mails are left to fill it.
    void fill();
    int getTotal() const;
    ListItems items();
    void fillCell(engine::Node& cell, const Email& mail) const;
    void tapCell(engine::Object* item);
    void showMore();
    void openMail(const engine::Ref<Email>& mail);
    void tick(int id);
    void tickByType();
    std::set<int> idsOf(int type) const;
    void markType(engine::MenuItem& item, int type) const;
    void tickType(int type);
    void askToDelete();

    const Kind* m_kind = nullptr;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_bar;
    engine::Ref<engine::Node> m_emptySign;
    std::set<int> m_ticked; // ids of the ticked mails
    bool m_hasLostTicks = false; // whether a new login has dropped the ticks, and the player doesn't know it yet
    std::set<int> m_first; // ids of the mails that were unread when the player opened the list, or when the last new mail came
    int m_firstSince = 0; // mails sent before this time can't get into m_first any more; set when the player first asks for more mails
    bool m_isLoading = false; // whether the server has been asked for a page and hasn't answered yet
};
