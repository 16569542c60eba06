#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

class AllianceWarIslandInfo;

// The islands for which alliances bid in the bidding war, and what the chosen island is worth
class AllianceWarBetPage : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    static engine::Ref<AllianceWarBetPage> create() { return engine::createNode<AllianceWarBetPage>(); }
    bool init() override;
    void onEnter() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();
    void showIsland(engine::Node& place, const AllianceWarIslandInfo& island) const;
    void flushAllianceIslandInfo(const AllianceWarIslandInfo* island) const;
    void flushAllianceWarTime();
    void selectAllianceIsland(int id);
    void getBet() const;
    void showOption() const;

    engine::Ref<engine::Node> m_root;
    int m_chosen = 0; // id of the island that the player has chosen
};
