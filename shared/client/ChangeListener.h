#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

namespace client {

// Receives numbered events. Subclasses override the functions that they need. An event's source may be null.
class ChangeListener {
public:
    virtual ~ChangeListener() = default;

    virtual void change(engine::Object* /*source*/, int /*code*/) { }
    virtual void changeI(engine::Object*, int, int) { }
    virtual void changeII(engine::Object*, int, int, int) { }
    virtual void changeIII(engine::Object*, int, int, int, int) { }
    virtual void changeO(engine::Object*, int, engine::Object*) { }
    virtual void changeOO(engine::Object*, int, engine::Object*, engine::Object*) { }
    virtual void changeOOO(engine::Object*, int, engine::Object*, engine::Object*, engine::Object*) { }
    virtual void changePP(engine::Object*, int, engine::Point&, engine::Point&) { }
};

} // namespace client
