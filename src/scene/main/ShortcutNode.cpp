/*
 * Gives a shortcut's layout its tap handling, keeps its look current and holds the helpers that
 * subclasses build on. Entering the scene and the events that change() accepts lead to show(),
 * which subclasses override to read the player's state; taps lead to link(). A successful
 * init(layout) has to come first, because setText(), setEnable() and makeIconButton() look for
 * their nodes under the root it loads.
 */
#include "scene/main/ShortcutNode.h"

#include "decor/CCActionLight.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/building/BuildHandler.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"
#include "ui/BobbingMark.h"
#include "ui/IconName.h"
#include "ui/PressedPicture.h"

using namespace engine;

bool ShortcutNode::init(const std::string& layout)
{
    if (!Node::init())
        return false;
    m_root = LayoutReader::read(layout).root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    auto* menu = m_root->getChildByTag<Menu>(menuTag);
    if (!check(menu, "a shortcut's layout should have a menu"))
        return false;
    menu->setZOrder(99);
    auto* item = menu->getChildByTag<MenuItem>(itemTag);
    // A layout without an item gets one that covers the whole node. Its normal picture is an empty
    // node, so nothing is drawn over the layout until a tap shows the pressed one.
    if (!item) {
        auto area = Node::create();
        area->setContentSize(getContentSize());
        Ref<MenuItem> whole = MenuItemSprite::create(area, Sprite::createWithSpriteFrameName("selected_hei.png"));
        whole->setPosition(getContentSize().width / 2, getContentSize().height / 2);
        menu->addChild(whole, 0, itemTag);
        item = whole.get();
    }
    item->setHandler({ this, &ShortcutNode::link });
    // A tap on the caption or beside the icon does the same as one on the icon.
    auto rest = MenuItem::create({ this, &ShortcutNode::link });
    rest->setContentSize(getContentSize());
    rest->setAnchorPoint(0, 0);
    menu->addChild(rest);
    return true;
}

void ShortcutNode::onEnter()
{
    GameScreen::onEnter();
    // The player's state may have changed while the node was outside the scene, so it is read
    // again on each entry.
    show();
}

void ShortcutNode::change(Object*, int code)
{
    if (code == LoginHandle::eventLoaded || code == Player::eventChanged || code == BuildHandler::eventReplaced || isConcernedBy(code))
        show();
}

void ShortcutNode::setEnable(bool enabled) { m_root->getChildByTag<Menu>(menuTag)->setEnabled(enabled); }

void ShortcutNode::setCaption(const std::string& text)
{
    constexpr float belowTop = 40; // from the top down to the icon's middle
    nameIcon(*m_root, { getContentSize().width / 2, getContentSize().height - belowTop }, text);
}

void ShortcutNode::setText(const std::string& text)
{
    auto* label = m_root->getChildByTag<Label>(textTag);
    auto* ground = m_root->getChildByTag<NineSlice>(textGroundTag);
    // Both nodes are optional in a layout; if either is missing, the text is not shown at all.
    if (!label || !ground)
        return;
    label->setString(text);
    label->setVisible(true);
    // Measured after setString(), so the width is that of the new text. An empty text would leave
    // a strip 16 points wide, which is why the ground is then hidden.
    ground->setContentSize(label->getContentSize().width + 16, ground->getContentSize().height);
    ground->setVisible(!text.empty());
}

void ShortcutNode::setShown(int tag, bool isShown)
{
    if (Node* node = m_root->getChildByTag(tag))
        node->setVisible(isShown);
}

void ShortcutNode::makeIconButton(const std::string& frame)
{
    setShown(iconTag, false);
    // Fits a picture to the node's width and keeps its proportions: one 100 points wide in a node
    // of 80 is scaled by 0.8.
    auto fitted = [&](Ref<Sprite> sprite) {
        sprite->setScale(getContentSize().width / sprite->getContentSize().width);
        return sprite;
    };
    auto* menu = m_root->getChildByTag<Menu>(menuTag);
    // This also removes the area that init() laid over the whole node, so from now on only the new
    // picture takes taps.
    menu->removeAllChildren();
    auto item = MenuItemSprite::create(
        fitted(Sprite::createWithSpriteFrameName(frame)), fitted(pressedPicture(frame)), nullptr, { this, &ShortcutNode::link });
    item->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    menu->addChild(item, 0, itemTag);
    m_bubble = Sprite::createWithSpriteFrameName("hud_mark.png");
    m_bubble->setPosition(item->getPositionX() + 24, item->getPositionY() + 26);
    bobMark(m_bubble.get());
    // One above the menu's 99, so that the icon doesn't cover the bubble.
    m_root->addChild(m_bubble, 100);
}

void ShortcutNode::showBubble(bool isShown)
{
    // The bubble exists only after makeIconButton(); before that, the call does nothing.
    if (m_bubble)
        m_bubble->setVisible(isShown);
}

void ShortcutNode::startTimer() { schedule(&ShortcutNode::onTimer, 1); }
void ShortcutNode::stopTimer() { unschedule(&ShortcutNode::onTimer); }

void ShortcutNode::pulse(Node& node, bool isOn)
{
    constexpr int lightTag = 100;
    constexpr float dimmed = 72; // darker, the icon would look switched off
    // The running action is itself the record of the state. A repeated call with the same value
    // returns early, so callers may repeat it each second without restarting the rhythm.
    const bool isPulsing = node.getActionByTag(lightTag) != nullptr;
    if (isOn == isPulsing)
        return;
    if (!isOn) {
        node.stopActionByTag(lightTag);
        // The action can be stopped at any brightness down to 72, so the children are set back to
        // 100.
        return CCActionLight::updateChildren(100, &node);
    }
    ActionRef light = repeatForever(sequence(CCActionLight::create(1, 100, dimmed), CCActionLight::create(1, dimmed, 100)));
    light->setTag(lightTag);
    node.runAction(light);
}
