/*
 * Shows the name and the coordinates of a player who has been found, and lets the reader bookmark
 * him through CollectBorder.
 */
#include "scene/spy/SpyPrecisePosResultScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "scene/map/CollectBorder.h"

using namespace engine;

namespace {

Delegating<SpyPrecisePosResultScene> spyPrecisePosResultScene("SpyPrecisePosResultScene");

enum Part { Name = 5, Place }; // nodes of spy_precise_position_result.ccbi

} // namespace

void SpyPrecisePosResultScene::open(Object* parameter)
{
    // Set before init(), since the bookmark's handler copies m_found when it is made, and a later
    // change wouldn't reach it. Without a TargetInfo nothing is shown.
    m_found = Ref<TargetInfo>(as<TargetInfo>(parameter));
    if (!m_found || !init("spy_precise_position_result.ccbi"))
        return;
    setText(Name, Global::translate("spy_precise_pos_des4", m_found->getName()));
    setText(Place, Global::translate("spy_precise_pos_des5", m_found->getX(), m_found->getY()));
    show(zOnTop());
}

MenuItem::Handler SpyPrecisePosResultScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The "openCollect" handler holds its own reference to the target and doesn't use this screen,
    // so it stays valid whatever becomes of the screen. It leaves the screen open below the
    // bookmark dialog.
    return handlerNamed(name, { { "close", { this, &SpyPrecisePosResultScene::close } }, { "openCollect", [found = m_found](Object*) {
                                                                                              auto dialog = CollectBorder::create();
                                                                                              dialog->setTargetInfo(found);
                                                                                              dialog->show(zOnTop());
                                                                                          } } });
}
