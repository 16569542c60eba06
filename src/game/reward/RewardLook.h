#pragma once

#include "sample/AwardObj.h"

#include <string>

namespace engine {
class Sprite;
}

// How a reward is told and pictured. Every pane, list and message of rewards asks here:
//   RewardLook look = RewardLook::of(*award);
//   name->setString(look.name + " x" + str_kit::getLongNumString(award->getNum()));
//   look.picture({ icon, frame, badge }, 50, 25);
struct RewardLook {
    static RewardLook of(const AwardObj& award) { return of(award.getType(), award.getPropSid()); }
    // What nobody knows looks like any item and has no picture.
    static RewardLook of(int type, int sid = 0);
    // Whatever the sid names: a prop, a piece of equipment, a material or an officer. It has no name where it names none
    // of them.
    static RewardLook ofSid(int sid);

    // The pictures of the types without a sid, by type; empty where there is none
    static std::string awardIcon(int type);

    struct Sprites {
        engine::Sprite* icon;
        engine::Sprite* frame = nullptr; // behind an officer's head
        engine::Sprite* badge = nullptr; // on that of an officer's chips
    };
    // Without a picture the icon keeps its own. The frame and the badge show for officers alone.
    void picture(const Sprites& sprites, float iconWidth, float badgeWidth = 0) const;

    std::string name; // these two in the player's language
    std::string description;
    std::string icon; // a sprite frame
    std::string officerFrame; // by his quality; empty for all but officers
    bool isChips = false; // of an officer
};
