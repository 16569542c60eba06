#include "engine/widget/MenuItem.h"

#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "engine/touch/TapSeries.h"
#include "engine/widget/MenuSoundHook.h"

#include <cctype>

namespace engine {

namespace {
struct {
    Weak<MenuItem> item;
    Point place;
    double time = -1;
} last;

// Whether a tap that comes now is the second of two quick ones.
bool isSecond(Point place)
{
    const double passed = Director::instance().getTime() - last.time;
    return passed > 0 && passed < TapSeries::habit && (place - last.place).length() < TapSeries::samePlace;
}

void addPictures(const Node& node, std::string& look)
{
    if (const auto* sprite = as<const Sprite>(&node))
        look += formatText("%g,%g ", sprite->getTextureRect().origin.x, sprite->getTextureRect().origin.y);
    for (const Ref<Node>& child : node.getChildren())
        addPictures(*child, look);
}

void addWords(const Node& node, const MenuItem& item, std::string& look)
{
    if (!node.isVisible())
        return;
    if (const auto* label = as<const Label>(&node)) {
        const Size& size = label->getContentSize();
        if (Rect { {}, item.getContentSize() }.contains(item.toNode(label->toWorld({ size.width / 2, size.height / 2 }))))
            look += label->getString();
    }
    for (const Ref<Node>& child : node.getChildren())
        addWords(*child, item, look);
}

// What the player sees on a button: its pictures, and the words that lie on it. Numbers don't count: with another price or time
// it is still the same button.
std::string lookOf(const MenuItem& item)
{
    std::string look;
    if (const Node* menu = item.getParent())
        addWords(menu->getParent() ? *menu->getParent() : *menu, item, look);
    std::erase_if(look, [](unsigned char letter) { return std::isdigit(letter); });
    addPictures(item, look);
    return look;
}

} // namespace

Ref<MenuItem> MenuItem::create(Handler handler) { return createNode<MenuItem>(std::move(handler)); }

bool MenuItem::init()
{
    setAnchorPoint(0.5f, 0.5f);
    return true;
}

bool MenuItem::init(Handler handler)
{
    m_handler = std::move(handler);
    return init();
}

void MenuItem::setEnabled(bool enabled) { m_enabled = enabled; }

void MenuItem::selected() { m_selected = true; }

void MenuItem::unselected() { m_selected = false; }

void MenuItem::tap(Point place)
{
    isSecondTap = isSecond(place);
    if (!isSecondTap)
        last = { Weak<MenuItem>(this), place, Director::instance().getTime() };
    TapSeries::instance().beginActivation(*this, lookOf(*this));
    if (last.item == this)
        activate();
    // Later code, such as a server's answer, doesn't belong to this tap.
    TapSeries::instance().endActivation();
    isSecondTap = false;
}

bool MenuItem::noteTap(Point place)
{
    if (isSecond(place))
        return false;
    last = { {}, place, Director::instance().getTime() };
    return true;
}

void MenuItem::activate(bool playsSound)
{
    if (!m_enabled || !m_handler)
        return;
    Ref<MenuItem> held(this);
    if (playsSound && MenuSoundHook::hook)
        MenuSoundHook::hook->playMenuEffect();
    m_handler(this);
}

} // namespace engine
