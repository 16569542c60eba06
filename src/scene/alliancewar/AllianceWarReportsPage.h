/*
 * Declares the page as both a screen that hears events and the producer of its own list's rows:
 * `create` needs the page's size, and `createInfoNode` turns one item into a node. The list and
 * the countdown are kept as members.
 */
#pragma once

#include "engine/text/Label.h"
#include "scene/GameScreen.h"
#include "scene/PagedList.h"

// The fights of the bidding war, and when the next one begins
class AllianceWarReportsPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<AllianceWarReportsPage> create(engine::Size size) { return engine::createNode<AllianceWarReportsPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void onEnter() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void show();
    void flushFightTime();

    engine::Ref<PagedList> m_list;
    engine::Ref<engine::Label> m_countdown;
};
