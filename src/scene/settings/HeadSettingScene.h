#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

class Frame;
class HeadIcon;

// Lets the player choose the head that others see, and the frame around it.
class HeadSettingScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* sample) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void flush(Page page);

    engine::Ref<BuildScrollView> m_lists[2]; // by page; null until the page has been shown
};
