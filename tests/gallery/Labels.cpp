#include "gallery/Page.h"

#include "engine/text/Label.h"

using namespace engine;

namespace {

Page labels("Labels", [](Layer& stage) {
    auto add = [&stage](const Ref<Label>& label, float y, Color3 color = {}) {
        label->setPosition(320, y);
        label->setColor(color);
        stage.addChild(label);
    };
    add(Label::create("Helvetica 28", "Helvetica", 28), 840);
    add(Label::create("Helvetica-Bold 36", "Helvetica-Bold", 36), 780, { 255, 190, 90 });
    add(Label::create("海军上将 · адмирал · أميرال · ⚓🚢", "Helvetica", 30), 710);
    const std::string text = "The fleet reached Port Halcyon before dawn and found the harbour empty.";
    add(Label::create(text, "Helvetica", 24, { 400, 0 }, HorizontalAlignment::Left), 620, { 150, 210, 255 });
    add(Label::create(text, "Helvetica", 24, { 400, 0 }, HorizontalAlignment::Center), 520);
    add(Label::create(text, "Helvetica", 24, { 400, 0 }, HorizontalAlignment::Right), 420, { 150, 255, 190 });
    add(Label::create("broken \xC3\x28 \xFF bytes", "Helvetica", 24), 340);
    add(Label::create("small print, 14", "Helvetica", 14), 290, { 160, 160, 160 });
});

} // namespace
