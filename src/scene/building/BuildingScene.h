#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/building/BuildBoard.h"

#include <vector>

// The screen of a building: what it is, what can be done with it, and on further pages what it makes.
class BuildingScene : public PagedScreen, public Openable {
public:
    // Gets the site, as a BuildingSite.
    void open(engine::Object* site) override;
    bool init(int site, int type);
    using PagedScreen::init;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    static constexpr Page BuildingPage = FirstPage;
    static constexpr Page ProducePage = SecondPage;
    static constexpr Page ProcessPage = ThirdPage;

    // The captions of the further pages, by key
    virtual std::vector<const char*> pageNames() const { return {}; }
    // Without them, what they leave free is used.
    virtual bool hasTabs() const { return true; }
    virtual void flush();
    // Of what may be built on an empty site: there is one page only, and no building yet.
    virtual bool isOffer() const { return false; }

    int getSite() const { return m_site; }
    int getType() const { return m_type; }
    virtual engine::Ref<Building> getBuilding() const { return BuildBoard::buildingFor(m_site, m_type); }
    virtual int getLevel() const; // 0 while the site is empty
    // What the building is
    virtual engine::Ref<engine::Node> makeInfo(Building& building);
    // What can be done with it; null for nothing
    virtual engine::Ref<BuildBoard> makeBoard() const { return BuildBoard::create(m_site, m_type); }

private:
    engine::Ref<engine::Node> m_buildingPage; // of the building itself
    engine::Ref<BuildBoard> m_board;
    engine::Ref<engine::Node> m_info;
    int m_site = 0;
    int m_type = 0;
    bool m_wasEmpty = false;
};
