/*
 * Feeds small XML texts to XmlContext and checks what comes of them: bound strings and objects,
 * factory templates, experience levels and name parts. The fixture's load() scrambles a text,
 * writes it to a temporary folder and parses it, and a test calls it again to play a second file.
 * Factories, Role::getExpArray() and Global::libDic are reached statically and not through the
 * context, so a test that needs them fresh must reset them itself. The last test does without XML
 * and checks the class registry alone.
 */
#include "parser/XmlContext.h"
#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"
#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "kit/XOREncrypt.h"
#include "sample/Factories.h"
#include "sample/role/Role.h"
#include "sample/role/RoleFactory.h"
#include "sample/task/Task.h"
#include "stage/Downloads.h"
#include "stage/LogCapture.h"
#include "stage/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

class XmlContextTest : public testing::Test {
protected:
    // parse() is asked for data.xml, yet the scrambled bytes lie in data.dat. The text is taken by
    // value because encrypt() changes it in place.
    void load(std::string xml)
    {
        XOREncrypt::forDataFiles().encrypt(xml);
        Files::write(folder.path + "data.dat", xml);
        context->parse(folder.path + "data.xml");
    }
    TemporaryFolder folder;
    Ref<XmlContext> context = make<XmlContext>();
    LogCapture log;
};

} // namespace

TEST_F(XmlContextTest, BindsObjectsByTheirId)
{
    load(R"(<objects><string id="hello">Hello &amp; goodbye</string><string id="empty"/><Text>ignored</Text><nobody id="x"/>
        <role id="shared" sid="5" name="Ann"/><role id="fresh" load="Factory" sid="6" name="Bob"/></objects>)");
    EXPECT_EQ(*context->getText("hello"), "Hello & goodbye");
    EXPECT_EQ(*context->getText("empty"), "");
    EXPECT_FALSE(context->get("x"));
    EXPECT_EQ(log.count("parser=NULL  childNode->name=nobody"), 1);
    EXPECT_EQ(context->get("shared"), context->get("shared"));
    // An element with load="Factory" yields a new object at each get(), one without it the same
    // object. Holding the first in a Ref keeps its address from being reused, which could make two
    // objects look equal.
    Ref<Role> first(as<Role>(context->get("fresh")));
    ASSERT_TRUE(first);
    EXPECT_FALSE(first == context->get("fresh"));
    EXPECT_EQ(first->getName(), "Bob");

    load(R"(<objects><string id="hello">Hallo</string></objects>)");
    EXPECT_EQ(*context->getText("hello"), "Hallo");
    // A repeated id is reported, but the later text still replaces the earlier one.
    EXPECT_EQ(log.count("error,已有相同id的元素存在  id=hello"), 1);
    // The child binds nothing itself and finds the id through its parent.
    auto child = make<XmlContext>(context);
    EXPECT_EQ(*child->getText("hello"), "Hallo");
}

TEST_F(XmlContextTest, AKeptDocumentMakesItsObjectsWhenTheyAreAskedFor)
{
    context->setKeepsDocument(true);
    load(R"(<objects><role id="ann" name="Ann"/><string id="old"/><text id="remark"/></objects>)");
    Ref<Object> first = context->get("ann");
    ASSERT_TRUE(as<Role>(first));
    EXPECT_EQ(as<Role>(first)->getName(), "Ann");
    EXPECT_FALSE(first == context->get("ann"));
    EXPECT_FALSE(context->get("remark"));
    // With a kept document, the second load replaces the first as a whole: "ann" is now made from
    // the new element, and "old" is gone.
    load(R"(<objects><role id="ann" name="Anna"/></objects>)");
    EXPECT_EQ(as<Role>(context->get("ann"))->getName(), "Anna");
    EXPECT_FALSE(context->get("old"));
}

