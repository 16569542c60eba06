#pragma once

#include "common/MapGrid.h"
#include "decor/ScrollView.h"
#include "engine/layout/SelectorResolver.h"
#include "sample/island/PreviewIsland.h"
#include "scene/GameScreen.h"
#include "scene/map/CoordinateField.h"
#include "scene/map/FleetLines.h"
#include "scene/map/MapCells.h"
#include "scene/map/MiniMap.h"
#include "scene/map/PositionBanner.h"
#include "scene/map/SeaTiles.h"
#include "support/CloudLayer.h"

#include <array>
#include <optional>
#include <set>
#include <unordered_map>

// The world map that all players of a server share, with homes, islands and fleets under way. The game knows only the
// cells around places that the player has looked at, and asks the server for more in blocks.
class WorldScene : public GameScreen<engine::Layer>, public MapGrid, public engine::ScrollViewDelegate, public engine::SelectorResolver {
public:
    static constexpr int eventJump = 1071; // fired by changeI with the cell to which the map shall jump
    static constexpr int eventCellLeft = 4117; // fired by changeI with a cell whose island or player has gone
    static constexpr int scrollViewTag = 3004;

    static engine::Ref<WorldScene> create() { return engine::createNode<WorldScene>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    // Also keeps a hidden map from taking touches.
    void setVisible(bool visible) override;

    static engine::Point centreOf(int cell);
    // Moves the view so that the cell is in the middle, or as close to it as the map's edge allows.
    void focus(int column, int row);
    int getCentre() const; // the cell in the middle of the view
    // Asks the server anew for all islands in view.
    void flushWorldScene();

    // Adds the arrow to the main screen, beside the map.
    void createLocationArrow();
    void setLocationArrowVisible(bool visible);

    // The request for a home is FleetRequest::GetHome and the cell. Its answer goes to `showIslandInfo`.
    static void showIslandInfo(client::ActionEvent& event, PreviewIsland* island);

    MapCells& getCells() { return *m_cells; }
    const FleetLines& getFleets() const { return *m_fleets; }
    ScrollView* getMapView() const { return m_mapView.get(); }

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void scrollViewDidScroll(engine::Scroller*) override;
    void scrollOver(engine::Scroller*) override;
    void scrollViewDidStopMove(engine::Scroller*) override { m_clouds->stopCoasting(); }

    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeII(engine::Object* source, int code, int cell, int state) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void updateScene() { showSceneByLocation(getCentre()); }
    void showSceneByLocation(int cell);
    template <class Visit> bool eachCellInSight(Visit visit) const;
    void getIslandInfoIfNeeded(int start, int width, int height);
    void askInQuiet();
    void askOnceMore();
    void takeBlock(client::ActionEvent& event);
    void takeIsland(client::IoBuffer& buffer);
    void forgetIslands();
    void reload(int cell);
    PreviewIsland* islandOn(int cell) const;
    static int guideIslandCell();
    void addGuideIsland();
    void showAlly(const std::string& name, bool isAlly);
    void flushNames();

    void makeBorder();
    void showCoordinates(int cell);
    void jumpTo(int cell);
    void toggleMiniMap();
    void mainTown();
    void collect();
    void searchIsland();
    void typeCoordinate(CoordinateField& field);
    void openWorldSearchScene();
    void iconBlink(int cell);
    void flashBackground();
    void flushLocationArrow();
    void scrollStop() { m_banner.leave(); }

    void choiceIsland(engine::Object* button);
    void choiceWater(engine::Object* button);
    void openWaterPrompt(int cell);
    void showTapped(client::ActionEvent& event);

    engine::Ref<engine::Node> m_border;
    engine::Ref<engine::MenuItem> m_searchButton;
    engine::Ref<CoordinateField> m_inputBoxX;
    engine::Ref<CoordinateField> m_inputBoxY;
    engine::Ref<CloudLayer> m_clouds;
    engine::Ref<engine::Node> m_map; // holds all that scrolls
    engine::Ref<ScrollView> m_mapView;
    std::optional<SeaTiles> m_sea;
    std::optional<MapCells> m_cells;
    std::optional<FleetLines> m_fleets;
    std::optional<MiniMap> m_miniMap;
    PositionBanner m_banner;

    std::unordered_map<int, engine::Ref<PreviewIsland>> m_islandCache; // known cells of the world map; null is open water
    std::set<std::array<int, 3>> m_requestedBlocks; // first cell, width and height of the blocks asked for since the last answer
    std::int64_t m_lastRequestTime = 0;
    bool m_hasAskedOnceMore = false; // whether the map has asked again by itself since the last answer
    int m_centerIndex = 0;
    int m_rowsAround = 0; // rows that are in view above the centre, and as many below
    int m_columnsAround = 0;
    engine::Ref<PreviewIsland> m_tapped; // the tapped island that the server hasn't described yet
    bool m_locationArrowVisible = false;
    bool m_wasAway = false;
};
