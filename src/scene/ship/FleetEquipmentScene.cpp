#include "scene/ship/FleetEquipmentScene.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"
#include "engine/base/Values.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "scene/ship/EquipPage.h"

using namespace engine;

namespace {

Delegating<FleetEquipmentScene> fleetEquipmentScene("FleetEquipmentScene");

} // namespace

void FleetEquipmentScene::open(Object* parameter)
{
    if (!init())
        return;
    auto* page = as<Integer>(parameter);
    if (page && page->value == expPropPage)
        choiceMaterial(true);
    else if (page)
        choiceWareHouse(page->value);
    slideIn();
}

bool FleetEquipmentScene::init()
{
    if (!PagedScreen::init())
        return false;
    setTitle(Global::translate("armoured"));
    setCaptions({ "equipment", "warehouse", "material" });
    choiceEquipment();
    constexpr int workshop = 101;
    AudioManager::instance()->playBuildingAudio(workshop);
    return true;
}

Ref<Node> FleetEquipmentScene::makePage(Page page)
{
    if (page == FirstPage)
        return EquipPage::create();
    pending(page == SecondPage ? "FleetEquipmentScene::choiceWareHouse" : "EquipmentMaterialNode::create");
    return Node::create();
}

void FleetEquipmentScene::choiceWareHouse(int store)
{
    choose(SecondPage);
    if (store)
        pending("FleetEquipmentScene::choiceWareHouse");
}

void FleetEquipmentScene::choiceMaterial(bool showsExpProps)
{
    choose(ThirdPage);
    if (showsExpProps)
        pending("EquipmentMaterialNode::choiceExperienceProp");
}
