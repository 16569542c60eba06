#include "game/activity/ActivityRecord.h"

using engine::Ref;

// The records' classes register here while the program is loaded, in any order, so the map is created at its first use.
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
