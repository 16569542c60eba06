#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The player's reports of the alliances' war, listed like mails. No other screen opens this one, and the server sends no reports
// for it, since the rounds of the war show the same fights.
class NewAllianceWarFightReportScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* reports) override; // takes an Array of Email, or null for an empty list
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void getReportHandle();
    void flashEmailNum(int count);
};
