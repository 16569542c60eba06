#pragma once

#include "sample/officer/OfficerBox.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// A popup that shows which officers' chips a box can hold, and how likely each quality is
class OfficerBoxChipsProview : public PopupScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<OfficerBoxChipsProview> create(const engine::Ref<OfficerBox>& box)
    {
        return engine::createNode<OfficerBoxChipsProview>(box);
    }
    using PopupScreen::init;
    bool init(const engine::Ref<OfficerBox>& box);
    engine::Ref<engine::Node> createInfoNode(engine::Object* group) override;

private:
    engine::Ref<engine::Node> createHead(int quality) const;

    engine::Ref<OfficerBox> m_box;
};
