#pragma once

#include "engine/draw/Sprite.h"

#include <string>
#include <vector>

// A cloud that is drawn over a ColorSprite. Positions are in points from the lower left corner of the picture.
struct _CloudData {
    engine::Point center;
    engine::Point target;
    engine::Point coor_center; // the cloud's center as a texture coordinate
    engine::Point speed; // in points per second
    float run_time = 0;
    float current_radius = 0;
    float total_time = 0;
    float start_time = 0;
    float radius_speed = 0;
};

struct _rippleData {
    engine::Point center;
    engine::Point coor_center;
    float radius = 0;
    float strength = 0;
    float run_time = 0;
    float current_radius = 0;
    float life_span = 0; // in seconds; 0 for a ripple that never ends
    float extend_speed = 0;
    float waveInterval = 0;
    float start_run_time = 0;
};

// A sprite with an effect that shaders draw: pulsing light, clouds, scrolling, water, a cut, waves, or a mask.
// Tutorials use the mask to leave a window over the button that the player should tap.
//
// A new effect replaces the shaders of the last one, but the timers of earlier effects go on. With a showTime above 0,
// all effects end that many seconds after the first one has begun.
class ColorSprite : public engine::Sprite {
public:
    enum ShaderType { Plain = 0, Pulse = 1 };

    static engine::Ref<ColorSprite> create();
    // Empty sources mean the usual shaders. Returns null if the picture is missing.
    static engine::Ref<ColorSprite> create(const std::string& file, const std::string& vertexSource, const std::string& fragmentSource);
    static engine::Ref<ColorSprite> create(const std::string& file, int shaderType);
    using Sprite::initWithFile;
    bool initWithFile(const std::string& file, const std::string& vertexSource, const std::string& fragmentSource);
    using Sprite::initWithTexture;
    bool initWithTexture(const engine::Ref<engine::Texture>& texture, const engine::Rect& rect, const std::string& vertexSource,
        const std::string& fragmentSource);

    void showBrightenEffectWithBrightnessMinValue_MaxValue_LoopInterval_TotalShowTime(float min, float max, float interval, float showTime);
    void showCloudEffectWithTotalShowTime(float showTime);
    void createOneCloud(engine::Point start, engine::Point end, float startRadius, float endRadius, float life, float startTime);
    void showLoopMoveWithMoveSpeedVec_TotalShowTime(engine::Point pointsPerSecond, float showTime);
    void showWaterEffectWithTotalShowTime(float showTime);
    void CreateRipple(
        engine::Point center, float strength, float lifeSpan, float radius, float extendSpeed, float waveInterval, float startRunTime);
    void showWaterLoopMoveWithMoveSpeedVec_TotalShowTime(engine::Point pointsPerSecond, float showTime);
    // Shows only the part of the picture on one side of the line y = k x + a. The sign chooses the side.
    void showScissorWithK_A_Sign_TotalShowTime(float k, float a, float sign, float showTime);
    // The mask is the name of a frame in a loaded sheet, or of a picture file. If neither exists, nothing changes.
    void showMaskAndBlurWithMaskSpriteFileName_MaskPosition_MaskScaleX_MaskScaleY_MaskAlpha(
        const std::string& mask, engine::Point position, float scaleX, float scaleY, float alpha, float showTime);
    void showMaskAndBlurWithMaskSpriteFileName_MaskPosition_MaskScale_MaskAlpha(
        const std::string& mask, engine::Point position, float scale, float alpha, float showTime);
    void showWaveEffectWithTheT_TotalShowTime(float period, float showTime);
    void restoreDefaultDisplay();

    void mySetTheShader(const std::string& vertexSource, const std::string& fragmentSource);
    // Sets the shaders of any sprite. One empty source means the usual shader; if both are empty, nothing changes.
    static void mySetTheShaderWithNode(const std::string& vertexSource, const std::string& fragmentSource, engine::Sprite& node);
    static std::string myGetContentStringWithFileName(const std::string& file);
    engine::Point myGetCoordPosWithPosInPoint(engine::Point place) const;

    const std::vector<_CloudData>& getCloudDataList() const { return m_clouds; }
    const std::vector<_rippleData>& getRippleList() const { return m_ripples; }

    bool init() override;
    void update(float seconds) override;
    void draw(engine::Renderer& renderer, const engine::Transform& toWorld) override;

private:
    enum Effect { Brighten = 1, Clouds = 2, LoopMove = 4, Water = 8, Scissor = 16, Wave = 32, Mask = 64 };

    void start(int effects, float showTime);
    void setTextureSize();
    void setMoveSpeed(engine::Point pointsPerSecond);
    void updateClouds(float seconds);
    void updateRipples(float seconds);
    void updateLoopTimes(float seconds);
    engine::Ref<engine::Texture> maskTexture(const std::string& name) const;
    void tesselate();

    int m_effects = 0;
    float m_elapsed = 0;
    float m_showTime = 0;
    float m_loopInterval[2] = {};
    float m_loopTime[2] = {};
    std::string m_vertexSource;
    std::string m_fragmentSource;
    engine::Ref<engine::Texture> m_mask;
    std::vector<_CloudData> m_clouds;
    std::vector<_rippleData> m_ripples;
    std::vector<engine::Vertex> m_mesh; // one triangle strip for each row of the mesh
};
