#pragma once

#include "scene/GameScreen.h"
#include "scene/PagedList.h"
#include "scene/alliance/JoinRulesPane.h"

// Who wants to join the player's alliance, and the rules for it. Only officers see this.
class RequestList : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<RequestList> create(engine::Size size) { return engine::createNode<RequestList>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void setVisible(bool isVisible) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void show();

    engine::Ref<JoinRulesPane> m_rules;
    engine::Ref<PagedList> m_list;
};
