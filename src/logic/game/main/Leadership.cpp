/*
 * Adds a bonus for luck, set by a table for each commander level, to the commander's own chance of
 * promotion.
 */
#include "game/main/Leadership.h"

#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "parser/XmlContext.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

std::pair<int, int> Leadership::luckStep()
{
    auto table = make<XmlContext>();
    table->parse("config/playerInfoScene.xml");
    const std::string* text = table->getText("lucky_Rate_des_value");
    std::vector<std::string> steps = str_kit::split(text ? *text : "", ",");
    std::vector<int> step;
    str_kit::setIntArrayContent(step, *Global::objectAtIndex(steps, Global::player->getCommanderLevel()), ":");
    // Missing numbers become 0, and a step of 0 means no bonus.
    step.resize(2);
    return { step[0], step[1] };
}

int Leadership::luckBonus()
{
    auto [step, bonus] = luckStep();
    // Only whole steps count: with step 10 and bonus 3, 25 points of luck give 2 * 3 = 6.
    return step > 0 ? std::min(Global::player->getLuckyRate() / step * bonus, 100) : 0;
}

int Leadership::chance() { return std::min(Global::player->getCommanderSuccess() + luckBonus(), 100); }
