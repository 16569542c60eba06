#pragma once

#include "sample/AwardObj.h"
#include "sample/officer/OfficerInfo.h"

#include <vector>

// What OfficerShowAwardScene shows: openScreen("OfficerShowAwardScene", award).
class OfficerAward : public engine::Object {
public:
    enum Type {
        Summoned = 1, // the officer
        Promoted, // the officer, who has his new rank already
        Search, // one record of chips; the sid of the item that paid for the search, if it was a low one
        TenSearches, // likewise with more records
        Reading = 6, // the sid of the shelf, and the merits that it has brought
        Implanted, // the sid of the super chip
        Strengthened, // likewise
        Awakened, // the officer as he is now
        FriendshipDraws, // the draws alone
        Box // records of chips, and the sid of the box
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
