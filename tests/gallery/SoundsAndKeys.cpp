/*
 * Registers a gallery page whose buttons and slider call straight into the shared Sounds instance,
 * so the layer keeps no playback state of its own. The layer's own state is the count of back key
 * presses and the label that shows it. The sprite sheet has to be added before the layer is made,
 * because init() looks up its slider sprites by frame name.
 */
#include "gallery/GamePage.h"

#include "engine/draw/SpriteFrameCache.h"
#include "engine/sound/Sounds.h"
#include "engine/widget/Slider.h"

using namespace engine;

namespace {

// Plays music until the page is left, and sound effects, and counts how often the back key (Escape) was pressed.
class SoundsAndKeys : public Layer {
public:
    bool init() override
    {
        Layer::init();
        setKeypadEnabled(true);
        addCaption(*this, "Music and its volume", { 320, 820 });
        addButton(*this, "Play", { 120, 760 }, [this] { m_sounds.playMusic("port.wav", true); });
        addButton(*this, "Pause", { 320, 760 }, [this] { m_sounds.pauseMusic(); });
        addButton(*this, "Go on", { 520, 760 }, [this] { m_sounds.resumeMusic(); });
        auto bar = [] { return Sprite::createWithSpriteFrameName("ty_29.png"); };
        auto track = bar();
        track->setColor({ 60, 80, 95 });
        auto volume = Slider::create(track, bar(), Sprite::createWithSpriteFrameName("ty_hua_dong_tiao.png"));
        // The slider takes over the present volume before the handler is attached, so this first
        // setValue does not go back into setMusicVolume.
        volume->setValue(m_sounds.getMusicVolume());
        volume->setPosition(320, 680);
        volume->addHandler(
            ControlEvent::ValueChanged, [this](Object* sender, ControlEvent) { m_sounds.setMusicVolume(as<Slider>(sender)->getValue()); });
        addChild(volume);

        addCaption(*this, "Effects", { 320, 580 });
        float x = 120;
        // The buttons land at x = 120, 320 and 520. The closure copies the file name pointer,
        // which stays valid after the loop because it points to a string literal.
        for (auto [name, file] : { std::pair("Anvil", "shipyard.wav"), { "Thunder", "lightning.mp3" }, { "Reward", "reward.wav" } }) {
            addButton(*this, name, { x, 520 }, [this, file = file] { m_sounds.playEffect(file); });
            x += 200;
        }

        m_heard->setPosition(320, 400);
        addChild(m_heard);
        return true;
    }
    void onExit() override
    {
        // Sounds outlives this layer, so music would play on over the next page without this.
        m_sounds.stopMusic();
        Layer::onExit();
    }
    void keyBackClicked() override { m_heard->setString("Escape was heard " + std::to_string(++m_count) + " times."); }

private:
    Sounds& m_sounds = Sounds::instance();
    Ref<Label> m_heard = Label::create("Press Escape.", "Helvetica", 26);
    int m_count = 0;
};

Page soundsAndKeys("Sounds and keys", [](Layer& stage) {
    SpriteFrameCache::instance().addSheet("common.plist");
    stage.addChild(createNode<SoundsAndKeys>());
});

} // namespace