TEST_F(XmlContextTest, BrokenFilesCostALineAndNothingElse)
{
    context->parse("config/missing.xml");
    load("");
    load("<objects><string id='a'>text");
    std::string deep = "<string id='a'>text</string>";
    // Nesting this deep could use up the stack of a parser that calls itself for each level.
    for (int level = 0; level < 50000; ++level)
        deep += "<objects>";
    for (int level = 0; level < 50000; ++level)
        deep += "</objects>";
    load("<objects>" + deep + "</objects>");
    // One line each for the missing, the empty, the unclosed and the too deeply nested file.
    EXPECT_EQ(log.lines.size(), 4u);
    // In both of the last two files "a" stands complete before the trouble starts, so a broken
    // file must not be bound in part.
    EXPECT_FALSE(context->get("a"));
}

TEST_F(XmlContextTest, ThePackagedFileHasWhatTheDownloadedOneLacks)
{
    load(R"(<objects><string id="a">packaged</string><string id="b">packaged</string>
        <roleFactory level_exps="10,20"><role sid="11" name="Old"/></roleFactory></objects>)");
    Files::instance().setAssetFolder(folder.path);
    const Downloads downloads(folder.path + "downloads/");
    std::string update = R"(<objects><string id="b">downloaded</string><roleFactory><player sid="11" name="Ann"/></roleFactory></objects>)";
    std::string otherFile = "<tasks/>";
    // Goes through pointers because a list of strings would hold copies and leave these two
    // unscrambled.
    for (std::string* text : { &update, &otherFile })
        XOREncrypt::forDataFiles().encrypt(*text);
    for (const std::string& text : { std::string(), std::string("not even scrambled"), otherFile, update }) {
        downloads.write("data.dat", text);
        // Without clearing both, values left from the round before could satisfy the checks below.
        context->clear();
        Role::getExpArray().clear();
        context->parse("data.xml");
        ASSERT_TRUE(context->getText("a")) << text;
        EXPECT_EQ(*context->getText("a"), "packaged");
        EXPECT_EQ(*context->getText("b"), text == update ? "downloaded" : "packaged");
        // The download calls its element player instead of role, and still takes the place of the
        // packaged one with the same sid.
        EXPECT_EQ(RoleFactory::instance()->getSample<Role>(11)->getName(), text == update ? "Ann" : "Old");
        // The downloaded factory has no level_exps, so the two levels come from the packaged file.
        EXPECT_EQ(Role::getExpArray().size(), 2u);
    }
    // Files::instance() outlives this test, while the temporary folder belongs to the fixture.
    Files::instance().setAssetFolder("");
}

// Without these widths, nobody with the task could log in. A host may mean to drop any other attribute.
TEST_F(XmlContextTest, ADownloadedTaskKeepsTheWidthsOfItsProgress)
{
    load(R"(<taskFactory><task sid="5" serializable="2,2" linkType="3"/></taskFactory>)");
    Files::instance().setAssetFolder(folder.path);
    const Downloads downloads(folder.path + "downloads/");
    std::string update = R"(<taskFactory><task sid="5" name="new"/></taskFactory>)";
    XOREncrypt::forDataFiles().encrypt(update);
    downloads.write("data.dat", update);
    context->parse("data.xml");
    Files::instance().setAssetFolder("");
    auto* task = TaskFactory::instance()->getSample<Task>(5);
    ASSERT_TRUE(task);
    EXPECT_EQ(task->getName(), "new");
    // The update names neither attribute: the widths "2,2" are carried over from the packaged
    // task, whereas linkType falls from 3 back to 0.
    EXPECT_EQ(task->getSerializable().size(), 2u);
    EXPECT_EQ(task->getLinkType(), 0);
}

