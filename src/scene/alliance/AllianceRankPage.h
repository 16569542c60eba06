/*
 * A ranking of alliances with a claim button for the own alliance's prize. The owner creates it
 * with the list of prizes and calls getRankDate when the ranking is wanted; action then takes the
 * reply. Before the first reply isPrizeWaiting is false and no claim is shown.
 */
#pragma once

#include "common/ClaimState.h"
#include "engine/layout/SelectorResolver.h"
#include "game/activity/MilitaryMatchRewardInfo.h"
#include "game/social/RankInfoItem.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// Ranks the alliances by what their members have donated this week, and tells what the places bring.
class AllianceRankPage : public GameScreen<>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    using Prizes = std::vector<engine::Ref<MilitaryMatchRewardInfo>>;

    static engine::Ref<AllianceRankPage> create(const Prizes& prizes) { return engine::createNode<AllianceRankPage>(prizes); }
    using GameScreen::init;
    bool init(const Prizes& prizes);
    void getRankDate();
    bool isPrizeWaiting() const { return m_status == ClaimState::Claimable; }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    engine::Ref<RankInfoItem> readSelf(client::IoBuffer& reply);
    void createRankScrollView(const engine::Ref<RankInfoItem>& self, const ListItems& ranks);
    void showClaim() const;
    std::string whyNoPrize() const;
    void showAwardList() const;

    // Holds before the first reply and after a reply that has no entry for the own alliance.
    static constexpr int noPrize = -1;

    Prizes m_prizes;
    engine::Ref<engine::Node> m_root;
    // A reply without an own entry leaves the old number here, so it counts only together with a
    // status from such an entry.
    int m_rank = 0;
    int m_status = noPrize; // ClaimState of the prize for the own alliance's place
};
