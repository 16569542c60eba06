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

// A stage for one test: an empty scene is running, time passes when the test says so, fingers tap, and
// pictures are drawn for real, without a display.
class Stage : public testing::Test {
protected:
    Stage();
    ~Stage() override;

    // Lets time pass in frames of a sixtieth second.
    void pass(float seconds);
    void tap(engine::Point place);
    // On the text of a button. Fails where the screen doesn't say this.
    void tapOn(const std::string& text);
    void drag(engine::Point from, engine::Point to, int steps = 10);

    // An unseen button of 100 x 100 points around the place. Whoever makes it puts it into a menu.
    static engine::Ref<engine::MenuItem> makeButton(engine::Point place, int& taps);
    // Makes the picture known as a sprite frame.
    static void addFrame(const std::string& name, const engine::Image& picture);

    // What can be read on the screen, from back to front: EXPECT_THAT(texts(), Contains("Harbour shop"))
    std::vector<std::string> texts() const;

    // The colour at a place in world space.
    engine::Color4 colorAt(engine::Point place);

    engine::Director& director = engine::Director::instance();
    engine::TouchDispatcher& touches = director.getTouchDispatcher();
    engine::Ref<engine::Scene> scene;

private:
    engine::Image m_picture;
};
