// Measures a frame with 10,000 moving, turning sprites from four sheets (Sprites), and a plain loop that fills and
// submits the same vertices (PlainLoop). The sprites should take at most 1.25 times as long.

#include "bench/Window.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

constexpr int sheetCount = 4;
// PlainLoop draws a sheet with one call. Its 10,000 vertices stay below the 65,536 that 16-bit
// indices can tell apart.
constexpr int spritesPerSheet = 2500;
constexpr float side = 16;

// The path of one sprite. Both benchmarks move the same ones, so that they compute the same
// positions.
struct Mover {
    Point place;
    Point speed;
    float degrees;
    float spin;

    void move()
    {
        place = place + speed;
        // The sprite may pass the edge by one step, and the next step leads back: from 639 with
        // speed 3 it goes to 642, turns, and returns to 639.
        if (place.x < 0 || place.x > 640)
            speed.x = -speed.x;
        if (place.y < 0 || place.y > 960)
            speed.y = -speed.y;
        degrees += spin;
    }
};

class SpriteBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        openWindow();
        // A fixed seed gives both benchmarks the same sprites, in each run.
        srand48(1);
        auto random = [](double low, double high) { return static_cast<float>(low + drand48() * (high - low)); };
        // The benchmark library may set up the same fixture several times, so the lists have to
        // start empty.
        movers.clear();
        for (int i = 0; i < sheetCount * spritesPerSheet; ++i)
            movers.push_back({ { random(0, 640), random(0, 960) }, { random(-3, 3), random(-3, 3) }, random(0, 360), random(-5, 5) });
        sheets.clear();
        for (int sheet = 0; sheet < sheetCount; ++sheet)
            sheets.push_back(make<Texture>(Image::filled(64, 64, 200, 80 * sheet, 100, 255)));
    }
    void TearDown(benchmark::State&) override
    {
        sheets.clear();
        director.end();
    }

    Director& director = Director::instance();
    std::vector<Mover> movers;
    std::vector<Ref<Texture>> sheets;
};

} // namespace

BENCHMARK_F(SpriteBench, PlainLoop)(benchmark::State& state)
{
    Renderer& renderer = director.getRenderer();
    std::vector<Vertex> vertices(spritesPerSheet * 4);
    for (auto _ : state) {
        renderer.beginFrame(director.getFrameSize(), director.getDesignSize());
        renderer.useProgram(*ShaderProgram::plain());
        renderer.setBlendFunction({});
        // Runs on from sheet to sheet, so the second sheet begins with mover 2500, as in Sprites.
        Mover* mover = movers.data();
        for (const Ref<Texture>& sheet : sheets) {
            for (Vertex* out = vertices.data(); out != vertices.data() + vertices.size(); out += 4, ++mover) {
                mover->move();
                float angle = toRadians(mover->degrees);
                // Half a side along the sprite's own horizontal axis; the corners get the other
                // axis by swapping the two values and one sign. At 0 degrees this is (8, 0), and
                // out[0] lies 8 left of and 8 below the centre's coordinates. At 90 degrees it is
                // (0, -8).
                float alongX = std::cos(angle) * side / 2;
                float alongY = -std::sin(angle) * side / 2;
                Point place = mover->place;
                // A sprite shows 16 of the sheet's 64 pixels in each direction, hence 0.25.
                out[0] = { place.x - alongX + alongY, place.y - alongY - alongX, 0, {}, 0, 0.25f };
                out[1] = { place.x + alongX + alongY, place.y + alongY - alongX, 0, {}, 0.25f, 0.25f };
                out[2] = { place.x - alongX - alongY, place.y - alongY + alongX, 0, {}, 0, 0 };
                out[3] = { place.x + alongX - alongY, place.y + alongY + alongX, 0, {}, 0.25f, 0 };
            }
            renderer.bindTexture(sheet->getName());
            glBufferData(GL_ARRAY_BUFFER, vertices.size() * sizeof(Vertex), vertices.data(), GL_STREAM_DRAW);
            // The null pointer means offset 0 in the bound index buffer. This loop binds none
            // itself, so it needs the renderer's, with 15,000 indices for 2500 quads.
            glDrawElements(GL_TRIANGLES, spritesPerSheet * 6, GL_UNSIGNED_SHORT, nullptr);
        }
        // Waits until OpenGL has finished the frame, so that the time includes the drawing and not
        // just the submission.
        glFinish();
    }
}

BENCHMARK_F(SpriteBench, Sprites)(benchmark::State& state)
{
    auto scene = Scene::create();
    std::vector<Ref<Sprite>> sprites;
    for (const Ref<Texture>& sheet : sheets)
        for (int i = 0; i < spritesPerSheet; ++i) {
            // Created sheet by sheet, so that sprite i has the same sheet and mover as in
            // PlainLoop.
            sprites.push_back(Sprite::createWithTexture(sheet, { {}, { side, side } }));
            scene->addChild(sprites.back());
        }
    director.replaceScene(scene);
    director.step(0);
    for (auto _ : state) {
        for (std::size_t i = 0; i < sprites.size(); ++i) {
            movers[i].move();
            sprites[i]->setPosition(movers[i].place);
            sprites[i]->setRotation(movers[i].degrees);
        }
        director.draw();
        glFinish();
    }
}
