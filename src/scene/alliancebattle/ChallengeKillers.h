#pragma once

#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// The stages of the alliance's challenge, each with the member who gave it the last blow
class ChallengeKillers : public PopupScreen, public ScrollViewContentProducer {
public:
    // Each stage is a ChallengeInfo.
    static engine::Ref<ChallengeKillers> create(const ListItems& stages) { return engine::createNode<ChallengeKillers>(stages); }
    bool init(const ListItems& stages);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
};
