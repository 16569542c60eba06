#pragma once

#include <string>

// Describes itself, for the log.
class ToString {
public:
    virtual ~ToString() = default;
    virtual std::string toString() const = 0;
};

// The readable name of an object's class.
std::string classNameOf(const ToString& object);
