#pragma once

#include "engine/base/Object.h"

#include <map>

class EfficientPromotion;

namespace client {
class IoBuffer;
}

// What the server tells of an activity that is on for a while, such as a lottery or a race. A record doesn't say how long it
// is, so the server may only send types that a class of the game reads:
//
//   class DiceActivity : public ActivityRecord {
//   public:
//       static constexpr int type = PromotionKind::CaptainsDice;
//       void bytesRead(client::IoBuffer* buffer) override;
//       void tellTimes(EfficientPromotion& row) const override { row.setTime(m_endTime); }
//
//   ActivityRecord::Kind<DiceActivity> diceActivity;   in its source file
//
// ActivityManager::find<DiceActivity>() gives the player's record.
class ActivityRecord : public engine::Object {
public:
    template <class T> struct Kind {
        Kind()
        {
            kinds()[T::type] = [] { return engine::Ref<ActivityRecord>(engine::make<T>()); };
        }
    };
    static engine::Ref<ActivityRecord> create(int type); // null if no class reads records of this type
    static bool isKind(int type) { return kinds().contains(type); }

    // Reads the record when it first comes, and again each time the activity changes.
    virtual void bytesRead(client::IoBuffer* buffer) = 0;
    // Sets the times of the activity's row in the list of what is on, by the server's clock. The list only has a row if one of
    // them lies ahead.
    virtual void tellTimes(EfficientPromotion&) const { }
    virtual bool hasClaim() const { return false; }
    // Tells the screens that the activity is over, also if the game never showed it.
    virtual void tellEnd() const { }

private:
    static std::map<int, engine::Ref<ActivityRecord> (*)()>& kinds();
};
