#pragma once

namespace engine {

// The program as the device sees it. The game derives its own from this and overrides the hooks.
class Application {
public:
    Application();
    virtual ~Application();
    static Application& current();

    // Called once there is a picture to draw in. False ends the program.
    virtual bool applicationDidFinishLaunching() = 0;
    virtual void applicationDidEnterBackground() { }
    virtual void applicationWillEnterForeground() { }

    // From the device; each counts once until the other comes.
    void enterBackground();
    void enterForeground();

    // Draws frame after frame until quit or until the window closes. Returns the process's exit code.
    int run(const char* title, int width, int height);
    void quit() { m_running = false; }

private:
    bool m_running = true;
    bool m_inBackground = false;
};

} // namespace engine
