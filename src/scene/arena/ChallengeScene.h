#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/arena/FormationPage.h"

// The arena: whom the player may challenge for his place, the ranking, and the fleet that fights for him there.
class ChallengeScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    engine::Ref<FormationPage> m_formation;
};
