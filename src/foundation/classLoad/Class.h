#pragma once

#include "engine/base/Object.h"

// A class that is registered by name; newInstance makes an object of it.
class Clazz : public engine::Object {
public:
    using Creator = engine::Ref<engine::Object> (*)();

    explicit Clazz(Creator create = nullptr)
        : m_create(create)
    {
    }
    engine::Ref<engine::Object> newInstance() const;

private:
    Creator m_create;
};
