/*
 * Feeds made-up SDL events to a hidden window and checks what the layer on it hears. The static
 * helpers push events onto SDL's queue, where they wait until heard() polls the window; the window
 * turns them into touches, keys and text, which Desk writes down in one string. heard() hands that
 * string over and empties it, so the next check sees just what came since. Which events share a
 * poll therefore matters, as one poll is one frame.
 */
#include "engine/host/Window.h"
#include "engine/base/Format.h"
#include "engine/scene/Layer.h"
#include "engine/touch/PressTime.h"
#include "engine/touch/TextInput.h"
#include "stage/LogCapture.h"
#include "stage/Picture.h"
#include "stage/Stage.h"

#include <SDL.h>

#include <cstring>

using namespace engine;

namespace {

struct Desk : Layer, InputMethodDelegate {
    bool ccTouchBegan(Touch& touch) override
    {
        // Asking for the press time while a touch begins is what makes the window hand on several
        // clicks in one poll; otherwise the second click waits for the next poll.
        if (goesByTimes)
            getPressTime();
        return note("down", touch);
    }
    void ccTouchMoved(Touch& touch) override { note("move", touch); }
    void ccTouchEnded(Touch& touch) override { note("up", touch); }
    void keyBackClicked() override { heard += "back "; }
    void insertText(const std::string& text) override { heard += text + " "; }
    bool note(const char* what, const Touch& touch)
    {
        // Gives, for instance, "down0:100,900 ", so comparing the strings checks the order of the
        // calls as well as their content.
        heard += formatText("%s%d:%.0f,%.0f ", what, touch.getId(), touch.getLocation().x, touch.getLocation().y);
        return true;
    }
    std::string heard;
    bool goesByTimes = false;
};

class WindowTest : public Stage {
protected:
    WindowTest()
    {
        desk->init();
        desk->setTouchEnabled(true);
        desk->setKeypadEnabled(true);
        scene->addChild(desk);
    }
    static void button(Uint32 type, Uint8 button, int x, int y)
    {
        SDL_Event event {};
        event.type = type;
        event.button.button = button;
        event.button.x = x;
        event.button.y = y;
        SDL_PushEvent(&event);
    }
    static void move(int x, int y)
    {
        SDL_Event event {};
        event.type = SDL_MOUSEMOTION;
        event.motion.x = x;
        event.motion.y = y;
        SDL_PushEvent(&event);
    }
    static void key(SDL_Keycode code, bool repeats = false)
    {
        SDL_Event event {};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = code;
        event.key.repeat = repeats;
        SDL_PushEvent(&event);
    }
    // Sets the position of the key and the modifiers too, which the shorter form leaves at zero.
    static void key(Uint32 type, SDL_Keysym key)
    {
        SDL_Event event {};
        event.type = type;
        event.key.keysym = key;
        SDL_PushEvent(&event);
    }
    static void typed(const char* text)
    {
        SDL_Event event {};
        event.type = SDL_TEXTINPUT;
        // The event has room for 32 bytes, so a text may have 31 besides its closing zero. The
        // longest piece below, nine kana, takes 27.
        std::strcpy(event.text.text, text);
        SDL_PushEvent(&event);
    }
    static void composed(const char* text)
    {
        SDL_Event event {};
        event.type = SDL_TEXTEDITING_EXT;
        // This kind of event carries a pointer that its receiver frees with SDL_free, so it gets a
        // copy from SDL's own allocator and not the literal itself.
        event.editExt.text = SDL_strdup(text);
        SDL_PushEvent(&event);
    }
    std::string heard()
    {
        EXPECT_TRUE(window.pollEvents());
        return std::exchange(desk->heard, {});
    }

    // Being 960 high, the window turns SDL's y of 60, counted from the top, into 900, counted from
    // the bottom.
    host::Window& window = openHiddenWindow({ 640, 960 });
    Ref<Desk> desk = make<Desk>();
};

} // namespace

TEST_F(WindowTest, TheMouseIsAFingerAndWithItsRightButtonTwo)
{
    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 100, 60);
    move(120, 60);
    move(130, 60); // of several moves of the mouse, the window passes on the last one in each frame
    EXPECT_EQ(heard(), "down0:100,900 move0:130,900 ");
    // The second finger goes down 80 to the right of the mouse, at 130 + 80 = 210, and then
    // mirrors its moves: 130 + 210 and 120 + 220 both make 340.
    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 130, 60);
    move(120, 60);
    EXPECT_EQ(heard(), "down1:210,900 move0:120,900 move1:220,900 ");
    // Releasing the left button lifts both fingers, the second one first, and the move after it
    // finds none to report.
    button(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 120, 60);
    move(90, 60);
    EXPECT_EQ(heard(), "up1:220,900 up0:120,900 ");
}

