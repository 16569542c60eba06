#pragma once

#include "gallery/Page.h"

#include "engine/text/Label.h"
#include "support/AnimatedBg.h"

// What pages with the game's own widgets share.

// Gives the page the game's texts, and its timer and events while it shows.
void prepareGame(engine::Layer& stage);
// The same, with a practice server that answers its requests while it shows.
void prepareOnlineGame(engine::Layer& stage, int weather = 0); // 1 rain, 2 snow
// The same, with the game's data and sheets. Once a player is logged in, the page gets its content.
void asPlayer(engine::Layer& stage, std::function<void(engine::Node& page)> open, int weather = 0);
// The same as someone to whom nearly everything is open.
void asAdmiral(engine::Layer& stage, std::function<void(engine::Node& page)> open);

// A button that does something when it is tapped.
void addButton(engine::Node& parent, const std::string& text, engine::Point place, std::function<void()> tapped);
void addCaption(engine::Node& parent, const std::string& text, engine::Point place);
// A sea that fills the page.
engine::Ref<AnimatedBg> addSea(engine::Node& parent);
