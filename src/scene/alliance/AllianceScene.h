#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The player's alliance: what it is and does, its members, and what else is going on. The screen closes when he has no
// alliance any more. openScreen("AllianceScene") works for every player: one without an alliance is shown where to find
// or found one.
class AllianceScene : public PagedScreen, public Openable {
public:
    static engine::Ref<AllianceScene> create() { return engine::createNode<AllianceScene>(); }
    bool init() override;
    void open(engine::Object* parameter) override;
    void onExit() override;
    void close() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    static void askForRank();
    void markRequests();

    static inline int lastUpdataTime = 0; // when the game last asked for the alliance's rank
    static inline int rankedPower = 0; // the alliance's power when the game last asked for the rank
};
