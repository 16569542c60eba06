#pragma once

#include "client/ChangeListener.h"
#include "game/guide/GuideDriver.h"

#include <string>

// The two tutorials of the espionage building: the first spy is hired, equipped, promoted and sent on patrol, and later he is
// trained. The server keeps how far the player is; one that he leaves goes on with his next visit.
class spyGuideManager : public GuideDriver, public client::ChangeListener {
public:
    // The building has opened.
    static void guideAction();
    // A spy has been promoted, which can open his training.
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
    void lost() override { destroy(); }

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
    bool m_isSkipping = false; // the server hasn't answered yet
};
