#pragma once

#include "engine/base/Callback.h"
#include "game/battle/FightReader.h"
#include "sample/AwardObj.h"

#include <map>

namespace engine {
class Node;
}
class XmlContext;

// A battle that is to be replayed.
struct FightReplay : engine::Object {
    // How far a condition of the great channel has been fulfilled
    struct Condition {
        int current = 0;
        int target = 0;
        bool isFulfilled = false;
    };
    using Awards = std::vector<AwardObj>;
    using Conditions = std::map<int, Condition>; // by sid

    engine::Ref<engine::Dictionary> info;
    FightReader::Events events;
    Awards awards;
    Conditions conditions;
    bool showsSkipButton = false; // from the start
};

// Whoever has a battle from the server shows it so:
//   auto info = make<Dictionary>();
//   FightManager::Events events;
//   FightManager::bytesReadTotalCommonBattleData(buffer, *info, events);
//   info->set("battleStarRank", make<Integer>(stars));
//   FightManager::instance()->init(info, events, awards);
class FightManager : public engine::Object, public FightReader {
public:
    static constexpr int eventTutorialOver = 1064; // the battle that the tutorial begins with
    static constexpr int eventWon = 1083; // and the player sees it

    static FightManager* instance();
    // The effects that battles show, by name; each is a copy.
    XmlContext* getContext() { return m_context.get(); }

    // Shows the battle behind a curtain.
    void init(engine::Ref<engine::Dictionary> info, Events events, FightReplay::Awards awards = {}, FightReplay::Conditions conditions = {},
        bool showsSkipButton = false);

    // From the curtain before a battle to the battle's end
    static bool isShowing();

    // Closes a curtain over the running scene, calls with it, and opens it again.
    static void closeCurtain(const engine::Callback<engine::Node*>& whenClosed, const engine::Ref<engine::Object>& userObject = nullptr);

private:
    FightManager();
    void initTheFightSceneAndShow(engine::Node* curtain);

    engine::Ref<XmlContext> m_context;
};
