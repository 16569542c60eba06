/*
 * Keeps three things in step: the grid of ships on offer, the chosen kind m_sid, and the slider. A
 * tap goes through focus to setRange, which fits the slider to the kind and writes the numbers on
 * its cell. Moving the slider comes back through sliderValueChange. flush takes the offer again
 * and rebuilds the cells, so a cell must be looked up by its sid with cellOf and never be kept.
 */
#include "scene/fleet/ShipChooser.h"

#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "scene/fleet/ShipPicture.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int columns = 3;
constexpr int picture = 11;
constexpr int numLabel = 12;
constexpr int nameLabel = 13;
constexpr int frame = 14;
constexpr int badge = 18;
constexpr int badgeLabel = 19;
constexpr int pulse = 15;
constexpr float pictureWidth = 130;

} // namespace

bool ShipChooser::init(Size size, const Ref<SliderAdapter>& amount, Offer offer)
{
    setContentSize(size);
    m_offer = std::move(offer);
    m_amount = amount;
    m_amount->setAdapterListener(this);
    m_ships = m_offer.ships();
    // BuildScrollView gives this handler to the button of each cell. The cell holds the sid of its ships.
    m_tapped = [this](Object* item) { tap(as<Node>(item)->getParent()->getParent()->getUserObject<Integer>()->value); };
    m_grid = BuildScrollView::create(true, columns, size, m_ships, this, 10, m_tapped);
    addChild(m_grid);
    // With nothing on offer, firstKind gives 0. No cell matches then, and the slider's range
    // becomes 0 to 0.
    focus(firstKind());
    return true;
}

Ref<Node> ShipChooser::makeCell(const Troop& ships)
{
    Ref<Node> cell = LayoutReader::read("fleetNode.ccbi").root;
    if (!showShip(*cell->getChildByTag<Sprite>(picture), cell->getChildByTag<Label>(nameLabel), ships.getSid(), pictureWidth))
        return nullptr;
    setLabel(*cell, numLabel, std::to_string(ships.getNum()));
    cell->getChildByTag(frame)->setVisible(false);
    cell->getChildByTag(badge)->setVisible(false);
    cell->setUserObject(make<Integer>(ships.getSid()));
    return cell;
}

Ref<Node> ShipChooser::createInfoNode(Object* item)
{
    auto* ships = as<Troop>(item);
    Ref<Node> cell = ships ? makeCell(*ships) : nullptr;
    if (cell)
        BuildScrollView::createMenuItem(cell.get());
    return cell;
}

Node* ShipChooser::cellOf(int sid) const
{
    // Passes over children that carry no Integer, as these are not cells of ships.
    for (const Ref<Node>& cell : m_grid->getContainer()->getChildren())
        if (auto* kind = cell->getUserObject<Integer>(); kind && kind->value == sid)
            return cell.get();
    return nullptr;
}

int ShipChooser::countOf(int sid) const
{
    auto found = std::ranges::find(m_ships, sid, &Troop::getSid);
    return found == m_ships.end() ? 0 : (*found)->getNum();
}

int ShipChooser::getCount() const { return static_cast<int>(m_amount->getSlider()->getValue()); }

void ShipChooser::tap(int sid)
{
    // Without `sure`, a second tap on the chosen kind sets the slider back to its first number.
    if (sid == m_sid && m_offer.sure)
        m_offer.sure();
    else
        focus(sid);
}

void ShipChooser::focus(int sid)
{
    // Must come before m_sid changes, because mark works on the cell of m_sid. Otherwise the old
    // cell would keep its frame and badge.
    mark(false);
    m_sid = sid;
    setRange(m_offer.beginsWithAll ? countOf(sid) : 1);
    mark(true);
}

void ShipChooser::flush()
{
    int before = getCount();
    m_ships = m_offer.ships();
    m_grid->reset(m_ships, this, m_tapped);
    if (countOf(m_sid) == 0) // the player has no more ships of the chosen kind
        return focus(firstKind());
    setRange(before);
    // The rebuilt cells come with frame and badge hidden, so the chosen one must be marked again.
    mark(true);
}

// Holds the number between 1 and the most that can be taken, or at 0 if none can. With 12 ships, a
// limit of 5 and a wanted value of 8, the slider runs from 1 to 5 and stands at 5.
void ShipChooser::setRange(int value)
{
    int most = countOf(m_sid);
    if (m_offer.most)
        most = std::clamp(m_offer.most(m_sid), 0, most);
    ControlSlider& slider = *m_amount->getSlider();
    slider.setMinimumValue(most > 0 ? 1 : 0);
    slider.setMaximumValue(static_cast<float>(most));
    slider.setValue(static_cast<float>(std::clamp(value, most > 0 ? 1 : 0, most)));
    // Writes the cell directly, since the slider may have no change to report although the cell is
    // new.
    sliderValueChange(getCount());
    // Comes last, so that the listener already finds the new number in getCount.
    if (m_offer.chosen)
        m_offer.chosen(m_sid);
}

// Shows on the chosen cell how many ships stay, and on its badge how many the player takes.
void ShipChooser::sliderValueChange(int value)
{
    Node* cell = cellOf(m_sid);
    if (!cell)
        return;
    // Of 12 ships with 5 taken, the cell shows 7 and the badge 5.
    setLabel(*cell, numLabel, std::to_string(countOf(m_sid) - value));
    setLabel(*cell->getChildByTag(badge), badgeLabel, std::to_string(value));
}

void ShipChooser::mark(bool isChosen)
{
    Node* cell = cellOf(m_sid);
    if (!cell)
        return;
    cell->getChildByTag(badge)->setVisible(isChosen);
    Node* light = cell->getChildByTag(frame);
    light->setVisible(isChosen);
    // Ends a running pulse first, so that marking a cell twice doesn't leave two pulses on its
    // frame.
    light->stopActionByTag(pulse);
    if (!isChosen)
        return setLabel(*cell, numLabel, std::to_string(countOf(m_sid)));
    ActionRef beat = repeatForever(sequence(scaleTo(0.3f, 1.01f), scaleTo(0.3f, 0.97f)));
    beat->setTag(pulse);
    light->runAction(beat);
}
