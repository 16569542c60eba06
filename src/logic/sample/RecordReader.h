/*
 * Reads a counted list of records from a buffer, and can wrap such a list in a single object.
 */
#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Values.h"

#include <vector>

template <class T> std::vector<engine::Ref<T>> readRecords(client::IoBuffer& buffer, int count)
{
    std::vector<engine::Ref<T>> records;
    for (int i = buffer.limitCount(count); i > 0; --i) {
        auto record = engine::make<T>();
        record->bytesRead(&buffer);
        // A record whose reading failed is dropped, and the complete ones before it are still
        // returned.
        if (buffer.hasFailed())
            break;
        records.push_back(std::move(record));
    }
    return records;
}

// The records as an object, for events that bring one
template <class T> engine::Ref<engine::Array> arrayOf(const std::vector<engine::Ref<T>>& records)
{
    return engine::make<engine::Array>(std::vector<engine::Ref<engine::Object>>(records.begin(), records.end()));
}
