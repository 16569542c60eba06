/*
 * Builds the amount panel from a layout document and finds its nodes again by their tags.
 * makePanel lets the adapter resolve the layout's button handlers, adds the slider, and replaces
 * the layout's "-" and "+" with buttons of its own at the same places. The lookups go from the
 * slider to its parent and down from there, so they find nothing until the slider is on the panel.
 * If a node is missing, the getters return null and the functions that enable a button skip it.
 */
#include "decor/SliderGetter.h"

#include "decor/CCScrollMenu.h"
#include "decor/GraySprite.h"
#include "decor/TransMaker.h"
#include "engine/base/Translation.h"
#include "engine/layout/LayoutReader.h"

using namespace engine;

namespace {

// Tags of the nodes on the panel
enum {
    // Number, Time, ActionGroup and NumberPlace have to match the tags in the layout documents.
    // Bar and NumberMenu are given to nodes made here. Buttons, Minus and Plus are both: they
    // first find the layout's buttons, then mark their replacements.
    Number = 1001,
    Buttons = 1002,
    Minus = 1003,
    Plus = 1004,
    Bar = 1005,
    Time = 1006,
    ActionGroup = 1007,
    NumberMenu = 1009,
    NumberPlace = 10
};
// Tags below ActionGroup. The button itself is one level deeper, as child 1 of ActionMenu.
enum ActionPart { ActionText = 1, ActionMenu };

constexpr int sliderPriority = -129;
constexpr float buttonScale = 1.7f;
constexpr float largeThumbScale = 1.3f;
constexpr Size numberButtonSize { 115, 46 };

// How panels with and without an action button differ.
struct Look {
    float thumbScale;
    // Left edge of the bar, before TransMaker::transNum converts it.
    float sliderLeft;
    bool hasGreyButtons;
};
constexpr Look withAction { largeThumbScale, 174, true };
constexpr Look withoutAction { 1, 180, false };

template <class T> T* find(const Node* slider, std::initializer_list<int> path)
{
    // The path holds one tag for each level below the panel: { Buttons, Minus } is the child Minus
    // of the panel's child Buttons.
    return slider && slider->getParent() ? slider->getParent()->getChildByPath<T>(path) : nullptr;
}

void setEnabled(const Node* slider, std::initializer_list<int> button, bool enabled)
{
    if (auto* item = find<MenuItem>(slider, button))
        item->setEnabled(enabled);
}

// A sprite without a picture that still has a size. It serves as the slider's background and as
// the area of the number's button.
Ref<Sprite> emptySprite(Size size)
{
    auto sprite = Sprite::create();
    sprite->setContentSize(size);
    return sprite;
}

void addSlider(
    Node& panel, SliderAdapter& adapter, const std::string& progressFrame, const std::string& thumbFrame, const Look& look, float y)
{
    auto progress = Sprite::createWithSpriteFrameName(progressFrame);
    auto thumb = Sprite::createWithSpriteFrameName(thumbFrame);
    thumb->setScale(look.thumbScale);
    Size size = progress->getContentSize();
    auto slider = ControlSlider::create(emptySprite(size), progress, thumb);
    slider->setTouchPriority(sliderPriority);
    slider->setAnchorPoint(0.5f, 0.5f);
    slider->setMinimumValue(0);
    // The anchor is the centre, so half the bar's width is added to the left edge: a converted
    // edge of 174 and a width of 200 give x = 274.
    slider->setPosition(TransMaker::transNum(look.sliderLeft) + size.width / 2, y);
    slider->addHandler(ControlEvent::ValueChanged, { &adapter, &SliderAdapter::sliderChange });
    panel.addChild(slider, 0, Bar);
    // sliderChange ignores events from any slider but the adapter's own, so events sent while this
    // one is being set up don't reach flush() or the listener.
    adapter.setSlider(slider);
}

Ref<MenuItemSprite> makeButton(const char* normal, const char* selected, bool hasGrey, Point place, const MenuItem::Handler& handler)
{
    Ref<Node> grey = hasGrey ? Ref<Node>(GraySprite::createWithSpriteFrameName(normal)) : nullptr;
    auto button
        = MenuItemSprite::create(Sprite::createWithSpriteFrameName(normal), Sprite::createWithSpriteFrameName(selected), grey, handler);
    button->setScale(buttonScale);
    button->setPosition(place);
    return button;
}

Point placeOf(const Node& panel, std::initializer_list<int> path)
{
    const Node* mark = panel.getChildByPath<Node>(path);
    return mark ? mark->getPosition() : Point {};
}

Ref<Node> makePanel(const Ref<SliderAdapter>& adapter, const std::string& layout, const std::string& progressFrame,
    const std::string& thumbFrame, const Look& look)
{
    Ref<Node> panel = LayoutReader::read(layout, adapter.get()).root;
    // The handlers below get the adapter as a plain pointer, so its life is tied to the panel
    // here.
    panel->setUserObject(adapter);
    // This position is relative to the layout's Buttons node, but its y also places the slider on
    // the panel. The two heights agree only if that node's origin is at the panel's bottom.
    Point plusPlace = placeOf(*panel, { Buttons, Plus });
    addSlider(*panel, *adapter, progressFrame, thumbFrame, look, plusPlace.y);

    auto menu = ContinuousMenu::create();
    menu->setAnchorPoint(0, 0);
    menu->addChild(
        makeButton("ty_33.png", "ty_31.png", look.hasGreyButtons, plusPlace, { adapter.get(), &SliderAdapter::increase }), 0, Plus);
    menu->addChild(makeButton("ty_32.png", "ty_30.png", look.hasGreyButtons, placeOf(*panel, { Buttons, Minus }),
                       { adapter.get(), &SliderAdapter::decrease }),
        0, Minus);
    auto number = MenuItemSprite::create(emptySprite(numberButtonSize), nullptr, nullptr, { adapter.get(), &SliderAdapter::addEditBox });
    number->setAnchorPoint(0, 0);
    number->setPosition(placeOf(*panel, { NumberPlace }));
    // It has a menu of its own, so that scrolling a list with the finger on the number doesn't open the keyboard.
    auto numberMenu = CCScrollMenu::create();
    // setSliderEnable finds the button by this tag 1.
    numberMenu->addChild(number, 0, 1);

    // The layout's buttons can go only now that their positions have been read. They have to go
    // before the new menu is added, since both menus have the tag Buttons and a lookup must find
    // the new one.
    panel->removeChildByTag(Buttons);
    panel->addChild(menu, 0, Buttons);
    panel->addChild(numberMenu, 0, NumberMenu);
    return panel;
}

} // namespace

