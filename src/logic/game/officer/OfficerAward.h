#pragma once

#include "sample/AwardObj.h"
#include "sample/officer/OfficerInfo.h"

#include <vector>

// What an order about officers has brought. OfficerShowAwardScene shows it: openScreen("OfficerShowAwardScene", award).
class OfficerAward : public engine::Object {
public:
    enum Type {
        Summoned = 1, // `officers` holds the new officer
        Promoted, // `officers` holds the promoted officer with his new rank
        Search, // `officers` holds the chips found; `sid` is the item that paid for a plain search, 0 for a high one
        TenSearches, // `officers` holds the chips found by each of the ten searches
        Reading = 6, // `sid` is the book's shelf; `merits` is how many merits the book has brought
        Implanted, // `sid` is the new super chip
        Strengthened, // `sid` is the super chip at its new level
        Awakened, // `officers` holds the awakened officer
        FriendshipDraws, // the award's list `draws` holds the rewards
        Box // `officers` holds the chips from the box; `sid` is the box
    };

    OfficerAward(Type awardType, std::vector<engine::Ref<OfficerInfo>> results, int ofSid = 0, int gained = 0)
        : type(awardType)
        , officers(std::move(results))
        , sid(ofSid)
        , merits(gained)
    {
    }
    explicit OfficerAward(std::vector<AwardObj> friendshipDraws)
        : type(FriendshipDraws)
        , draws(std::move(friendshipDraws))
    {
    }

    const Type type;
    const std::vector<engine::Ref<OfficerInfo>> officers;
    const int sid = 0;
    const int merits = 0;
    const std::vector<AwardObj> draws;
};
