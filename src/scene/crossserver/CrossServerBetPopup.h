/*
 * A popup made for one challenger, of whom it keeps only the id after init, so the record needn't
 * outlive create. Its handlers belong to buttons named in the layout, and change closes it on
 * events.
 */
#pragma once

#include "game/crossserver/CrossServerRecords.h"
#include "scene/PopupScreen.h"

#include <vector>

// Here the player bets gems on a captain who has reached the finals.
class CrossServerBetPopup : public PopupScreen {
public:
    static engine::Ref<CrossServerBetPopup> create(const CrossServerChallenger& challenger)
    {
        return engine::createNode<CrossServerBetPopup>(challenger);
    }
    using PopupScreen::init;
    bool init(const CrossServerChallenger& challenger);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void addStakes();
    void chooseGem(int choice);
    void bet();
    void watch();

    int m_challengerId = 0;
    // Index of the chosen stake, also into m_stakes.
    int m_choice = 0;
    std::vector<engine::Ref<engine::Node>> m_stakes;
};
