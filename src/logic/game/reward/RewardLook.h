#pragma once

#include "sample/AwardObj.h"

#include <string>

namespace engine {
class Sprite;
}

// The name, text and pictures of a reward. Every pane, list and message that shows rewards takes them from here:
//  RewardLook look = RewardLook::of(award);
//  name->setString(look.name + " x" + str_kit::getLongNumString(award.getNum()));
//  look.picture({ icon, frame, badge }, 50, 25);
struct RewardLook {
    static RewardLook of(const AwardObj& award) { return of(award.getType(), award.getPropSid()); }
    // A reward of an unknown type looks like an item and has no picture.
    static RewardLook of(int type, int sid = 0);
    // Looks for the sid among items, equipment, materials and officers. The name is empty if none of them has that sid.
    static RewardLook ofSid(int sid);

    // The picture of a type of rewards that have no sid, such as gems; empty if the type has none
    static std::string awardIcon(int type);

    struct Sprites {
        engine::Sprite* icon;
        engine::Sprite* frame = nullptr; // the frame behind an officer's head
        engine::Sprite* badge = nullptr; // the badge that marks an officer's chips
    };
    // Shows the reward's picture. If the reward has none, the icon keeps its own. The frame and the badge only show for
    // officers.
    void picture(const Sprites& sprites, float iconWidth, float badgeWidth = 0) const;

    std::string name; // name and description are in the player's language
    std::string description;
    std::string icon; // name of a sprite frame
    std::string officerFrame; // the frame for the officer's quality; empty if the reward isn't an officer
    bool isChips = false; // the reward is chips of an officer, not the officer himself
};
