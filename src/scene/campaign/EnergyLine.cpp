/*
 * Puts the player's energy into a label as current and greatest amount, with a countdown to the
 * next gain while there is room for one.
 */
#include "scene/campaign/EnergyLine.h"

#include "client/ClientHelpers.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

void showEnergy(engine::Label& label)
{
    int energy = Global::player->getEnergy();
    // Not positive once that time has come: 1000 against a clock of 1010 gives -10, and no
    // countdown is added.
    int toNext = Global::player->getEnergyTime() - client::currentTimeSeconds();
    std::string text = Global::translate("current_energy") + std::to_string(energy) + "/" + std::to_string(Player::getMaxEnergy());
    if (energy < Player::getMaxEnergy() && toNext > 0)
        text += Global::translate("energy_next", str_kit::getTimeString(toNext));
    label.setString(text);
    label.setColor(energy > 0 ? engine::Color3 { 255, 255, 255 } : engine::Color3 { 255, 0, 0 });
}
