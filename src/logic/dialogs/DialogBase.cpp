/*
 * Builds a dialog from a layout file and fits it to what is put into it. The setters find the
 * layout's nodes by their tags and fill in texts, captions and handlers; setAutoFitHight then
 * stretches the frame around the result, so it has to come last. The dialog handles touches
 * itself: m_items lists what can be tapped, a touch that begins on an item selects it, and the
 * item under the touch at its end is tapped. All dialogs share lastChange, so that a quick tap
 * meant for something else doesn't answer a question that has just appeared.
 */
#include "dialogs/DialogBase.h"

#include "decor/BalancedLines.h"
#include "dialogs/NodeTranslator.h"
#include "engine/draw/ColorLayer.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/touch/TapSeries.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Bulletin.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Lower than both priorities of GlassPane, so that a dialog gets a touch before the panes do.
constexpr int touchPriority = -100010;

// Nodes of promptBorder.ccbi
constexpr int plainText = 1;
// Adding a Side gives the group of that button: 2 for Left, 3 for Right.
constexpr int leftGroup = 2;
constexpr int titleLabel = 4;
constexpr int textLabel = 5;
constexpr int boxGroups[] = { 6, 7 };
constexpr int frame = 10;
// The tags from here to boxTick count within a button's group or a check box's group, not below
// the root.
constexpr int groupMenu = 1;
constexpr int groupLabel = 2;
constexpr int boxTick = 3;

constexpr float frameWidth = 480;
constexpr float textWidth = 420;
constexpr float heightWithoutBoxes = 320;
constexpr float heightWithBoxes = 420;
constexpr float boxTouchSize = 75;
constexpr float boxCaptionWidth = 140; // width of a check box's caption, which can be tapped, too
constexpr float captionHeight = 44; // highest caption that fits into a button

double lastChange = 0; // when a question may have come under the finger

void setShown(Node* root, int tag, bool shown)
{
    if (Node* node = root->getChildByTag(tag))
        node->setVisible(shown);
}

void lift(Node* node, float distance)
{
    if (node)
        node->setPositionY(node->getPositionY() + distance);
}

} // namespace

bool DialogBase::init()
{
    if (!CustomLayer::init())
        return false;
    Global::globalListenerList->addListener(this);
    addChild(ColorLayer::create({ 0, 0, 0, 128 }, 2000, 2000));
    m_root = LayoutReader::read("promptBorder.ccbi").root;
    // NodeTranslator::transZoomIn accepts only anchors of 0 or 0.5; with 0.5 the frame grows
    // around the middle of the screen.
    m_root->setAnchorPoint(0.5f, 0.5f);
    Size visible = Director::instance().getVisibleSize();
    m_root->setPosition(visible.width / 2, visible.height / 2);
    addChild(m_root);
    // buttonOf searches below m_root, so this has to follow the reading of the layout. Check boxes
    // join m_items later, in showBox.
    for (Side side : { Left, Right })
        if (MenuItem* button = buttonOf(side))
            m_items.emplace_back(button);
    takeTouches(touchPriority);
    NodeTranslator::transZoomIn(m_root.get());
    return true;
}

void DialogBase::show(int zOrder)
{
    // Without a running scene, nothing is shown.
    if (Scene* scene = Director::instance().getRunningScene())
        scene->addChild(Ref<DialogBase>(this), zOrder);
}

void DialogBase::onEnter()
{
    CustomLayer::onEnter();
    lastChange = Director::instance().getTime();
    fire(Bulletin::eventClosed);
}

bool DialogBase::endWithScreen()
{
    // Looked up before close(), which may release the dialog; after that only this local value is
    // used.
    const bool isQuestion = buttonOf(Right);
    if (isQuestion)
        close();
    return isQuestion;
}

// The path leads to 2/1/1 for the left button and 3/1/1 for the right one. After keepOneButton the
// right one is null, and this is how other methods tell a notice from a question.
MenuItem* DialogBase::buttonOf(Side side) const { return m_root->getChildByPath<MenuItem>({ leftGroup + side, groupMenu, 1 }); }

void DialogBase::setTitle(const std::string& title)
{
    setShown(m_root.get(), titleLabel, true);
    setLabel(*m_root, titleLabel, title.empty() ? Global::translate("dialog_title_prompt") : title);
}

