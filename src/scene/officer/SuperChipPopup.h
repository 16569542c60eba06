#pragma once

#include "sample/officer/OfficerEquipInfo.h"
#include "scene/PopupScreen.h"

// A popup about a slot for a super chip: what the chip in that slot does, and what its next level costs
class SuperChipPopup : public PopupScreen {
public:
    // Does nothing if the officer is gone or his slot has no chip to describe.
    static void open(int officerId, int slot);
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
    int m_shown = 0; // sid of the chip that the popup describes
};
