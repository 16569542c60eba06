#pragma once

#include "dialogs/CustomLayer.h"
#include "engine/base/Callback.h"

// Counts down from three before a challenge, and keeps touches away meanwhile.
class The_ship_of_war_anima : public CustomLayer {
public:
    static engine::Ref<The_ship_of_war_anima> create(engine::Callback<> done)
    {
        return engine::createNode<The_ship_of_war_anima>(std::move(done));
    }
    using CustomLayer::init;
    bool init(engine::Callback<> done);

private:
    void showNext();

    int m_number = 3;
    engine::Callback<> m_done;
};
