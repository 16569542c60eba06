/*
 * Asks the server for bosses first and shows a panel only when the list arrives. The parameter
 * picks one of two questions and one of two sets of texts, and the choice travels with the
 * callback as isNian. From there show writes a headline with the number of bosses, and add words
 * one line for each.
 */
#include "classLoad/ClassLoader.h"
#include "dialogs/Asker.h"
#include "dialogs/TipPanel.h"
#include "game/boss/WorldBossHandler.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "sample/Factories.h"
#include "sample/island/PreviewIsland.h"

using namespace engine;

namespace {

// Tells in a pane over any screen where the world map's bosses are.
class WorldBossTip : public Object, public Openable {
public:
    // Opens with an Integer other than 0 for the Nian, else for the world bosses.
    void open(Object* parameter) override
    {
        auto* number = as<Integer>(parameter);
        const bool isNian = number && number->value != 0;
        // The answer can arrive after the asker has gone; the list is then dropped without a
        // panel.
        auto question = make<WorldBossHandler>([isNian, asker = Asker()](const Array& bosses) {
            if (asker.isThere())
                show(bosses, isNian);
        });
        if (isNian)
            question->getNianDataFromServier();
        else
            question->getBossDataFromServier();
    }

private:
    static void show(const Array& bosses, bool isNian)
    {
        TipPanel panel(Global::translate(isNian ? "Nian_Boss_tip_Text" : "world_Boss_tip_Text", static_cast<int>(bosses.size())));
        for (const Ref<Object>& entry : bosses)
            add(panel, *as<WorldBossHandler::BossItem>(entry), isNian ? "nian_Boss_tip_Content" : "world_Boss_tip_Content");
        panel.open();
    }

    static void add(TipPanel& panel, const WorldBossHandler::BossItem& boss, const std::string& key)
    {
        const auto* island = IslandFactory::instance()->getSample<PreviewIsland>(boss.islandSid);
        // A boss whose island has no sample is listed with level 0.
        int level = island ? island->getLevel() : 0;
        if (boss.kind != WorldBossHandler::BossItem::onMap)
            return panel.tell(Global::translate(key + "_1", level));
        // Both coordinates are raised by one for display, so x 0 and y 4 read as 1 and 5.
        panel.tell(Global::translate(key, level, boss.x + 1, boss.y + 1));
    }
};

Delegating<WorldBossTip> worldBossTip("WorldBossTip");

} // namespace
