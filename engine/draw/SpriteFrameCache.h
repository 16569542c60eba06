#pragma once

#include "engine/draw/SpriteFrame.h"

#include <map>
#include <set>
#include <string>

namespace engine {

// The frames of all sprite sheets that are loaded, by name.
class SpriteFrameCache {
public:
    static SpriteFrameCache& instance();

    // Reads a sheet's frame list and its texture: the one it names itself, where none is given. A sheet that is
    // loaded already costs nothing. It stays until it has been removed as often as it was added.
    void addSheet(const std::string& plist, const std::string& texture = {});
    void removeSheet(const std::string& plist);
    // Reads every sheet anew, for an update may have changed its list or its picture.
    void reloadSheets();
    void add(const std::string& name, const Ref<SpriteFrame>& frame) { m_frames[name] = frame; }
    void remove(const std::string& name) { m_frames.erase(name); }
    void clear();

    // Null, and a log line, where no loaded sheet has the frame.
    Ref<SpriteFrame> get(const std::string& name) const;
    Ref<SpriteFrame> find(const std::string& name) const;

private:
    struct Sheet {
        int users = 0;
        std::string texture; // where the list doesn't name it
        std::set<std::string> frames;
    };

    bool isComplete(const Sheet& sheet) const;
    void load(const std::string& plist, Sheet& sheet);
    void forgetFrames(Sheet& sheet);

    std::map<std::string, Ref<SpriteFrame>, std::less<>> m_frames;
    std::map<std::string, Sheet, std::less<>> m_sheets; // by the list's name in the assets
};

} // namespace engine
