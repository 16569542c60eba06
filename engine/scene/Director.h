#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <memory>
#include <vector>

namespace engine {

class ActionManager;
class KeyDispatcher;
class Node;
class Renderer;
class Scene;
class Scheduler;
class TouchDispatcher;

// Shows one scene at a time and keeps everything that runs with the frames.
//
// The design area, which is measured in points, is stretched over the whole window, which is measured in pixels.
class Director {
public:
    static Director& instance();

    void setFrameSize(Size pixels) { m_frameSize = pixels; }
    Size getFrameSize() const { return m_frameSize; }
    void setDesignSize(Size points) { m_designSize = points; }
    Size getDesignSize() const { return m_designSize; }
    Size getVisibleSize() const { return m_designSize; }
    float getViewScaleX() const { return m_frameSize.width / m_designSize.width; }
    float getViewScaleY() const { return m_frameSize.height / m_designSize.height; }
    // Converts pixels, counted from the window's upper left corner, to points in world space.
    Point toWorld(Point pixels) const;

    // The new scene is shown from the next frame on; until then the old one runs.
    void replaceScene(const Ref<Scene>& scene);
    // The scene that the next frame shows. So a dialog that opens during a change of scenes is added to the new scene.
    Scene* getRunningScene() const;
    // Adds a node that is drawn above every scene. Its menus get touches although it belongs to no scene.
    void addAlwaysShown(const Ref<Node>& node);
    void removeAlwaysShown(Node* node);

    double getFrameInterval() const { return m_frameInterval; }
    void setFrameInterval(double seconds) { m_frameInterval = seconds; }
    // While animation is stopped, nothing is drawn and no schedule or action runs.
    void stopAnimation() { m_animating = false; }
    void startAnimation() { m_animating = true; }
    bool isAnimating() const { return m_animating; }
    // The sum of the seconds given to step. It stands still while a frame is drawn, however long that takes.
    double getTime() const { return m_time; }
    // Runs one frame, all but its drawing: functions handed over by worker threads, schedules, actions, a change of
    // scenes.
    void step(float seconds);
    void draw();
    // Releases all scenes and nodes, when the process or a test ends.
    void end();

    Scheduler& getScheduler() { return *m_scheduler; }
    ActionManager& getActionManager() { return *m_actions; }
    TouchDispatcher& getTouchDispatcher() { return *m_touches; }
    KeyDispatcher& getKeyDispatcher() { return *m_keys; }
    Renderer& getRenderer();

private:
    Director();
    ~Director();
    void enterNextScene();

    Size m_frameSize { 640, 960 };
    Size m_designSize { 640, 960 };
    double m_frameInterval = 1.0 / 60;
    bool m_animating = true;

    std::unique_ptr<Scheduler> m_scheduler;
    std::unique_ptr<ActionManager> m_actions;
    std::unique_ptr<TouchDispatcher> m_touches;
    std::unique_ptr<KeyDispatcher> m_keys;
    std::unique_ptr<Renderer> m_renderer;
    Ref<Scene> m_scene;
    Ref<Scene> m_nextScene;
    std::vector<Ref<Node>> m_alwaysShown;
    double m_time = 0;
};

} // namespace engine
