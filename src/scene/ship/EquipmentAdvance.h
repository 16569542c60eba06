#pragma once

#include "game/ship/EquipmentFeed.h"
#include "scene/ship/PieceScreen.h"

// Trains a piece of equipment: it learns from experience props and spare pieces, which are used up.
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
    // False, and he is told, where there is no piece that can learn.
    bool checkPiece() const;

    void showFeed();
    void showLevel(const Equipment& piece);
    void showProgress(const Equipment& piece, float progress);
    // Its level, and behind the point what it has learned of the next one
    static float progressOf(const Equipment& piece);

    State m_state = Idle;
    EquipmentFeed m_feed;
    float m_progress = 0; // that shows while the piece rises
    float m_reached = 0;
};
