/*
 * Opens the workshop on the page of what the ships wear, then lets the parameter of open() lead on
 * to a store or to the materials. The choice helpers call choose() before they use m_stores or
 * m_materials, because makePage() sets these when it builds the page. The back key is handled here
 * as well, so that an open tip goes together with the screen.
 */
#include "scene/ship/FleetEquipmentScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/GlassPane.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/AudioManager.h"
#include "scene/ShowTips.h"
#include "scene/ship/EquipPage.h"
#include "ui/GuideLayer.h"

using namespace engine;

namespace {

Delegating<FleetEquipmentScene> fleetEquipmentScene("FleetEquipmentScene");

} // namespace

void FleetEquipmentScene::open(Object* parameter)
{
    if (!init())
        return;
    // Without an Integer the first page stays. A 7 leads to the experience props among the
    // materials, while a 3 leads to the third store.
    auto* page = as<Integer>(parameter);
    if (page && page->value == expPropPage)
        choiceMaterial(true);
    else if (page)
        choiceWareHouse(page->value);
    slideIn();
}

bool FleetEquipmentScene::init()
{
    if (!PagedScreen::init("armoured", { "equipment", "warehouse", "material" }))
        return false;
    choiceEquipment();
    constexpr int workshop = 101;
    AudioManager::instance()->playBuildingAudio(workshop);
    return true;
}

// The back key closes an open tip and the workshop together. A tip of a screen that lies over the workshop takes the key itself.
void FleetEquipmentScene::keyBackClicked()
{
    Node* tip = Director::instance().getRunningScene()->getChildByTag(ShowTips::tag);
    const Node* pane = onStage<GlassPane>(); // the share menu's pane over the tip takes the key itself
    if (tip && (!pane || pane == tip) && screenOnTop() == this && !GuideLayer::isOnStage())
        tip->removeFromParent();
    PagedScreen::keyBackClicked();
}

Ref<Node> FleetEquipmentScene::makePage(Page page)
{
    if (page == FirstPage)
        return EquipPage::create();
    if (page == SecondPage)
        return m_stores = WarehousePage::create();
    return m_materials = EquipmentMaterialNode::create();
}

void FleetEquipmentScene::choiceWareHouse(int store)
{
    choose(SecondPage);
    // Stores count from 1 here but from 0 in the page, so 6 becomes index 5.
    if (store)
        m_stores->showOptions(store - 1);
}

void FleetEquipmentScene::choiceMaterial(bool showsExpProps)
{
    choose(ThirdPage);
    if (showsExpProps)
        m_materials->choiceExperienceProp();
}
