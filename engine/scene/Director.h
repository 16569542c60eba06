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
// The design area, in points, is stretched to fill the frame, in pixels.
class Director {
public:
    static Director& instance();

    // The stage
    void setFrameSize(Size pixels) { m_frameSize = pixels; }
    Size getFrameSize() const { return m_frameSize; }
    void setDesignSize(Size points) { m_designSize = points; }
    Size getDesignSize() const { return m_designSize; }
    Size getVisibleSize() const { return m_designSize; }
    float getViewScaleX() const { return m_frameSize.width / m_designSize.width; }
    float getViewScaleY() const { return m_frameSize.height / m_designSize.height; }
    // From pixels counted from the upper left corner to points in world space.
    Point toWorld(Point pixels) const;

    // Scenes. A replacement happens at the start of the next frame; until then the old scene runs.
    void replaceScene(const Ref<Scene>& scene);
    // What stands on the stage in the next frame: a dialog that comes with a new scene is put on that one.
    Scene* getRunningScene() const;
    // Nodes drawn above every scene, whose menus get touches though no scene holds them.
    void addAlwaysShown(const Ref<Node>& node);
    void removeAlwaysShown(Node* node);

    // Frames
    double getFrameInterval() const { return m_frameInterval; }
    void setFrameInterval(double seconds) { m_frameInterval = seconds; }
    // While stopped, nothing is drawn and no schedule or action runs.
    void stopAnimation() { m_animating = false; }
    void startAnimation() { m_animating = true; }
    bool isAnimating() const { return m_animating; }
    // The seconds of all frames. While a slow one is drawn, none pass.
    double getTime() const { return m_time; }
    // One frame: calls from workers, schedules, actions, a new scene, the picture.
    void step(float seconds);
    void draw();
    // Lets go of scenes and nodes. For the end of the process and of a test.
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
