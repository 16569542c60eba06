#pragma once

#include "animatePacker/Singleton.h"
#include "engine/draw/Animation.h"

#include <map>
#include <set>
#include <string>

// Plays frame animations by name. They are loaded from files, which also name the sprite sheets they need. A file's
// animations stay loaded until freeAnimations was called as often as loadAnimations.
//
//   auto* packer = Singleton<AnimatePacker>::getInstance();
//   packer->loadAnimations("UIResource/public/lighthouse.xml");
//   light->runAction(repeatForever(packer->getAnimate("lighthouse")));
class AnimatePacker {
public:
    void loadAnimations(const std::string& path);
    void freeAnimations(const std::string& path);

    // Returns null if no loaded file has an animation of this name.
    engine::ActionRef getAnimate(const std::string& name) const;
    // Like getAnimate, but first flips the sprite if the animation's file says so.
    engine::ActionRef getSequence(const std::string& name) const;

    // Plays the actions one after another. There must be at least two.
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
    std::map<std::string, Source> m_sources; // the keys are the files' names in the assets
};
