#include "scene/SlidingScreen.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "scene/NodeTranslator.h"

using namespace engine;

void SlidingScreen::slideIn(int zOrder)
{
    Director::instance().getRunningScene()->addChild(Ref<Node>(this), zOrder);
    NodeTranslator::transUp(this);
}

void SlidingScreen::close()
{
    if (!std::exchange(m_isClosing, true))
        NodeTranslator::transDown(this, [this](Node*) { removeFromParent(); });
}
