#pragma once

#include "game/activity/TreasurIslandManager.h"
#include "scene/activity/ActivityPage.h"

class IslandBoard;

// The screen of the treasure island: the player throws dice, swims around the island, and something happens on each square.
class TreasurIslandScene : public ActivityPage {
public:
    static void showAwards(const TreasurIslandManager::Find& find);

    bool init() override;
    // Waits until a throw has shown what it brings, and closes the screen then.
    void close() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    void askForBoard();
    void initScene();
    void flushState();
    void setButtonsEnabled(bool enabled);
    void setDiceVisible(bool visible);
    void useCraps_Normal();
    void useCraps_Gold();
    void useCraps(int points);
    void startGridANI();
    void inAdventure(const TreasurIslandManager::Move& move);
    void endThrow();

    engine::Ref<engine::Node> m_page; // null until the server has sent the state of the board
    engine::Ref<IslandBoard> m_board;
    bool m_isThrowing = false; // true from the tap on a die until the swimmer has arrived
    bool m_closesAfterwards = false;
    bool m_isGoldDie = false;
    bool m_isOutdated = false; // the board doesn't show the newest state yet, as after a new login during a throw
};
