/*
 * Turns sids into references to the factory's condition templates and appends them; a sid that
 * yields no GreatCondition is left out.
 */
#include "sample/task/GreatTask.h"

#include "sample/Factories.h"

void GreatTask::initConditionArray(const std::vector<int>& sids)
{
    for (int sid : sids)
        if (auto* condition = TaskFactory::instance()->getSample<GreatCondition>(sid))
            m_conditionArray.emplace_back(condition);
}
