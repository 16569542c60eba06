/*
 * Lays out the parts of a report as cards, titles and rows of cells. The add methods append
 * finished nodes to a shared list, and stack() finally puts them into one node. As y grows
 * upwards, both stack() and addLines() go from the last entry to the first, so that the first one
 * ends up on top. The static helpers touch no list: they make cells for addCells() or lines for
 * addLines().
 */
#include "scene/battle/ReportBody.h"

#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/PortClock.h"
#include "kit/str_kit.h"
#include "kit/timeKit.h"
#include "sample/Factories.h"
#include "sample/prop/Ship.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int heading = 1; // tag in fight_report_title.ccbi
enum CellPart { CellText = 1, CellPicture }; // nodes of fight_report_ship_info.ccbi

constexpr float width = 640;
constexpr float gap = 8;

} // namespace

void ReportBody::addTitle(const std::string& text)
{
    Ref<Node> title = LayoutReader::read("fight_report_title.ccbi").root;
    setLabel(*title, heading, text);
    add(title);
}

void ReportBody::addLines(const std::vector<Line>& lines)
{
    constexpr float margin = 14;
    auto card = Node::create();
    float y = margin;
    // The index is tested before it is lowered, so the loop ends after 0 without wrapping around,
    // and an empty list is skipped.
    for (std::size_t i = lines.size(); i-- > 0;) {
        if (lines[i].text.empty())
            continue;
        auto label = Label::create(lines[i].text, "Helvetica", 21, { listWidth - 2 * margin, 0 }, HorizontalAlignment::Left);
        label->setColor(lines[i].color);
        label->setAnchorPoint(0, 0);
        label->setPosition(margin, y);
        card->addChild(label, 1);
        // Uses the height the label really has, so a text that wraps pushes the lines above it
        // further up.
        y += label->getContentSize().height + gap;
    }
    // Takes back the gap after the topmost line. One label of height 20 leaves y at 42, and the
    // card becomes 48 high: 14 + 20 + 14.
    card->setContentSize(listWidth, y + margin - gap);
    // Made last, because it needs the final size of the card. It still lies behind the labels,
    // which were added with the higher order 1.
    auto ground = NineSlice::createWithSpriteFrameName("ty_82.png");
    ground->setAnchorPoint(0, 0);
    ground->setContentSize(card->getContentSize());
    card->addChild(ground);
    add(card);
}

// Places cells in rows of two. The second column always begins at the same x, so that the columns of all parts line up.
void ReportBody::addCells(const std::vector<Ref<Node>>& cells)
{
    for (std::size_t i = 0; i < cells.size(); i += 2) {
        auto row = Node::create();
        // The left cell alone sets the height of the row. With an odd number of cells, the last
        // row has an empty right half.
        row->setContentSize(listWidth, cells[i]->getContentSize().height);
        for (std::size_t column = 0; column < 2 && i + column < cells.size(); ++column) {
            cells[i + column]->setPosition(column == 0 ? 0 : (listWidth + gap) / 2, 0);
            row->addChild(cells[i + column]);
        }
        add(row);
    }
}

Ref<Node> ReportBody::makeCell(const std::string& picture, const Line& line)
{
    constexpr float pictureWidth = 50;
    Ref<Node> cell = LayoutReader::read("fight_report_ship_info.ccbi").root;
    auto* label = cell->getChildByTag<Label>(CellText);
    label->setColor(line.color);
    label->setString(line.text);
    // Without a picture, the sprite stays as the layout made it. Together with an empty line this
    // gives a placeholder cell.
    if (picture.empty())
        return cell;
    auto* sprite = cell->getChildByTag<Sprite>(CellPicture);
    sprite->setSpriteFrame(picture);
    // A picture 100 wide is scaled by 0.5. The lower bound of 1 prevents a division by zero.
    sprite->setScale(pictureWidth / std::max(sprite->getContentSize().width, 1.f));
    return cell;
}

Ref<Node> ReportBody::makeShip(int sid, const std::string& count, Color3 color)
{
    auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    // A ship without a sample still shows its number, in the same colour.
    return ship ? makeCell(ship->getIcon(), { Global::translate(ship->getName()) + " " + count, color }) : makeCell("", { count, color });
}

ReportBody::Line ReportBody::amount(const std::string& name, std::int64_t value)
{
    std::string text = name + " " + (value > 0 ? "+" : "") + str_kit::getLongNumString(value);
    // Zero gets neither a plus nor one of the two colours.
    return { text, value > 0 ? gain : value < 0 ? loss : Color3 {} };
}

std::string ReportBody::timeText(int seconds, const char* key)
{
    std::tm time = portTime(seconds);
    // tm_mon counts from 0, so January needs the added 1.
    std::string text = Global::translate("email_time", timeKit::getTimeFormat(time.tm_mon + 1), timeKit::getTimeFormat(time.tm_mday),
        timeKit::getTimeFormat(time.tm_hour), timeKit::getTimeFormat(time.tm_min));
    return Global::translate(key, text);
}

Ref<Node> ReportBody::stack() const
{
    auto body = Node::create();
    float y = gap;
    for (std::size_t i = m_parts.size(); i-- > 0;) {
        m_parts[i]->setAnchorPoint(0, 0);
        // Centres each part: one that is 600 wide starts at x 20 of 640.
        m_parts[i]->setPosition((width - m_parts[i]->getContentSize().width) / 2, y);
        body->addChild(m_parts[i]);
        y += m_parts[i]->getContentSize().height + gap;
    }
    body->setContentSize(width, y);
    return body;
}
