/*
 * Shows the game's dialogs and messages, each behind a button of one page. The handlers run on a
 * tap, long after the page was built, and capture nothing from it, so they fetch what they need
 * from singletons and the running scene. prepareGame comes first because the widgets need the
 * game's texts and its running timer.
 */
#include "gallery/GamePage.h"

#include "dialogs/AnimationLayer.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/PromptDialogLayer_NEW.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"

using namespace engine;

namespace {

const std::string question = "Buy 50 units of oil for 20 gems?#nThey arrive at once.";

Page dialogs("Dialogs", [](Layer& stage) {
    prepareGame(stage);
    addButton(stage, "Message", { 120, 840 }, [] { showDialog("time out"); });
    addButton(stage, "Question", { 320, 840 }, [] {
        DialogButton yes { "Buy", [](Object*) { PromptManager::instance()->addMsgInstance("Bought."); }, nullptr };
        PromptDialogLayer::create("Supplies", question, yes, { "Not now", {}, nullptr })->show();
    });
    addButton(stage, "Ask less often", { 520, 840 }, [] {
        constexpr int purchases = 2;
        PromptDialogLayer::askUnlessOff(purchases, question, "Buy", [](Object*) {});
    });
    addButton(stage, "A choice", { 120, 770 }, [] {
        PromptDialogLayer_NEW::create("Donate", { "Resources", "Give all the resources you can spare.", {} },
            { "Gems", "Give 100 gems to the alliance.", {} }, "Donate")
            ->show();
    });
    addButton(stage, "Long text", { 320, 770 }, [] {
        std::string text;
        // Twelve times a sentence of 31 characters makes 372, enough to wrap over many lines.
        for (int i = 0; i < 12; ++i)
            text += "The frame grows with its text. ";
        // The title is left empty here, so the frame's size depends on the text alone.
        PromptDialogLayer::create({}, text)->show();
    });
    addButton(stage, "Toast", { 520, 770 }, [] { PromptManager::instance()->addMsg("The fleet has left port."); });
    addButton(stage, "Busy", { 120, 700 }, [] {
        AnimationLayer::instance()->setDelayTime(200);
        AnimationLayer::instance()->increaseCountWithTime(3);
    });
    addButton(stage, "Glass pane", { 320, 700 }, [] {
        auto pane = GlassPane::create();
        pane->setCloseType(GlassPane::ZoomOut);
        // Caption and button become children of the pane rather than of the stage, so they move
        // and disappear together with it.
        addCaption(*pane, "Tap anywhere to close this", { 320, 480 });
        addButton(*pane, "A button", { 320, 420 }, [] { PromptManager::instance()->addMsgInstance("It works."); });
        // The pane goes onto the running scene, outside the page's own layer. It is added before
        // the zoom starts, so the animation works on a node that is already in the tree.
        Director::instance().getRunningScene()->addChild(pane);
        NodeTranslator::transZoomIn(pane.get());
    });
});

} // namespace
