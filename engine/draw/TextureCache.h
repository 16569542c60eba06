#pragma once

#include "engine/base/Callback.h"
#include "engine/draw/Texture.h"

#include <functional>
#include <map>
#include <string>

namespace engine {

// Keeps one texture a picture file, whatever name the file is asked for by. Those that nobody shows any more stay for a
// while, the last ones longest, until newer ones need their room.
class TextureCache {
public:
    static TextureCache& instance();

    // Null, and one log line, where the file is missing or damaged.
    Ref<Texture> add(const std::string& file);
    // Reads and decodes on a worker, then calls on the main thread, also where the picture is missing. The
    // default format is that of the moment of asking.
    void addInBackground(const std::string& file, Callback<Texture*> done);
    Ref<Texture> get(const std::string& file) const;
    void set(const std::string& file, const Ref<Texture>& texture);
    void remove(const std::string& file);
    void clear() { m_textures.clear(); }
    // What is kept, with sizes, into the log.
    void report() const;

private:
    struct Kept {
        bool isUnused() const { return texture->referenceCount() == 1; }

        Ref<Texture> texture;
        unsigned lastUse = 0; // 0: loaded for someone who is still to come
    };

    void makeRoom();

    std::map<std::string, Kept, std::less<>> m_textures; // by the file's name in the assets
    unsigned m_uses = 0;
};

} // namespace engine
