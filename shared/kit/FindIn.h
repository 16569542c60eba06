#pragma once

#include "engine/base/Object.h"

#include <algorithm>
#include <map>
#include <vector>

// The first object of a list that has this key, or null: findIn(skills, sid, &Skill::getSid)
template <class T, class Key, class Projection> T* findIn(const std::vector<engine::Ref<T>>& list, const Key& key, Projection keyOf)
{
    auto found = std::ranges::find(list, key, keyOf);
    return found == list.end() ? nullptr : found->get();
}

// The object that a map has under this key, or null
template <class Key, class T> T* findIn(const std::map<Key, engine::Ref<T>>& map, const std::type_identity_t<Key>& key)
{
    auto found = map.find(key);
    return found == map.end() ? nullptr : found->second.get();
}
