#pragma once

namespace practice {

struct Area;
extern const Area cardArea; // what players see of each other

} // namespace practice
