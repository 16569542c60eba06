/*
 * Writes small layout documents into a temporary folder, reads them and checks the nodes,
 * timelines and log lines that result. read() puts its text into test.ccbi, replacing the one
 * before, and returns the tree together with its animations; tests about several documents write
 * those under their own names first. Shop plays the part of a screen's code, offering handlers by
 * name and noting which timelines ended, and Gauge that of a node type which the reader learns of
 * through a registration. Translator, search paths, asset folder and frame cache are shared by the
 * whole program, so changes to them have to be undone.
 */
#include "engine/layout/LayoutReader.h"
#include "engine/base/Translation.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/Files.h"
#include "engine/layout/NodeLoader.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "stage/Downloads.h"
#include "stage/LogCapture.h"
#include "stage/Stage.h"
#include "stage/TemporaryFolder.h"

#include <filesystem>
#include <fstream>

using namespace engine;

namespace {

class LayoutReaderTest : public Stage {
protected:
    // Puts the two pictures that documents name straight into the frame cache, so no image files
    // are needed for them. A sprite made from one has to take over its size of 170 by 62.
    LayoutReaderTest()
    {
        for (const char* name : { "button.png", "pressed.png" })
            addFrame(name, Image::filled(170, 62, 255, 255, 255, 255));
    }
    // The cache outlives the fixture, so a frame left in it could let a later test find a picture
    // that should be missing.
    ~LayoutReaderTest() override { SpriteFrameCache::instance().clear(); }

    // Joins without a separator, so folder.path has to end in one.
    std::string path(const std::string& name) const { return folder.path + name; }
    // The stream is a temporary that closes at the end of the statement, so the file is complete
    // before anything reads it.
    void write(const std::string& name, const std::string& text) { std::ofstream(path(name)) << text; }
    Layout read(const std::string& text, SelectorResolver* owner = nullptr)
    {
        write("test.ccbi", text);
        return LayoutReader::read(path("test.ccbi"), owner);
    }

    const TemporaryFolder folder;
};

struct Shop : Layer, SelectorResolver, AnimationDelegate {
    static Ref<Shop> create() { return createNode<Shop>(); }
    MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override
    {
        // The document asks for "BUY" and still gets buy(), so upper and lower case don't count.
        // "unheardOf" matches neither name and leaves its item without a handler.
        return handlerNamed(name, { { "close", { this, &Shop::close } }, { "buy", { this, &Shop::buy } } });
    }
    void close(Object*) { ++closed; }
    // The tag tells which item was tapped, so the test sees that the handler got the right sender.
    void buy(Object* item) { bought = as<Node>(item)->getTag(); }
    void timelineEnded(const std::string& name) override { ended.push_back(name); }
    int closed = 0;
    int bought = 0;
    std::vector<std::string> ended;
};

struct Gauge : Node {
    int level = 0;
};
struct GaugeLoader : NodeLoader {
    Ref<Node> createNode() const override { return make<Gauge>(); }
    // Takes its own property and passes the others on to the base; without that a Gauge would lose
    // its tag, place and so on. The cast relies on the node having come from createNode() of this
    // same loader.
    bool setProperty(Node& node, const LayoutProperty& property) const override
    {
        if (property.name != "level")
            return NodeLoader::setProperty(node, property);
        static_cast<Gauge&>(node).level = property.integer();
        return true;
    }
};
// Made at start-up, before the tests run, so that their documents can use Gauge as an element.
const NodeLoader::Registration gauge("Gauge", make<GaugeLoader>());

} // namespace

