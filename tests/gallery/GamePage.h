#pragma once

#include "gallery/Page.h"

#include "engine/text/Label.h"
#include "support/AnimatedBg.h"

// Prepares a page for the game's widgets: it has the game's texts, and the game's timer and events run while it shows.
void prepareGame(engine::Layer& stage);
// As prepareGame, but also with a practice server that answers the page's requests while it shows.
void prepareOnlineGame(engine::Layer& stage, int weather = 0); // weather: 1 is rain, 2 snow
// As prepareOnlineGame, but also with the game's static data and sprite sheets. Logs a player in and then calls `open`
// to fill the page.
void asPlayer(engine::Layer& stage, std::function<void(engine::Node& page)> open, int weather = 0);
// As asPlayer, but with a player to whom nearly everything is open.
void asAdmiral(engine::Layer& stage, std::function<void(engine::Node& page)> open);

void addButton(engine::Node& parent, const std::string& text, engine::Point place, std::function<void()> tapped);
void addCaption(engine::Node& parent, const std::string& text, engine::Point place);
engine::Ref<AnimatedBg> addSea(engine::Node& parent);
