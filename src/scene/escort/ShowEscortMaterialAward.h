#pragma once

#include "game/core/Openable.h"
#include "game/escort/ChargeDartRecords.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// Shows what the player's convoy has brought home, and who has plundered it on the way.
class ShowEscortMaterialAward : public PopupScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* result) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    bool init(const ChargeDartResult& result);
    static void playFightReport(int mailId);
};
