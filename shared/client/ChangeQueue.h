#pragma once

#include "engine/base/Object.h"

namespace client {

// Any thread can call this; the main thread then fires the event on the global event bus.
void addOneChangeMsg(engine::Object* source, int code);

// Fires the queued events in order, once a frame. Events that are queued meanwhile wait for the next call.
void updateTheChangeMsgArray();

} // namespace client
