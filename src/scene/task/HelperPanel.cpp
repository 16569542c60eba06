#include "scene/task/HelperPanel.h"

#include "decor/CCBlockMenu.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/ColorLayer.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/login/LoginHandle.h"
#include "ui/SetLabel.h"

using namespace engine;

static constexpr int titleLabel = 1; // tag of the title in the layout document of each panel

void HelperPanel::open(Object*)
{
    if (!init())
        return;
    Director::instance().getRunningScene()->addChild(Ref<Node>(this), ZOrder::pages);
    NodeTranslator::transZoomIn(m_root.get());
}

bool HelperPanel::init(const std::string& layout, const std::string& title)
{
    if (!CustomLayer::init())
        return false;
    Size size = getContentSize();
    addChild(CCBlockMenu::create(), -100);
    addChild(ColorLayer::create({ 0, 0, 0, 150 }, size.width, size.height), -1);
    m_root = LayoutReader::read(layout, this).root;
    m_root->setAnchorPoint(0.5f, 0.5f);
    m_root->setPosition(size.width / 2, size.height / 2);
    setLabel(*m_root, titleLabel, title);
    addChild(m_root);
    return true;
}

MenuItem::Handler HelperPanel::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &HelperPanel::close } } });
}

void HelperPanel::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        showToday();
}

void HelperPanel::close()
{
    if (beginClosing())
        NodeTranslator::transZoomOut(m_root.get(), [this](Node*) { removeFromParent(); });
}
