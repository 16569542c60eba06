#pragma once

#include "scene/building/ProductionScene.h"

// The screen of a shipyard, which builds ships.
class ChuanWuScene : public ProductionScene {
protected:
    ProduceHandler::Kind getKind() const override { return ProduceHandler::Ships; }
    const char* tipName() const override { return "ship_tip.ccbi"; }
    const char* cancelPrompt() const override { return "ship_produce_cancel_prompt"; }
    bool canFriendsHelp() const override { return true; }
    int mostPieces(int sid) const override;
    std::string countOf(int sid) const override;
    engine::Ref<engine::Node> makeDescription(int sid) const override;
};

// The screen of the refit yard, which turns ships into better ones. It makes only ships that the player's best
// shipyard can build.
class UpgradeBuildingScene : public ChuanWuScene {
protected:
    std::vector<const char*> pageNames() const override;
    const char* actionName() const override { return "upgradeShip"; }
    const char* emptyText() const override { return "there_no_refit_ships"; }
    std::string lockOf(int neededLevel, int sid) const override;
    ProduceHandler::Kind getKind() const override { return ProduceHandler::Refit; }
    engine::Ref<engine::Object> makeProduct(int sid) const override;
};

// The screen of the advancement yard, which makes a flagship of the best ships of a class.
class AdvancedBuildingScene : public UpgradeBuildingScene {
protected:
    std::vector<const char*> pageNames() const override { return { "advancedShip", "chuanwu_scene_process" }; }
    const char* actionName() const override { return "advancedShip"; }
    const char* emptyText() const override { return "there_no_advance_ships"; }
    ProduceHandler::Kind getKind() const override { return ProduceHandler::Advance; }
    int helpedSid(int) const override { return -1; }
    std::string lockOf(int neededLevel, int sid) const override;
};
