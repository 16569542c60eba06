/*
 * Opens or closes the keyboard for a text field, depending on where a tap ends. The field is made
 * when the layer first enters a scene, so the touch and keyboard handlers do nothing before that.
 * ccTouchBegan accepts touches outside the area as well, as a tap there has to close the keyboard.
 */
#include "decor/TextFieldEditBox.h"

#include "engine/draw/ColorLayer.h"

using namespace engine;

namespace {
constexpr float longestTap = 5; // points that a finger may move during a tap
} // namespace

bool TextFieldEditBox::init(Point position, Size size)
{
    if (!Layer::init())
        return false;
    setTouchSwallowing(false);
    takeTouches();
    setAnchorPoint(0, 0);
    setContentSize(size);
    setPosition(position);
    return true;
}

void TextFieldEditBox::onEnter()
{
    Layer::onEnter();
    // A layer can enter a scene repeatedly, but the background and the field are added once.
    if (m_trackNode)
        return;
    addChild(ColorLayer::create({ 0, 0, 255, 255 }, getContentSize().width, getContentSize().height));
    m_trackNode = TextField::create("", defaultFont, 24);
    m_trackNode->setDimensions(getContentSize());
    m_trackNode->setHorizontalAlignment(HorizontalAlignment::Left);
    m_trackNode->setVerticalAlignment(VerticalAlignment::Center);
    m_trackNode->setAnchorPoint(0, 0);
    addChild(m_trackNode);
}

bool TextFieldEditBox::ccTouchBegan(Touch& touch)
{
    m_touchBeganPoint = touch.getLocation();
    return true;
}

void TextFieldEditBox::ccTouchEnded(Touch& touch)
{
    if (!m_trackNode)
        return;
    Point way = touch.getLocation() - m_touchBeganPoint;
    // Each axis is tested by itself: a move of 5.9 points is still a tap, one of 6 isn't.
    if (std::abs(way.x) >= longestTap + 1 || std::abs(way.y) >= longestTap + 1) {
        m_touchBeganPoint = { -1, -1 };
        return;
    }
    onClickTrackNode(trackRect().contains(toNode(touch.getLocation())));
}

void TextFieldEditBox::onClickTrackNode(bool isClicked)
{
    if (isClicked)
        m_trackNode->attachWithIME();
    else
        m_trackNode->detachWithIME();
}

void TextFieldEditBox::keyboardWillShow(const KeyboardNotification& notification)
{
    if (!m_trackNode)
        return;
    const Rect field = getNodeToWorldTransform().apply(trackRect());
    if (!field.intersects(notification.end))
        return;
    // Raises the field's lower edge to the keyboard's top: with the top at 300 and the edge at
    // 120, each child moves up by 180.
    for (const Ref<Node>& child : getChildren())
        child->setPositionY(child->getPositionY() + notification.end.top() - field.bottom());
}
