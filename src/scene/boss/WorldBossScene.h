#pragma once

#include "sample/island/BossIsland.h"
#include "scene/map/TargetPopup.h"
#include "ui/BuildScrollView.h"

// A boss that lies on the world map for all players to fight: a world boss or the Nian
class WorldBossScene : public TargetPopup, public ScrollViewContentProducer {
public:
    static void open(const engine::Ref<TargetInfo>& target, const engine::Ref<BossIsland>& island, client::IoBuffer& data);
    bool init(const engine::Ref<TargetInfo>& target, const engine::Ref<BossIsland>& island, client::IoBuffer* data);
    using GameScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* line) override;
    void change(engine::Object* source, int code) override;

private:
    // The boss's ships that a player or an alliance has sunk
    struct Score {
        static Score bytesRead(client::IoBuffer& data);

        int ships = 0;
        float percent = 0;
    };
    struct Line : engine::Object {
        int rank = 0;
        std::string name;
        Score score;
    };
    using Ranking = std::vector<engine::Ref<Line>>;

    static Ranking readRanking(client::IoBuffer& data);
    bool isNian() const;
    bool canBeAttacked() const;
    void parserBossData(client::IoBuffer& data);
    void keepRest() const; // notes in the player how long his fleets rest
    void showTexts();
    void showAwards();
    void showState() override { showTexts(); }
    void showRankings();
    engine::Ref<engine::Node> makeRanking(engine::Size size, const Ranking& ranking, const std::string& own);
    void flushChallengeTime();
    const char* fleetSetting() const override { return isNian() ? "NianChallengeSetting" : "WorldBossChallengeSetting"; }
    void collect();

    engine::Ref<BossIsland> m_island;
    int m_restEndsAt = 0; // when the player's fleets may attack a boss again, by the device's clock
    int m_life = 0; // what is left of the boss, in percent
    Score m_allianceScore;
    Score m_ownScore; // the player's own score; the server tells it only for the Nian
    Ranking m_alliances;
    Ranking m_players; // the best players; the server tells them only for the Nian
    int m_bounty = 0; // the kind of resource that sunk ships of a world boss bring
    int m_bountyEndsAt = 0; // when m_bounty changes, by the server's clock
};
