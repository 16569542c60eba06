#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/layout/SelectorResolver.h"
#include "game/battle/FightManager.h"

// What stands over and beside a battle: who fights, their bonuses, how much life is left, the round, the fleets that
// wait, and the buttons that skip.
class BattleHeader : public engine::Node {
public:
    // Taps on a bonus go to the handler, with an item whose user object is the service.
    static engine::Ref<BattleHeader> create(
        const engine::Dictionary& info, engine::SelectorResolver& owner, const engine::MenuItem::Handler& showBuffTips)
    {
        return engine::createNode<BattleHeader>(&info, &owner, showBuffTips);
    }
    using Node::init;
    bool init(const engine::Dictionary* info, engine::SelectorResolver* owner, const engine::MenuItem::Handler& showBuffTips);

    // What a bonus does, in a panel in the middle of the screen
    static engine::Ref<engine::Node> makeBuffTip(engine::Object* service);

    // The bonuses of an enemy in a frenzy
    void showNianBuff();
    void showRound(int round);
    void showLife(int team, float percentage);
    // The team's fleet is beaten and the next one takes its place.
    void flushFleet(int team);

    void setSkipVisible(bool isVisible);
    void setSkipEnabled(bool isEnabled);
    void setSingleSkipVisible(bool isVisible); // to the next fleet
    int getBuffRowBottom() const { return m_buffRowBottom; }

private:
    struct Side {
        const char* name; // begins the keys of the info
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
    engine::Ref<engine::Node> m_fleets; // null but in battles of several fleets
    engine::Ref<engine::Node> m_buffMenu;
    engine::MenuItem::Handler m_showBuffTips;
    engine::Ref<engine::ProgressBar> m_bars[2];
    std::string m_barPictures[2];
    int m_fleetIndexes[2] { 1, 1 };
    int m_buffRowBottom = 0;
    bool m_isTorpedoStrike = false; // whose attackers aren't shown
};
