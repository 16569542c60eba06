#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <vector>

template <class T> std::vector<engine::Ref<T>> readRecords(client::IoBuffer& buffer, int count)
{
    std::vector<engine::Ref<T>> records;
    for (int i = buffer.limitCount(count); i > 0; --i) {
        auto record = engine::make<T>();
        record->bytesRead(&buffer);
        if (buffer.hasFailed())
            break;
        records.push_back(std::move(record));
    }
    return records;
}
