#pragma once

#include "engine/action/Action.h"
#include "engine/base/Geometry.h"

// Shakes a node around its position, more and more until the end, either at random or from side to side. Afterwards the
// node is where it was before.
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
    engine::Point m_placed; // the position that the last call of placeAt gave the node
    engine::Point m_strength;
    bool m_isRandom;
};

// Like cDPShake, but the shaking gets weaker until the end.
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
