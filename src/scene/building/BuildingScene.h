#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/core/Openable.h"
#include "scene/GameScreen.h"
#include "scene/building/BuildBoard.h"

#include <vector>

// The screen of a building: what it is, what can be done with it, and on further pages what it makes.
class BuildingScene : public GameScreen<>, public engine::SelectorResolver, public Openable {
public:
    // Gets the site, as a BuildingSite.
    void open(engine::Object* site) override;
    bool init(int site, int type);
    using GameScreen::init;
    void close();
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    enum Page { BuildingPage, ProducePage, ProcessPage };

    // The captions of the further pages, by key
    virtual std::vector<const char*> pageNames() const { return {}; }
    virtual engine::Ref<engine::Node> makePage(Page) { return nullptr; }
    virtual void flush();
    // Of what may be built on an empty site: there is one page only, and no building yet.
    virtual bool isOffer() const { return false; }
    void choose(Page page);
    Page getPage() const { return m_page; }

    // Where pages lie
    engine::Size pageSize() const;

    int getSite() const { return m_site; }
    int getType() const { return m_type; }
    engine::Ref<Building> getBuilding() const { return BuildBoard::buildingFor(m_site, m_type); }
    int getLevel() const; // 0 while the site is empty

private:
    void makeTabs();

    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildBoard> m_board;
    engine::Ref<engine::Node> m_info;
    engine::Ref<engine::Node> m_pages[3];
    Page m_page = BuildingPage;
    int m_site = 0;
    int m_type = 0;
    bool m_wasEmpty = false;
    bool m_isClosing = false;
};
