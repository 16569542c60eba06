#pragma once

#include "client/ActionEvent.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "scene/PromptDialogLayer.h"

// What would stay empty without the answer says why there is none, and closes.
template <class Screen> void closeUnanswered(Screen& screen, const client::ActionEvent& event)
{
    tellFailure(event);
    screen.close();
}
