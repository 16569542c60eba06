#pragma once

#include "sample/officer/OfficerEquipInfo.h"
#include "scene/PopupScreen.h"

// One slot of an officer: what its chip does, and what the next level would cost.
class SuperChipPopup : public PopupScreen {
public:
    static void open(int officerId, int slot); // nothing where there is no chip to speak of
    bool init(int officerId, int slot);
    using PopupScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    const OfficerEquipInfo* chip() const;
    void flush();
    void order();

    int m_officer = 0;
    int m_slot = 0;
};