TEST_F(LayoutReaderTest, GivesNodesTheirPlaceLookAndHandler)
{
    auto shop = Shop::create();
    scene->addChild(shop);
    Ref<Node> root = read(R"(
        <node size="480 320" at="80 320">
          <sprite tag="1" at="100% 50%-10" picture="button.png" scale="0.5" rotation="90" color="#ff8000" opacity="128" z="-1" flip="x"/>
          <node tag="2" at="240 100" visible="no"/>
          <menu tag="3">
            <item tag="4" at="50% 100" normal="button.png" selected="pressed.png" tap="BUY"/>
            <item tag="5" at="240 200" normal="button.png" selected="button.png" tap="unheardOf"/>
          </menu>
          <Gauge tag="6" level="7"/>
        </node>)",
        shop)
                         .root;
    shop->addChild(root);

    EXPECT_EQ(root->getContentSize(), (Size { 480, 320 }));
    auto* sprite = root->getChildByTag<Sprite>(1);
    ASSERT_TRUE(sprite);
    // Percentages count from the parent's 480 by 320: 100% across is 480, and 50% up less 10 is
    // 160 - 10 = 150.
    EXPECT_EQ(sprite->getPosition(), (Point { 480, 150 }));
    EXPECT_EQ(sprite->getContentSize(), (Size { 170, 62 }));
    EXPECT_EQ(sprite->getScaleY(), 0.5f);
    EXPECT_EQ(sprite->getRotation(), 90);
    // The pairs of ff8000 are red, green and blue in hexadecimal: 255, 128 and 0.
    EXPECT_EQ(sprite->getColor(), (Color3 { 255, 128, 0 }));
    EXPECT_EQ(sprite->getOpacity(), 128);
    EXPECT_EQ(sprite->getZOrder(), -1);
    EXPECT_TRUE(sprite->isFlippedX());
    EXPECT_FALSE(sprite->isFlippedY());
    EXPECT_FALSE(root->getChildByTag(2)->isVisible());
    EXPECT_EQ(root->getChildByTag<Gauge>(6)->level, 7);
    EXPECT_EQ(root->getChildByPath<MenuItemSprite>({ 3, 4 })->getSelectedImage()->getColor(), Color3());
    // Item 5 has the same picture for both states, so the selected one is darkened and a press can
    // be seen; item 4 has a picture of its own for that and stays untinted.
    EXPECT_EQ(root->getChildByPath<MenuItemSprite>({ 3, 5 })->getSelectedImage()->getColor(), (Color3 { 160, 160, 160 }));

    tap({ 320, 420 });
    EXPECT_EQ(shop->bought, 4);
    // The root stands at 80, 320 and item 5 at 240, 200 within it, which makes 320, 520. The item
    // is there, but tapping it calls nothing.
    tap({ 320, 520 });
    EXPECT_EQ(shop->closed, 0);
}

TEST_F(LayoutReaderTest, LabelsSayWhatTheGameHasUnderTheirKey)
{
    // The lambda captures nothing, so it fits the plain function pointer. The former translator
    // may go back right after the reading, since labels are translated while they are made.
    auto* former = std::exchange(engine::translator, [](std::string_view key) { return std::string(key == "buy" ? "Kaufen" : key); });
    Ref<Node> root = read(R"(<node><label tag="1" text="buy"/><label tag="2" text="20"/></node>)").root;
    engine::translator = former;
    EXPECT_EQ(root->getChildByTag<Label>(1)->getString(), "Kaufen");
    EXPECT_EQ(root->getChildByTag<Label>(2)->getString(), "20");
}

TEST_F(LayoutReaderTest, IncludesDocumentsThatShareOwnerAndTimelines)
{
    write("price.ccbi", R"(<node size="100 40"><timeline name="open"><keys opacity="0: 0; 1: 255"/></timeline></node>)");
    // The include's tag and place go to the root of the included document, which keeps its own
    // size. Both documents have a timeline "open", and a single start has to run the two together.
    Layout layout = read("<node><include document=\"" + path("price.ccbi") + R"(" tag="3" at="10 20"/>
        <timeline name="open"><keys node="3" at="0: 0 0; 2: 20 40"/></timeline></node>)");
    Node* price = layout.root->getChildByTag(3);
    ASSERT_TRUE(price);
    EXPECT_EQ(price->getPosition(), (Point { 10, 20 }));
    EXPECT_EQ(price->getContentSize(), (Size { 100, 40 }));

    scene->addChild(layout.root);
    layout.animations->start("open");
    // The extra frame is the one in which the timeline begins. The node climbs 20 a second, a
    // third of a unit a frame, so the tolerance of 0.1 would reveal a single frame too many.
    pass(1 + 1.f / 60);
    EXPECT_EQ(price->getOpacity(), 255);
    EXPECT_NEAR(price->getPositionY(), 20, 0.1);
}

