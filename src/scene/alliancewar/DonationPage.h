#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

// Where the player gives material to his alliance, and sees who else has done so today.
class DonationPage : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    static engine::Ref<DonationPage> create(engine::Size size) { return engine::createNode<DonationPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void fill();
    void donate();

    engine::Ref<engine::Node> m_root;
    int m_donateCount = 0; // the day's donations that the player had made when the button got its price
};
