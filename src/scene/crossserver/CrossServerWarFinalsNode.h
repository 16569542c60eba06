#pragma once

#include "scene/GameScreen.h"
#include "scene/PagedList.h"
#include "scene/SubPages.h"
#include "scene/crossserver/Bracket.h"

#include "engine/layout/SelectorResolver.h"

// The finals: how they stand, and the bracket of each round. Before the first round begins, players can bet on its captains.
class CrossServerWarFinalsNode : public GameScreen<engine::Node>, public ScrollViewContentProducer, public engine::SelectorResolver {
public:
    static engine::Ref<CrossServerWarFinalsNode> create(engine::Size size) { return engine::createNode<CrossServerWarFinalsNode>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void showCurrentRound();

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void onEnter() override;
    void change(engine::Object* source, int code) override;

private:
    static constexpr int matches = 4;

    engine::Ref<engine::Node> makeList(int match, engine::Size size);
    void showPage(int match, int page);
    void refresh();
    void drawNews();
    void tellPhase();
    engine::Ref<engine::Node> createFinal() const;
    void showBet(const CrossServerChallenger& challenger) const;
    void showReport(const CrossServerFightReport* report) const;

    Bracket m_bracket;
    engine::Ref<engine::Node> m_head;
    engine::Ref<SubPages> m_pages;
    engine::Ref<PagedList> m_lists[matches];
    bool m_hasNews[matches] {}; // whether the match has changed since its list was drawn
};
