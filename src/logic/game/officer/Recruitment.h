/*
 * Opens OfficerSearchScene and hands it the page as a number, 0 for Boxes.
 */
#pragma once

#include "engine/base/Values.h"
#include "game/core/Openable.h"

// The pages of OfficerSearchScene
enum class RecruitPage { Boxes, Search, Shop };

inline void openRecruitment(RecruitPage page)
{
    openScreen("OfficerSearchScene", engine::make<engine::Integer>(static_cast<int>(page)).get());
}
