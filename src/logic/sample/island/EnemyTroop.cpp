/*
 * Splits comma-separated text into integers and builds one troop from each run of five, in the
 * order of the text.
 */
#include "sample/island/EnemyTroop.h"

#include "kit/str_kit.h"

using namespace engine;

std::vector<Ref<EnemyTroop>> EnemyTroop::parse(const char* text)
{
    constexpr std::size_t size = 5;
    std::vector<int> values;
    str_kit::setIntArrayContent(values, text, ",");
    std::vector<Ref<EnemyTroop>> troops;
    // Twelve values give two troops, at 0 and 5; at 10 the test 15 <= 12 fails and ends the loop.
    for (std::size_t i = 0; i + size <= values.size(); i += size) {
        auto troop = make<EnemyTroop>();
        troop->m_index = values[i];
        troop->m_sid = values[i + 1];
        troop->m_attackPower = values[i + 2];
        troop->m_life = values[i + 3];
        // The text sets just the total; m_number stays 0 until setNumber.
        troop->m_totalNumber = values[i + 4];
        troops.push_back(troop);
    }
    return troops;
}
