#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/social/RankInfoItem.h"
#include "scene/GameScreen.h"
#include "scene/channel/GreatDegreeTurner.h"
#include "ui/BuildScrollView.h"

// Who is ahead in a degree of the great channel, where the player stands, and what the period before has earned him.
class GreatRankingPage : public GameScreen<engine::Node>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<GreatRankingPage> create() { return engine::createNode<GreatRankingPage>(); }
    bool init() override;
    // Whenever the page is turned to
    void showNews();

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

private:
    void turned();
    void load(); // if there is no ranking yet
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
    bool m_hasAsked = false; // for the list that shows, since it was last emptied
    int m_refreshAt = 0; // by the server's clock
};
