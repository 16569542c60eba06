#pragma once

#include "game/ship/StepUpCost.h"
#include "scene/ship/PieceScreen.h"

// The screen on which the player lifts a piece of equipment to its next tier, once the piece has reached its highest level
class EquipmentUpSteps : public PieceScreen {
public:
    static engine::Ref<EquipmentUpSteps> create() { return engine::createNode<EquipmentUpSteps>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    bool isBusy() const override { return m_isBusy; }
    void choosePiece() override;
    void showPiece() override;

private:
    void sureUpSteps();
    void done(bool succeeded);
    void stepsSuccessful();
    void showCard(int card, const Equipment* piece, int level);
    void showCosts(const Equipment* piece);
    std::string obstacle(const Equipment& piece) const;

    bool m_isBusy = false;
};
