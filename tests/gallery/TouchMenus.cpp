/*
 * Shows four kinds of touch menu on one page: officers to choose from, a ship to drag, a carousel
 * to turn and a cover that shows effects. init() loads the sheets and the animation first, since
 * the parts built after it use sprites by frame name. The layer is also the delegate of the ship's
 * menu, which calls back when a drag begins and ends. The layer keeps the chosen officer and the
 * ship's menu as members because later callbacks need them.
 */
#include "gallery/GamePage.h"

#include "animatePacker/AnimatePacker.h"
#include "decor/CCFades.h"
#include "decor/MobileMenu.h"
#include "decor/RotateMenu.h"
#include "decor/ScaleMenuItemSprite.h"
#include "decor/SpecialEffectsMenu.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"

using namespace engine;

namespace {

class TouchMenus : public Layer, public CCMenuDelegate {
public:
    bool init() override
    {
        Layer::init();
        for (const char* sheet : { "common.plist", "officer_image.plist", "warShip.plist" })
            SpriteFrameCache::instance().addSheet(sheet);
        Singleton<AnimatePacker>::getInstance()->loadAnimations("UIResource/public/EquipmentClick.xml");
        addOfficers();
        addShip();
        addCarousel();
        addButton(*this, "Tap effect", { 320, 60 }, [this] { coverWithEffects(); });
        return true;
    }
    bool menuBeganActivate(MobileMenu*) override
    {
        // Dims the ship while it is held. menuEndActivate sets the full 255 again, so the two must
        // stay a pair.
        CCFades::setOpacity(m_ship.get(), 160);
        return true;
    }
    void menuEndActivate(MobileMenu*) override
    {
        CCFades::setOpacity(m_ship.get(), 255);
        // Moves the menu, not the item. The item keeps its place of (320, 570) inside the menu, so
        // a menu back at the origin puts the ship where it started.
        m_ship->runAction(easeOut(moveTo(0.3f, {}), 2));
    }

private:
    void addOfficers()
    {
        addCaption(*this, "Choose an officer", { 320, 860 });
        auto menu = Menu::create();
        for (int i = 1; i <= 3; ++i) {
            std::string head = "officer_head_" + std::to_string(i) + ".png";
            auto item
                = ScaleMenuItemSprite::create(Sprite::createWithSpriteFrameName(head), nullptr, nullptr, { this, &TouchMenus::choose });
            // The middle officer stands at 320 and the others 170 to each side, at 150 and 490.
            item->setPosition(320.f + 170 * (i - 2), 770);
            menu->addChild(item);
        }
        addChild(menu);
        // Goes through the same method as a tap, so that an officer is chosen from the start. The
        // items must be in the menu by then, because the first child is taken.
        choose(menu->getChildren().front().get());
    }
    void choose(Object* officer)
    {
        // Null just on the first call, from addOfficers. Choosing the same officer again is
        // harmless: it is released here and selected again below.
        if (m_officer) {
            m_officer->setIsSelect(false);
            m_officer->unselected();
        }
        m_officer = as<ScaleMenuItemSprite>(officer);
        m_officer->setIsSelect(true);
        m_officer->selected();
    }
    void addShip()
    {
        addCaption(*this, "Drag the ship: it returns to its place", { 320, 650 });
        auto item = MenuItemSprite::create(Sprite::createWithSpriteFrameName("warship_battleship.png"), nullptr, nullptr);
        item->setPosition(320, 570);
        m_ship = MobileMenu::createWithItem(item);
        m_ship->setMenuDelegate(this);
        // Order 1 draws the ship above the layer's children of order 0, so it is not hidden when
        // dragged across them.
        addChild(m_ship, 1);
    }
    void addCarousel()
    {
        addCaption(*this, "Turn an officer to the front", { 320, 470 });
        auto carousel = RotateMenu::create({ 560, 280 }, 0.3f);
        carousel->setPosition(320, 290);
        auto line = Label::create("", "Helvetica-Bold", 26);
        line->setPosition(320, 130);
        // The layer keeps the label alive from here on. The closures below hold a bare pointer to
        // it, so it must remain a child for as long as the carousel can call them.
        addChild(line);
        for (int i = 1; i <= 4; ++i) {
            auto head = Sprite::createWithSpriteFrameName("officer_head_" + std::to_string(i) + ".png");
            auto item = MenuItemSprite::create(head, nullptr, nullptr,
                [line = line.get(), i](Object*) { line->setString("Officer " + std::to_string(i) + " is in front"); });
            carousel->addMenuItem(item);
        }
        addChild(carousel);
    }
    // Covers the page with a button that shows an effect under the finger. After one tap it is gone.
    void coverWithEffects()
    {
        // An empty node of the layer's size serves as the item's picture, which makes the whole
        // page the area to tap.
        auto area = Node::create();
        area->setContentSize(getContentSize());
        // The sender is the item and its parent is the effects menu, so removing the parent takes
        // the whole cover away.
        auto item
            = MenuItemSprite::create(area, nullptr, nullptr, [](Object* sender) { as<Node>(sender)->getParent()->removeFromParent(); });
        item->setAnchorPoint(0, 0);
        // Order 10 puts the cover above the ship's menu, which has order 1.
        addChild(SpecialEffectsMenu::createWithItem(item), 10);
    }

    Ref<ScaleMenuItemSprite> m_officer;
    Ref<MobileMenu> m_ship;
};

Page touchMenus("Touch menus", [](Layer& stage) { stage.addChild(createNode<TouchMenus>()); });

} // namespace
