#pragma once

#include "scene/SlidingScreen.h"
#include "scene/alliancebattle/ChallengeSupport.h"

#include <optional>

class Challenge;

// A stage that the alliance fights down: which ships are left of it, what it brings, and which props help against it
class AllianceChallengeScene : public SlidingScreen {
public:
    static engine::Ref<AllianceChallengeScene> create(int stage) { return engine::createNode<AllianceChallengeScene>(stage); }
    using GameScreen::init;
    bool init(int stage);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    Challenge* challenge() const; // null if the player has no alliance any more
    void showAttempts();
    void showRewards();
    void showTroops();
    void showNumbers();
    void askForNumbers();
    void fight();

    int m_stage = 0;
    int m_progress = 0; // what was left of the stage when the numbers of ships were asked for
    engine::Ref<engine::Node> m_infoNode;
    std::optional<ChallengeSupport> m_support;
};
