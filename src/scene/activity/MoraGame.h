#pragma once

#include "game/activity/TreasurIslandManager.h"
#include "scene/PopupScreen.h"

// The player plays rock, paper, scissors against a native of the treasure island, until he wins or leaves.
class MoraGame : public PopupScreen {
public:
    // `won` is called once the player has won and is shown his prize.
    static engine::Ref<MoraGame> create(const engine::Callback<>& won) { return engine::createNode<MoraGame>(won); }
    using PopupScreen::init;
    bool init(const engine::Callback<>& won);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void keyBackSingleClicked() override { closeMora(); }
    bool endWithScreen() override { return false; } // still shows the prize, and closes by itself

private:
    void selectedGesture(engine::Object* hand);
    void fail();
    void playOn();
    void offerHands();
    void startMoraANI();
    void shake(int hand, int gesture, float degrees);
    void moraEnding();
    void closeMora();
    void showHand(int hand, int gesture);

    engine::Callback<> m_won;
    TreasurIslandManager::Hands m_hands;
    int m_gesture = 1;
    int m_round = 1;
    bool m_hasFailed = false; // the server has refused the player's last gesture
    bool m_isPlaying = false; // true from the player's choice until he has seen the result
};