// Call this before setContent: contentLabel chooses the label by whether the plain one is visible,
// so a text set earlier would stay in the label that is hidden here.
void DialogBase::lowerText()
{
    setShown(m_root.get(), plainText, false);
    setShown(m_root.get(), textLabel, true);
}

Label* DialogBase::contentLabel() const
{
    auto* plain = m_root->getChildByTag<Label>(plainText);
    return plain && plain->isVisible() ? plain : m_root->getChildByTag<Label>(textLabel);
}

void DialogBase::setContent(const std::string& text)
{
    Label* label = contentLabel();
    if (!label)
        return;
    // Only the width is given. The height that results from the text is what getContentHeight and
    // setAutoFitHight read.
    label->setDimensions(textWidth, 0);
    label->setString(str_kit::replace(text, "#n", "\n"));
    balanceLines(*label);
}

float DialogBase::getContentHeight() const
{
    Label* label = contentLabel();
    return label ? label->getContentSize().height : 0;
}

void DialogBase::setButton(Side side, const std::string& text, MenuItem::Handler handler)
{
    const char* usualText = side == Left ? "confirm" : "cancel";
    setLabel(*m_root, { leftGroup + side, groupLabel }, text.empty() ? Global::translate(usualText) : text);
    // Shrinks a caption that is too high for the button: one of height 88 gets the scale 0.5, one
    // of 44 or less keeps 1. The inner maximum prevents a division by zero for a caption without
    // height.
    if (Node* caption = m_root->getChildByPath({ leftGroup + side, groupLabel }))
        caption->setScale(std::min(1.f, captionHeight / std::max(caption->getContentSize().height, 1.f)));
    if (MenuItem* button = buttonOf(side))
        button->setHandler(std::move(handler));
}

void DialogBase::keepOneButton()
{
    // The button must leave m_items before its group leaves the layout. Afterwards buttonOf would
    // no longer find it, and itemForTouch would still offer the removed button.
    if (MenuItem* right = buttonOf(Right))
        std::erase_if(m_items, [right](const Ref<MenuItem>& item) { return item == right; });
    m_root->removeChildByTag(leftGroup + Right);
    if (Node* left = m_root->getChildByTag(leftGroup))
        left->setPositionX(m_root->getContentSize().width / 2);
}

void DialogBase::showBox(int tag, const std::string& text, MenuItem::Handler handler)
{
    Node* box = m_root->getChildByTag(tag);
    Node* place = box ? box->getChildByTag(groupMenu) : nullptr;
    if (!place)
        return;
    m_hasBoxes = true;
    box->setVisible(true);
    setTicked(tag, false);
    setLabel(*box, groupLabel, text);
    auto area = Node::create();
    area->setContentSize(boxTouchSize + boxCaptionWidth, boxTouchSize);
    // The item shows nothing itself; its empty area, 215 wide and 75 high, only defines where a
    // tap counts.
    auto item = MenuItemSprite::create(area, nullptr, nullptr, std::move(handler));
    // Puts the anchor 37.5 from the left edge (37.5 / 215, about 0.17), so that the area is
    // centred on the tick box and reaches to the right over the caption.
    item->setAnchorPoint(boxTouchSize / 2 / area->getContentSize().width, 0.5f);
    place->addChild(item);
    m_items.emplace_back(item);
}

void DialogBase::showSingleBox(int tag, const std::string& text, MenuItem::Handler handler)
{
    showBox(tag, text, std::move(handler));
    Node* box = m_root->getChildByTag(tag);
    Node* first = m_root->getChildByTag(boxGroups[1]);
    if (!box || !first)
        return;
    // Takes over the horizontal place of the second box, whichever box is shown.
    box->setPositionX(first->getPositionX());
    if (auto* label = box->getChildByTag<Label>(groupLabel))
        label->setDimensions(350, 0);
}

bool DialogBase::isTicked(int box) const
{
    Node* tick = m_root->getChildByPath({ box, boxTick });
    return tick && tick->isVisible();
}

void DialogBase::setTicked(int box, bool ticked)
{
    if (Node* tick = m_root->getChildByPath({ box, boxTick }))
        tick->setVisible(ticked);
}

