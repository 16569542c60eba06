#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "scene/GameScreen.h"

#include <span>

// The first screen: asks for the bulletin and for updates, downloads what changed, reads the static data
// again, loads the largest pictures and hands over to the login.
class LoadResourceScene : public GameScreen<engine::Layer> {
public:
    // Sheets and animations that every screen finds loaded.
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
    float m_downloadShare = 0.9f; // of the bar; the rest belongs to the pictures
    int m_requested = 0;
    int m_loaded = 0;
    std::size_t m_nextResource = 0;
};
