#pragma once

#include "scene/PagedScreen.h"

// What the six cards have brought in each deal, as it was when the screen opened.
class LuckCardDrawRecordScene : public PagedScreen, public ScrollViewContentProducer {
public:
    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
