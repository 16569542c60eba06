#pragma once

#include "game/ship/EquipmentFeed.h"
#include "scene/ship/PieceScreen.h"

// The screen on which the player trains a piece of equipment. This uses up experience props and spare pieces.
class EquipmentAdvance : public PieceScreen {
public:
    static engine::Ref<EquipmentAdvance> create() { return engine::createNode<EquipmentAdvance>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void update(float seconds) override;

protected:
    bool isBusy() const override { return m_state != Idle; }
    void choosePiece() override;
    void showPiece() override;

private:
    enum State { Idle, Pending, Rising };

    void openMaterialList();
    void oneKey();
    void setFeed(EquipmentFeed feed);
    void sureAdvance();
    void advance();
    void done(bool succeeded);
    void finish();
    // Whether the player has chosen a piece below its highest level. If not, tells him what is wrong.
    bool checkPiece() const;

    void showFeed();
    void showLevel(const Equipment& piece);
    void showProgress(const Equipment& piece, float progress);
    // The piece's level as a whole number, plus the part of the next level that it has learned
    static float progressOf(const Equipment& piece);

    State m_state = Idle;
    EquipmentFeed m_feed;
    float m_progress = 0; // the level that the bar shows while it rises to m_reached
    float m_reached = 0;
    float m_speed = 0; // levels a second
};
