#pragma once

#include "engine/draw/Image.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/touch/TouchDispatcher.h"
#include "engine/widget/MenuItem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>
#include <vector>

// A stage for one test: an empty scene runs, time passes when the test says so, fingers tap, and pictures are really
// drawn, but without a display.
class Stage : public testing::Test {
protected:
    Stage();
    ~Stage() override;

    // Lets time pass in frames of a sixtieth of a second.
    void pass(float seconds);
    void tap(engine::Point place);
    // Taps on this text, for instance that of a button. Fails if the text isn't on the screen.
    void tapOn(const std::string& text);
    void drag(engine::Point from, engine::Point to, int steps = 10);

    // Makes an invisible button of 100 x 100 points around the place. The caller has to add it to a menu.
    static engine::Ref<engine::MenuItem> makeButton(engine::Point place, int& taps);
    static void addFrame(const std::string& name, const engine::Image& picture);

    // All texts on the screen, from back to front: EXPECT_THAT(texts(), Contains("Harbour shop"))
    std::vector<std::string> texts() const;

    // Draws the scene and returns the colour at a place in world space.
    engine::Color4 colorAt(engine::Point place);

    engine::Director& director = engine::Director::instance();
    engine::TouchDispatcher& touches = director.getTouchDispatcher();
    engine::Ref<engine::Scene> scene;

private:
    engine::Image m_picture;
};
