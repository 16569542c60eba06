#pragma once

#include <string>

namespace engine {

// Lets the game put downloaded files before the packaged ones.
class FileLookupHook {
public:
    virtual ~FileLookupHook() = default;
    // The folder, ending in "/"; its "assets/" is laid out like the packaged assets. Called on any thread.
    virtual std::string downloadStoragePath() = 0;

    static inline FileLookupHook* hook = nullptr;
};

} // namespace engine
