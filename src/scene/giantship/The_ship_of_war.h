#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/layout/SelectorResolver.h"
#include "game/giantship/The_ship_of_war_data.h"
#include "scene/giantship/The_ship_of_war_win.h"

#include <optional>

// The page on which the player fights the giant ship. A challenge lasts half a minute, and each tap strikes the ship. Between
// challenges the page shows what the player has reached, and leads to his rewards and upgrades.
class The_ship_of_war : public GameScreen<>, public engine::SelectorResolver {
public:
    static engine::Ref<The_ship_of_war> create() { return engine::createNode<The_ship_of_war>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

    // The time until the fights end; after that, the time until rewards can't be claimed any more
    static std::string timeText();
    // Whether a challenge is on: from its count-down until the player has closed its result
    bool isFighting() const { return m_isFighting; }
    void update(float) override;
    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch&) override { m_isFingerDown = false; }
    void ccTouchCancelled(engine::Touch&) override { m_isFingerDown = false; }

private:
    template <class T = engine::Node> T* part(std::initializer_list<int> path) const { return m_root->getChildByPath<T>(path); }
    engine::Point shipsPlace() const;

    void countDown();
    void beginChallenge();
    void report();
    void showFightResult();
    void closeWinNode();

    void flush();
    void flushUI();
    void flushClearance();
    void tick();

    void show(const The_ship_of_war_data::Blows& blows);
    void playDamageTTF(const The_ship_of_war_data::Blow& blow);
    void playHit(engine::Point place);
    bool isTooFast(std::uint32_t now) const;
    void playBossDeadEffect();
    void goldDropShow();

    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::ProgressBar> m_life;
    engine::Ref<engine::ProgressBar> m_time;
    engine::Ref<engine::Node> m_coins; // coins on the deck, which show how much gold the challenge has won
    engine::Ref<The_ship_of_war_win> m_result; // the result of the last challenge; null while it isn't shown
    std::optional<The_ship_of_war_data> m_challenge; // the challenge that is on, or whose result is still shown
    bool m_isFighting = false;
    bool m_isReported = true;
    bool m_isFingerDown = false;
    std::optional<std::uint32_t> m_lastTap; // when the last tap came that did damage
};
