/*
 * Decides from the state of a site which building buttons are visible, and turns presses into
 * orders through BuildHandler or questions through JobQuestions. The board keeps the site number
 * and the type instead of a building, and looks the building up again when it needs one. init
 * loads the layout and ends with flush, which has to be called again after a change of the
 * building. Between those calls a timer moves only the progress bar and its time.
 */
#include "scene/building/BuildBoard.h"

#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "game/building/BuildHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/GreyReason.h"
#include "scene/building/JobProgress.h"
#include "scene/building/JobQuestions.h"
#include "scene/building/ResourceBorder.h"
#include "scene/building/SpeedUp.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Tags of buildBoard.ccbi. Each control but Progress and MaxLevel has a caption, and a button at { 1, 1 }.
enum Control { Start = 1007, Cancel, Accelerate, Upgrade, Progress = 1012, Remove = 1014, Immediate, Help, MaxLevel };
constexpr struct {
    int control;
    const char* text;
} captions[] = { { Start, "startBuild" }, { Cancel, "cancelBuild" }, { Accelerate, "accelerateBuild" }, { Upgrade, "upgradeBuild" },
    { Remove, "removeBuild" }, { Immediate, "immediateBuild" }, { Help, "helpBuilding" } };
// captionLabel and priceLabel are tags inside a control, while timeLabel and barTag are tags
// inside the Progress control.
constexpr int captionLabel = 0;
constexpr int priceLabel = 2;
constexpr int timeLabel = 1013;
constexpr int barTag = 6;
constexpr float costsBelowTop = 348; // distance from the screen's top to the costs

} // namespace

Ref<Building> BuildBoard::buildingOn(int site) { return Ref<Building>(Global::player->getIsland()->getBuildingByIndex(site)); }

Ref<Building> BuildBoard::buildingFor(int site, int type)
{
    Ref<Building> building = buildingOn(site);
    return building ? building : Ref<Building>(BuildingFactory::instance()->getSample<Building>(type));
}

bool BuildBoard::init(int site, int type)
{
    if (!Node::init())
        return false;
    m_site = site;
    m_type = type;
    m_root = LayoutReader::read("buildBoard.ccbi", this).root;
    addChild(m_root);
    // Captions are set once here; flush changes visibility and the gem price but leaves these
    // texts alone.
    for (auto [control, text] : captions)
        setLabel(*m_root, { control, captionLabel }, Global::translate(text));
    // The lack is worked out when the player taps, so the text fits the resources and the building
    // of that moment.
    for (int control : { Start, Upgrade })
        addGreyReason(*m_root->getChildByPath<MenuItem>({ control, 1, 1 }),
            [this](Object*) { toastText(ResourceBorder::describeLack(*buildingFor(m_site, m_type))); });
    auto bar = ProgressBar::createWithSpriteFrameName("ty_29.png");
    m_root->getChildByTag(Progress)->addChild(bar, 0, barTag);
    // The bar has to be in place before flush, because flush calls upgradeProgressTime for a
    // running upgrade, and that method uses the bar without a null check.
    schedule(&BuildBoard::upgradeProgressTime, 0.5f);
    flush();
    return true;
}

MenuItem::Handler BuildBoard::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "startBuild", { this, &BuildBoard::startBuild } }, { "upgradeBuild", { this, &BuildBoard::upgradeBuild } },
            { "cancelBuild", { this, &BuildBoard::cancelBuild } }, { "accelerateBuild", { this, &BuildBoard::accelerateBuild } },
            { "immediateBuild", { this, &BuildBoard::immediateBuild } }, { "removeBuild", { this, &BuildBoard::removeBuild } },
            { "helpBuild", { this, &BuildBoard::helpBuild } } });
}

// Sets all nine controls, so a caller has to name the full set it wants: whatever it leaves out is
// hidden.
void BuildBoard::show(std::initializer_list<int> controls)
{
    for (int control : { Start, Cancel, Accelerate, Upgrade, Progress, Remove, Immediate, Help, MaxLevel })
        m_root->getChildByTag(control)->setVisible(std::ranges::count(controls, control) > 0);
}

