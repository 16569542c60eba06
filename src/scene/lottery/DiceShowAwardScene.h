#pragma once

#include "engine/widget/Menu.h"
#include "sample/AwardObj.h"
#include "scene/GlassPane.h"

// What ten throws have found, one after the other. Then a tap anywhere closes it.
class DiceShowAwardScene : public GlassPane {
public:
    static constexpr std::size_t most = 10;

    // Without awards there is nothing to show.
    static void show(const std::vector<AwardObj>& awards);
    using GlassPane::init;
    bool init(const std::vector<AwardObj>& awards);
    void keyBackSingleClicked() override;

private:
    void offerToClose();

    engine::Ref<engine::Node> m_root;
};
