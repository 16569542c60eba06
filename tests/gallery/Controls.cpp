/*
 * Registers one page with samples of the engine's controls: tabs, buttons, sliders, switches and a
 * panel that blocks touches. A single label at the top shows what the last button, slider or
 * switch reported. The tabs work through the inherited SelectMenuHandler instead and have a page
 * node each.
 */
#include "gallery/GamePage.h"

#include "decor/CCBlockMenu.h"
#include "decor/GraySprite.h"
#include "decor/SelectMenuHandler.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/widget/MenuItemSprite.h"
#include "engine/widget/Slider.h"
#include "engine/widget/Switch.h"

using namespace engine;

namespace {

class Controls : public Layer, public SelectMenuHandler {
public:
    // The order matters: the sheet must be loaded before sprites are made from its frames, and the
    // label must exist before a handler can write to it.
    bool init() override
    {
        Layer::init();
        SpriteFrameCache::instance().addSheet("common.plist");
        m_line = Label::create("Touch something", "Helvetica-Bold", 26);
        m_line->setPosition(320, 850);
        m_line->setColor({ 255, 224, 138 });
        addChild(m_line);
        addTabs();
        addMenu();
        addSliders();
        addSwitches();
        addBlocker();
        return true;
    }

private:
    // Ties each tab to its page through the tab's user object and registers it with the handler. A
    // touch calls choiceMenuItem with the tab that was hit.
    void addTabs()
    {
        const char* names[] = { "Harbour", "Fleet", "Crew" };
        auto menu = Menu::create();
        for (int i = 0; i < 3; ++i) {
            auto tab = MenuItemSprite::create(Sprite::createWithSpriteFrameName("ty_46.png"),
                Sprite::createWithSpriteFrameName("ty_47.png"), nullptr, [this](Object* sender) { choiceMenuItem(as<MenuItem>(sender)); });
            // Places the tabs at 150, 320 and 490.
            tab->setPosition(150.f + 170 * i, 780);
            addCaption(*tab, names[i], { 75, 30 });
            menu->addChild(tab);
            auto page = Node::create();
            addCaption(*page, std::string("This is the page ") + names[i], { 320, 720 });
            addChild(page);
            tab->setUserObject(page);
            addMenuItem(tab.get());
        }
        // Chooses the first tab by the same call as a touch, and only after all three are
        // registered, so the handler knows every tab when it chooses.
        choiceMenuItem(as<MenuItem>(menu->getChildren().front()));
        addChild(menu);
    }
    void addMenu()
    {
        addCaption(*this, "A button, and a disabled one", { 320, 660 });
        // Makes both items alike, with a gray picture for the disabled state, so that only the
        // flag differs.
        auto button = [this](bool enabled) {
            auto item
                = MenuItemSprite::create(Sprite::createWithSpriteFrameName("ty_46.png"), Sprite::createWithSpriteFrameName("ty_47.png"),
                    GraySprite::createWithSpriteFrameName("ty_46.png"), [this](Object*) { m_line->setString("Button"); });
            item->setEnabled(enabled);
            return item;
        };
        auto menu = Menu::create({ button(true), button(false) });
        float x = 150;
        // The items get their places here, at 150 and 320, after the menu has been made.
        for (const Ref<Node>& item : menu->getChildren()) {
            item->setPosition(x, 610);
            x += 170;
        }
        addChild(menu);
    }
    void addSliders()
    {
        addCaption(*this, "Sliders, free and disabled", { 320, 530 });
        for (bool enabled : { true, false }) {
            auto background = Sprite::createWithSpriteFrameName("ty_29.png");
            background->setColor({ 60, 80, 95 });
            auto slider = Slider::create(
                background, Sprite::createWithSpriteFrameName("ty_29.png"), Sprite::createWithSpriteFrameName("ty_hua_dong_tiao.png"));
            // The maximum is set before the value, so that 40 lies within the range when it is
            // set.
            slider->setMaximumValue(100);
            slider->setValue(40);
            slider->setEnabled(enabled);
            slider->setPosition(enabled ? 165.f : 475.f, 480);
            // Added after setValue, so setting up the slider can't overwrite the label's first
            // text. The value is cut to a whole number: 40.9 would show as 40.
            slider->addHandler(ControlEvent::ValueChanged, [this](Object* sender, ControlEvent) {
                m_line->setString(std::to_string(static_cast<int>(as<Slider>(sender)->getValue())));
            });
            addChild(slider);
        }
    }
    void addSwitches()
    {
        addCaption(*this, "Switches", { 320, 400 });
        for (bool on : { true, false }) {
            auto text = [](const char* name) { return Label::create(name, "Helvetica", 24); };
            auto control = Switch::create(Sprite::create("switch-mask.png"), Sprite::create("switch-on.png"),
                Sprite::create("switch-off.png"), Sprite::create("switch-thumb.png"), text("Yes"), text("No"));
            // Set before the handler is added, for the same reason as with the sliders.
            control->setOn(on);
            control->setPosition(on ? 220.f : 420.f, 350);
            control->addHandler(ControlEvent::ValueChanged,
                [this](Object* sender, ControlEvent) { m_line->setString(as<Switch>(sender)->isOn() ? "On" : "Off"); });
            addChild(control);
        }
    }
    // Each press builds a new panel, which is removed by its own button.
    void addBlocker()
    {
        addCaption(*this, "A panel that blocks all below it", { 320, 270 });
        addButton(*this, "Block", { 320, 210 }, [this] {
            auto panel = Node::create();
            // At -100 the blocker lies behind the panel's own contents, so Close can still be
            // touched. The panel itself is added at 10, above the rest of the page.
            panel->addChild(CCBlockMenu::create(), -100);
            auto back = NineSlice::createWithSpriteFrameName("ty_64.png");
            back->setContentSize(400, 240);
            back->setPosition(320, 500);
            panel->addChild(back);
            addCaption(*panel, "Nothing below hears a touch.", { 320, 540 });
            // A strong reference would form a ring, from panel to button to handler and back, and
            // the panel would never be freed. lock() finds the panel because the button is its
            // child and can be pressed only while it is there.
            addButton(*panel, "Close", { 320, 440 }, [watched = Weak<Node>(panel)] { watched.lock()->removeFromParent(); });
            addChild(panel, 10);
        });
    }

    // Kept as a member as well as a child, so that the handlers can reach it through `this`.
    Ref<Label> m_line;
};

Page controls("Controls", [](Layer& stage) { stage.addChild(createNode<Controls>()); });

} // namespace
