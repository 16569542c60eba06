/*
 * Tests the wheel on which LuckWheel lets a light run to the cell that was won. Wheel replaces the
 * parts that would ask a server: its spin is accepted without a request, and the test gives the
 * answer through win whenever it likes. A test therefore starts a spin, calls win, lets
 * longestSpin pass and then asks lit where the light stands. The pauses between the steps and the
 * length of the ticking sound are checked on their own.
 */
#include "scene/lottery/LuckWheel.h"
#include "engine/file/Files.h"
#include "game/core/Global.h"
#include "parser/XmlContext.h"
#include "stage/PlayerStage.h"

using testing::Contains;
using testing::Not;

namespace {

// A wheel whose prizes are 1 to 14 gems, in the order of its cells. The tests tell what a spin wins.
class Wheel : public LuckWheel {
public:
    using LuckWheel::init;
    // Cell n holds n gems, so the amount won names the cell on which the light must stop.
    bool init() override
    {
        if (!init("The wheel", "Spin it"))
            return false;
        Awards prizes;
        for (int cell = 1; cell <= cells; ++cell)
            prizes.emplace_back(AwardObj::Gems, cell);
        setPrizes(prizes);
        return true;
    }
    void open(engine::Object*) override
    {
        slideIn();
        flush();
    }
    // Takes the place of the server's answer by calling the function that the wheel has ready for
    // it. Empty awards stand for a refusal.
    void win(const Awards& won) { answer()(won); }
    void flush() override { setSpins("Ready", true); }
    bool spin() override { return true; }

    // The cell on which the light stands
    int lit() const
    {
        // Child tags: the cells and the light lie in the same node, so their positions can be
        // compared directly. The result 0 means that the light stands exactly on no cell.
        constexpr int wheel = 8, light = 20;
        const engine::Node& root = *getChildren().back();
        for (int cell = 1; cell <= cells; ++cell)
            if (root.getChildByPath({ wheel, cell })->getPosition() == root.getChildByPath({ wheel, light })->getPosition())
                return cell;
        return 0;
    }
};

class LuckWheelTest : public PlayerStage {
protected:
    static constexpr float longestSpin = 15;

    LuckWheelTest()
    {
        wheel->open(nullptr);
        settle();
    }
    void start()
    {
        // The answer must not come before the spin has begun, so a moment passes here.
        tapOn("Spin");
        pass(0.1f);
    }
    void closePane()
    {
        tap({ 20, 20 });
        pass(1);
    }

    engine::Ref<Wheel> wheel = engine::createNode<Wheel>();
};

} // namespace

TEST_F(LuckWheelTest, TheLightStopsOnWhateverWasWon)
{
    for (int spin = 1; spin <= 2 * LuckWheel::cells; ++spin) {
        // The first spins win on cells 6, 11 and 2 (15 % 14 + 1). As 5 and 14 have no common
        // divisor, the 28 spins reach each of the 14 cells twice.
        const int won = spin * 5 % LuckWheel::cells + 1; // goes through all cells in steps of five
        start();
        wheel->win({ { AwardObj::Gems, won } });
        pass(longestSpin);
        EXPECT_EQ(wheel->lit(), won);
        EXPECT_THAT(texts(), Contains("Tap anywhere to close"));
        closePane();
    }
}

TEST_F(LuckWheelTest, ATapDoesntEndASpin)
{
    start();
    wheel->win({ { AwardObj::Gems, 3 } });
    pass(2);
    // The tap comes two seconds into the spin, and 1.5 seconds later the prize must still be
    // hidden.
    tap({ 320, 480 });
    pass(1.5f);
    EXPECT_THAT(texts(), Not(Contains("Tap anywhere to close")));
    pass(longestSpin);
    EXPECT_EQ(wheel->lit(), 3);
}

TEST_F(LuckWheelTest, ASpinTakesAsLongAsItsStepsSay)
{
    // The light starts slowly, keeps an even pace from step 8 to 39 and slows down over the last
    // steps of 47. The table checks both edges of the even stretch, where a shift by one step
    // would show.
    const std::pair<int, float> pauses[] { { 1, 0.395f }, { 8, 0.08f }, { 9, 0.08f }, { 39, 0.08f }, { 40, 0.085f }, { 46, 0.325f } };
    for (auto [step, seconds] : pauses)
        EXPECT_FLOAT_EQ(LuckWheel::pauseAfter(step, 47), seconds) << step;
}

TEST_F(LuckWheelTest, ATickIsOverBeforeTheNextStep)
{
    constexpr float bytesASecond = 2 * 32'000; // 16-bit sounds at 32,000 samples a second
    auto sounds = engine::make<XmlContext>();
    sounds->parse("config/audio.xml");
    const std::string tick = engine::Files::instance().read("audio/" + *sounds->getText("luckLotto_rotate")).value_or("");
    // A missing file is read as an empty text, which would pass the comparison of lengths below.
    EXPECT_FALSE(tick.empty());
    // At a pause of 0.08 seconds, the sound may have at most 5,120 bytes.
    EXPECT_LE(static_cast<float>(tick.size()) / bytesASecond, LuckWheel::pauseAfter(20, 47));
}

TEST_F(LuckWheelTest, ItClosesOnlyAfterItHasShownWhatWasWon)
{
    start();
    // Both ways of closing are tried before the answer is there. The wheel has to remember the
    // wish, finish the spin and then go, while the pane with the prize stays.
    wheel->keyBackSingleClicked();
    wheel->close(); // as when the activity ends
    wheel->win({ { AwardObj::Gems, 3 } });
    pass(3);
    EXPECT_TRUE(wheel->isRunning());
    pass(longestSpin);
    EXPECT_FALSE(wheel->isRunning());
    EXPECT_THAT(texts(), Contains("Tap anywhere to close"));
}

TEST_F(LuckWheelTest, ARefusalLeavesItReadyAndAnUnknownPrizeIsShownAtOnce)
{
    start();
    wheel->win({});
    start();
    // No cell holds this item, so there is nothing for the light to stop on; half a second is far
    // less than a spin takes.
    wheel->win({ { AwardObj::Item, 2, 2051 } });
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Tap anywhere to close"));
    closePane();
    wheel->keyBackSingleClicked();
    pass(1);
    EXPECT_FALSE(wheel->isRunning());
}
