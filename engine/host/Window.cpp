#include "engine/host/Window.h"

#include "engine/base/Log.h"
#include "engine/host/PressStamps.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/touch/PressTime.h"
#include "engine/touch/TextInput.h"
#include "engine/touch/TouchDispatcher.h"

#include <SDL.h>

namespace engine::host {

namespace {
constexpr int firstFinger = 0;
constexpr int secondFinger = 1;
constexpr float titleBar = 40;
constexpr SDL_Keycode lastLatinKey = 127;

constexpr std::string_view invisible = "offscreen";

bool isInvisible() { return SDL_GetCurrentVideoDriver() == invisible; }

// Whether the user has asked for SDL's "offscreen" driver. Otherwise SDL has only fallen back to it, since no display
// can be opened.
bool wantsToBeInvisible()
{
    const char* drivers = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    return drivers && std::string_view(drivers).find(invisible) != std::string_view::npos;
}

// The size, or if the window doesn't fit the screen, the largest one of the same shape that does.
Size fitToScreen(Size pixels)
{
    SDL_Rect room {};
    if (isInvisible() || SDL_GetDisplayUsableBounds(0, &room) != 0)
        return pixels;
    float width = static_cast<float>(room.w);
    float height = static_cast<float>(room.h) - titleBar;
    float scale = std::min({ 1.f, width / pixels.width, height / pixels.height });
    return { std::round(pixels.width * scale), std::round(pixels.height * scale) };
}

// On a keyboard without Latin letters, Ctrl+V is the key in the place where V usually is.
SDL_Keycode shortcutKey(const SDL_Keysym& key) { return key.sym > lastLatinKey && key.scancode == SDL_SCANCODE_V ? SDLK_v : key.sym; }
} // namespace

struct Window::State {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool firstDown = false;
    bool secondDown = false;
    Point mirror; // the point between both fingers, in world space
    bool ctrlDown = false;
    std::string typedByClick; // text already typed by a click; the input method may send it again

    ~State()
    {
        if (context)
            SDL_GL_DeleteContext(context);
        if (window)
            SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    Point toWorld(int x, int y) const
    {
        int width = 1;
        int height = 1;
        SDL_GetWindowSize(window, &width, &height);
        Size frame = Director::instance().getFrameSize();
        return Director::instance().toWorld({ x * frame.width / width, y * frame.height / height });
    }

    void finishComposition();
    void press(const SDL_MouseButtonEvent& event);
    void release(const SDL_MouseButtonEvent& event);
    void move(const SDL_MouseMotionEvent& event);
    void forgetButtons();
    void pressKey(const SDL_KeyboardEvent& event);
    void type(const std::string& text);
    void compose(const std::string& text);
    void handle(const SDL_Event& event, bool& open);
    void switchTextInput();
};

// A click ends an unfinished composition: its text goes to the field where it was typed, before the click moves on or
// sends the text.
void Window::State::finishComposition()
{
    TextInput& input = TextInput::instance();
    const std::string text = input.getComposed();
    if (text.empty())
        return;
    input.type(text);
    typedByClick = text;
    SDL_StopTextInput(); // resets the input method; switchTextInput starts it again in the next frame
}

void Window::State::press(const SDL_MouseButtonEvent& event)
{
    finishComposition(); // has to come first, since the touch may open the keyboard for another field
    Point place = toWorld(event.x, event.y);
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    setPressTime(event.timestamp);
    if (event.button == SDL_BUTTON_LEFT) {
        firstDown = true;
        touches.began(firstFinger, place);
    } else if (event.button == SDL_BUTTON_RIGHT && firstDown) {
        secondDown = true;
        mirror = place + Point { 40, 0 };
        touches.began(secondFinger, mirror * 2 - place);
    }
}

void Window::State::release(const SDL_MouseButtonEvent& event)
{
    Point place = toWorld(event.x, event.y);
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    if (secondDown && (event.button == SDL_BUTTON_RIGHT || event.button == SDL_BUTTON_LEFT)) {
        secondDown = false;
        touches.ended(secondFinger, mirror * 2 - place);
    }
    if (event.button == SDL_BUTTON_LEFT) {
        firstDown = false;
        touches.ended(firstFinger, place);
    }
}

void Window::State::move(const SDL_MouseMotionEvent& event)
{
    Point place = toWorld(event.x, event.y);
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    if (firstDown)
        touches.moved(firstFinger, place);
    if (secondDown)
        touches.moved(secondFinger, mirror * 2 - place);
}

// Forgets the pressed mouse buttons. If they are released over another window, this one isn't told.
void Window::State::forgetButtons()
{
    Director::instance().getTouchDispatcher().forgetTouches();
    firstDown = false;
    secondDown = false;
}

// Turns the device's text input on while the game's keyboard is open, and tells the device where the text field is.
void Window::State::switchTextInput()
{
    const TextInput& input = TextInput::instance();
    if (!input.isKeyboardOpen()) {
        if (SDL_IsTextInputActive())
            SDL_StopTextInput();
        return;
    }
    int width = 1;
    int height = 1;
    SDL_GetWindowSize(window, &width, &height);
    Size design = Director::instance().getDesignSize();
    Rect place = input.getPlace();
    SDL_Rect pixels { static_cast<int>(place.left() * width / design.width),
        static_cast<int>((design.height - place.top()) * height / design.height), static_cast<int>(place.size.width * width / design.width),
        static_cast<int>(place.size.height * height / design.height) };
    SDL_SetTextInputRect(&pixels);
    if (!SDL_IsTextInputActive())
        SDL_StartTextInput();
}

void Window::State::pressKey(const SDL_KeyboardEvent& event)
{
    KeyDispatcher& keys = Director::instance().getKeyDispatcher();
    TextInput& input = TextInput::instance();
    typedByClick.clear();
    switch (shortcutKey(event.keysym)) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
        if (event.repeat) // holding the back key counts as one press
            break;
        // As on a phone, the back key first closes the keyboard.
        input.isKeyboardOpen() ? input.dismiss() : keys.back();
        break;
    case SDLK_BACKSPACE:
        input.deleteBackward();
        break;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        input.enter();
        break;
    case SDLK_TAB:
        input.openNext();
        break;
    case SDLK_LEFT:
        input.moveCursor(-1);
        break;
    case SDLK_RIGHT:
        input.moveCursor(1);
        break;
    case SDLK_v:
        if (event.keysym.mod & (KMOD_CTRL | KMOD_GUI)) {
            std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), SDL_free);
            input.type(copied ? copied.get() : "");
        }
        break;
    default:
        break;
    }
}

