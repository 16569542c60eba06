#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/arena/FormationPage.h"

// The screen of the arena, with three pages: the players whom the player can challenge, the ranking, and the fleet
// that defends his place
class ChallengeScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    engine::Ref<FormationPage> m_formation;
};
