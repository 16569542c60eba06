#pragma once

#include "client/ActionEvent.h"
#include "game/core/Global.h"
#include "scene/PromptDialogLayer.h"

// What would stay empty without the answer says why there is none, and closes.
template <class Screen> void closeUnanswered(Screen& screen, const client::ActionEvent& event)
{
    PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    screen.close();
}
