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
    // loaded already costs nothing.
    void addSheet(const std::string& plist, const std::string& texture = {});
    void removeSheet(const std::string& plist);
    void add(const std::string& name, const Ref<SpriteFrame>& frame) { m_frames[name] = frame; }
    void remove(const std::string& name) { m_frames.erase(name); }
    void removeUnused();
    void clear();

    // Null, and a log line, where no loaded sheet has the frame.
    Ref<SpriteFrame> get(const std::string& name) const;
    Ref<SpriteFrame> find(const std::string& name) const;

private:
    void forgetIncompleteSheets();

    std::map<std::string, Ref<SpriteFrame>, std::less<>> m_frames;
    std::map<std::string, std::set<std::string>, std::less<>> m_sheets; // the frames that each sheet brought, by the place of its list
};

} // namespace engine
