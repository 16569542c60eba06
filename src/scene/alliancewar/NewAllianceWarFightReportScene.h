#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The player's reports of the alliances' war, as his mailbox would show them. No other screen leads here, and the server tells
// none: the rounds of the war show the same fights.
class NewAllianceWarFightReportScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* reports) override; // an Array of Email; null for none
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void getReportHandle();
    void flashEmailNum(int count);
};
