#pragma once

#include "game/guide/GuideDriver.h"

// A short tour that the little helper gives. It keeps no progress and waits for nothing but taps.
class AssistantManager : public GuideDriver {
public:
    static constexpr int eventSwitched = 2066; // the helper has gone, or the player has switched it
    static constexpr int eventLeadsOn = 2069; // in the port as it is at first,
    static constexpr int eventHidesTips = 2070; // and without its tips

    // Begins with the step of this id. Without one nothing happens.
    static void assistantAction(const std::string& name);
    static void destroy();

protected:
    void nextGuide() override;
    void corner() override { destroy(); }
    void lost() override { destroy(); }

private:
    static engine::Ref<AssistantManager> assistantManager;
};
