#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "parser/sample/SampleFactory.h"

// Reads a sid, copies the template with this sid, and lets the copy read the rest of its record. Where there is no such
// template, nobody knows how long the record is. The buffer then counts as failed, so that the rest isn't taken for
// other data.
template <class T> engine::Ref<T> readSample(const SampleFactory* factory, const char* kind, client::IoBuffer* buffer)
{
    int sid = buffer->readUnsignedShort();
    if (buffer->hasFailed())
        return nullptr;
    engine::Ref<T> sample = factory ? factory->template create<T>(sid) : nullptr;
    if (!sample) {
        engine::check(false, engine::formatText("bad %s sid,the sample is NULL!", kind).c_str());
        buffer->fail(engine::formatText("there is no %s with the sid %d", kind, sid).c_str());
        return nullptr;
    }
    sample->bytesRead(buffer);
    return sample;
}
