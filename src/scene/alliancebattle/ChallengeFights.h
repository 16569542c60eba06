#pragma once

#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// What members have done against a stage of the alliance's challenge, the latest first.
class ChallengeFights : public PopupScreen, public ScrollViewContentProducer {
public:
    // Of ChallengeDetailedInfo, and the number of the stage's title
    static engine::Ref<ChallengeFights> create(const ListItems& fights, int title)
    {
        return engine::createNode<ChallengeFights>(fights, title);
    }
    bool init(const ListItems& fights, int title);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    std::string m_title;
};
