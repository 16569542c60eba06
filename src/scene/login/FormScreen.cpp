/*
 * Puts a centred panel from a layout document over a dimmed backdrop, fills in its labels and text
 * boxes, and slides or zooms it in and out. init comes first, since the root node it stores is
 * what the labels, the boxes and the zoom work on. show remembers the motion, and close plays its
 * counterpart before the panel leaves the scene. The two checks need no panel: they judge typed
 * text and tell the player what is wrong before they return false.
 */
#include "scene/login/FormScreen.h"

#include "decor/CCBlockMenu.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/base/Utf8.h"
#include "engine/draw/ColorLayer.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {
// Both bounds are themselves allowed: 6 and 20 characters pass, 5 and 21 don't.
constexpr int shortestPassword = 6;
constexpr int longestPassword = 20;
} // namespace

bool FormScreen::init(const std::string& layout)
{
    if (!GameScreen::init())
        return false;
    Size size = getContentSize();
    addChild(CCBlockMenu::create(), -100);
    // The dimming layer is a child of the screen, so it travels along when the whole screen
    // slides. A zoom works on the root node alone and leaves the layer where it is.
    addChild(ColorLayer::create({ 0, 0, 0, 150 }, size.width, size.height * 2), -1);
    m_root = LayoutReader::read(layout, this).root;
    m_root->setAnchorPoint(0.5f, 0.5f);
    m_root->setPosition(size.width / 2, size.height / 2);
    addChild(m_root);
    return true;
}

void FormScreen::show(int zOrder, Motion motion)
{
    m_motion = motion;
    Director::instance().getRunningScene()->addChild(Ref<Node>(this), zOrder);
    if (motion == Motion::Zoom)
        NodeTranslator::transZoomIn(m_root.get());
    else
        NodeTranslator::transUp(this);
}

void FormScreen::close()
{
    // If beginClosing refuses, no motion starts and nothing is removed.
    if (!beginClosing())
        return;
    // The removal is left to the end of the motion, because a panel removed at once couldn't be
    // seen moving out.
    auto leave = [this](Node*) { removeFromParent(); };
    if (m_motion == Motion::Zoom)
        NodeTranslator::transZoomOut(m_root.get(), leave);
    else
        NodeTranslator::transDown(this, leave);
}

MenuItem::Handler FormScreen::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // A subclass that overrides this with its own table has to name "close" again, unless it asks
    // this method too.
    return handlerNamed(name, { { "close", { this, &FormScreen::close } } });
}

void FormScreen::setText(std::initializer_list<int> path, const std::string& text, std::source_location where)
{
    setLabel(*m_root, path, text, where);
}

void FormScreen::setShown(std::initializer_list<int> path, bool isShown)
{
    // A path that leads to no node is passed over silently.
    if (Node* node = m_root->getChildByPath(path))
        node->setVisible(isShown);
}

Ref<TextInputBox> FormScreen::addBox(std::initializer_list<int> place, int characters, bool isPassword)
{
    // The path has to lead to a node of the layout, since the box takes its size from that node
    // and becomes its child.
    Ref<TextInputBox> box = addBoxTo(*m_root->getChildByPath(place), characters);
    box->setPasswordFlag(isPassword);
    return box;
}

Ref<TextInputBox> FormScreen::addBoxTo(Node& place, int characters, int layoutMode)
{
    constexpr Color3 cursor { 52, 109, 245 };
    constexpr int fontSize = 30;
    constexpr float lineHeight = 36;
    Size size = place.getContentSize();
    // A single line is centred by its top margin: a place 60 high gives floor((60 - 36) / 2) = 12.
    // A place 30 high would give -3, which is raised to 0. Other modes start 4 below the top.
    float above = layoutMode == TextInputBox::singleLine ? std::max(0.f, std::floor((size.height - lineHeight) / 2)) : 4;
    auto ground = NineSlice::createWithSpriteFrameName("orange_edit.png");
    auto box = TextInputBox::create(
        static_cast<int>(size.width), static_cast<int>(size.height), layoutMode, ground, "Helvetica", fontSize, true, above);
    box->setMaxNum(characters);
    box->setCursorColor(cursor);
    box->setFontColor(Global::globalGreen);
    place.addChild(box);
    return box;
}

bool FormScreen::checkAddress(const std::string& address, const char* wrong, const char* title)
{
    std::size_t at = address.find('@');
    std::size_t point = at == std::string::npos ? at : address.find('.', at);
    bool isRight = point != std::string::npos && point > at + 1 && address.find('@', at + 1) == std::string::npos;
    // An empty text gets a request to type something instead of the complaint about a wrong
    // address.
    if (!isRight)
        PromptDialogLayer::create(Global::translate(title), Global::translate(address.empty() ? "inputId" : wrong))->show();
    return isRight;
}

bool FormScreen::checkPassword(const std::string& password, const std::string& repeated, const char* wrongLength)
{
    const int length = utf8::count(password);
    // The length is judged first, so a password that is too short and also repeated differently
    // brings up the complaint about its length alone.
    const char* fault = length < shortestPassword || length > longestPassword ? wrongLength
        : password != repeated                                                ? "wrongPasswordCf"
                                                                              : nullptr;
    if (fault)
        showDialog(fault);
    return !fault;
}
