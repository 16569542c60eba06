/*
 * Joins a scroll view to a callback: show() replaces the cells with those of the given servers,
 * and a tap on a cell's button passes its server to the callback.
 */
#pragma once

#include "decor/ScrollView.h"
#include "game/login/ServerEntry.h"

#include <vector>

// Servers in rows, from which the player picks one.
class ServerGrid : public engine::Node {
public:
    using Chosen = engine::Callback<const ServerEntry&>;

    static engine::Ref<ServerGrid> create(engine::Size size, Chosen chosen)
    {
        return engine::createNode<ServerGrid>(size, std::move(chosen));
    }
    using Node::init;
    bool init(engine::Size size, Chosen chosen);

    void show(const std::vector<ServerEntry>& servers);

private:
    engine::Ref<engine::Node> makeCell(const ServerEntry& server) const;

    Chosen m_chosen;
    engine::Ref<ScrollView> m_view;
};
