#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/ShaderProgram.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/scene/Node.h"

#include <string>

namespace engine {

// Shows a picture, or a rectangle of it, counted from the texture's upper left corner. If the texture repeats, the
// rectangle may reach beyond it.
//
// If a picture can't be found, the log says so and the sprite stays empty.
class Sprite : public Node {
public:
    static Ref<Sprite> create();
    static Ref<Sprite> create(const std::string& file);
    static Ref<Sprite> createWithTexture(const Ref<Texture>& texture);
    static Ref<Sprite> createWithTexture(const Ref<Texture>& texture, const Rect& rect);
    static Ref<Sprite> createWithSpriteFrame(const Ref<SpriteFrame>& frame);
    static Ref<Sprite> createWithSpriteFrameName(const std::string& name);

    bool init() override;
    // Every function that gives a sprite its first picture ends up calling this one.
    virtual bool initWithTexture(const Ref<Texture>& texture, const Rect& rect);
    bool initWithFile(const std::string& file);
    bool initWithSpriteFrame(const Ref<SpriteFrame>& frame);
    virtual bool initWithSpriteFrameName(const std::string& name);

    // Virtual, so that a subclass can make its picture when it is first needed. The sprite's other functions call
    // getTexture before they use the picture.
    virtual const Ref<Texture>& getTexture() const { return m_texture; }
    void setTexture(const Ref<Texture>& texture); // shows another texture, but the same rectangle of it
    const Rect& getTextureRect() const
    {
        getTexture();
        return m_rect;
    }
    void setTextureRect(const Rect& rect);
    void setSpriteFrame(const Ref<SpriteFrame>& frame);
    void setSpriteFrame(const std::string& name);
    Ref<SpriteFrame> getSpriteFrame() const;

    bool isFlippedX() const { return m_flippedX; }
    bool isFlippedY() const { return m_flippedY; }
    void setFlippedX(bool flipped);
    void setFlippedY(bool flipped);

    BlendFunction getBlendFunction() const { return m_blend; }
    void setBlendFunction(BlendFunction blend);
    ShaderProgram* getShaderProgram() const { return m_program.get(); }
    void setShaderProgram(const Ref<ShaderProgram>& program) { m_program = program; }

    // The picture's corners in the sprite's own space.
    const Quad& getQuad() const
    {
        getTexture();
        return m_quad;
    }

    bool hasColor() const override { return true; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

protected:
    void displayedColorChanged() override;
    void updateQuad();

private:
    Ref<Texture> m_texture;
    Ref<ShaderProgram> m_program = ShaderProgram::plain();
    Rect m_rect;
    Quad m_quad;
    BlendFunction m_blend;
    bool m_flippedX = false;
    bool m_flippedY = false;
};

} // namespace engine
