/*
 * Declares a paged table of war reports whose action override receives both the pages and the
 * replay of a fight that playFight has asked for.
 */
#pragma once

#include "scene/alliancebattle/WarPages.h"

class WarReports : public WarPages {
public:
    // The command is AllianceRequest::GetBattles or GetWarResults.
    static engine::Ref<WarReports> create(engine::Size size, int command) { return engine::createNode<WarReports>(size, command); }
    bool init(engine::Size size, int command);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void action(client::ActionEvent& event) override;

private:
    void playFight(int battle);
};
