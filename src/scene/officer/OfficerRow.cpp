/*
 * Makes and fills list rows from one layout. Both kinds of row start in makeRow(), which fits the
 * layout to the width and calls fill(); then create() hides the tick and createToChoose() hides
 * the arrow. fill() can be called again on an existing row, while tick() changes only the choice,
 * so a row can be refreshed without being rebuilt.
 */
#include "scene/officer/OfficerRow.h"

#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/main/Rank.h"
#include "scene/officer/OfficerCard.h"
#include "ui/BuildScrollView.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of officerInfoNode.ccbi
enum Part { Texts = 1, Head, ChipMark, ArrowSign, TickSign = 7, ChoiceMenu, HeadFrame = 10, State = 12, Shade = 19, Ground };
constexpr int tickMark = 1; // tag within TickSign
enum Text { Name = 1, Level, RankName };

Ref<Node> makeRow(const OfficerInfo& officer, float width)
{
    Ref<Node> row = LayoutReader::read("officerInfoNode.ccbi").root;
    // The signs keep their distance from the right edge. In a layout 620 wide that is cut to 600,
    // a sign at x 580 moves to 560; a wider row gives a negative value and moves it to the right.
    float narrower = row->getContentSize().width - width;
    row->setContentSize(width, row->getContentSize().height);
    for (int part : { Ground, Shade })
        row->getChildByTag(part)->setContentSize(row->getContentSize());
    for (int part : { ArrowSign, TickSign, State })
        row->getChildByTag(part)->setPositionX(row->getChildByTag(part)->getPositionX() - narrower);
    OfficerRow::fill(officer, *row);
    return row;
}

} // namespace

Ref<Node> OfficerRow::create(const OfficerInfo& officer, float width)
{
    Ref<Node> row = makeRow(officer, width);
    row->getChildByTag(TickSign)->setVisible(false);
    BuildScrollView::createMenuItem(row.get());
    return row;
}

Ref<Node> OfficerRow::createToChoose(const OfficerInfo& officer, float width, MenuItem::Handler tapped)
{
    Ref<Node> row = makeRow(officer, width);
    row->getChildByTag(ArrowSign)->setVisible(false);
    // The tap area covers the whole row, and tick() enables or disables this same item.
    auto* area = row->getChildByPath<MenuItem>({ ChoiceMenu, 1 });
    area->setContentSize(row->getContentSize());
    area->setHandler(std::move(tapped));
    return row;
}

int OfficerRow::find(int id, const ScrollViewContentProducer::Cells& cells)
{
    // The item of each cell must be an Integer, since its value is read unchecked.
    auto found = std::ranges::find_if(cells, [id](const auto& cell) { return as<Integer>(cell.second)->value == id; });
    return found == cells.end() ? ScrollViewContentProducer::newCell : found->first;
}

void OfficerRow::fill(const OfficerInfo& officer, Node& row)
{
    constexpr float headWidth = 100;
    bool isChip = officer.getIsChip();
    int held = officer.getChipsNumber();
    int needed = officer.getChipsNumberNeededToGetOfficer();
    OfficerCard::setOfficerHead(officer, *row.getChildByTag<Sprite>(Head), *row.getChildByTag<Sprite>(HeadFrame), headWidth);
    row.getChildByTag(ChipMark)->setVisible(isChip);

    setLabel(row, { Texts, Name }, Global::translate(isChip ? officer.getChipName() : officer.getName()));
    setLabel(
        row, { Texts, Level }, isChip ? Global::translate("officer_chips_num", held, needed) : "Lv." + std::to_string(officer.getLevel()));
    setLabel(row, { Texts, RankName }, isChip ? "" : Rank::nameOf(officer.getRank()));

    auto* state = row.getChildByTag<Label>(State);
    state->setString(Global::translate(isChip ? "officer_is_compound" : "officer_is_in_use"));
    // With 10 chips needed, the sign is hidden at 9 and shown at 10.
    state->setVisible(isChip ? held >= needed : officer.getIsInUse());
}

void OfficerRow::tick(Node& row, bool isChosen, bool hasRoom)
{
    row.getChildByPath({ TickSign, tickMark })->setVisible(isChosen);
    row.getChildByTag(Shade)->setVisible(!isChosen && !hasRoom);
    // A chosen row stays enabled even when there is no room, because the player must be able to
    // untick it.
    row.getChildByPath<MenuItem>({ ChoiceMenu, 1 })->setEnabled(isChosen || hasRoom);
}
