#pragma once

#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// What members have done against a stage of the alliance's challenge, the latest first.
class ChallengeFights : public PopupScreen, public ScrollViewContentProducer {
public:
    enum Part { Title = 1, Rows, Hint, Empty }; // nodes of alliance_challenge_info_scene.ccbi

    // Each fight is a ChallengeDetailedInfo. The title is the number in the key of the stage's name.
    static engine::Ref<ChallengeFights> create(const ListItems& fights, int title)
    {
        return engine::createNode<ChallengeFights>(fights, title);
    }
    bool init(const ListItems& fights, int title);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    std::string m_title;
};
