#pragma once

#include "game/main/MainRequests.h"
#include "scene/main/ShortcutNode.h"

#include <vector>

class Building;
class Product;

// Shows how many services of the given types are active.
class ServiceShortcutNode : public ShortcutNode {
public:
    static constexpr int eventTapped = 1077;

    ServiceShortcutNode(std::string name, std::vector<int> serviceTypes)
        : ShortcutNode(std::move(name))
        , m_serviceTypes(std::move(serviceTypes))
    {
    }
    void link() override { fire(eventTapped, this); }
    void show() override;
    bool isConcernedBy(int event) const override;

private:
    std::vector<int> m_serviceTypes;
};

// Shows what one building makes, and how long that takes.
class SingleBuildShortcutNode : public ShortcutNode {
public:
    SingleBuildShortcutNode(std::string name, int buildingIndex, int tapCode)
        : ShortcutNode(std::move(name))
        , m_buildIndex(buildingIndex)
        , m_tapCode(tapCode)
    {
    }
    void link() override { fire(m_tapCode, this); }
    void show() override;
    int getBuildIndex() const { return m_buildIndex; }
    virtual std::string getIconStyle(const Product& product) const;

    void change(engine::Object* source, int code) override;
    void changeOO(engine::Object* source, int code, engine::Object* first, engine::Object* second) override;

protected:
    void setBuildIndex(int index) { m_buildIndex = index; }
    void showProduct(const Product& product);
    void showIdle(const std::string& text);

private:
    int m_buildIndex;
    int m_tapCode;
};

class TechnologyShortcutNode : public SingleBuildShortcutNode {
public:
    using SingleBuildShortcutNode::SingleBuildShortcutNode;
    std::string getIconStyle(const Product& product) const override;
};

// Shows how many buildings of a type are busy. If all are, shows the product that is finished first.
class MultiBuildShortcutNode : public SingleBuildShortcutNode {
public:
    MultiBuildShortcutNode(std::string name, int buildingType, int tapCode)
        : SingleBuildShortcutNode(std::move(name), 0, tapCode)
        , m_type(buildingType)
    {
    }
    void show() override;

private:
    int m_type;
};

// Shows how many building queues are busy. If all are, shows when the first one is free.
class BuildShortcutNode : public ShortcutNode {
public:
    using ShortcutNode::ShortcutNode;
    void link() override { fire(MainRequests::eventBuildings, this); }
    void show() override;

    bool isConcernedBy(int event) const override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeO(engine::Object* source, int code, engine::Object* building) override;

private:
    int m_target = -1; // the site whose job ends first; -1 while a queue is free
};

// Offers another building queue.
class BuildingQueueShortNode : public ShortcutNode {
public:
    static constexpr int eventOpen = 1092;

    using ShortcutNode::ShortcutNode;
    bool init(const std::string& layout) override;
    void link() override;
    void change(engine::Object* source, int code) override;

private:
    void noteSeen();
};
