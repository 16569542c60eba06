#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// A page of the welfare hub or of the daily rewards. It lists what the player can take.
class RewardPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static constexpr float gap = 8;

    using Node::init;
    virtual bool init(engine::Size size);
    void change(engine::Object* source, int code) override;

    virtual void flush() = 0;

protected:
    // Shows the items in a list of that height, with its lower edge at `bottom`.
    void showList(const ListItems& items, float height, float bottom = 0);

private:
    engine::Ref<BuildScrollView> m_list;
};
