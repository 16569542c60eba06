// The gallery shows each widget on a page of its own, to look at and try out. `usage` tells how to start it.

#include "gallery/Dragging.h"
#include "gallery/Page.h"

#include "client/ClientHelpers.h"
#include "dialogs/AnimationLayer.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/host/Window.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/touch/TouchDispatcher.h"
#include "stage/Assets.h"
#include "stage/Patience.h"
#include "stage/Picture.h"
#include "stage/TemporaryFolder.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <set>
#include <thread>

using namespace engine;

namespace {

constexpr const char* usage = R"(gallery [PAGE]        opens a page, or the first one; taps on the top corners turn the pages
gallery --check [0/3] opens each page for a moment; fails if one has nothing to show, logs an error, or has a list or map
                      that is longer than its room and can't be dragged; with 0/3, 1/3 or 2/3 a third of them
gallery PAGE --picture FILE.png [OPTIONS]
                      does what the options say, saves a picture and ends; works without a display
  --seconds 2         how long the page runs, at the start and after each gesture
  --tap X,Y           in points from the lower left corner
  --drag X,Y,X,Y
  --film 20           then takes so many pictures more, 0.3 seconds apart: FILE-01.png, FILE-02.png ...
  --tall              the design of 640 x 1136 points instead of 640 x 960; also without a picture
)";

Ref<Scene> sceneOf(std::size_t page)
{
    // Set again for each page, since a page may have started the game, which sets its own search paths.
    useBuiltAssets(Director::instance().getDesignSize().height > 960);
    auto scene = Scene::create();
    auto stage = Layer::create();
    scene->addChild(stage);
    Page::all()[page]->fill(*stage);
    return scene;
}

// The gallery's frame around a page, which saved pictures go without. A tap on one of the upper corners turns the pages.
class Frame : public Layer {
public:
    static Ref<Scene> open(std::size_t page)
    {
        auto scene = sceneOf(page);
        auto frame = make<Frame>();
        frame->m_page = page;
        frame->init();
        scene->addChild(frame);
        return scene;
    }
    bool init() override
    {
        Layer::init();
        takeTouches(-2000000);
        for (float x : { 30.f, 610.f }) {
            auto corner = Sprite::createWithTexture(Texture::white());
            corner->setPosition(x, getContentSize().height - 30);
            corner->setScale(40);
            corner->setRotation(45);
            corner->setColor({ 90, 140, 180 });
            addChild(corner);
        }
        return true;
    }
    bool ccTouchBegan(Touch& touch) override
    {
        Point place = touch.getLocation();
        if (place.y < getContentSize().height - 60 || (place.x > 60 && place.x < 580))
            return false;
        std::size_t count = Page::all().size();
        Director::instance().replaceScene(open((m_page + (place.x > 320 ? 1 : count - 1)) % count));
        return true;
    }

private:
    std::size_t m_page = 0;
};

struct Order {
    std::string page;
    std::string picture;
    float seconds = 0.5f;
    std::vector<std::vector<float>> gestures; // a tap (x, y) or a drag (x, y, x, y)
    int film = 0; // how many pictures are taken after the first one, to show a motion
    bool tall = false;
    bool check = false;
    std::size_t part = 0;
    std::size_t parts = 1;
    bool help = false;
};

std::vector<float> numbers(const char* text)
{
    std::vector<float> values;
    for (char* end = nullptr; *text; text = *end ? end + 1 : end)
        values.push_back(std::strtof(text, &end));
    return values;
}

Order parse(int argc, char** argv)
{
    Order order;
    for (int i = 1; i < argc; ++i) {
        std::string word = argv[i];
        const char* next = i + 1 < argc ? argv[i + 1] : "";
        if (word == "--help" || word == "-h")
            order.help = true;
        else if (word == "--check") {
            order.check = true;
            if (std::sscanf(next, "%zu/%zu", &order.part, &order.parts) == 2)
                ++i;
        } else if (word == "--tall")
            order.tall = true;
        else if (word == "--picture")
            order.picture = next, ++i;
        else if (word == "--seconds")
            order.seconds = std::strtof(next, nullptr), ++i;
        else if (word == "--film")
            order.film = std::atoi(next), ++i;
        else if (word == "--tap" || word == "--drag")
            order.gestures.push_back(numbers(next)), ++i;
        else
            order.page = word;
    }
    return order;
}

void listPages(std::FILE* output)
{
    std::fputs("The pages:", output);
    const char* separator = " ";
    for (const Page* page : Page::all())
        std::fprintf(output, "%s%s", std::exchange(separator, ", "), page->name.c_str());
    std::fputs("\n", output);
}

