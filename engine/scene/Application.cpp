#include "engine/scene/Application.h"

#include "engine/base/Log.h"
#include "engine/file/Settings.h"
#include "engine/host/Window.h"
#include "engine/scene/Director.h"
#include "engine/text/FontBook.h"

#include <chrono>
#include <thread>

namespace engine {

namespace {
Application* currentApplication = nullptr;
constexpr float longestStep = 0.25f; // seconds that a frame counts at most, so that animations don't jump after a pause of the program
constexpr double unusedInterval = 1.0 / 30; // seconds between two frames while the player is at another window
constexpr double rest = 0.1; // seconds between two looks at the window's events while nothing is drawn

double secondsToNextFrame(const host::Window& window)
{
    const Director& director = Director::instance();
    if (!director.isAnimating())
        return rest;
    return window.isInUse() ? director.getFrameInterval() : std::max(director.getFrameInterval(), unusedInterval);
}
} // namespace

Application::Application()
{
    check(!currentApplication, "there is an application already");
    currentApplication = this;
}

Application::~Application() { currentApplication = nullptr; }

Application& Application::current() { return *currentApplication; }

void Application::enterBackground()
{
    if (m_inBackground)
        return;
    m_inBackground = true;
    applicationDidEnterBackground();
    Settings::instance().flush(); // the device may end a program that is in the background
}

void Application::enterForeground()
{
    if (!m_inBackground)
        return;
    m_inBackground = false;
    applicationWillEnterForeground();
}

int Application::run(const char* title, int width, int height)
{
    using Clock = std::chrono::steady_clock;
    FontBook::context(); // starts listing the fonts on another thread, while the window opens
    auto window = host::Window::open(title, { static_cast<float>(width), static_cast<float>(height) });
    if (!window)
        return 1;
    Director& director = Director::instance();
    director.setFrameSize(window->getPixels());
    if (!applicationDidFinishLaunching())
        return 1;

    auto last = Clock::now();
    auto due = last;
    while (m_running && window->pollEvents()) {
        auto now = Clock::now();
        std::chrono::duration<float> passed = now - last;
        last = now;
        if (director.isAnimating()) {
            director.step(std::min(passed.count(), longestStep));
            director.draw();
            window->swap();
        }
        // The next frame is due one interval after the last due time, not after now: small delays would add up, and now
        // and then the screen would get no new frame.
        std::chrono::duration<double> interval(secondsToNextFrame(*window));
        due = std::max(now, due + std::chrono::duration_cast<Clock::duration>(interval));
        std::this_thread::sleep_until(due);
    }
    director.end();
    Settings::instance().flush();
    return 0;
}

} // namespace engine
