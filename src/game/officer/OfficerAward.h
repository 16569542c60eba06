#pragma once

#include "sample/AwardObj.h"
#include "sample/officer/OfficerInfo.h"

#include <vector>

// What an order about officers has brought. OfficerShowAwardScene shows it: openScreen("OfficerShowAwardScene", award).
class OfficerAward : public engine::Object {
public:
    enum Type {
        Summoned = 1, // officers: the new officer
        Promoted, // officers: the promoted officer with his new rank
        Search, // officers: the chips found; sid: the item that paid for a plain search, 0 for a high one
        TenSearches, // officers: the chips found by each of the ten searches
        Reading = 6, // sid: the book shelf; merits: how many the pool has gained
        Implanted, // sid: the new super chip
        Strengthened, // sid: the super chip at its new level
        Awakened, // officers: the awakened officer
        FriendshipDraws, // draws: the rewards; nothing else is set
        Box // officers: the chips in the box; sid: the box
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
