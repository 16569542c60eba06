#pragma once

#include "scene/SlidingScreen.h"
#include "scene/alliancebattle/ChallengeSupport.h"

#include <optional>

class Challenge;

// A stage that the alliance fights down together: what is left of it, what it brings, and what helps against it.
class AllianceChallengeScene : public SlidingScreen {
public:
    static engine::Ref<AllianceChallengeScene> create(int stage) { return engine::createNode<AllianceChallengeScene>(stage); }
    using GameScreen::init;
    bool init(int stage);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    Challenge* challenge() const; // null where there is no alliance any more
    void showAttempts();
    void showRewards();
    void showTroops();
    void showNumbers();
    void askForNumbers();
    void fight();

    int m_stage = 0;
    int m_progress = 0; // for which the numbers were asked
    engine::Ref<engine::Node> m_rootNode;
    engine::Ref<engine::Node> m_infoNode;
    std::optional<ChallengeSupport> m_support;
};
