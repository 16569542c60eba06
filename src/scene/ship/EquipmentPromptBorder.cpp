#include "scene/ship/EquipmentPromptBorder.h"

#include "engine/text/Label.h"
#include "scene/ship/FleetEquipmentScene.h"
#include "scene/ship/WarehousePage.h"

using namespace engine;

namespace {
MenuItem::Handler opening(const char* screen, int page)
{
    return [=](Object*) { openScreen(screen, make<Integer>(page).get()); };
}
} // namespace

void EquipmentPromptBorder::checkRoom(int things, const char* actionKey, std::function<void()> goOn)
{
    for (int store = 0; store < WarehousePage::storeCount; ++store)
        if (WarehousePage::countIn(store) + things >= WarehousePage::roomOf(store))
            return createNode<EquipmentPromptBorder>(store, actionKey, std::move(goOn))->show();
    goOn();
}

bool EquipmentPromptBorder::init(int store, const char* actionKey, std::function<void()> goOn)
{
    m_store = store;
    m_goOn = std::move(goOn);
    if (!PopupScreen::init("equipmentPrompt.ccbi"))
        return false;
    setText(23, Global::translate("equipmentPromptContent_title", WarehousePage::nameOf(store)));
    setText(22, Global::translate(actionKey));
    return true;
}

MenuItem::Handler EquipmentPromptBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    constexpr const char* workshop = "FleetEquipmentScene";
    int style = m_store == WarehousePage::toolboxes ? 0 : m_store;
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } }, { "attack", [this](Object*) { closeThen(m_goOn); } },
            { "sellEquip", opening(workshop, m_store + 1) }, { "buyRoom", opening(workshop, m_store + 1) },
            { "upSteps", opening("EquipmentUpSteps", style) }, { "advance", opening("EquipmentAdvance", style) },
            { "materialSynthese", opening(workshop, FleetEquipmentScene::expPropPage) } });
}
