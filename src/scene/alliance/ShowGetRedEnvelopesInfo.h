#pragma once

#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

namespace engine {
class Array;
}

// Who has found how much in a red envelope, the luckiest first. The back key also closes the screen below.
class ShowGetRedEnvelopesInfo : public PopupScreen, public ScrollViewContentProducer {
public:
    // The members are LuckyMember objects. While shares are left (isOver is false), nobody is called the luckiest.
    static engine::Ref<ShowGetRedEnvelopesInfo> create(const engine::Array& members, bool isOver)
    {
        return engine::createNode<ShowGetRedEnvelopesInfo>(members, isOver);
    }
    bool init(const engine::Array& members, bool isOver);
    void keyBackSingleClicked() override { CustomLayer::keyBackSingleClicked(); }
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    bool m_isOver = false;
};
