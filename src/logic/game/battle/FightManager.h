#pragma once

#include "engine/base/Callback.h"
#include "game/battle/FightReader.h"
#include "sample/AwardObj.h"

#include <map>

namespace engine {
class Node;
}
class XmlContext;

// A battle to show, new or from a report, with what the player has won
struct FightReplay : engine::Object {
    // How far the player has met a condition of a stage in the great channel
    struct Condition {
        int current = 0;
        int target = 0;
        bool isFulfilled = false;
    };
    using Awards = std::vector<AwardObj>;
    using Conditions = std::map<int, Condition>; // conditions by their sid

    engine::Ref<engine::Dictionary> info;
    FightReader::Events events;
    Awards awards;
    Conditions conditions;
    bool showsSkipButton = false; // for a report's replay: it can be skipped at once, and ends without hints
};

// Shows battles. A handler that gets a battle from the server calls it like this:
//   auto info = make<Dictionary>();
//   FightManager::Events events;
//   FightManager::bytesReadTotalCommonBattleData(buffer, *info, events);
//   info->set("battleStarRank", make<Integer>(stars));
//   FightManager::instance()->init(info, events, awards);
class FightManager : public engine::Object, public FightReader {
public:
    static constexpr int eventTutorialOver = 1064; // fired when the battle at the beginning of the tutorial is over
    static constexpr int eventWon = 1083; // fired when the panel with the player's victory is shown

    static FightManager* instance();
    // The effects of battles, by name. Looking one up gives a copy.
    XmlContext* getContext() { return m_context.get(); }

    // Closes the curtain over the running scene, and opens it on the battle.
    void init(engine::Ref<engine::Dictionary> info, Events events, FightReplay::Awards awards = {}, FightReplay::Conditions conditions = {},
        bool showsSkipButton = false);

    // Whether a battle is shown, or its curtain is closing.
    static bool isShowing();

    // Closes a curtain over the running scene, calls the function with the curtain, and opens it again.
    static void closeCurtain(const engine::Callback<engine::Node*>& whenClosed, const engine::Ref<engine::Object>& userObject = nullptr);

private:
    FightManager();
    void initTheFightSceneAndShow(engine::Node* curtain);

    engine::Ref<XmlContext> m_context;
};
