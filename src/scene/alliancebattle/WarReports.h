#pragma once

#include "scene/alliancebattle/WarPages.h"

// Reports of the alliance's wars. Battles can be replayed.
class WarReports : public WarPages {
public:
    enum Subject { Battles = 35, Results }; // numbers of the requests for them

    static engine::Ref<WarReports> create(engine::Size size, Subject subject) { return engine::createNode<WarReports>(size, subject); }
    bool init(engine::Size size, Subject subject);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void action(client::ActionEvent& event) override;

private:
    void playFight(int battle);
};
