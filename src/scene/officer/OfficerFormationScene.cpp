/*
 * Shows the formations as pages of a flip table, with the details of the current page around it.
 * The table's index decides which formation is shown: arrows and page buttons only move the table
 * through choiceFormationNode(), and scrollOver() then calls flushFormationNode() to fill in the
 * texts and buttons. Activating sends a request through OfficerHandler, and the screen is drawn
 * again when change() receives the event for it.
 */
#include "scene/officer/OfficerFormationScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/GraySprite.h"
#include "dialogs/OnTop.h"
#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "scene/PageArrows.h"
#include "scene/Tabs.h"
#include "scene/officer/FormationChart.h"
#include "scene/officer/OfficerFormationUpgradeScene.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<OfficerFormationScene> officerFormationScene("OfficerFormationScene");

// Nodes of officer_formationscene.ccbi
enum Part { Name = 1, Arrows, Detail, PageButtons };
enum Arrow { Back = 1, Forward };
enum DetailPart { Title = 2, Description, Buttons, Hint, ButtonCaption };
enum Button { Activate = 1, Upgrade };

constexpr Size chartSize { 580, 480 };
constexpr Color3 white { 255, 255, 255 }, grey { 160, 160, 160 }, highest { 120, 246, 255 };

} // namespace

bool OfficerFormationScene::init()
{
    constexpr float aboveMiddle = 116; // how far the middle of the charts lies above the middle of the screen
    if (!PagedScreen::init("officer_formation_title"))
        return false;
    // The layout gets this screen so that its buttons find their handlers in
    // onResolveCCBCCMenuItemSelector().
    m_content = LayoutReader::read("officer_formationscene.ccbi", this).root;
    addChild(m_content);
    // The grey picture appears while the formation can't be activated yet, when
    // flushFormationNode() disables the button.
    m_content->getChildByPath<MenuItemSprite>({ Detail, Buttons, Activate })
        ->setDisabledImage(GraySprite::createWithSpriteFrameName("button_green_mid_normal.png"));
    swayArrows(*m_content->getChildByPath({ Arrows, Back }), *m_content->getChildByPath({ Arrows, Forward }));
    m_pages = FlipTableView::create(this, chartSize);
    m_pages->setDirection(ScrollDirection::Horizontal);
    m_pages->setDelegate(this);
    // On a screen 960 high the chart starts at 240 + 116 = 356, so its middle is at 596, which is
    // 116 above 480.
    m_pages->setPosition((getContentSize().width - chartSize.width) / 2, (getContentSize().height - chartSize.height) / 2 + aboveMiddle);
    m_content->addChild(m_pages, 10);
    m_pages->reloadData();
    flushFormationNode();
    // If formations are ready to be activated, the screen turns to the first of them. This needs
    // the loaded table, since choiceFormationNode() counts its steps from the current page.
    auto ready = OfficerSystem::instance().getOfficerFormationCanActivateArray();
    if (!ready.empty())
        choiceFormationNode(ready.front()->getOrder());
    return true;
}

void OfficerFormationScene::open(Object*) { initAndSlideIn(zOnTop()); }

MenuItem::Handler OfficerFormationScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "prePage", [this](Object*) { choiceFormationNode(order() - 1); } },
            { "nextPage", [this](Object*) { choiceFormationNode(order() + 1); } },
            { "changeMenu", [this](Object* button) { choiceFormationNode(as<Node>(button)->getTag()); } },
            { "activateFormation", { this, &OfficerFormationScene::activateFormation } },
            { "upgradeFormation", [this](Object*) { OfficerFormationUpgradeScene::create(order())->slideIn(zOnTop()); } } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

void OfficerFormationScene::change(Object*, int code)
{
    // The toast alone redraws nothing; the page is renewed only for the two codes below.
    if (code == OfficerSystem::eventFormationActivated)
        toast("officer_formation_activite_success");
    if (code != OfficerSystem::eventFormations && code != LoginHandle::eventPlayerReplaced)
        return;
    m_pages->reloadData();
    flushFormationNode();
}

Size OfficerFormationScene::cellSizeForTable(FlipTableView*) { return chartSize; }

