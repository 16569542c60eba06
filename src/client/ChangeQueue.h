#pragma once

#include "engine/base/Object.h"

namespace client {

class ChangeListener;

// The one way by which other threads reach the global event bus.
void addOneChangeMsg(engine::Object* source, int code);

// Fires what has been queued, in order; what is queued meanwhile waits for the next time. The network pump
// does this.
void updateTheChangeMsgArray();

// Where the queued events go: the global event bus.
void setChangeReceiver(ChangeListener* receiver);

} // namespace client
