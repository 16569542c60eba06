/*
 * Hangs a hidden helper node into the question, which hears the game's events and closes its
 * parent.
 */
#include "scene/ClosesWithDay.h"

#include "dialogs/DialogBase.h"
#include "game/login/LoginHandle.h"
#include "sample/island/Island.h"
#include "scene/GameScreen.h"

using namespace engine;

namespace {

class DayWatch : public GameScreen<Node> {
public:
    void change(Object*, int code) override
    {
        // The parent is a dialog because closeWithDay() alone creates this class and adds it to
        // one.
        if (code == Island::eventNewDay || code == LoginHandle::eventPlayerReplaced)
            as<DialogBase>(getParent())->close();
    }
};

} // namespace

void closeWithDay(DialogBase& question) { question.addChild(createNode<DayWatch>()); }
