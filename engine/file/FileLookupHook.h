#pragma once

#include <string>

namespace engine {

// Tells where downloaded files lie, which are then used instead of the packaged ones.
class FileLookupHook {
public:
    virtual ~FileLookupHook() = default;
    // The folder of downloaded files, ending in "/". Its subfolder "assets/" is laid out like the packaged assets.
    // Called on any thread.
    virtual std::string downloadStoragePath() = 0;

    static inline FileLookupHook* hook = nullptr;
};

} // namespace engine
