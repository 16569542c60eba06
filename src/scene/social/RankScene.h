#pragma once

#include "game/core/Openable.h"
#include "game/social/Rankings.h"
#include "scene/FourTabs.h"
#include "scene/SlidingScreen.h"
#include "ui/BuildScrollView.h"

// Who has the most power, resources, honour and achievements on this server.
class RankScene : public SlidingScreen, public ScrollViewContentProducer, public Openable {
public:
    // `kind` is an Integer with a Rankings::Kind.
    void open(engine::Object* kind) override;
    bool init() override;
    void choose(Rankings::Kind kind);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();
    void showMore();

    engine::Ref<FourTabs> m_tabs;
    engine::Ref<engine::Node> m_head; // the captions of the columns
    engine::Ref<engine::Node> m_own;
    engine::Ref<BuildScrollView> m_list;
    Rankings::Kind m_kind = Rankings::Power;
    int m_moreAt = 0; // when the player last asked for more rows
};