TEST_F(LayoutReaderTest, TheDocumentOfTheFirstSearchPathWins)
{
    std::filesystem::create_directories(path("iphone5"));
    write("panel.ccbi", "<node tag=\"1\"/>");
    write("iphone5/panel.ccbi", "<node tag=\"2\"/>");
    // The two files differ in their tag, which thus tells whose folder was searched first. The
    // names given to read() have no folder, or the search paths wouldn't matter.
    Files::instance().setSearchPaths({ path("iphone5"), folder.path });
    EXPECT_EQ(LayoutReader::read("panel.ccbi").root->getTag(), 2);
    Files::instance().setSearchPaths({ folder.path });
    EXPECT_EQ(LayoutReader::read("panel.ccbi").root->getTag(), 1);
    // The folder goes away with this test, so no path into it may stay behind in the shared Files.
    Files::instance().setSearchPaths({});
}

TEST_F(LayoutReaderTest, ADownloadedDocumentIsDrawnUnlessItLacksWhatCodeLooksFor)
{
    Files::instance().setAssetFolder(folder.path);
    const Downloads downloads(path("downloads/"));
    // Together the two packaged documents promise a node at 1, a label at 2/1 and a menu item at
    // 3/1. Code may look for these, so an update has to offer them too.
    write("price.ccbi", R"(<node tag="2"><label tag="1"/></node>)");
    write("shop.ccbi",
        R"(<node sheets="a.plist"><node tag="1"/><include document="price.ccbi"/><menu tag="3"><item tag="1"/></menu></node>)");
    // The packaged roots have no tag 7, so finding it later means that the update was drawn.
    const std::string start = R"(<node tag="7" sheets="b.plist a.plist">)", menu = R"(<menu tag="3"><item tag="1"/></menu>)";
    // A part may be replaced by one of the same or a derived type: a Gauge will do for the plain
    // node, a sprite won't for the label. In the third case the item stands beside its menu, and
    // in the fourth the path 3/1 ends in the empty menu, which comes first under that tag.
    // Pictures must be at hand as well: button.png is in the cache, summer.png is nowhere.
    const struct {
        std::string text;
        bool isDrawn;
    } updates[] = {
        { start + menu + R"(<Gauge tag="1"/><node tag="2"><label tag="1"/></node></node>)", true },
        { start + menu + R"(<node tag="1"/><node tag="2"><sprite tag="1"/></node></node>)", false },
        { start + R"(<menu tag="3"/><item tag="1"/><node tag="1"/><include document="price.ccbi"/></node>)", false },
        { start + R"(<menu tag="3"/>)" + menu + R"(<node tag="1"/><include document="price.ccbi"/></node>)", false },
        { start + menu + R"(<node tag="1"/><include document="shop.ccbi" tag="2"/></node>)", false },
        { R"(<node tag="7" sheets="b.plist">)" + menu + R"(<node tag="1"/><include document="price.ccbi"/></node>)", true },
        { start + menu + R"(<node tag="1"/><include document="price.ccbi"/><sprite picture="button.png"/></node>)", true },
        { start + menu + R"(<node tag="1"/><include document="price.ccbi"/><sprite picture="summer.png"/></node>)", false },
        { start + "<item", false },
        { "", false },
    };
    for (const auto& [text, isDrawn] : updates) {
        SCOPED_TRACE(text);
        downloads.write("shop.ccbi", text);
        // Captured anew for each update, because the counts below are about this one reading.
        LogCapture log;
        Ref<Node> root = LayoutReader::read("shop.ccbi").root;
        EXPECT_EQ(root->getTag() == 7, isDrawn);
        // Holds for a refused update as well, since the packaged document is then drawn in its
        // place.
        EXPECT_TRUE(root->getChildByPath<MenuItem>({ 3, 1 }));
        EXPECT_TRUE(root->getChildByPath<Label>({ 2, 1 }));
        // A refusal is logged under the document's name, while an update that is drawn costs no
        // such line.
        EXPECT_EQ(log.count("shop.ccbi") == 0, isDrawn);
        EXPECT_GT(log.count("a.plist"), 0); // code shows this sheet's pictures, so it is looked for in any case
    }
    Files::instance().setAssetFolder("");
}

