/*
 * Takes the name of a player and passes it, with the spy's id, to SpyHandler as a use of Pinpoint.
 * open() keeps the order and adds the input box that precisePosition() later reads.
 */
#include "scene/spy/SpyPrecisePositionScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/TypedName.h"
#include "dialogs/OnTop.h"
#include "game/shop/Cashier.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "sample/Factories.h"

#include <utility>

using namespace engine;

namespace {

Delegating<SpyPrecisePositionScene> spyPrecisePositionScene("SpyPrecisePositionScene");

constexpr int longestName = 30; // letters, as in other searches for players
enum Part { NamePlace = 5, Price = 7 }; // nodes of spy_precise_position_node.ccbi

// Both the label and the check before sending take the price from here, so they agree. A missing
// sample counts as a price of 0.
int priceOfSearch()
{
    const auto* skill = spySkillFactory::instance()->getSample<spySkill>(spySkill::Pinpoint);
    return skill ? skill->getPrice() : 0;
}

} // namespace

void SpyPrecisePositionScene::open(Object* parameter)
{
    m_order = Ref<SpyOrder>(as<SpyOrder>(parameter));
    if (!m_order || !init("spy_precise_position_node.ccbi"))
        return;
    setText({ Price }, std::to_string(priceOfSearch()));
    m_name = addBox({ NamePlace }, longestName, false);
    show(zOnTop(), Motion::Zoom);
}

MenuItem::Handler SpyPrecisePositionScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &SpyPrecisePositionScene::close } },
            { "precisePosition", { this, &SpyPrecisePositionScene::precisePosition } } });
}

void SpyPrecisePositionScene::precisePosition()
{
    // Checked before m_isSent is set: after a refusal the screen stays open, and the button must
    // still work for another try.
    if (!Cashier::maySpend(priceOfSearch()))
        return;
    // exchange() returns the old value, so the first tap gets false and goes on, and later ones
    // get true.
    if (std::exchange(m_isSent, true)) // a second tap while the screen closes
        return;
    make<SpyHandler>()->useSpyPrecisePosSkill(m_order->spyId, spySkill::Pinpoint, typedName(*m_name));
    close();
}
