#pragma once

#include "client/ChangeListener.h"
#include "engine/base/Object.h"

// Notices what may have finished a task, and has the server asked for news. It finishes nothing itself.
class Condition : public engine::Object, public client::ChangeListener {
protected:
    void askForNews();
};

// A building of one type has been built or upgraded.
class BuildCondition : public engine::Copying<BuildCondition, Condition> {
public:
    void setBuildingType(int type) { m_buildingType = type; }
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    int m_buildingType = 0;
};

// Any building has.
class BuildAnyCondition : public engine::Copying<BuildAnyCondition, Condition> {
public:
    void changeO(engine::Object* source, int code, engine::Object* object) override;
};

// A building of one type has made something.
class ProduceCondition : public engine::Copying<ProduceCondition, Condition> {
public:
    void setBuildingType(int type) { m_buildingType = type; }
    void changeOO(engine::Object* source, int code, engine::Object* product, engine::Object* left) override;

private:
    int m_buildingType = 0;
};