Ref<Node> SliderGetter::creatSlider(
    const Ref<SliderAdapter>& adapter, const std::string& layout, const std::string& progressFrame, const std::string& thumbFrame)
{
    return makePanel(adapter, layout, progressFrame, thumbFrame, withoutAction);
}

Ref<Node> SliderGetter::creatSlider(const Ref<SliderAdapter>& adapter, const std::string& layout, const std::string& progressFrame,
    const std::string& thumbFrame, const std::string& buttonTextKey)
{
    // The lookups below work because makePanel has already put the slider on the panel. In a
    // layout without the action group they return null, and the panel stays as it is.
    Ref<Node> panel = makePanel(adapter, layout, progressFrame, thumbFrame, withAction);
    const Node* slider = adapter->getSlider();
    if (MenuItemSprite* button = getSliderButton(slider))
        button->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    if (Label* text = getSliderButtonText(slider))
        text->setString(translated(buttonTextKey));
    return panel;
}

Label* SliderGetter::getTimeLabel(const Node* slider) { return find<Label>(slider, { Time }); }
Label* SliderGetter::getNumLabel(const Node* slider) { return find<Label>(slider, { Number }); }
ContinuousMenu* SliderGetter::getButtons(const Node* slider) { return find<ContinuousMenu>(slider, { Buttons }); }

void SliderGetter::setSliderEnable(ControlSlider* slider, bool enabled)
{
    // The slider must not be null here, unlike in the other functions. Enabling turns on both "-"
    // and "+" even if the value is at a limit; the next sliderChange sets them by the value again.
    slider->setEnabled(enabled);
    setEnabled(slider, { NumberMenu, 1 }, enabled);
    setdecreaseSliderEnable(slider, enabled);
    setincreaseSliderEnable(slider, enabled);
}

void SliderGetter::setdecreaseSliderEnable(const Node* slider, bool enabled) { setEnabled(slider, { Buttons, Minus }, enabled); }
void SliderGetter::setincreaseSliderEnable(const Node* slider, bool enabled) { setEnabled(slider, { Buttons, Plus }, enabled); }

MenuItemSprite* SliderGetter::getSliderButton(const Node* slider) { return find<MenuItemSprite>(slider, { ActionGroup, ActionMenu, 1 }); }
Label* SliderGetter::getSliderButtonText(const Node* slider) { return find<Label>(slider, { ActionGroup, ActionText }); }

void SliderGetter::setSliderButtonEnable(const Node* slider, bool enabled)
{
    if (MenuItemSprite* button = getSliderButton(slider))
        button->setEnabled(enabled);
}
