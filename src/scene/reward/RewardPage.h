#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// A page of the welfare hub or the daily rewards: what can be taken, in a list, as the player's state has it.
class RewardPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static constexpr float gap = 8;

    using Node::init;
    virtual bool init(engine::Size size);
    void change(engine::Object* source, int code) override;

    // Shows all as it is now.
    virtual void flush() = 0;

protected:
    // As high as it may be, at the lower edge or above something that stands there
    void showList(const ListItems& items, float height, float bottom = 0);

private:
    engine::Ref<BuildScrollView> m_list;
};
