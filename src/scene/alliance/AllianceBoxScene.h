#pragma once

#include "dialogs/Asker.h"
#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/alliance/AllianceRankPage.h"

// What members donate to the alliance and its skills, and what that brings: treasure boxes and a place in the ranking
// of alliances.
class AllianceBoxScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* parameter) override; // the screen shows once the server has told about the boxes
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    void getData();
    engine::Ref<engine::Node> createDonateNode() const;

    Asker m_asker;
    AllianceRankPage::Prizes m_prizes;
    engine::Weak<AllianceRankPage> m_ranks;
};
