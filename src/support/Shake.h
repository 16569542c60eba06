#pragma once

#include "engine/action/Action.h"
#include "engine/base/Geometry.h"

// Shakes a node around the place where it stood: more and more until the end, at random or from side to
// side. The node ends where it began.
class cDPShake : public engine::Copying<cDPShake, engine::IntervalAction> {
public:
    static engine::Ref<cDPShake> create(float duration, float strength) { return createWithStrength(duration, strength, strength, true); }
    static engine::Ref<cDPShake> createWithStrength(float duration, float strengthX, float strengthY, bool isRandom)
    {
        return engine::make<cDPShake>(duration, strengthX, strengthY, isRandom);
    }
    cDPShake(float duration, float strengthX, float strengthY, bool isRandom);

    void startWithTarget(engine::Node* target) override;
    void update(float t) override { shake(t); }
    void stop() override;

protected:
    void shake(float share);

private:
    void placeAt(engine::Point swing);

    engine::Point m_start;
    engine::Point m_placed; // where the last swing left the node
    engine::Point m_strength;
    bool m_isRandom;
};

// The same with a strength that dies away.
class CCFallOffShake : public engine::Copying<CCFallOffShake, cDPShake> {
public:
    static engine::Ref<CCFallOffShake> create(float duration, float strength)
    {
        return createWithStrength(duration, strength, strength, true);
    }
    static engine::Ref<CCFallOffShake> createWithStrength(float duration, float strengthX, float strengthY, bool isRandom)
    {
        return engine::make<CCFallOffShake>(duration, strengthX, strengthY, isRandom);
    }
    using Copying::Copying;
    void update(float t) override { shake(1 - t); }
};
