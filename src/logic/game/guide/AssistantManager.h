#pragma once

#include "game/guide/GuideDriver.h"

// A short tour by the little helper. A tour saves no progress, and its steps wait for nothing but taps.
class AssistantManager : public GuideDriver {
public:
    static constexpr int eventSwitched = 2066; // fired when a tour has ended, or the player has switched the helper's tips on or off
    static constexpr int eventLeadsOn = 2069; // fired when a tour begins, so the port takes its usual size
    static constexpr int eventHidesTips = 2070; // fired when a tour begins, so the port hides the helper's tips

    // Begins a tour with the step of this id. Does nothing if there is no such step.
    static void assistantAction(const std::string& name);
    static void destroy();

protected:
    void nextGuide() override;
    void corner() override { destroy(); }
    void lost() override { destroy(); }

private:
    static engine::Ref<AssistantManager> assistantManager;
};
