/*
 * Changes the count of a stack. The "Possible" methods first try the whole number, and fill or
 * empty the stack when that fails.
 */
#include "sample/prop/NormalProp.h"

#include "client/IoBuffer.h"
#include "engine/base/Format.h"

void NormalProp::bytesRead(client::IoBuffer* buffer) { m_count = buffer->readUnsignedShort(); }

bool NormalProp::increase(int number)
{
    if (m_maxCount != 0 && m_count + number > m_maxCount)
        return false;
    m_count += number;
    return true;
}

int NormalProp::increasePossible(int number)
{
    if (increase(number))
        return 0;
    // Here the limit is not 0 and would be passed: 8 of 10 plus 5 leaves 3.
    int rest = number + m_count - m_maxCount;
    m_count = m_maxCount;
    return rest;
}

bool NormalProp::decrease(int number)
{
    if (m_count < number)
        return false;
    m_count -= number;
    return true;
}

int NormalProp::decreasePossible(int number)
{
    if (decrease(number))
        return 0;
    // Empties the stack and subtracts what it held: 5 wanted from 3 returns 2.
    return number - std::exchange(m_count, 0);
}

std::string NormalProp::toString() const { return Prop::toString() + engine::formatText(",[count=%d],[maxCount=%d]", m_count, m_maxCount); }
