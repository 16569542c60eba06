#pragma once

#include "client/ActionEvent.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

// Closes a screen that would stay empty because its request has failed, and tells the player the reason.
template <class Screen> void closeUnanswered(Screen& screen, const client::ActionEvent& event)
{
    tellFailure(event);
    screen.close();
}
