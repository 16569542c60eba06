#pragma once

#include "engine/base/Callback.h"
#include "engine/draw/Texture.h"

#include <functional>
#include <map>
#include <string>

namespace engine {

// Keeps one texture for each picture file, whatever name the file is asked for by. Textures that nobody shows any more
// stay until newer ones need their room; those used longest ago go first.
class TextureCache {
public:
    static TextureCache& instance();

    // Loads the file's texture. Null, and one line in the log, if the file is missing or damaged.
    Ref<Texture> add(const std::string& file);
    // Loads the packaged texture, also if there is a downloaded file of its name. Both are kept.
    Ref<Texture> addPackaged(const std::string& file);
    // Reads and decodes the picture on a worker thread, then calls `done` on the main thread, also if the picture is
    // missing. The texture gets the default pixel format that is set now.
    void addInBackground(const std::string& file, Callback<Texture*> done);
    Ref<Texture> get(const std::string& file) const;
    void set(const std::string& file, const Ref<Texture>& texture);
    void remove(const std::string& file);
    void clear() { m_textures.clear(); }
    // Writes all cached textures with their sizes into the log.
    void report() const;

private:
    struct Kept {
        bool isUnused() const { return texture->referenceCount() == 1; }

        Ref<Texture> texture;
        unsigned lastUse = 0; // 0: loaded in advance and not used yet
    };

    Ref<Texture> add(const std::string& name, const std::string& file, bool isPackaged);
    void makeRoom();

    // The textures, by the names of their picture files in the assets. "packaged " stands before those that a download hides.
    std::map<std::string, Kept, std::less<>> m_textures;
    unsigned m_uses = 0;
};

} // namespace engine
