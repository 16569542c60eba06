#pragma once

#include "scene/PagedScreen.h"

// The list of prizes that the player has won from the six cards in each deal. It doesn't change while it is open.
class LuckCardDrawRecordScene : public PagedScreen, public ScrollViewContentProducer {
public:
    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
