#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/building/BuildBoard.h"

#include <vector>

// The screen of a building. The first page has its description and the buttons to build and upgrade; derived screens
// add pages for what the building produces.
class BuildingScene : public PagedScreen, public Openable {
public:
    // `site` is the BuildingSite to show.
    void open(engine::Object* site) override;
    bool init(int site, int type);
    using PagedScreen::init;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    static constexpr Page BuildingPage = FirstPage;
    static constexpr Page ProducePage = SecondPage;
    static constexpr Page ProcessPage = ThirdPage;

    // keys of the captions of all pages but the first
    virtual std::vector<const char*> pageNames() const { return {}; }
    // A screen without tabs uses their room for its page.
    virtual bool hasTabs() const { return true; }
    virtual void flush();
    // Whether the screen offers buildings for an empty site. Such a screen has a single page.
    virtual bool isOffer() const { return false; }

    int getSite() const { return m_site; }
    int getType() const { return m_type; }
    virtual engine::Ref<Building> getBuilding() const { return BuildBoard::buildingFor(m_site, m_type); }
    virtual int getLevel() const; // the building's level, 0 while the site is empty
    virtual engine::Ref<engine::Node> makeInfo(Building& building);
    // Makes the part with buttons and costs; null if the building has none.
    virtual engine::Ref<BuildBoard> makeBoard() const { return BuildBoard::create(m_site, m_type); }

private:
    engine::Ref<engine::Node> m_buildingPage; // the page with `m_info` and `m_board`
    engine::Ref<BuildBoard> m_board;
    engine::Ref<engine::Node> m_info;
    int m_site = 0;
    int m_type = 0;
    bool m_wasEmpty = false;
};