TEST_F(LayoutReaderTest, ADownloadedDocumentMayMovePartsIntoANewOneWhoseSheetIsThere)
{
    Files::instance().setAssetFolder(folder.path);
    const Downloads downloads(path("downloads/"));
    write("shop.ccbi", R"(<node><label tag="1"/></node>)");
    downloads.write("row.ccbi", R"(<label tag="1"><sprite picture="summer.png"/></label>)");
    // The round without the sheet has to come first, since files written in one round are still
    // there in the next.
    for (bool hasSheet : { false, true }) {
        if (hasSheet) {
            // The sheet has a single frame, 8 by 8 at the origin of sheet.png, and that image is
            // written right after it.
            downloads.write("summer.plist",
                "<plist><dict><key>frames</key><dict><key>summer.png</key><dict><key>frame</key><string>{{0,0},{8,8}}</string></dict>"
                "</dict><key>metadata</key><dict><key>realTextureFileName</key><string>sheet.png</string></dict></dict></plist>");
            Image::filled(8, 8, 0, 0, 0, 255).save(path("downloads/assets/sheet.png"));
        }
        // The packaged root has neither tag, so a match shows that the download of this very round
        // was drawn.
        const int tag = hasSheet ? 7 : 8;
        downloads.write(
            "shop.ccbi", "<node tag=\"" + std::to_string(tag) + R"(" sheets="summer.plist"><include document="row.ccbi"/></node>)");
        LogCapture log;
        Ref<Node> root = LayoutReader::read("shop.ccbi").root;
        EXPECT_EQ(root->getTag() == tag, hasSheet);
        EXPECT_TRUE(root->getChildByTag<Label>(1));
        // The log names row.ccbi, the document that asks for the missing picture, although it is
        // only read through shop.ccbi.
        EXPECT_EQ(log.count("row.ccbi") == 0, hasSheet);
    }
    Files::instance().setAssetFolder("");
}

TEST_F(LayoutReaderTest, TimelinesRunWhenStartedAndTellTheirEnd)
{
    auto shop = Shop::create();
    // Keys without a node belong to the root, as the scale does here, and "1/2" leads from the
    // root by tags. Values change evenly from key to key, but a key with jump leaves the former
    // value until its time has come.
    Layout layout = read(R"(
        <node>
          <node tag="1"><node tag="2" at="5 5"/></node>
          <timeline name="open">
            <keys node="1/2" at="0: 0 0; 1: 100 0; 2: 100 50 jump" visible="0: no; 0.5: yes; 1.5: no"/>
            <keys scale="0.5: 1; 1: 2"/>
          </timeline>
          <timeline name="shut"><keys node="1/2" at="0: 7 7; 0.5: 8 8"/></timeline>
        </node>)");
    layout.animations->setDelegate(shop);
    Node* node = layout.root->getChildByPath({ 1, 2 });
    pass(1);
    // Without a start nothing runs, so the node keeps the place that the document gives it.
    EXPECT_EQ(node->getPositionX(), 5);

    layout.animations->start("open");
    // The values of time 0 apply at once, before any frame has passed.
    EXPECT_EQ(node->getPositionX(), 0);
    EXPECT_FALSE(node->isVisible());
    pass(1); // the timeline waits, since its root isn't on stage yet
    scene->addChild(layout.root);
    pass(0.75f + 1.f / 60);
    // At 0.75 seconds x is three quarters of the way to 100. The root is halfway between its keys
    // at 0.5 and 1, so its scale is halfway between 1 and 2.
    EXPECT_NEAR(node->getPositionX(), 75, 0.1);
    EXPECT_TRUE(node->isVisible());
    EXPECT_NEAR(layout.root->getScale(), 1.5f, 0.01);
    pass(1);
    // At 1.75 seconds an even change would have brought y to 37.5; because of the jump it is still
    // 0.
    EXPECT_EQ(node->getPosition(), (Point { 100, 0 }));
    EXPECT_FALSE(node->isVisible());
    EXPECT_TRUE(shop->ended.empty());
    pass(0.5f);
    EXPECT_EQ(node->getPosition(), (Point { 100, 50 }));
    EXPECT_EQ(shop->ended, std::vector<std::string> { "open" });

    layout.animations->start("open");
    layout.animations->start("shut"); // "open" is replaced, so its end isn't reported
    layout.animations = nullptr; // a running timeline goes on without its manager
    pass(3);
    EXPECT_EQ(node->getPosition(), (Point { 8, 8 }));
    EXPECT_EQ(shop->ended, (std::vector<std::string> { "open", "shut" }));
}

