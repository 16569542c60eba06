/*
 * Weighs the cost of a number of pieces against what a player holds. deductProduceResource runs
 * checkProduceResource first, so a player who is short of one resource loses none of the others,
 * and then charges by calling payBackProduceResource with a negative count.
 */
#include "sample/prop/Producer.h"

#include "sample/role/Player.h"

bool Producer::checkProduceResource(Player* player, int count) const
{
    // The 64-bit factor makes the products 64-bit too: 100000 pieces at 50000 each come to
    // 5000000000, beyond a 32-bit int.
    const std::int64_t pieces = count;
    if (player->getMoney() < pieces * m_moneyConsume || player->getMetal() < pieces * m_metalConsume
        || player->getOil() < pieces * m_oilConsume || player->getSilicon() < pieces * m_siliconConsume
        || player->getUranium() < pieces * m_uraniumConsume || player->getGemNum() < pieces * m_gemConsume)
        return false;
    // Comparing i + 1 keeps the loop off an empty list and off a last sid without a number.
    for (std::size_t i = 0; i + 1 < m_propConsumeArray.size(); i += 2)
        if (!player->checkOwnProp(m_propConsumeArray[i], count * m_propConsumeArray[i + 1]))
            return false;
    return true;
}

bool Producer::deductProduceResource(Player* player, int count) const
{
    if (!checkProduceResource(player, count))
        return false;
    // Three pieces at 200 money each add -600 here. The props need their own loop, because
    // payBackProduceResource leaves them alone.
    payBackProduceResource(player, -count);
    for (std::size_t i = 0; i + 1 < m_propConsumeArray.size(); i += 2)
        player->removeProp(m_propConsumeArray[i], count * m_propConsumeArray[i + 1]);
    return true;
}

bool Producer::payBackProduceResource(Player* player, int count) const
{
    const std::int64_t pieces = count;
    player->setMoney(player->getMoney() + pieces * m_moneyConsume);
    player->setMetal(player->getMetal() + pieces * m_metalConsume);
    player->setOil(player->getOil() + pieces * m_oilConsume);
    player->setSilicon(player->getSilicon() + pieces * m_siliconConsume);
    player->setUranium(player->getUranium() + pieces * m_uraniumConsume);
    player->setGemNum(player->getGemNum() + pieces * m_gemConsume);
    return true;
}