void Window::State::type(const std::string& text)
{
    if (typedByClick.starts_with(text)) { // the input method may send a long text in pieces
        typedByClick.erase(0, text.size());
        return;
    }
    typedByClick.clear();
    TextInput& input = TextInput::instance();
    // On some keyboards, a letter pressed with Ctrl also arrives as text. Only text from an input method is really
    // typed.
    if (!ctrlDown || !input.getComposed().empty())
        input.type(text);
}

void Window::State::compose(const std::string& text)
{
    if (!text.empty())
        typedByClick.clear();
    TextInput::instance().compose(text);
}

void Window::State::handle(const SDL_Event& event, bool& open)
{
    switch (event.type) {
    case SDL_QUIT:
        open = false;
        break;
    case SDL_MOUSEBUTTONDOWN:
        press(event.button);
        break;
    case SDL_MOUSEBUTTONUP:
        release(event.button);
        break;
    case SDL_MOUSEMOTION:
        move(event.motion);
        break;
    case SDL_KEYDOWN:
        ctrlDown = event.key.keysym.mod & KMOD_CTRL;
        pressKey(event.key);
        break;
    case SDL_KEYUP:
        ctrlDown = event.key.keysym.mod & KMOD_CTRL;
        break;
    case SDL_TEXTINPUT:
        type(event.text.text);
        break;
    case SDL_TEXTEDITING:
        compose(event.edit.text);
        break;
    case SDL_TEXTEDITING_EXT:
        compose(event.editExt.text);
        SDL_free(event.editExt.text);
        break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED)
            Application::current().enterBackground();
        else if (event.window.event == SDL_WINDOWEVENT_RESTORED)
            Application::current().enterForeground();
        else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
            forgetButtons();
        break;
    default:
        break;
    }
}

Window::Window(std::unique_ptr<State> state)
    : m_state(std::move(state))
{
}

Window::~Window() = default;

std::unique_ptr<Window> Window::open(const std::string& title, Size pixels)
{
    auto failed = [] {
        logError("there is no window to draw in: %s", SDL_GetError());
        return nullptr;
    };
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return failed();
    auto state = std::make_unique<State>();
    if (isInvisible() && !wantsToBeInvisible()) {
        SDL_SetError("no display can be opened");
        return failed();
    }
    stampPresses();
    SDL_EnableScreenSaver(); // otherwise the screen stays on for as long as the game is open
    // Without this hint, a long composition arrives in pieces, and each piece replaces the one before.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    pixels = fitToScreen(pixels);
    // OpenGL ES 2.0 is enough. SDL's default minor version asks for more than some drivers have.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    state->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(pixels.width),
        static_cast<int>(pixels.height), SDL_WINDOW_OPENGL);
    if (!state->window)
        return failed();
    state->context = SDL_GL_CreateContext(state->window);
    if (!state->context)
        return failed();
    SDL_GL_SetSwapInterval(1);
    return std::unique_ptr<Window>(new Window(std::move(state)));
}

bool Window::pollEvents()
{
    m_state->switchTextInput();
    bool open = true;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        // A mouse reports many moves in a frame. Widgets judge a flick by the length of the last move, so only the last
        // one of each frame is handled, as from a touch screen.
        SDL_Event next;
        bool moreFollow = event.type == SDL_MOUSEMOTION && SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1
            && next.type == SDL_MOUSEMOTION;
        if (!moreFollow)
            m_state->handle(event, open);
        // A second click that has come during a long frame waits for the next one: within a frame no time passes, so a double
        // click would count as two single ones. Whoever goes by the times of the presses gets all clicks at once.
        if (event.type == SDL_MOUSEBUTTONUP && !isPressTimeUsed() && SDL_HasEvent(SDL_MOUSEBUTTONDOWN))
            break;
    }
    return open;
}

void Window::swap() { SDL_GL_SwapWindow(m_state->window); }

Size Window::getPixels() const
{
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(m_state->window, &width, &height);
    return { static_cast<float>(width), static_cast<float>(height) };
}

bool Window::isInUse() const { return SDL_GetWindowFlags(m_state->window) & (SDL_WINDOW_INPUT_FOCUS | SDL_WINDOW_MOUSE_FOCUS); }

} // namespace engine::host
