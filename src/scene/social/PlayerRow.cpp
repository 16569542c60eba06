/*
 * Builds a list row from a layout, with a head, a name, a line and an area that opens the player's
 * card. Buttons are then added from the right edge leftwards. They share `m_right` with the texts:
 * each button takes its width and a gap from it, and `fitTexts` squeezes name and line into what
 * remains.
 */
#include "scene/social/PlayerRow.h"

#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "ui/BuildScrollView.h"
#include "ui/PressedPicture.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of player_row.ccbi
constexpr int nameTag = 1;
constexpr int lineTag = 2;
constexpr int buttonMenu = 7;
constexpr int cardMenu = 8;
constexpr float gap = 10;

} // namespace

bool PlayerRow::init(int headSid, int frameSid, const std::string& name, const std::string& line)
{
    if (!Node::init())
        return false;
    m_root = LayoutReader::read("player_row.ccbi").root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    auto head = Player::createRoleHeadNode(headSid, frameSid, { 80, 80 });
    head->setPosition(94, 94); // the node draws its pictures to the lower left of its position
    m_root->addChild(head);
    setLabel(*m_root, nameTag, name);
    setLabel(*m_root, lineTag, line);
    // A line needs room below the name, so the name moves to 76. Without a line it stays where the
    // layout has it.
    if (!line.empty())
        m_root->getChildByTag(nameTag)->setPositionY(76);
    auto area = BuildScrollView::createMenuItem(this);
    // `m_withoutButtons` is read at the tap, not here, so `leaveOut` also works after the row is
    // made.
    area->setHandler([this, name](Object*) { PlayerMessageInfoScene::ask(name, m_withoutButtons); });
    m_root->getChildByTag(cardMenu)->addChild(area);
    fitTexts();
    return true;
}

void PlayerRow::fitTexts()
{
    auto* name = m_root->getChildByTag<Label>(nameTag);
    auto* line = m_root->getChildByTag<Label>(lineTag);
    float room = m_right - name->getPositionX();
    fit(*name, room);
    line->setDimensions(room, 0);
}

void PlayerRow::setNameColor(Color3 color) { m_root->getChildByTag(nameTag)->setColor(color); }

// Doesn't move the name; only `init` does, for a row created with a line.
void PlayerRow::setLine(const std::string& line, Color3 color)
{
    auto* label = m_root->getChildByTag<Label>(lineTag);
    label->setString(line);
    label->setColor(color);
}

void PlayerRow::addIcon(const std::string& picture, const std::string& caption, std::function<void()> tapped, bool isEnabled)
{
    constexpr float raised = 10, below = 16;
    addButton(picture, {}, std::move(tapped), isEnabled);
    // The empty caption keeps `addButton` from making a label of its own, and the button it has
    // just added is the last child of the menu.
    Node& button = *m_root->getChildByTag(buttonMenu)->getChildren().back();
    button.setPositionY(button.getPositionY() + raised);
    auto label = Label::create(caption, Global::globalDefaultFont, 16);
    label->setColor({ 188, 214, 230 });
    // A caption may be wider than its picture by one gap. Captions of equally wide neighbours then
    // meet at most, since their centres are that far apart.
    fit(*label, button.getContentSize().width + gap);
    label->setPosition(button.getPositionX(), below);
    m_root->addChild(label, 1);
}

void PlayerRow::addButton(const std::string& picture, const std::string& caption, std::function<void()> tapped, bool isEnabled)
{
    auto button = MenuItemSprite::create(Sprite::createWithSpriteFrameName(picture), pressedPicture(picture, 150),
        GraySprite::createWithSpriteFrameName(picture), [tapped = std::move(tapped)](Object*) { tapped(); });
    Size size = button->getContentSize();
    // For a first button 100 wide the centre is at 590 - 50 = 540. `m_right` then falls to 480, so
    // the next button ends 10 before this one starts at 490.
    Point place { m_right - size.width / 2, getContentSize().height / 2 };
    button->setPosition(place);
    button->setEnabled(isEnabled);
    m_root->getChildByTag(buttonMenu)->addChild(button);
    if (!caption.empty()) {
        auto label = Label::create(caption, Global::globalDefaultFontBold, 20);
        fit(*label, size.width - gap);
        label->setPosition(place + Point { 0, 2 });
        m_root->addChild(label, 1);
    }
    m_right -= size.width + gap;
    fitTexts();
}
