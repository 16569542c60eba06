#pragma once

#include "client/ChangeListener.h"
#include "game/guide/GuideDriver.h"

#include <string>

// The two tutorials of the espionage building. In the first, the player hires a spy, equips and promotes him and sends him
// on patrol; in the second, the spy is trained. The server keeps the player's step, so an unfinished tutorial goes on at
// the next visit.
class spyGuideManager : public GuideDriver, public client::ChangeListener {
public:
    // Starts a tutorial or goes on with it, when the player opens the espionage building.
    static void guideAction();
    // Starts the training tutorial if the promoted spy may be trained now.
    static void promoted();
    static void destroy() { manager = nullptr; }

    struct Course;
    spyGuideManager(const Course& course, int firstStep);
    ~spyGuideManager() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    void nextGuide() override;
    void corner() override { skipGuide(); }
    void lost() override;

private:
    static void begin(const Course& course, int step);
    static int lastStepOf(const Course& course);
    bool isDone(const GuideEvent& step) const;
    void finish() const;
    void skipGuide();
    void sureSkipGuide();
    void hearOfSkip(int code);
    void happened(int code);

    static engine::Ref<spyGuideManager> manager;

    const Course& m_course;
    std::string m_firstStep;
    engine::Ref<GuideEvent> m_stepBefore; // null at the first step
    bool m_isSkipping = false; // the server hasn't yet confirmed that the player skips the tutorial
};