TEST_F(LayoutReaderTest, TheManualShowsADocumentThatIsTriedOut)
{
    auto manual = Files::instance().read("engine/layout/README.md");
    auto example = Files::instance().read("tests/gallery/layouts/shop.ccbi");
    ASSERT_TRUE(manual && example);
    // Compares the whole example, spaces and line breaks included, so whoever changes it has to
    // change the manual along with it.
    EXPECT_NE(manual->find(*example), std::string::npos);
}

TEST_F(LayoutReaderTest, DamagedDocumentsCostOneLogLineWithTheirName)
{
    // The long tag is beyond 2147483647, the largest 32-bit int, "12" lacks the second coordinate,
    // and "soon" has no time in front of a value. The two texts without any element have to be
    // survived as well.
    const char* damaged[] = {
        "",
        "<!-- nothing -->",
        "<node><sprite></node>",
        "<node>\n<wheel tag=\"1\" spokes=\"8\"/></node>",
        "<node><node tag=\"1\" at=\"nan 3\"/></node>",
        "<node><node tag=\"1\" at=\"12\"/></node>",
        "<node><node tag=\"99999999999\"/></node>",
        "<node><node tag=\"1\" colour=\"red\"/></node>",
        "<node><node tag=\"1\" color=\"#12\"/></node>",
        "<node><sprite picture=\"lost.png\"/></node>",
        "<node><label align=\"centre\"/></node>",
        "<node><label font=\"Helvetica\"/></node>",
        "<node><include/></node>",
        "<node><timeline><keys at=\"0: 0 0\"/></timeline></node>",
        "<node><timeline name=\"a\"><keys scale=\"0: 1; soon\"/></timeline></node>",
    };
    for (const char* text : damaged) {
        SCOPED_TRACE(text);
        LogCapture log;
        Layout layout = read(text);
        // Even an empty text yields a root, so that whoever shows the layout has a node to work
        // with.
        ASSERT_TRUE(layout.root);
        EXPECT_EQ(log.lines.size(), 1u);
        EXPECT_EQ(log.count("test.ccbi"), 1);
    }

    LogCapture log;
    EXPECT_TRUE(LayoutReader::read("missing.ccbi").root);
    EXPECT_EQ(log.count("missing.ccbi"), 1);
    read("<node>\n<wheel/>\n<sprite picture=\"lost.png\"/></node>");
    // Two mistakes cost two lines, each with its place in the document: the wheel is on the second
    // line, the picture on the third.
    EXPECT_EQ(log.count("test.ccbi:2: <wheel>") + log.count("test.ccbi:3: picture="), 2);
    // read() writes this text to the very path that the include names, so the document leads back
    // to itself and the reader has to break the circle.
    Ref<Node> root = read("<node><include document=\"" + path("test.ccbi") + "\"/><wheel tag=\"3\"><node tag=\"4\"/></wheel></node>").root;
    EXPECT_EQ(log.count("includes itself"), 1);
    EXPECT_TRUE(root->getChildByPath({ 3, 4 })); // nodes inside an unknown element are still made
    // Counts from here on, as the outer capture already holds lines with this document's name.
    LogCapture inner;
    read("<node/>").animations->start("unheardOf");
    EXPECT_EQ(inner.count("test.ccbi"), 1);
}
