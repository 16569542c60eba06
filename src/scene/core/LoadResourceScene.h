#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "scene/GameScreen.h"

#include <span>

// The first screen: asks for bulletin and updates, downloads what has changed, reads the static data again, loads the
// largest pictures and then opens the login.
class LoadResourceScene : public GameScreen<engine::Layer> {
public:
    // Sprite sheets and animations that are loaded before all other screens, which can use them at any time.
    static std::span<const char* const> sharedResources();
    static engine::Ref<engine::Scene> scene();
    static engine::Ref<LoadResourceScene> create() { return engine::createNode<LoadResourceScene>(); }
    ~LoadResourceScene() override;

    bool init() override;
    void onEnterTransitionDidFinish() override;
    void change(engine::Object* source, int code) override;

    float getPercentage() const { return m_bar ? m_bar->getPercentage() : 0; }

private:
    void runLog();
    void init1();
    void showProgress(float share);

    void beginGetDownloadInfo(float);
    void flushDownloadProcess(float);
    void endDownloads();
    void beginLoadResource();
    void flushLoadProcess(engine::Texture* texture);
    void showLoaded();
    void openLoginScene(float);
    void showLogin();

    void showClientUpdatePopView();
    void showDownloadConfirmView(bool withCancel);
    void continueDownloading();
    void cancelDownloading();

    engine::Ref<engine::Label> m_status;
    engine::Ref<engine::ProgressBar> m_bar;
    engine::Ref<engine::Node> m_mark;
    float m_downloadShare = 0.9f; // the part of the progress bar for downloads; loading the pictures fills the rest
    int m_requested = 0;
    int m_loaded = 0;
    std::size_t m_nextResource = 0;
};