// The index of the page with this name; without a name, the first page. If there is none, returns the number of pages.
std::size_t find(const std::string& name)
{
    const auto& pages = Page::all();
    auto found = std::ranges::find(pages, name, &Page::name);
    return name.empty() ? 0 : static_cast<std::size_t>(found - pages.begin());
}

void pass(float seconds)
{
    for (int frame = 0; frame < static_cast<int>(seconds * 60); ++frame) {
        client::advanceClock(17); // milliseconds; the game's own timer follows this clock
        Director::instance().step(1.f / 60);
    }
}

void perform(const std::vector<float>& gesture)
{
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    Point from { gesture.at(0), gesture.at(1) };
    Point to = gesture.size() > 3 ? Point { gesture[2], gesture[3] } : from;
    touches.began(0, from);
    for (int step = 1; step <= 10; ++step) {
        touches.moved(0, from + (to - from) * (static_cast<float>(step) / 10));
        pass(1.f / 60);
    }
    touches.ended(0, to);
}

Image show(std::size_t page, const Order& order)
{
    Director::instance().replaceScene(sceneOf(page));
    pass(order.seconds);
    for (const auto& gesture : order.gestures) {
        perform(gesture);
        pass(order.seconds);
    }
    return currentPicture();
}

void film(const Order& order)
{
    std::string name = order.picture.substr(0, order.picture.rfind('.'));
    for (int i = 1; i <= order.film; ++i) {
        pass(0.3f);
        savePicture(currentPicture(), formatText("%s-%02d.png", name, i));
    }
}

bool isEmpty(const Image& image)
{
    std::set<std::uint32_t> colours;
    for (std::size_t i = 0; i < image.pixels.size() && colours.size() < 3; i += 4)
        colours.insert(image.pixels[i] << 16 | image.pixels[i + 1] << 8 | image.pixels[i + 2]);
    return colours.size() < 3;
}

// Whether the page shows something, if need be after a while: on a busy machine, answers from the page's server can
// take long.
bool fills(std::size_t page, const Order& order)
{
    Image image = show(page, order);
    for (Patience patience; isEmpty(image); image = currentPicture()) {
        if (!patience.lasts())
            return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(50)); // lets the game's time pass slowly, or its requests would time out
        pass(1.f / 60);
    }
    return true;
}

// Waits until screens have slid in and orders are answered, which keep touches away until then.
void waitForTouches()
{
    for (Patience patience; AnimationLayer::instance()->isVisible() && patience.lasts(); pass(1.f / 60))
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

int check(const Order& order)
{
    int errors = 0;
    setLogReceiver([&errors](LogLevel level, std::string_view line) {
        errors += level == LogLevel::Error;
        if (level >= LogLevel::Warning)
            std::fprintf(stderr, "%s\n", std::string(line).c_str());
    });
    for (std::size_t page = order.part; page < Page::all().size(); page += order.parts) {
        const bool isFilled = fills(page, order);
        waitForTouches();
        const std::string stuck = whatCannotBeDragged();
        const bool good = isFilled && errors == 0 && stuck.empty();
        std::printf("%s %s%s\n", good ? "ok    " : "FAILED", Page::all()[page]->name.c_str(),
            stuck.empty() ? "" : (": can't be dragged: " + stuck).c_str());
        if (!good)
            return 1;
    }
    return 0;
}

class Gallery : public Application {
public:
    explicit Gallery(std::size_t page)
        : m_page(page)
    {
    }
    bool applicationDidFinishLaunching() override
    {
        Director::instance().replaceScene(Frame::open(m_page));
        return true;
    }

private:
    std::size_t m_page;
};

} // namespace

int main(int argc, char** argv)
{
    const TemporaryFolder folder; // keeps the gallery's settings apart from the game's
    Order order = parse(argc, argv);
    if (order.help) {
        std::fputs(usage, stdout);
        listPages(stdout);
        return 0;
    }
    const std::size_t page = find(order.page);
    if (page == Page::all().size()) {
        std::fprintf(stderr, "There is no page \"%s\".\n", order.page.c_str());
        listPages(stderr);
        return 1;
    }
    Size size { 640, order.tall ? 1136.f : 960.f };
    Director::instance().setDesignSize(size);
    if (!order.check && order.picture.empty())
        return Gallery(page).run("Gallery", static_cast<int>(size.width), static_cast<int>(size.height));

    openHiddenWindow(size);
    int result = 0;
    if (order.check) {
        result = check(order);
    } else {
        savePicture(show(page, order), order.picture);
        film(order);
    }
    setLogReceiver(nullptr);
    Director::instance().end();
    return result;
}
