#include "game/activity/ActivityRecord.h"

using engine::Ref;

// Classes register while the program is loaded, in any order.
std::map<int, Ref<ActivityRecord> (*)()>& ActivityRecord::kinds()
{
    static std::map<int, Ref<ActivityRecord> (*)()> kinds;
    return kinds;
}

Ref<ActivityRecord> ActivityRecord::create(int type)
{
    auto kind = kinds().find(type);
    return kind == kinds().end() ? nullptr : kind->second();
}
