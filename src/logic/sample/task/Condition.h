#pragma once

#include "client/ChangeListener.h"
#include "engine/base/Object.h"

// Hears of events that may have finished a task, and asks the server whether they have. Only the server finishes tasks.
class Condition : public engine::Object, public client::ChangeListener {
protected:
    void askForNews();
};

// Asks the server about the task when a building of one type has been built or upgraded.
class BuildCondition : public engine::Copying<BuildCondition, Condition> {
public:
    void setBuildingType(int type) { m_buildingType = type; }
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    int m_buildingType = 0;
};

// Asks the server about the task when any building has been built or upgraded.
class BuildAnyCondition : public engine::Copying<BuildAnyCondition, Condition> {
public:
    void changeO(engine::Object* source, int code, engine::Object* object) override;
};

// Asks the server about the task when a building of one type has made something.
class ProduceCondition : public engine::Copying<ProduceCondition, Condition> {
public:
    void setBuildingType(int type) { m_buildingType = type; }
    void changeOO(engine::Object* source, int code, engine::Object* product, engine::Object* left) override;

private:
    int m_buildingType = 0;
};
