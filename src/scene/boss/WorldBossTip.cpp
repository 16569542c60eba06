#include "classLoad/ClassLoader.h"
#include "game/boss/WorldBossHandler.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "parser/Factories.h"
#include "sample/island/PreviewIsland.h"
#include "scene/TipPanel.h"

using namespace engine;

namespace {

// Where the bosses of the world map are, in a pane over any screen
class WorldBossTip : public Object, public Openable {
public:
    // A number other than 0 asks for the Nian.
    void open(Object* parameter) override
    {
        auto* number = as<Integer>(parameter);
        if (number && number->value != 0)
            make<WorldBossHandler>([](const Array& bosses) {
                show(bosses, "nian_Boss_tip_Content", Global::translate("Nian_Boss_tip_Text"));
            })->getNianDataFromServier();
        else
            make<WorldBossHandler>([](const Array& bosses) {
                show(bosses, "world_Boss_tip_Content", Global::translate("world_Boss_tip_Text", static_cast<int>(bosses.size())));
            })->getBossDataFromServier();
    }

private:
    static void show(const Array& bosses, const std::string& key, const std::string& title)
    {
        TipPanel panel(title);
        for (const Ref<Object>& entry : bosses)
            add(panel, *as<WorldBossHandler::BossItem>(entry), key);
        panel.open();
    }

    static void add(TipPanel& panel, const WorldBossHandler::BossItem& boss, const std::string& key)
    {
        const auto* island = IslandFactory::instance()->getSample<PreviewIsland>(boss.islandSid);
        int level = island ? island->getLevel() : 0;
        if (boss.kind != WorldBossHandler::BossItem::onMap)
            return panel.tell(Global::translate(key + "_1", level));
        panel.tell(Global::translate(key, level, boss.x + 1, boss.y + 1));
    }
};

Delegating<WorldBossTip> worldBossTip("WorldBossTip");

} // namespace
