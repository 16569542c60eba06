#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"

class spyInfo;
class spyTrainInfo;

// Here the player trains a spy, in one subject of each kind. Opens with the spy's id.
class spyTrainingMainScene : public SlidingScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    spyInfo* getSpy() const;
    template <class T = engine::Node> T* part(std::initializer_list<int> path) const { return m_root->getChildByPath<T>(path); }
    void createNodeWithId();
    void flush();
    void flushUpNode(const spyInfo& spy) const;
    void flushDownNode(const spyInfo& spy) const;
    void choiceOneTraining(int sid);
    void choiceTraining();
    void resetTraing();
    void sureResetTraining();
    // Returns whether the spy is at work. If he is, tells the player that he can't be trained now.
    bool isBusy(const char* onPatrol, const char* atTarget) const;

    int m_spyId = 0;
    int m_sid = 0; // sid of the training that is shown
};
