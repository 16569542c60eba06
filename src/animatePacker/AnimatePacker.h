#pragma once

#include "animatePacker/Singleton.h"
#include "engine/draw/Animation.h"

#include <map>
#include <set>
#include <string>

// Frame animations by name, loaded from files that name their sprite sheets, too. What a file brought
// stays until the file is freed as often as it was loaded.
//
//   auto* packer = Singleton<AnimatePacker>::getInstance();
//   packer->loadAnimations("UIResource/public/lighthouse.xml");
//   light->runAction(repeatForever(packer->getAnimate("lighthouse")));
class AnimatePacker {
public:
    void loadAnimations(const std::string& path);
    void freeAnimations(const std::string& path);

    // Null where no such animation is loaded.
    engine::ActionRef getAnimate(const std::string& name) const;
    // The same, but the sprite is first flipped as the file says.
    engine::ActionRef getSequence(const std::string& name) const;

    // One action after the other; wants at least two.
    static engine::ActionRef createSequence(const std::vector<engine::ActionRef>& actions);

private:
    struct Packed {
        engine::Ref<engine::Animation> animation;
        bool flipX = false;
        bool flipY = false;
    };
    struct Source {
        int users = 0;
        std::vector<std::string> sheets;
        std::set<std::string> names;
    };

    std::map<std::string, Packed> m_animations;
    std::map<std::string, Source> m_sources; // by the file's name in the assets
};