void BuildBoard::flush()
{
    Ref<Building> building = buildingFor(m_site, m_type);
    // The old costs go before any of the returns below, so a building that is upgrading or at its
    // top level shows none.
    if (m_costs)
        std::exchange(m_costs, nullptr)->removeFromParent();
    if (building->getLevel() >= building->getMaxLevel())
        return building->isRemove() ? show({ MaxLevel, Remove }) : show({ MaxLevel });
    bool isEmpty = !buildingOn(m_site);
    if (building->isUpgrading()) {
        // Help is offered only from level 1 on; a building that is being put up for the first time
        // has level 0 and doesn't get the button.
        building->getLevel() > 0 ? show({ Accelerate, Cancel, Progress, Help }) : show({ Accelerate, Cancel, Progress });
        // Once help has been requested for this site, the button stays visible but can't be
        // pressed.
        m_root->getChildByPath<MenuItem>({ Help, 1, 1 })->setEnabled(!Global::player->getBuildIsRequest(m_site));
        // Fills the bar at once instead of leaving the old state until the timer's next tick.
        return upgradeProgressTime();
    }
    if (isEmpty) {
        show({ Start });
        return addCosts(building, m_root->getChildByPath<MenuItem>({ Start, 1, 1 }));
    }
    // Without a gem price above 0 there is no button to finish at once, and the text set on it
    // stays hidden.
    bool hasPrice = building->getGemConsume() > 0;
    setLabel(*m_root, { Immediate, priceLabel }, std::to_string(building->getGemConsume()));
    if (building->isRemove())
        hasPrice ? show({ Upgrade, Remove, Immediate }) : show({ Upgrade, Remove });
    else
        hasPrice ? show({ Upgrade, Immediate }) : show({ Upgrade });
    addCosts(building, m_root->getChildByPath<MenuItem>({ Upgrade, 1, 1 }));
}

void BuildBoard::addCosts(const Ref<Building>& building, MenuItem* button)
{
    // Only an empty site hands its number to the costs; for an upgrade they get noSite.
    m_costs = ResourceBorder::create(building, button, buildingOn(m_site) ? ResourceBorder::noSite : m_site);
    // Taking off the height of the costs keeps their top edge in place, so longer costs grow
    // downwards. With a screen height of 960, no raise and costs 200 high, y is 960 - 348 - 200 =
    // 412.
    m_costs->setPosition(
        listLeft, Director::instance().getDesignSize().height - costsBelowTop + m_raised - m_costs->getContentSize().height);
    addChild(m_costs);
}

// Runs every half second for as long as the board is scheduled, so it has to cope with an empty
// site and with a building that isn't upgrading.
void BuildBoard::upgradeProgressTime()
{
    Ref<Building> building = buildingOn(m_site);
    if (!building || !building->isUpgrading())
        return;
    Node* progress = m_root->getChildByTag(Progress);
    showJobProgress(*progress->getChildByTag<ProgressBar>(barTag), *progress->getChildByTag<Label>(timeLabel),
        building->getBuildCompleteTime(), building->getBuildTime(), SpeedUp::Buildings);
}

void BuildBoard::startBuild() { make<BuildHandler>(buildingFor(m_site, m_type)->getSid(), m_site)->startBuild(); }

void BuildBoard::upgradeBuild() { make<BuildHandler>(m_type, m_site)->upgradeBuild(); }

void BuildBoard::helpBuild() { make<BuildHandler>(m_type, m_site)->helpBuild(); }

void BuildBoard::cancelBuild() { JobQuestions::cancel(m_site); }

void BuildBoard::accelerateBuild() { JobQuestions::hurry(m_site); }

void BuildBoard::immediateBuild()
{
    auto handler = make<BuildHandler>(m_type, m_site);
    // Stops before any question about gems is asked if the handler's own check refuses.
    if (!handler->checkImmediateUpgrade())
        return;
    // Looks the building up by its site on each call, so the price follows changes while the
    // question is open. It is 0 once the building has gone or has begun to upgrade.
    auto price = [site = m_site] {
        Ref<Building> building = buildingOn(site);
        return building && !building->isUpgrading() ? building->getGemConsume() : 0;
    };
    // The callback holds the handler that passed the check above, so the same object sends the
    // order after the player confirms.
    SpeedUp::askForNow(price, "immediatePromptInfo", "confirm", SpeedUp::AtOnce, [handler] { handler->immediateUpgradeBuild(); });
}

void BuildBoard::removeBuild()
{
    // Site and type are copied, so the answer to the question doesn't depend on this board still
    // being there.
    JobQuestions::ask(
        Global::translate("BuildBoard_remove_prompt"), [site = m_site, type = m_type] { make<BuildHandler>(type, site)->removeBuild(); });
}
