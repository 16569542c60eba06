#pragma once

#include "engine/scene/Node.h"
#include "game/alliance/AllianceBanner.h"

// An alliance's banner. What the tables lack is left out; the cloth has the tag 1 and the emblem 3.
engine::Ref<engine::Node> createAllianceBanner(const AllianceBanner& banner, engine::Size size);
// One for little room, such as beside a name
engine::Ref<engine::Node> createAllianceMinBanner(const AllianceBanner& banner, engine::Size size);
// The same at the left of a table's row
void addBannerTo(engine::Node& row, const AllianceBanner& banner);
