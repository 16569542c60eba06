#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "scene/ReturningPage.h"
#include "ui/BuildScrollView.h"

#include <set>

// One list of mail: received, sent, reports, those of the arena or of convoys, or the system's. It loads ten at a time; the player reads,
// ticks and deletes what it shows. A mail that is new or gone, also after a new login, shows at once.
class MailList : public ReturningPage, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<MailList> create(EmailHandler::List list, engine::Size size) { return engine::createNode<MailList>(list, size); }
    using GameScreen::init;
    bool init(EmailHandler::List list, engine::Size size);
    void onEnter() override;
    void setVisible(bool isVisible) override;
    // By the server's count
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
    // Loads the first ones again after some have gone.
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
    std::set<int> m_ticked; // ids
    bool m_hasLostTicks = false; // by a new login, and the player hasn't been told yet
    std::set<int> m_first; // ids of those that were unread when the player opened the list, or when mail came last
    int m_firstSince = 0; // the send time of the oldest mail that can be among them; 0: any
    bool m_isLoading = false; // a page is on its way
};
