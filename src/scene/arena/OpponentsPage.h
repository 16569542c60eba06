#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/social/RankInfoItem.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// The arena's page with the player's own place, the players whom he can challenge, and the reward for yesterday's rank
class OpponentsPage : public GameScreen<engine::Node>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<OpponentsPage> create() { return engine::createNode<OpponentsPage>(); }
    bool init() override;
    void onEnter() override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

private:
    static void askForOpponents();
    void flush();
    void flushAward() const;
    void flashChallengeInterval();
    void tick();
    void showOpponents();
    void attackPlayer(const std::string& name);
    void accelerated();
    void awardInfo();
    void tellRise() const;

    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::Node> m_own;
    engine::Ref<BuildScrollView> m_list;
    bool m_canAttack = false; // whether the buttons to attack are enabled in the list
    int m_place = 0; // the rank that the player's own row shows
};
