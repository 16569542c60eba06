#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyOrder.h"

class TargetInfo;

// Shows the islands that a spy's search has found so far, each with a button to bookmark it. Opens with the search's
// SpyOrder.
class SpyIslandAssaultScene : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    void change(engine::Object* source, int code) override;

private:
    void flushInfo() const;
    void showRow(engine::Node& row, const engine::Ref<TargetInfo>& island) const;

    engine::Ref<SpyOrder> m_order;
};