// Call this once, after all texts, captions and boxes are set: the nodes are moved from where they
// stand, so a second call would move them again. Example without boxes: heights of 300 in all give
// 300 + 100 - 320 = 80 extra. The title then moves by 40 - 50 = -10, the buttons by 50 - 40 = 10,
// and the frame becomes 400 high. If the texts fit, extra is 0 and the frame keeps its base
// height.
void DialogBase::setAutoFitHight()
{
    auto heightOf = [this](std::initializer_list<int> path) {
        Node* node = m_root->getChildByPath(path);
        return node ? node->getContentSize().height : 0;
    };
    float base = m_hasBoxes ? heightWithBoxes : heightWithoutBoxes;
    // Hidden labels count with their height, too, since heightOf doesn't look at visibility;
    // missing nodes count as 0.
    float texts = heightOf({ plainText }) + heightOf({ titleLabel }) + heightOf({ textLabel }) + heightOf({ leftGroup, groupMenu, 1 });
    if (m_hasBoxes)
        texts += heightOf({ boxGroups[0], groupLabel });
    int extra = std::max(static_cast<int>(texts + 100 - base), 0);
    auto half = static_cast<float>(extra / 2);

    // The layout has room for check boxes. Without them, texts and buttons move closer together.
    float closer = m_hasBoxes ? 0 : 50;
    lift(m_root->getChildByTag(titleLabel), half - closer);
    lift(m_root->getChildByTag(textLabel), m_hasBoxes ? -10 : -50);
    for (int group : { leftGroup, leftGroup + Right })
        lift(m_root->getChildByTag(group), closer - half);
    for (int box : boxGroups)
        lift(m_root->getChildByTag(box), -half);
    if (Node* background = m_root->getChildByTag(frame))
        background->setContentSize(frameWidth, base + static_cast<float>(extra));
}

// Searches from the item added last, so that it wins where two overlap. The touch is converted
// into the item's own space, which takes the item's position and scale into account.
MenuItem* DialogBase::itemForTouch(const Touch& touch) const
{
    for (auto item = m_items.rbegin(); item != m_items.rend(); ++item)
        if (Rect { {}, (*item)->getContentSize() }.contains((*item)->toNode(touch.getLocation())))
            return item->get();
    return nullptr;
}

bool DialogBase::ccTouchBegan(Touch& touch)
{
    constexpr double timeToSee = 3; // seconds after which a question has been seen, however fast the finger taps
    const bool isNewQuestion = buttonOf(Right) && Director::instance().getTime() - lastChange < timeToSee;
    // Takes the touch but presses nothing, so that the tap reaches neither the new question nor
    // anything below it.
    if (isNewQuestion && TapSeries::instance().isBlindAt(touch.getLocation(), lastChange))
        return true;
    // A finger that comes down beside the buttons presses none, wherever it slides to.
    if (MenuItem* item = m_pressed ? nullptr : itemForTouch(touch)) {
        m_touch = &touch;
        m_pressed = item;
        item->selected();
        TapSeries::instance().end(); // a dialog says what its buttons do
    }
    // Also taken if it hit no button or another finger holds one: nothing below the dialog may get
    // it.
    return true;
}

void DialogBase::ccTouchMoved(Touch& touch)
{
    MenuItem* item = itemForTouch(touch);
    // A touch that has slid off the buttons is still followed, so it can select one again by
    // sliding back.
    if (m_touch != &touch || item == m_pressed)
        return;
    if (m_pressed)
        m_pressed->unselected();
    m_pressed = item;
    if (m_pressed)
        m_pressed->selected();
}

Ref<MenuItem> DialogBase::letGo(const Touch& touch)
{
    if (m_touch != &touch)
        return nullptr;
    m_touch = nullptr;
    // The reference keeps the item alive for the caller, whose tap may close the dialog and
    // release m_items.
    Ref<MenuItem> item = std::exchange(m_pressed, nullptr);
    if (item)
        item->unselected();
    return item;
}

void DialogBase::ccTouchEnded(Touch& touch)
{
    if (Ref<MenuItem> item = letGo(touch))
        item->tap(touch.getLocation());
}

void DialogBase::ccTouchCancelled(Touch& touch) { letGo(touch); }

void DialogBase::onExit()
{
    // Ends the press without a tap. The local reference keeps the touch alive while letGo clears
    // m_touch.
    if (Ref<Touch> touch = m_touch)
        letGo(*touch);
    lastChange = Director::instance().getTime(); // there may be a question below
    CustomLayer::onExit();
}