Ref<TableCell> OfficerFormationScene::tableCellAtIndex(FlipTableView* view, unsigned index)
{
    // Cells are used again for other pages, so the old chart has to go before the new one comes.
    Ref<TableCell> cell = view->dequeueCell();
    if (!cell)
        cell = TableCell::create();
    // The menus of the old chart are taken out of the view while they are still children of the
    // cell. Removing the children first would leave the view with menus that this call can no
    // longer reach.
    view->unregisterMenuRecursively(cell.get());
    cell->removeAllChildren();
    // The table counts from 0 and formations from 1. If there is no such formation, the page stays
    // empty.
    if (const OfficerFormation* shown = OfficerSystem::instance().getOfficerFormationByOrder(static_cast<int>(index) + 1))
        cell->addChild(createFormationChart(*shown));
    // Only now does the cell hold the new chart, whose menus the view has to know.
    view->registerMenuRecursively(cell.get());
    return cell;
}

void OfficerFormationScene::choiceFormationNode(int chosen)
{
    // From page 2 to page 5 the step is 3 and the table goes forward by 3; back again it is -3,
    // passed on as a positive 3. Pages outside 1 to 6 and the current page are ignored, so an
    // arrow at either end does nothing.
    int step = chosen - order();
    if (chosen < 1 || chosen > pages || step == 0)
        return;
    if (std::abs(step) == 1)
        step > 0 ? m_pages->addIdx() : m_pages->subIdx();
    else
        step > 0 ? m_pages->addIdx(step) : m_pages->subIdx(-step);
}

OfficerFormation* OfficerFormationScene::formation() const { return OfficerSystem::instance().getOfficerFormationByOrder(order()); }

void OfficerFormationScene::flushFormationNode()
{
    // Comes before the check for null, because arrows and page buttons must be right even on a
    // page without a formation.
    flushPageButtons();
    const OfficerFormation* shown = formation();
    m_content->getChildByTag(Detail)->setVisible(shown);
    setLabel(*m_content, Name, shown ? Global::translate(shown->getName()) : "");
    if (!shown)
        return;
    const bool isActive = shown->getIsActivate() == OfficerFormation::Active;
    const bool isHighest = shown->getLv() >= shown->getLvMax();
    auto text = [this](int part) { return m_content->getChildByPath<Label>({ Detail, part }); };
    text(Title)->setString(isActive ? "Lv." + std::to_string(shown->getLv()) : Global::translate("officer_formation_activite_no"));
    // A formation that isn't active shows in grey what level 1 would bring.
    text(Description)->setString(Global::translate(shown->getDescription(), isActive ? shown->getValue() : shown->getAttributeAddByLv(1)));
    text(Description)->setColor(isActive ? white : grey);
    // The highest level is checked first, since there is no next one to describe. An active
    // formation of level 3 out of 10 announces level 4 and its bonus.
    text(Hint)->setString(isHighest ? Global::translate("officer_formation_upgrade_maxLevel")
            : isActive ? Global::translate("officer_formation_next", shown->getLv() + 1, shown->getAttributeAddByLv(shown->getLv() + 1))
                       : Global::translate("officer_formation_need"));
    text(Hint)->setColor(isHighest ? highest : Color3 { 143, 176, 194 });
    text(ButtonCaption)->setVisible(!isHighest);
    text(ButtonCaption)->setString(Global::translate(isActive ? "officer_formation_upgrade" : "officer_formation_activite"));
    auto button = [this](int which) { return m_content->getChildByPath<MenuItem>({ Detail, Buttons, which }); };
    // At most one of the two buttons is visible, and none at the highest level. Activate stays
    // visible but disabled until the formation can be activated.
    button(Activate)->setVisible(!isActive && !isHighest);
    button(Activate)->setEnabled(shown->getIsActivate() == OfficerFormation::CanActivate);
    button(Upgrade)->setVisible(isActive && !isHighest);
}

void OfficerFormationScene::flushPageButtons()
{
    for (int arrow : { Back, Forward })
        m_content->getChildByPath({ Arrows, arrow })->setVisible(order() != (arrow == Back ? 1 : pages));
    for (int page = 1; page <= pages; ++page) {
        auto* button = m_content->getChildByPath<MenuItem>({ PageButtons, page });
        markTab(*button, page == order());
        // Each flush starts from a still, opaque button. Otherwise the pulses would pile up, or a
        // button would stay half faded after its formation was activated.
        button->stopAllActions();
        button->setOpacity(255);
        const OfficerFormation* other = OfficerSystem::instance().getOfficerFormationByOrder(page);
        if (other && other->getIsActivate() == OfficerFormation::CanActivate)
            button->runAction(repeatForever(sequence(fadeTo(1, 50), fadeTo(1, 255))));
    }
}

void OfficerFormationScene::activateFormation()
{
    if (const OfficerFormation* shown = formation())
        make<OfficerHandler>()->officerFormationActivate(shown->getSid());
}
