#include "scene/lottery/AirEgg.h"

#include "game/core/Global.h"
#include "game/guide/GuideManager.h"
#include "sample/role/Player.h"
#include "scene/lottery/FlyPlane.h"

using namespace engine;

bool AirEgg::init(ScrollView* view)
{
    m_view = view;
    schedule(&AirEgg::tick, 1);
    return Node::init();
}

// Counts the seconds to the next plane. The pause only begins when the last plane is gone.
void AirEgg::tick()
{
    if (m_plane)
        m_secondsLeft = pause + 1;
    else if (--m_secondsLeft == 0)
        sureFly();
}

void AirEgg::sureFly()
{
    m_secondsLeft = pause;
    if (!m_view || !GuideManager::checkGuide() || Global::player->getFlyPlaneCount() <= 0)
        return;
    Ref<FlyPlane> plane = FlyPlane::create(m_view.get());
    addChild(plane);
    m_plane = plane.get();
}
