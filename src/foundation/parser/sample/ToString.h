#pragma once

#include <string>

// An object that can describe itself for the log.
class ToString {
public:
    virtual ~ToString() = default;
    virtual std::string toString() const = 0;
};

std::string classNameOf(const ToString& object);
