#pragma once

#include "engine/layout/SelectorResolver.h"
#include "engine/scene/Node.h"
#include "game/battle/FightManager.h"

// The panel that tells how a battle ended: what it brought, or how to do better next time.
class BattleResult {
public:
    // Null for battles without one. The buttons do what the owner knows.
    static engine::Ref<engine::Node> create(const FightReplay& replay, bool isWon, engine::SelectorResolver& owner);
    // A reward with its name and picture; label 3 is for the amount.
    static engine::Ref<engine::Node> makeAwardItem(const AwardObj& award);

private:
    BattleResult(const FightReplay& replay, bool isWon, engine::SelectorResolver& owner);

    enum Panel { Awards, Short, King, Hints, Losses, None };
    struct Rule {
        Panel won;
        Panel lost;
    };
    static const std::map<int, Rule> rules; // by the kind of battle

    void read(const char* document);
    void showTitle(const char* key);
    void makeAwards();
    void makeShort();
    void makeKing();
    void makeHints();
    std::string noteOnDefeat() const;
    void makeLosses();
    void takeOffRibbon();
    void addStars();
    void addHeading(const std::string& text);
    void createAwardNode();
    void showList();
    engine::Ref<engine::Node> makeAward(const AwardObj& award) const;
    void createEffectProcessNode();
    void fitHeight(float needed, std::initializer_list<int> foot);

    const FightReplay& m_replay;
    int m_fightType;
    bool m_isWon;
    engine::SelectorResolver& m_owner;
    engine::Ref<engine::Node> m_panel;
    engine::Ref<engine::Node> m_list = engine::Node::create(); // aims and rewards, from its top down
    float m_listHeight = 0;
    bool m_hasStars = false;
};
