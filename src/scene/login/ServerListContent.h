#pragma once

#include "scene/GameScreen.h"
#include "scene/login/ServerGrid.h"

#include <string>

// The servers of one area.
class ServerListContent : public GameScreen<engine::Node> {
public:
    static engine::Ref<ServerListContent> create(engine::Size size, ServerGrid::Chosen chosen)
    {
        return engine::createNode<ServerListContent>(size, std::move(chosen));
    }
    using Node::init;
    bool init(engine::Size size, ServerGrid::Chosen chosen);

    void showListItem(const std::string& area);
    // Asks the game centre once more for the area's servers.
    void flushServerList();

    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;

private:
    void flush();

    std::string m_area;
    engine::Ref<ServerGrid> m_grid;
};
