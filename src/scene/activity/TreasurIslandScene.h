#pragma once

#include "game/activity/TreasurIslandManager.h"
#include "scene/activity/ActivityPage.h"

class IslandBoard;

// The treasure island: the player throws dice, swims around it, and meets something on every square.
class TreasurIslandScene : public ActivityPage {
public:
    // What lies there, once for each find
    static void showAwards(const TreasurIslandManager::Find& find);

    bool init() override;
    // Not before a throw has shown what it brings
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
    void useCraps_Normal();
    void useCraps_Gold();
    void useCraps(int points);
    void startGridANI();
    void inAdventure(const TreasurIslandManager::Move& move);
    void endThrow();

    engine::Ref<engine::Node> m_page; // null until the server has told the board
    engine::Ref<IslandBoard> m_board;
    bool m_isThrowing = false; // from the tap until he is there
    bool m_closesAfterwards = false;
    bool m_isGoldDie = false;
    bool m_isOutdated = false; // by a new login during a throw
};