TEST_F(XmlContextTest, FactoriesKeepTemplatesAndHandOutCopies)
{
    load(
        R"(<roleFactory level_exps="10,20,3000000000"><role sid="3" name="Old"/><role sid="3" name="Ann"/><role sid="0"/><role/></roleFactory>)");
    RoleFactory* factory = RoleFactory::instance();
    ASSERT_TRUE(factory);
    // The last level is beyond a signed 32-bit number and must arrive uncut.
    EXPECT_THAT(Role::getExpArray(), testing::ElementsAre(10, 20, 3000000000));
    EXPECT_FALSE(factory->getSample(0));
    // A role without a sid is kept under -1, while one with sid 0 isn't kept at all.
    EXPECT_TRUE(factory->getSample(-1));
    Ref<Role> copy(as<Role>(factory->createSample(3)));
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->getSid(), 3);
    copy->setName("Changed");
    // Of two templates with sid 3 the later one holds, and renaming the copy leaves it untouched.
    EXPECT_EQ(as<Role>(factory->getSample(3))->getName(), "Ann");
    EXPECT_EQ(copy->toString(), "<Role> [sid=3],[uid=0],[name=Changed");
    copy->setSid(4);
    EXPECT_EQ(log.count("sid is already setted!"), 1);
}

TEST_F(XmlContextTest, AFactoryKeepsWhatAllFilesBringIt)
{
    load(R"(<roleFactory><role sid="11" name="Ann"/></roleFactory>)");
    // A factory may be the root or lie within objects; either way it adds to the same instance, so
    // sid 11 survives the second file.
    load(R"(<objects><roleFactory><role sid="12" name="Bob"/></roleFactory></objects>)");
    EXPECT_TRUE(RoleFactory::instance()->getSample(11));
    EXPECT_TRUE(RoleFactory::instance()->getSample(12));
}

TEST_F(XmlContextTest, AnUnknownSidEndsTheReply)
{
    load(R"(<roleFactory><role sid="7" name="Ann"/></roleFactory>)");
    // The length is given because the text starts with a zero byte. The sid takes two bytes, high
    // one first: 0 and 7 make 7, 1 and 1 make 257.
    client::IoBuffer good(std::string_view("\0\7rest", 6));
    EXPECT_EQ(Role::bytesReadRole(&good)->getName(), "Ann");
    EXPECT_EQ(good.length(), 4);
    client::IoBuffer bad(std::string_view("\1\1rest", 6));
    EXPECT_FALSE(Role::bytesReadRole(&bad));
    EXPECT_EQ(log.count("bad Role sid,the sample is NULL!"), 1);
    EXPECT_EQ(log.count("sid 257"), 1);
    // "rest" was still unread and would give a number other than 0, so an unknown sid makes the
    // remaining bytes unreadable.
    EXPECT_EQ(bad.readInt(), 0);
}

TEST_F(XmlContextTest, NamePartsMakeRoleNames)
{
    load(R"(<objects><lib id="FH" content="é-"/><lib id="NM" content="Ann|Bob"/><lib id="x"/></objects>)");
    // "FH" is split into characters, with the two bytes of "é" kept together, while "NM" is split
    // at each "|".
    EXPECT_THAT(Global::libDic["FH"], testing::ElementsAre("é", "-"));
    EXPECT_THAT(Global::libDic["NM"], testing::ElementsAre("Ann", "Bob"));
    EXPECT_FALSE(Global::libDic.contains("x"));
    // With a single entry per list, chance can only choose the pattern, so the possible names can
    // be listed in full.
    Global::libDic = { { "XS", { "a" } }, { "NM", { "b" } }, { "FH", { "c" } }, { "TY", { "d" } } };
    for (int i = 0; i < 20; ++i)
        EXPECT_THAT(Global::randomName(true), testing::AnyOf("ab", "bc", "bd", "db", "da", "cdb"));
}

TEST(ClassLoader, TheLaterOfTwoClassesHolds)
{
    LogCapture log;
    struct First : Object { };
    struct Second : Object { };
    // Constructing a Delegating registers its class under the name, so the log must exist before
    // the second one reports the clash.
    Delegating<First> first("test class");
    Delegating<Second> second("test class");
    EXPECT_EQ(log.count("class is exist!"), 1);
    EXPECT_TRUE(as<Second>(ClassLoader::findClass("test class")->newInstance()));
    EXPECT_FALSE(ClassLoader::findClass("no class"));
}
