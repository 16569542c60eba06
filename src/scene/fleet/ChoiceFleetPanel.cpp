#include "scene/fleet/ChoiceFleetPanel.h"

#include "decor/CCBlockMenu.h"
#include "decor/SliderGetter.h"
#include "engine/action/Actions.h"
#include "game/core/Global.h"
#include "sample/island/Island.h"
#include "scene/fleet/ShipPicture.h"

#include "engine/layout/LayoutReader.h"

using namespace engine;

namespace {

constexpr int titleLabel = 1;
constexpr int okLabel = 7;
constexpr int cancelLabel = 8;
constexpr int buttonMenu = 1003;
constexpr int picture = 11;
constexpr int numLabel = 12;
constexpr int nameLabel = 13;
constexpr int frame = 14;
constexpr int badge = 18;
constexpr int badgeLabel = 19;
constexpr int pulse = 15;
constexpr float pictureWidth = 130;
constexpr float below = 240; // the slider and the buttons
constexpr float above = 80;

void setText(const Node& node, int tag, const std::string& text) { node.getChildByTag<Label>(tag)->setString(text); }

} // namespace

Ref<ChoiceFleetPanel> ChoiceFleetPanel::create(std::shared_ptr<const FleetChoicer> choicer, Chosen chosen)
{
    return createNode<ChoiceFleetPanel>(std::move(choicer), std::move(chosen));
}

bool ChoiceFleetPanel::init(std::shared_ptr<const FleetChoicer> choicer, Chosen chosen)
{
    if (!GameScreen::init())
        return false;
    m_choicer = std::move(choicer);
    m_chosen = std::move(chosen);
    addChild(CCBlockMenu::create(), -100);
    m_amount = SliderAdapter::create(nullptr);
    Ref<Node> panel = SliderGetter::creatSlider(m_amount, "choiceFleet.ccbi", "ty_29.png", "ty_hua_dong_tiao.png");
    m_amount->setAdapterListener(this);
    setText(*panel, titleLabel, Global::translate("choiceFleet"));
    setText(*panel, okLabel, Global::translate("ok"));
    setText(*panel, cancelLabel, Global::translate("cancel"));
    panel->getChildByPath<MenuItem>({ buttonMenu, 3 })->setHandler([this](Object*) { close(); });
    panel->getChildByPath<MenuItem>({ buttonMenu, 5 })->setHandler([this](Object*) { close(); });
    panel->getChildByPath<MenuItem>({ buttonMenu, 4 })->setHandler([this](Object*) { ok(); });
    addChild(panel);

    // The list gives its own handler to each cell.
    m_tapped = [this](Object* item) { tapCell(as<Node>(item)->getParent()->getParent()->getUserObject<Integer>()->value); };
    std::vector<Ref<Troop>> ships = m_choicer->getTroopCache();
    m_grid = BuildScrollView::create(true, 3, { 606, getContentSize().height - below - above }, ships, this, 10, m_tapped);
    m_grid->setPosition(17, below);
    addChild(m_grid);
    focus(ships.empty() ? 0 : ships.front()->getSid());
    return true;
}

Ref<Node> ChoiceFleetPanel::createInfoNode(Object* item)
{
    auto* ships = as<Troop>(item);
    Ref<Node> cell = LayoutReader::read("fleetNode.ccbi").root;
    if (!ships || !showShip(*cell->getChildByTag<Sprite>(picture), cell->getChildByTag<Label>(nameLabel), ships->getSid(), pictureWidth))
        return nullptr;
    setText(*cell, numLabel, std::to_string(ships->getNum()));
    cell->getChildByTag(frame)->setVisible(false);
    cell->getChildByTag(badge)->setVisible(false);
    cell->setUserObject(make<Integer>(ships->getSid()));
    BuildScrollView::createMenuItem(cell.get());
    return cell;
}

Node* ChoiceFleetPanel::cellOf(int sid) const
{
    for (const Ref<Node>& cell : m_grid->getContainer()->getChildren())
        if (auto* kind = cell->getUserObject<Integer>(); kind && kind->value == sid)
            return cell.get();
    return nullptr;
}

void ChoiceFleetPanel::tapCell(int sid)
{
    if (sid == m_sid)
        ok();
    else
        focus(sid);
}

void ChoiceFleetPanel::focus(int sid)
{
    if (Node* before = cellOf(m_sid)) {
        setText(*before, numLabel, std::to_string(m_choicer->getFreeNum(m_sid)));
        before->getChildByTag(frame)->stopActionByTag(pulse);
        before->getChildByTag(frame)->setVisible(false);
        before->getChildByTag(badge)->setVisible(false);
    }
    m_sid = sid;
    int most = std::min(m_choicer->getFreeNum(sid), m_choicer->getLimit());
    ControlSlider& slider = *m_amount->getSlider();
    slider.setMinimumValue(most > 0 ? 1 : 0);
    slider.setMaximumValue(static_cast<float>(most));
    slider.setValue(static_cast<float>(most));
    Node* cell = cellOf(sid);
    if (!cell)
        return;
    sliderValueChange(most);
    cell->getChildByTag(badge)->setVisible(true);
    Node* light = cell->getChildByTag(frame);
    light->setVisible(true);
    ActionRef beat = repeatForever(sequence(scaleTo(0.3f, 1.01f), scaleTo(0.3f, 0.97f)));
    beat->setTag(pulse);
    light->runAction(beat);
}

void ChoiceFleetPanel::sliderValueChange(int value)
{
    Node* cell = cellOf(m_sid);
    if (!cell)
        return;
    setText(*cell, numLabel, std::to_string(m_choicer->getFreeNum(m_sid) - value));
    cell->getChildByTag(badge)->getChildByTag<Label>(badgeLabel)->setString(std::to_string(value));
}

void ChoiceFleetPanel::ok()
{
    int num = static_cast<int>(m_amount->getSlider()->getValue());
    if (m_sid && num > 0)
        m_chosen(m_sid, num);
    close();
}

void ChoiceFleetPanel::change(Object*, int code)
{
    if (code != Island::eventTroops)
        return;
    m_grid->reset(m_choicer->getTroopCache(), this, m_tapped);
    focus(cellOf(m_sid) ? m_sid : 0);
}
