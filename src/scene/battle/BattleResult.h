#pragma once

#include "engine/layout/SelectorResolver.h"
#include "engine/scene/Node.h"
#include "game/battle/FightManager.h"

// The panel that tells how a battle ended: what the player has won, or how he can do better next time
class BattleResult {
public:
    enum AwardPart { Icon = 1, Name, Amount, Bonus, Frame, Badge }; // nodes of fight_award_item.ccbi

    // Returns null if the result of this kind of battle has no panel. The owner provides the handlers of the panel's buttons.
    static engine::Ref<engine::Node> create(const FightReplay& replay, bool isWon, engine::SelectorResolver& owner);
    // Makes the picture and name of a reward. The label Amount is left empty.
    static engine::Ref<engine::Node> makeAwardItem(const AwardObj& award);

private:
    BattleResult(const FightReplay& replay, bool isWon, engine::SelectorResolver& owner);

    enum Panel { Awards, Short, King, Hints, Losses, None };
    struct Rule {
        Panel won;
        Panel lost;
    };
    static const std::map<int, Rule> rules; // which panel is shown after a victory and after a defeat, by the kind of battle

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
    engine::Ref<engine::Node> m_list = engine::Node::create(); // headings, conditions and rewards, from top to bottom
    float m_listHeight = 0;
    bool m_hasStars = false;
};
