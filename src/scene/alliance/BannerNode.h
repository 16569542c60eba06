#pragma once

#include "engine/scene/Node.h"
#include "game/alliance/AllianceBanner.h"

// Draws an alliance's banner. Parts whose sids the static data lacks are left out. The cloth has the tag 1 and the
// emblem 3.
engine::Ref<engine::Node> createAllianceBanner(const AllianceBanner& banner, engine::Size size);
// Draws a small banner for places with little room, such as beside a name.
engine::Ref<engine::Node> createAllianceMinBanner(const AllianceBanner& banner, engine::Size size);
// Adds a small banner at the left of a table's row.
void addBannerTo(engine::Node& row, const AllianceBanner& banner);
