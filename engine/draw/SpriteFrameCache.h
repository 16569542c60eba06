#pragma once

#include "engine/draw/SpriteFrame.h"

#include <map>
#include <string>

namespace engine {

// The frames of all sprite sheets that are loaded, by name.
class SpriteFrameCache {
public:
    static SpriteFrameCache& instance();

    // Reads a sprite sheet's frame list and its texture; if no texture is given, the list names it. A loaded
    // sheet is only read again if frames of it are gone. It stays loaded until removeSheet has been called as often as
    // addSheet.
    void addSheet(const std::string& plist, const std::string& texture = {});
    void removeSheet(const std::string& plist);
    // Reads every loaded sheet again, since an update of the game's files may have changed its list or its picture.
    void reloadSheets();
    void add(const std::string& name, const Ref<SpriteFrame>& frame) { m_frames[name] = frame; }
    void remove(const std::string& name) { m_frames.erase(name); }
    void clear();

    // Null, and a line in the log, if no loaded sheet has this frame.
    Ref<SpriteFrame> get(const std::string& name) const;
    Ref<SpriteFrame> find(const std::string& name) const;

private:
    struct Sheet {
        int users = 0;
        std::string texture; // the texture's file; empty if the frame list names it
        std::map<std::string, Ref<SpriteFrame>> frames;
    };

    bool isComplete(const Sheet& sheet) const;
    void load(const std::string& plist, Sheet& sheet);
    void forgetFrames(Sheet& sheet);

    std::map<std::string, Ref<SpriteFrame>, std::less<>> m_frames;
    std::map<std::string, Sheet, std::less<>> m_sheets; // the loaded sheets, by the names of their frame lists in the assets
};

} // namespace engine
