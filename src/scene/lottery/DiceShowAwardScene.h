#pragma once

#include "dialogs/GlassPane.h"
#include "engine/widget/Menu.h"
#include "sample/AwardObj.h"

// Shows what ten throws have found, one thing after the other. When all are shown, a tap anywhere closes it.
class DiceShowAwardScene : public GlassPane {
public:
    static constexpr std::size_t most = 10;

    // Shows nothing if there are no awards.
    static void show(const std::vector<AwardObj>& awards);
    using GlassPane::init;
    bool init(const std::vector<AwardObj>& awards);
    void keyBackSingleClicked() override;

private:
    void offerToClose();

    engine::Ref<engine::Node> m_root;
};
