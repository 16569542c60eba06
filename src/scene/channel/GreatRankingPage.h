#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/social/RankInfoItem.h"
#include "scene/GameScreen.h"
#include "scene/channel/GreatDegreeTurner.h"
#include "ui/BuildScrollView.h"

// The page with the ranking of a degree of the great channel, the player's own place, and his reward for the previous period
class GreatRankingPage : public GameScreen<engine::Node>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<GreatRankingPage> create() { return engine::createNode<GreatRankingPage>(); }
    bool init() override;
    // Shows the degree in which a reward waits, if there is one, and asks for the ranking if there is none yet. Called
    // whenever the player turns to this page.
    void showNews();

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

private:
    void turned();
    void load(); // asks for the ranking if there is none yet
    void ask() const;
    void flushRank();
    void showOwnRow();
    void tick();
    void flushFoot() const;
    void getCurrAward();

    engine::Ref<engine::Node> m_root;
    engine::Ref<GreatDegreeTurner> m_degree;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_ownRow;
    engine::Ref<engine::Node> m_emptySign;
    bool m_hasAsked = false; // whether the ranking of the shown degree has been asked for
    int m_refreshAt = 0; // when the page next renews the ranking by itself, in seconds of the server's clock
};
