#pragma once

#include "scene/PagedScreen.h"

// What the ports of the old sea chart have had for the player so far.
class ShippingAwardRecordScene : public PagedScreen, public ScrollViewContentProducer {
public:
    bool init() override;
    void action(client::ActionEvent& event) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
