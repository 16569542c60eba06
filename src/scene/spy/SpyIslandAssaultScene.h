#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyOrder.h"

class TargetInfo;

// The islands that a spy has found so far, each with a way to note it. It is opened with the order for the search.
class SpyIslandAssaultScene : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void flushInfo() const;
    void showRow(engine::Node& row, const engine::Ref<TargetInfo>& island) const;

    engine::Ref<SpyOrder> m_order;
};
