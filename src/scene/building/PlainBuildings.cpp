// Screens of the buildings that produce nothing to order.

#include "classLoad/ClassLoader.h"
#include "engine/draw/TextureCache.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/building/BuildingScene.h"

using namespace engine;

namespace {

// The plain building screen without a row of tabs.
class ResourceScene : public BuildingScene {
protected:
    bool hasTabs() const override { return false; }
};
// Adds nothing to the plain building screen; its own type lets it have its own name below.
class GodownScene : public BuildingScene { };

// The command centre's screen, whose second page tells what the building is good for.
class CommandCenterScene : public BuildingScene {
public:
    CommandCenterScene() { TextureCache::instance().report(); }

protected:
    std::vector<const char*> pageNames() const override { return { "function" }; }
    Ref<Node> makePage(Page) override
    {
        // The numbers end the keys of the texts, and their order here is the order on the page,
        // where 12 comes before 11.
        constexpr int lines[] { 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 11 };
        constexpr int lastOfGeneral = 4;
        auto page = Node::create();
        float y = pageSize().height - 20;
        for (int line : lines) {
            auto text = Label::create(
                Global::translate("command_scene_info_" + std::to_string(line)), "Helvetica", 22, { 560, 0 }, HorizontalAlignment::Left);
            text->setColor(Global::globalBlue);
            text->setAnchorPoint(0, 1);
            text->setPosition(40, y);
            // `y` is the upper edge of each text, as the anchor is at its top left. Texts wrap at
            // a width of 560, so their height is known only once they are made. A text 30 high at
            // 600 puts the next one at 556, or at 536 after the last general line, which has a
            // wider gap below it.
            y -= text->getContentSize().height + (line == lastOfGeneral ? 34.f : 14.f);
            page->addChild(text);
        }
        return page;
    }
};

Delegating<ResourceScene> resourceScene("ResourceScene");
Delegating<GodownScene> godownScene("GodownScene");
Delegating<CommandCenterScene> commandCenterScene("CommandCenterScene");

} // namespace
