#pragma once

#include "engine/base/Object.h"

#include <cstdint>

// A keyframe: what the shown node looks like at a certain time. Times are in milliseconds, at first from the start of
// the track, and after Transform::init by the caller's clock.
class TransInfoItem : public engine::Copying<TransInfoItem, engine::Object> {
public:
    std::int64_t getTime() const { return m_time; }
    void setTime(std::int64_t time) { m_time = time; }

private:
    std::int64_t m_time = 0;
};

class AlphaInfoItem : public engine::Copying<AlphaInfoItem, TransInfoItem> {
public:
    int getAlpha() const { return m_alpha; }
    void setAlpha(int alpha) { m_alpha = alpha; }

private:
    int m_alpha = 255;
};

class PositionInfoItem : public engine::Copying<PositionInfoItem, TransInfoItem> {
public:
    float getX() const { return m_x; }
    float getY() const { return m_y; }
    void setX(float x) { m_x = x; }
    void setY(float y) { m_y = y; }

private:
    float m_x = 0;
    float m_y = 0;
};

class RotateInfoItem : public engine::Copying<RotateInfoItem, TransInfoItem> {
public:
    float getRotate() const { return m_rotate; }
    void setRotate(float degrees) { m_rotate = degrees; }

private:
    float m_rotate = 0;
};

class ScaleInfoItem : public engine::Copying<ScaleInfoItem, TransInfoItem> {
public:
    float getScaleX() const { return m_scaleX; }
    float getScaleY() const { return m_scaleY; }
    void setScaleX(float scale) { m_scaleX = scale; }
    void setScaleY(float scale) { m_scaleY = scale; }

private:
    float m_scaleX = 1;
    float m_scaleY = 1;
};

class ZInfoItem : public engine::Copying<ZInfoItem, TransInfoItem> {
public:
    int getZ() const { return m_z; }
    void setZ(int z) { m_z = z; }

private:
    int m_z = 0;
};
