#pragma once

#include "engine/base/Object.h"
#include "game/guide/GuideDisplay.h"
#include "game/guide/GuideEvent.h"
#include "parser/XmlContext.h"

// Leads through a chain of steps. Each tutorial has a driver of its own, which knows where the chain begins, how it ends,
// and which events its steps wait for.
class GuideDriver : public engine::Object {
public:
    static constexpr int eventShowPort = 1280;
    static constexpr int eventScrollView = 1081; // fired with changeII: the offset to which port, island or chart scroll their map
    static constexpr int eventScrollMenu = 1082;

    ~GuideDriver() override;

    // The tutorials' file, with all steps
    static XmlContext& data();
    static int numberOf(std::string_view id); // a number in that file; 0 if it has none with this id
    static void clearXml();
    // Returns null if there is no such step.
    template <class Step = GuideEvent> static Step* stepNamed(const std::string& id) { return engine::as<Step>(data().get(id).get()); }

protected:
    GuideDriver();

    template <class Step = GuideEvent> Step* getStep() const { return engine::as<Step>(m_step.get()); }
    void setStep(GuideStep* step) { m_step = engine::Ref<GuideStep>(step); }
    // Shows the next step, or ends the tutorial.
    virtual void nextGuide() = 0;
    virtual void corner() = 0;
    // Called when the current step's target isn't found on the screen.
    virtual void lost() { }
    virtual void found() { } // called when the target is there again

    // Goes on with nextGuide() once the screen that was opened for the tutorial stands.
    void beginSoon();
    // Opens the port or the island if the current step needs it, and shows the step.
    void show();
    // Lets the next step open its view again, since the player may have gone anywhere.
    void forgetView() { m_sceneId = 0; }
    GuideDisplay& getDisplay() const { return *m_display; }

private:
    void finishGuide();
    void bringView(const GuideEvent& step);

    static engine::Ref<XmlContext> context;

    engine::Ref<GuideDisplay> m_display;
    engine::Ref<GuideStep> m_step;
    int m_sceneId = 0; // the view that a step has asked for last
};
