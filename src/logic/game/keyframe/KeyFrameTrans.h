#pragma once

#include "engine/draw/Sprite.h"

#include <cstdint>

// A base for pictures that are shown for a certain time, in milliseconds. No class derives from it yet.
class KeyFrameTrans : public engine::Object {
public:
    KeyFrameTrans() = default;
    KeyFrameTrans(const KeyFrameTrans& other) // the copy has an empty sprite of its own until init
        : Object(other)
        , m_spriteFrameName(other.m_spriteFrameName)
        , m_delay(other.m_delay)
        , m_duration(other.m_duration)
        , m_startTime(other.m_startTime)
        , m_endTime(other.m_endTime)
    {
    }
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return engine::make<KeyFrameTrans>(*this); }

    void setSpriteFrameName(const std::string& name) { m_spriteFrameName = name; }
    void setDelay(int delay) { m_delay = delay; }
    void setDuration(int duration) { m_duration = duration; }
    engine::Sprite* getSprite() const { return m_sprite.get(); }
    std::int64_t getStartTime() const { return m_startTime; }
    std::int64_t getEndTime() const { return m_endTime; } // -1 if the picture has no end

    void init(std::int64_t now)
    {
        if (!m_spriteFrameName.empty())
            m_sprite->initWithSpriteFrameName(m_spriteFrameName);
        m_startTime = now + m_delay;
        if (m_duration != 0)
            m_endTime = m_startTime + m_duration;
    }
    virtual int start(std::int64_t /*now*/) { return 0; }
    virtual int run(std::int64_t /*now*/) { return 0; }
    virtual void over() { }

private:
    std::string m_spriteFrameName;
    int m_delay = 0;
    int m_duration = 0;
    std::int64_t m_startTime = 0;
    std::int64_t m_endTime = -1;
    engine::Ref<engine::Sprite> m_sprite = engine::Sprite::create();
};
