#include "scene/lottery/AirEgg.h"

#include "game/core/Global.h"
#include "game/task/GuideManager.h"
#include "sample/role/Player.h"
#include "scene/lottery/FlyPlane.h"

using namespace engine;

bool AirEgg::init(ScrollView* view)
{
    constexpr float pause = 10;
    m_view = view;
    schedule(&AirEgg::sureFly, pause);
    return Node::init();
}

void AirEgg::sureFly()
{
    if (m_plane || !m_view || !GuideManager::checkGuide() || Global::player->getFlyPlaneCount() <= 0)
        return;
    Ref<FlyPlane> plane = FlyPlane::create(m_view.get());
    addChild(plane);
    m_plane = plane.get();
}
