/*
 * Loads a shop panel from a layout file and connects its buttons to methods by name. Both buttons
 * end by starting the same timeline, which brings the panel in.
 */
#include "gallery/Page.h"

#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"

using namespace engine;

namespace {

constexpr int buyCaption = 4; // node of layouts/shop.ccbi

// The example of engine/layout/README.md. "buy" plays the panel's entrance again, "close" hides the panel for a moment.
class Shop : public Layer, public SelectorResolver {
public:
    static Ref<Shop> create() { return createNode<Shop>(); }
    bool init() override
    {
        Layer::init();
        // Passes this as the resolver, so the reader can ask for a handler for the names it finds
        // in the file.
        m_layout = LayoutReader::read("layouts/shop.ccbi", this);
        // Anchored in its middle, the panel shrinks towards its centre when it closes.
        m_layout.root->setAnchorPoint(0.5f, 0.5f);
        m_layout.root->setPosition(getContentSize().width / 2, getContentSize().height / 2);
        addChild(m_layout.root);
        m_layout.animations->start("startTimeline");
        return true;
    }
    MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override
    {
        // These names must match those in the layout file.
        return handlerNamed(name, { { "buy", { this, &Shop::buy } }, { "close", { this, &Shop::close } } });
    }
    void buy(Object*)
    {
        m_layout.root->getChildByTag<Label>(buyCaption)->setString("Bought " + std::to_string(++m_bought));
        m_layout.animations->start("startTimeline");
    }
    void close(Object*)
    {
        // Shrinks for 0.2 seconds, waits 0.3 and then starts the timeline. Nothing here sets the
        // scale back from 0, so the timeline has to do it.
        m_layout.root->runAction(
            sequence(scaleTo(0.2f, 0), delay(0.3f), call([this](Node*) { m_layout.animations->start("startTimeline"); })));
    }

private:
    Layout m_layout;
    int m_bought = 0;
};

Page layouts("Layouts", [](Layer& stage) { stage.addChild(Shop::create()); });

} // namespace
