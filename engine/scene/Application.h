#pragma once

namespace engine {

// The running program. Each program derives its own class from this one and overrides the functions that the device's
// events call.
class Application {
public:
    Application();
    virtual ~Application();
    static Application& current();

    // Called once the window can be drawn in. The program ends if this returns false.
    virtual bool applicationDidFinishLaunching() = 0;
    virtual void applicationDidEnterBackground() { }
    virtual void applicationWillEnterForeground() { }

    // Called for the device's events. A repeated call does nothing until the opposite one has come.
    void enterBackground();
    void enterForeground();

    // Draws frame after frame until quit is called or the window closes. Returns the process's exit code.
    int run(const char* title, int width, int height);
    void quit() { m_running = false; }

private:
    bool m_running = true;
    bool m_inBackground = false;
};

} // namespace engine