TEST_F(WindowTest, HandsOnOneClickAFrameOrAllToWhoGoesByTheirTimes)
{
    const std::string click = "down0:100,900 up0:100,900 ";
    for (bool goesByTimes : { false, true }) {
        desk->goesByTimes = goesByTimes;
        for (int i = 0; i < 2; ++i)
            for (Uint32 type : { SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP })
                button(type, SDL_BUTTON_LEFT, 100, 60);
        EXPECT_EQ(heard(), goesByTimes ? click + click : click);
        // The second poll brings the click that had to wait, or nothing if the first one brought
        // both.
        EXPECT_EQ(heard(), goesByTimes ? "" : click);
    }
}

TEST_F(WindowTest, IsInvisibleOnlyWhereThatWasAskedFor)
{
    LogCapture log;
    // Copied before the variable is removed, as the pointer from getenv needn't outlast that;
    // later tests have to find the variable as it was.
    const std::string asked = std::getenv("SDL_VIDEODRIVER");
    unsetenv("SDL_VIDEODRIVER");
    EXPECT_FALSE(host::Window::open("nobody sees it", { 64, 96 }));
    setenv("SDL_VIDEODRIVER", asked.c_str(), 1);
    EXPECT_EQ(log.count("no display can be opened"), 1);
}

TEST_F(WindowTest, EscapeClosesTheKeyboardFirstAndCountsOnceWhileItIsHeld)
{
    desk->attachWithIME();
    typed("ł");
    // Waits for the same poll as the text. The open keyboard uses this press up, so no "back" is
    // heard.
    key(SDLK_ESCAPE);
    EXPECT_EQ(heard(), "ł ");
    EXPECT_FALSE(TextInput::instance().isKeyboardOpen());
    key(SDLK_ESCAPE, true);
    EXPECT_EQ(heard(), "");
    key(SDLK_ESCAPE);
    EXPECT_EQ(heard(), "back ");
}

TEST_F(WindowTest, CtrlVPastesAndTypesNothingWhateverTheKeyboardsLetters)
{
    constexpr SDL_Keycode em = 0x43C; // the letter that a Russian keyboard has in the place of the V
    desk->attachWithIME();
    SDL_SetClipboardText("ahoy");
    // Only the key's position says V here, since its letter is em. The "м" after it belongs to the
    // same press and must be swallowed, or it would follow the pasted text.
    key(SDL_KEYDOWN, { SDL_SCANCODE_V, em, KMOD_LCTRL });
    typed("м");
    EXPECT_EQ(heard(), "ahoy ");
    composed("м");
    typed("м"); // text from an input method is typed even while Ctrl is down
    EXPECT_EQ(heard(), "м ");
    key(SDL_KEYUP, { SDL_SCANCODE_LCTRL, SDLK_LCTRL, KMOD_NONE });
    key(SDL_KEYDOWN, { SDL_SCANCODE_V, em, KMOD_NONE });
    typed("м");
    EXPECT_EQ(heard(), "м ");
}

TEST_F(WindowTest, AButtonIsForgottenOnceAnotherWindowHasTheFocus)
{
    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 100, 60);
    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 100, 60);
    // Drops what the presses themselves caused, so that the next check starts from nothing.
    heard();
    SDL_Event event {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&event);
    move(120, 60);
    // The right button alone makes no finger, and the left one no longer counts as down, so
    // neither this press nor the move before it is heard.
    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 120, 60);
    EXPECT_EQ(heard(), "");
    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 120, 60);
    EXPECT_EQ(heard(), "down0:120,900 ");
}

TEST_F(WindowTest, AClickTypesWhatAnInputMethodIsStillWorkingOnOnce)
{
    auto click = [this](const std::string& text) {
        desk->attachWithIME();
        composed(text.c_str());
        button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 100, 60);
        button(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 100, 60);
        EXPECT_EQ(heard(), text + " down0:100,900 up0:100,900 ");
    };
    // A case begins after a click has typed its text: between pushes events that may end the wait
    // for the input method's echo, and next is what arrives as typed text afterwards.
    struct Case {
        const char* text;
        std::function<void()> between;
        std::vector<const char*> next;
        const char* expected;
    };
    // An emptied composition leaves the echo awaited, so it is still dropped. A new composition, a
    // key press or a different text ends the wait, and the same text then counts as typed anew.
    const Case cases[] = {
        { "한", [] {}, { "한", "한" }, "한 " }, // the input method also sends the text that the click has typed
        { "한", [] { composed(""); }, { "한" }, "" }, { "한", [] { composed("하"); }, { "한" }, "한 " },
        { "한", [] { key(SDLK_SPACE); }, { "한" }, "한 " }, { "한", [] {}, { "글", "한" }, "글 한 " },
        { "とてもながいぶんをかいています", [] {}, { "とてもながいぶんを", "かいています", "か" }, "か " }, // a long text comes in pieces
    };
    for (const auto& [text, between, next, expected] : cases) {
        click(text);
        between();
        // The 15 kana of the long text take 45 bytes, too many for one event, hence pieces of 27
        // and 18. Both belong to the echo; the "か" behind them doesn't.
        for (const char* piece : next)
            typed(piece);
        EXPECT_EQ(heard(), expected) << text;
    }
}
