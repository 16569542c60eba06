/*
 * Sells reputation through a few fixed offers and shows how far the player is from the next level.
 * The offers' texts and buttons are laid out once from Prices::fame, while flush renews what
 * depends on the player. A tap checks the price, asks for confirmation and sends a request; the
 * screen does not change its state then, but waits for the events that reach change. The class is
 * local to its file, and the object at the end ties it to the name by which it is opened.
 */
#include "classLoad/ClassLoader.h"
#include "common/Prices.h"
#include "common/TaskSid.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/ProgressBar.h"
#include "engine/text/Label.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "game/main/ReputationHandler.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "scene/SlidingScreen.h"
#include "scene/building/SpeedUp.h"
#include "scene/shop/UsePropBorder.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of reputation_scene.ccbi
constexpr int titleLabel = 1;
constexpr int infoLabel = 2;
// Each offer takes two tags, a name and a gain: offer 0 has 3 and 4, offer 1 has 5 and 6. As the
// button menu has tag 11, there is room for four offers.
constexpr int firstOfferName = 3;
constexpr int firstOfferGain = 4;
constexpr int buttons = 11;
constexpr int status = 12;
constexpr int progressLabel = 13;
constexpr int progressTrack = 14;
constexpr int firstButton = 2;

// Lets the player buy reputation once a day, for money or gems. Closes when he has done so.
class ReputationScene : public SlidingScreen, public Openable {
public:
    void open(Object*) override { initAndSlideIn(); }

    bool init() override
    {
        if (!SlidingScreen::init("reputation_scene.ccbi"))
            return false;
        setLabel(*m_root, titleLabel, Global::translate("reputation_scene_title"));
        setLabel(*m_root, infoLabel, Global::translate("reputation_scene_info"));
        m_bar = ProgressBar::createWithSpriteFrameName("jindu_ty_3.png");
        m_bar->setPosition(m_root->getChildByTag(progressTrack)->getPosition());
        m_root->addChild(m_bar);
        for (int i = 0; i < static_cast<int>(std::size(Prices::fame)); ++i) {
            // The text key ends in the tag, not in the offer's number: offer 0 uses
            // reputation_scene_medal_info_3 and reputation_scene_medal_info_4.
            for (int tag : { firstOfferName + 2 * i, firstOfferGain + 2 * i })
                setLabel(*m_root, tag, Global::translate("reputation_scene_medal_info_" + std::to_string(tag), Prices::fame[i].reputation));
            m_root->getChildByPath<MenuItem>({ buttons, firstButton + i })->setHandler([this, i](Object*) { getReputation(i); });
        }
        // Comes last, because it needs the bar and the buttons set up above.
        flush();
        return true;
    }

    void change(Object* source, int code) override
    {
        // New scores sent by a ReputationHandler mean that a claim has gone through. The same
        // event from another source just refreshes the screen, so this test has to come first.
        if (code == Player::eventScores && as<ReputationHandler>(source))
            close();
        else if (code == Player::eventReputation || code == Player::eventScores || code == LoginHandle::eventPlayerReplaced)
            flush();
    }

private:
    static bool isClaimed() { return Global::player->getCombTaskMark(TaskSid::reputation) != 0; }
    static bool isHighest() { return Global::player->getReputationLevel() >= static_cast<int>(Player::playerReputationArray.size()); }

    void flush()
    {
        const Player& player = *Global::player;
        // At least 1, because the percentage below divides by it.
        int needed = std::max(Global::valueForLevel(Player::playerReputationArray, player.getReputationLevel()), 1);
        setLabel(*m_root, progressLabel,
            isHighest() ? Global::translate("MaxLevel")
                        : Global::translate("reputation_scene_level", player.getReputationLevel(), player.getReputation(), needed));
        // With 50 of 200 the bar stands at 25; with 300 of 200 it is held at 100. The cast comes
        // before the division, which would otherwise drop the fraction.
        m_bar->setPercentage(
            isHighest() ? 100 : std::min(static_cast<float>(player.getReputation()) * 100 / static_cast<float>(needed), 100.f));

        bool isOver = isHighest() || isClaimed();
        for (int i = 0; i < static_cast<int>(std::size(Prices::fame)); ++i)
            m_root->getChildByPath<MenuItem>({ buttons, firstButton + i })->setEnabled(!isOver);
        auto* label = m_root->getChildByTag<Label>(status);
        // The text is set even while the label is hidden. For a player who is at the highest level
        // and has also claimed today, the level's text wins.
        label->setString(Global::translate(isHighest() ? "reputation_scene_max_level" : "reputation_scene_have_accept"));
        label->setVisible(isOver);
    }

    // Money is tested before gems, and either shortage ends the method before a request is made.
    void getReputation(int offer)
    {
        if (Global::player->getMoney() < Prices::fame[offer].money)
            return UsePropBorder::offer(Global::translate("reputation_scene_money_require"), "money");
        if (!Cashier::hasGems(Prices::fame[offer].gems))
            return;
        // Captures the offer by value, since the dialog may call it after this method has
        // returned. Here the prompt's key does end in the offer's number, counted from 0.
        auto claim = [offer](Object*) { make<ReputationHandler>(offer)->sendReputation(); };
        PromptDialogLayer::askUnlessOff(
            SpeedUp::Reputation, Global::translate("reputation_scene_prompt_" + std::to_string(offer)), "confirm", claim);
    }

    Ref<ProgressBar> m_bar;
};

Delegating<ReputationScene> reputationScene("ReputationScene");

} // namespace
