#pragma once

#include "scene/GameScreen.h"
#include "scene/PagedList.h"

// The alliances that have invited the player. The button of a row opens the popup in which he can join.
class InvitationsPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<InvitationsPage> create(engine::Size size) { return engine::createNode<InvitationsPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void setVisible(bool isVisible) override;
    void reload() { m_inviteListView->reload(); }

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    engine::Ref<PagedList> m_inviteListView;
    int m_invitePage = 1;
};
