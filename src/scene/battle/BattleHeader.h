#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/layout/SelectorResolver.h"
#include "game/battle/FightManager.h"

// What a battle shows at its upper edge and sides: who fights, both sides' bonuses and remaining life, the round, the fleets that
// wait for their turn, and the buttons that skip.
class BattleHeader : public engine::Node {
public:
    // When the player taps a bonus, the handler gets a menu item whose user object is the bonus's service.
    static engine::Ref<BattleHeader> create(
        const engine::Dictionary& info, engine::SelectorResolver& owner, const engine::MenuItem::Handler& showBuffTips)
    {
        return engine::createNode<BattleHeader>(&info, &owner, showBuffTips);
    }
    using Node::init;
    bool init(const engine::Dictionary* info, engine::SelectorResolver* owner, const engine::MenuItem::Handler& showBuffTips);

    // Makes a panel that explains a bonus, for the middle of the screen.
    static engine::Ref<engine::Node> makeBuffTip(engine::Object* service);

    // Shows the bonuses that an enemy gets in a frenzy.
    void showNianBuff();
    void showRound(int round);
    void showLife(int team, float percentage);
    // Marks the team's current fleet as beaten, and the next one as fighting.
    void flushFleet(int team);

    void setSkipVisible(bool isVisible);
    void setSkipEnabled(bool isEnabled);
    void setSingleSkipVisible(bool isVisible); // shows the button that skips to the next fleet
    int getBuffRowBottom() const { return m_buffRowBottom; }

private:
    struct Side {
        const char* name; // first part of this side's keys in the info: "attack" or "defence"
        const char* server;
        const char* country;
        const char* alliance;
        int nameLabel;
        int levelLabel;
        int firstOfFlag;
        int firstOfAlliance;
        int lifeHolder;
    };
    static const Side sides[2];

    int showSide(const engine::Dictionary& info, int team);
    void showBuffs(const engine::Dictionary& info, int team, int offset);
    engine::Ref<engine::MenuItem> addBuff(
        const std::string& icon, const engine::Ref<engine::Object>& subject, int team, engine::Point place);
    void initFleets(const engine::Dictionary& info, engine::SelectorResolver* owner);
    static void setShown(engine::Node* layout, std::initializer_list<int> tags, bool isShown);

    engine::Ref<engine::Node> m_layout;
    engine::Ref<engine::Node> m_fleets; // the row of fleets; null in most kinds of battles
    engine::Ref<engine::Node> m_buffMenu;
    engine::MenuItem::Handler m_showBuffTips;
    engine::Ref<engine::ProgressBar> m_bars[2];
    std::string m_barPictures[2];
    int m_fleetIndexes[2] { 1, 1 };
    int m_buffRowBottom = 0;
    bool m_isTorpedoStrike = false; // whether torpedoes attack, so that the left side shows no ships, level or life
};
