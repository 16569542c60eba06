#pragma once

#include "engine/base/Object.h"

#include <map>

class EfficientPromotion;

namespace client {
class IoBuffer;
}

// What the server tells of an activity that is on for a while, such as a lottery or a race. Nothing says how long a record
// is, so the server sends a type only once a class reads it:
//
//   class DiceActivity : public ActivityRecord {
//   public:
//       static constexpr int type = PromotionKind::CaptainsDice;
//       void bytesRead(client::IoBuffer* buffer) override;
//       void tellTimes(EfficientPromotion& row) const override { row.setTime(m_endTime); }
//
//   ActivityRecord::Kind<DiceActivity> _DiceActivity;   in its source file
//
// ActivityManager::find<DiceActivity>() is the player's.
class ActivityRecord : public engine::Object {
public:
    template <class T> struct Kind {
        Kind()
        {
            kinds()[T::type] = [] { return engine::Ref<ActivityRecord>(engine::make<T>()); };
        }
    };
    static engine::Ref<ActivityRecord> create(int type); // null where no class reads it
    static bool isKind(int type) { return kinds().contains(type); }

    // Also anew, when the activity has changed or begins again
    virtual void bytesRead(client::IoBuffer* buffer) = 0;
    // Its row in the list of what is on, by the server's clock. There is none without a time that lies ahead.
    virtual void tellTimes(EfficientPromotion&) const { }
    // Whether the player can claim something of it now
    virtual bool hasClaim() const { return false; }
    // It isn't on any more: the screens hear of it, also those that never knew it was.
    virtual void tellEnd() const { }

private:
    static std::map<int, engine::Ref<ActivityRecord> (*)()>& kinds();
};
