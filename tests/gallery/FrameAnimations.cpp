/*
 * Plays twenty frame animations at once, in a captioned grid above the sea. For each file the loop
 * loads the animations, picks the sequence by name and repeats it on a sprite.
 */
#include "gallery/GamePage.h"

#include "animatePacker/AnimatePacker.h"
#include "engine/draw/Sprite.h"

using namespace engine;

namespace {

constexpr const char* files[] = { "seawaterA", "seawaterB", "seawaterC", "seawaterD", "seawaterD2", "seawaterD3", "seawaterE", "lighthouse",
    "white_bird_before", "white_bird_after", "color_bird_on", "color_bird_under", "awake_ani", "round_effect", "Activity_Go", "hq_tip",
    "rwani", "disk", "horn_effects", "EquipmentClick" };

Page frameAnimations("Frame animations", [](Layer& stage) {
    addSea(stage);
    AnimatePacker& packer = *Singleton<AnimatePacker>::getInstance();
    int index = 0;
    for (std::string file : files) {
        packer.loadAnimations("UIResource/public/" + file + ".xml");
        // A sequence usually has the name of its file. These two files differ, so a new file with
        // another name inside needs a case here too.
        std::string name = file == "hq_tip" ? "hqjy" : file == "horn_effects" ? "horn_world_effects" : file;
        // Four to a row, with the row found by whole division: index 5 lands at 245, 645, and the
        // last, 19, at 545, 120.
        Point place { 95.f + 150 * static_cast<float>(index % 4), 820.f - 175 * static_cast<float>(index / 4) };
        auto sprite = Sprite::create();
        sprite->setPosition(place);
        sprite->runAction(repeatForever(packer.getSequence(name)));
        stage.addChild(sprite);
        addCaption(stage, file, place - Point { 0, 75 });
        ++index;
    }
});

} // namespace
