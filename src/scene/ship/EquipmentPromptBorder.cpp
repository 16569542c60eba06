/*
 * Checks the stores for room before an action and, if one is too full, holds the action back
 * behind a popup. The popup remembers the store, the expected number of things and the action to
 * go on with. Its buttons lead to screens where the player can make room, and events about
 * expanded stores or replaced equipment make it describe the situation again. The action then runs
 * only through the attack button.
 */
#include "scene/ship/EquipmentPromptBorder.h"

#include "engine/text/Label.h"
#include "game/ship/EquipmentHandler.h"
#include "scene/ship/FleetEquipmentScene.h"
#include "scene/ship/WarehousePage.h"

using namespace engine;

namespace {
enum Part { TrainingAdvice = 5, Explanation = 21, ActionCaption, Title }; // nodes of equipmentPrompt.ccbi

void openPage(const char* screen, int page) { openScreen(screen, make<Integer>(page).get()); }

std::string titleOf(int store, bool isFull)
{
    // Indexed by store, so store 2 takes the text ending in title_4. Each store needs an entry
    // here; a new one without it would read past the end.
    constexpr int numbers[] { 1, 2, 4, 3, 6, 5 }; // the number in the key of each store's text
    return isFull ? Global::translate("equipmentPromptContent_title_" + std::to_string(numbers[store]))
                  : Global::translate("equipmentPromptContent_roomy", WarehousePage::nameOf(store));
}

// Exactly filling the store already counts as too full: with room for 100 and 5 things to come, 95
// fails and 94 passes.
bool isTooFull(int store, int things) { return WarehousePage::countIn(store) + things >= WarehousePage::roomOf(store); }
} // namespace

void EquipmentPromptBorder::checkRoom(int things, const char* actionKey, std::function<void()> goOn)
{
    // Only the first store that is too full opens a popup; describe finds the others later. goOn
    // is moved only on the path that returns, so it is still intact for the call after the loop.
    for (int store = 0; store < WarehousePage::storeCount; ++store)
        if (isTooFull(store, things))
            return createNode<EquipmentPromptBorder>(store, things, actionKey, std::move(goOn))->show();
    goOn();
}

bool EquipmentPromptBorder::init(int store, int things, const char* actionKey, std::function<void()> goOn)
{
    m_store = store;
    m_things = things;
    m_goOn = std::move(goOn);
    if (!PopupScreen::init("equipmentPrompt.ccbi"))
        return false;
    setText(ActionCaption, Global::translate(actionKey));
    describe();
    return true;
}

// Once the store has room, the warning goes on to the next one that is too full.
void EquipmentPromptBorder::describe()
{
    // The condition tests m_store itself, so the loop doesn't start while the current store is too
    // full, and it stops as soon as another such store is taken. If there is none, m_store stays
    // and its title changes to the roomy text.
    for (int store = 0; store < WarehousePage::storeCount && !isTooFull(m_store, m_things); ++store)
        if (isTooFull(store, m_things))
            m_store = store;
    bool isFull = isTooFull(m_store, m_things);
    bool isForToolboxes = m_store == WarehousePage::toolboxes;
    setText(TrainingAdvice, Global::translate(isForToolboxes ? "equipmentPromptContent_toolboxes" : "equipmentPromptContent_5"));
    setText(Title, titleOf(m_store, isFull));
    setText(Explanation, Global::translate(isFull ? "equipmentPromptContent_21" : "equipmentPromptContent_roomy_21"));
}

void EquipmentPromptBorder::change(Object*, int code)
{
    if (code == EquipmentHandler::eventExpanded)
        describe();
}

void EquipmentPromptBorder::changeO(Object*, int code, Object*)
{
    if (code == EquipmentHandler::eventReplaced)
        describe();
}

MenuItem::Handler EquipmentPromptBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    constexpr const char* workshop = "FleetEquipmentScene";
    // The store is read at the tap, not when the handler is made, so the button follows describe
    // to another store. Store 0 is on page 1 of the workshop.
    auto openStore = [this](Object*) { openPage(workshop, m_store + 1); };
    auto openForType = [this](const char* screen) {
        // The toolbox store has no page of its own on these screens, so it opens page 0.
        return [this, screen](Object*) { openPage(screen, m_store == WarehousePage::toolboxes ? 0 : m_store); };
    };
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } }, { "attack", [this](Object*) { closeThen(m_goOn); } }, { "sellEquip", openStore },
            { "buyRoom", openStore }, { "upSteps", openForType("EquipmentUpSteps") }, { "advance", openForType("EquipmentAdvance") },
            { "materialSynthese", [](Object*) { openPage(workshop, FleetEquipmentScene::expPropPage); } } });
}
