#pragma once

#include "dialogs/CustomLayer.h"

// What the player has earned in the tutorial. Afterwards the main screen is made anew, since he has a name now.
class GuideAwardTip : public CustomLayer {
public:
    static engine::Ref<GuideAwardTip> create() { return engine::createNode<GuideAwardTip>(); }
    bool init() override;
    void show();
    void keyBackSingleClicked() override { confirm(); }

private:
    void addRewards();
    void confirm();
    void flyAward();
    void rebuild();

    engine::Ref<engine::Node> m_tip;
    bool m_isConfirmed = false;
};
