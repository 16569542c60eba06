/*
 * Fills a screen from a layout document, slides it in over the running scene and later slides it
 * out. Buttons in the layout find their handlers by name through the screen itself. init() has to
 * succeed before slideIn(), and close() removes the node only once it has slid down.
 */
#include "scene/SlidingScreen.h"

#include "decor/CCBlockMenu.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

using namespace engine;

bool SlidingScreen::init(const char* document)
{
    if (!GameScreen::init())
        return false;
    addChild(CCBlockMenu::create(), -100);
    m_root = LayoutReader::read(document, this).root;
    addChild(m_root);
    return true;
}

void SlidingScreen::slideIn(int zOrder, const NodeTranslator::Done& done)
{
    Director::instance().getRunningScene()->addChild(Ref<Node>(this), zOrder);
    NodeTranslator::transUp(this, done);
}

void SlidingScreen::initAndSlideIn(int zOrder)
{
    if (init())
        slideIn(zOrder);
}

void SlidingScreen::close()
{
    if (beginClosing())
        NodeTranslator::transDown(this, [this](Node*) { removeFromParent(); });
}

MenuItem::Handler SlidingScreen::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &SlidingScreen::close } } });
}

MenuItem::Handler SlidingScreen::handlerNamed(std::string_view name, Handlers handlers, const MenuItem::Handler& inherited)
{
    // A handler of the class itself wins over an inherited one of the same name; the inherited one
    // counts only if the own list has none.
    MenuItem::Handler own = handlerNamed(name, handlers);
    return own ? own : inherited;
}
