#pragma once

#include "engine/base/Object.h"
#include "game/guide/GuideDisplay.h"
#include "game/guide/GuideEvent.h"
#include "parser/XmlContext.h"

// Leads through a chain of steps. Each tutorial has a driver, which says where it begins, what comes after its end, and
// what it waits for.
class GuideDriver : public engine::Object {
public:
    static constexpr int eventShowPort = 1280; // the main screen does
    static constexpr int eventScrollView = 1081; // port, island or chart, to a point in them
    static constexpr int eventScrollMenu = 1082;

    ~GuideDriver() override;

    // All steps, and what else the tutorials' file holds
    static XmlContext& data();
    static void clearXml();
    // Null where there is none.
    template <class Step = GuideEvent> static Step* stepNamed(const std::string& id) { return engine::as<Step>(data().get(id).get()); }

protected:
    GuideDriver();

    template <class Step = GuideEvent> Step* getStep() const { return engine::as<Step>(m_step.get()); }
    void setStep(GuideStep* step) { m_step = engine::Ref<GuideStep>(step); }
    // The following step, or the end.
    virtual void nextGuide() = 0;
    virtual void corner() = 0;
    // The player isn't where the step needs him,
    virtual void lost() { }
    virtual void found() { } // and has come there

    // Brings the view that the step belongs to, and shows it.
    void show();
    // The player may have gone anywhere.
    void forgetView() { m_sceneId = 0; }
    GuideDisplay& getDisplay() const { return *m_display; }

private:
    void finishGuide();
    void bringView(const GuideEvent& step);

    static engine::Ref<XmlContext> context;

    engine::Ref<GuideDisplay> m_display;
    engine::Ref<GuideStep> m_step;
    int m_sceneId = 0; // the view that was last asked for
};
