/*
 * Builds a popup from a layout document and runs its opening and closing. The order is init(),
 * which fills m_root, then show(), which attaches the popup and zooms m_root in, and at last
 * closeThen(), which zooms it out and detaches the popup. The other methods reach into m_root, so
 * they need a successful init().
 */
#include "scene/PopupScreen.h"

#include "decor/CCBlockMenu.h"
#include "dialogs/NodeTranslator.h"
#include "engine/draw/ColorLayer.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "ui/SetLabel.h"

using namespace engine;

bool PopupScreen::init(const char* document)
{
    if (!GameScreen::init())
        return false;
    Size size = getContentSize();
    addChild(CCBlockMenu::create(), -100);
    // The dark layer is larger than the screen, so that it also covers the edges while the popup zooms in.
    auto dim = ColorLayer::create({ 0, 0, 0, 128 }, 3 * size.width, 3 * size.height);
    // Shifting by one screen centres the layer: with a width of 100 it reaches from -100 to 200.
    dim->setPosition(-size.width, -size.height);
    addChild(dim, -1);
    m_root = LayoutReader::read(document, this).root;
    m_root->setAnchorPoint(0.5f, 0.5f);
    m_root->setPosition(size.width / 2, size.height / 2);
    addChild(m_root);
    return true;
}

void PopupScreen::show(int zOrder) { show(*Director::instance().getRunningScene(), zOrder); }

void PopupScreen::show(Node& parent, int zOrder)
{
    parent.addChild(Ref<Node>(this), zOrder);
    NodeTranslator::transZoomIn(m_root.get());
}

MenuItem::Handler PopupScreen::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &PopupScreen::close } } });
}

void PopupScreen::closeThen(std::function<void()> next)
{
    // When closing is refused, next is dropped and never runs.
    if (!beginClosing())
        return;
    NodeTranslator::transZoomOut(m_root.get(), [this, next](Node*) {
        Ref<Node> held(this);
        removeFromParent();
        if (next)
            next();
    });
}

void PopupScreen::setText(int label, const std::string& text, std::source_location where) const { setLabel(*m_root, label, text, where); }

void PopupScreen::setShown(std::initializer_list<int> tags, bool isShown) const
{
    // Tags that the document doesn't contain are skipped.
    for (int tag : tags)
        if (Node* node = m_root->getChildByTag(tag))
            node->setVisible(isShown);
}
