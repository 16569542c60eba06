#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/officer/OfficerFAQNode.h"
#include "scene/officer/OfficerRosterPage.h"

// The screen with the player's officers, the chips (letters of recommendation) for new ones, and the field guide with
// all kinds of officers
class OfficerManagerScene : public PagedScreen, public Openable {
public:
    static engine::Ref<OfficerManagerScene> create() { return engine::createNode<OfficerManagerScene>(); }
    bool init() override;
    void open(engine::Object* parameter) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void markLetters();
    engine::Ref<OfficerRosterPage> m_hired;
    engine::Ref<OfficerRosterPage> m_chips;
    engine::Ref<OfficerFAQNode> m_guide;
};
