/*
 * Builds the nodes for chat messages in two forms. createMessageNode makes a full row with wrapped
 * text, a background and links, and bakes the text into a picture. createSingleMessageNode makes a
 * short form without links, in which a system message is cut to its first line. Both take the
 * sign, the speaker and the text of shared things from the same helpers, and both treat system
 * messages apart, as these have no speaker in front and may carry marked player names.
 */
#include "scene/chat/MessageNodeCreater.h"

#include "decor/MultipTextbox.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/RenderTexture.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/prop/Equipment.h"
#include "sample/task/Achievement.h"
#include "scene/chat/MessageLinks.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

constexpr Color3 systemChannelColor { 255, 255, 153 };
constexpr Color3 reportColor { 255, 130, 0 };
constexpr const char* plainFont = "Helvetica";
constexpr const char* nameFont = "Helvetica-Bold";

constexpr int fontSize = 24;
constexpr float signSpace = 44;
constexpr float margin = 9;

const char* signOf(const MessageKind& kind)
{
    static constexpr const char* horns[] { "", "chat_world_horn.png", "show_love_horn.png", "show_festivity_horn.png",
        "show_birthday_horn.png" };
    // A horn's sign goes before those of the system and the channel. The number serves as the
    // index, so it has to stay within 1 to 4. Entry 0 only fills the place, since 0 means no horn
    // here.
    if (kind.horn)
        return horns[kind.horn];
    if (kind.isOfSystem())
        return "chat_system.png";
    switch (kind.channel) {
    case MessageKind::World:
        return "chat_world.png";
    case MessageKind::Alliance:
        return "chat_alliance.png";
    case MessageKind::Whisper:
        return "chat_whisper.png";
    default:
        return "";
    }
}

Ref<Sprite> makeSign(const MessageKind& kind, float width)
{
    const char* frame = signOf(kind);
    auto sign = *frame ? Sprite::createWithSpriteFrameName(frame) : Sprite::create();
    // The empty sprite has no width and must not be divided by. Other signs are scaled to the
    // wanted width: one of 60 points for a width of 30 gets the scale 0.5.
    if (float own = sign->getContentSize().width; own > 0)
        sign->setScale(width / own);
    return sign;
}

std::string speakerOf(const Message& message)
{
    // A whisper names the other side: the target if the player wrote it, otherwise the source.
    // Other channels show the plain source.
    if (message.kind().channel != MessageKind::Whisper)
        return message.source;
    return message.isOwn() ? Global::translate("chat_whisper_to", message.target) : Global::translate("chat_whisper_from", message.source);
}

// Reads the shared thing's number from the content and looks it up in the static data. The callers
// have to check for null.
template <class T, class Factory> const T* shared(const Message& message)
{
    return Factory::instance()->template getSample<T>(std::atoi(message.content.c_str()));
}

// Empty if the static data doesn't have the shared thing.
std::string textOfShared(const Message& message)
{
    switch (message.kind().content) {
    case MessageKind::Achievement:
        if (const auto* achievement = shared<Achievement, AchievementFactory>(message)) {
            int stages = achievement->getMaxProgress();
            return Global::translate("achieve_success", Global::translate(achievement->getName(), stages, stages));
        }
        return {};
    case MessageKind::Equipment:
        if (const auto* piece = shared<Equipment, EquipmentFactory>(message))
            return Global::translate("equipment_success", Global::translate(piece->getName()));
        return {};
    case MessageKind::Officer:
        return message.officer ? Global::translate("officer_success", Global::translate(message.officer->getName())) : "";
    case MessageKind::SpyReport:
        // Here the content is a key for the translation, while the default below shows the content
        // as it stands.
        return Global::translate(message.content);
    default:
        return message.content;
    }
}

void writeSpeaker(MultipTextbox& text, const Ref<Message>& message)
{
    constexpr int ofAlliance = 129; // type of the lines on an alliance's own battles, which no player has written
    text.setFontName(nameFont);
    // The link's function holds a reference to the message, so the message lives at least as long
    // as the link.
    if (message->type == ofAlliance)
        text.addText(speakerOf(*message), {}, false);
    else
        text.addText(speakerOf(*message), "getPlayerInfo", false, [message](Object*) { MessageLinks::showSpeaker(*message); });
    text.setFontName(plainFont);
    text.addText(": ", {}, false);
    text.setIgnoreFlag();
}

void writeBody(MultipTextbox& text, const Ref<Message>& message)
{
    // Typed text stays plain. A shared thing gets its own colour and a link, which hands the
    // message to MessageLinks::open.
    if (!message->kind().isShared()) {
        text.addText(message->content, {}, false);
        return;
    }
    text.setCurrentFontColor(reportColor);
    text.addText(textOfShared(*message), "open", false, [message](Object*) { MessageLinks::open(message); });
}

// Turns the text into a picture, on which the menu with the text's links still lies.
Ref<Sprite> bake(const Ref<MultipTextbox>& text)
{
    Size size = text->getContentSize();
    // Puts the text's lower left corner on that of the canvas, which is just as big as the text.
    // Another anchor would push part of the text over the edge.
    text->setAnchorPoint(0, 0);
    auto canvas = RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    canvas->paint(text);
    auto picture = canvas->createSprite();
    picture->setAnchorPoint(0, 0);
    // Painted text can't take taps, so the menu moves from the text to the picture. The text node
    // itself isn't needed after that.
    picture->addChild(text->getMenu()->removeFromParent(false), 0, 1);
    return picture;
}

std::string firstLine(const Message& message)
{
    std::string text = str_kit::replace(message.content, MessageNodeCreater::nameMark, "");
    // Without a line break find gives npos, and substr then returns the whole text.
    return text.substr(0, text.find('\n'));
}

} // namespace

// Writes a text in which player names stand between two marks, and makes each name a link. With #
// for the mark, "Hi #Bob# won" becomes "Hi ", the link "Bob" and " won". The caller sets the
// colour of the plain parts beforehand.
void MessageNodeCreater::createSystemMessageNode(MultipTextbox& textbox, const std::string& text)
{
    const std::string mark = nameMark;
    // Names are written in the default colour, so the colour in use is kept and set again behind
    // each name.
    const Color3 color = textbox.getCurrentFontColor();
    std::size_t start = 0;
    for (std::size_t open; (open = text.find(mark, start)) != std::string::npos;) {
        textbox.addText(text.substr(start, open - start), {}, false);
        start = open + mark.size();
        std::size_t end = text.find(mark, start);
        // start already lies behind the lone mark, so the rest is written below as plain text and
        // the mark itself doesn't show.
        if (end == std::string::npos) // the mark behind the name is missing
            break;
        std::string name = text.substr(start, end - start);
        textbox.setCurrentFontColor(textbox.getDefaultFontColor());
        // The name is part of the link's string, so links to different players within one text
        // differ.
        textbox.addText(name, "getPlayerInfo" + mark + name, false, [name](Object*) { MessageLinks::showPlayer(name); });
        textbox.setCurrentFontColor(color);
        start = end + mark.size();
    }
    // Runs even if nothing is left behind the last name. It is the only call here that doesn't
    // pass false, and createMessageNode calls no flush after this method.
    textbox.addText(text.substr(start));
}

Ref<Node> MessageNodeCreater::createMessageNode(const Ref<Message>& message)
{
    constexpr float signWidth = 30;
    const MessageKind& kind = message->kind();
    auto text = MultipTextbox::create();
    text->setFontSize(fontSize);
    // Leaves room for the sign on the left and a margin on the right, so wrapped lines stay inside
    // the background.
    text->setWidthLimit(static_cast<int>(listWidth - signSpace - margin));
    if (kind.isOfSystem()) {
        text->setCurrentFontColor(systemChannelColor);
        createSystemMessageNode(*text, message->content);
    } else {
        writeSpeaker(*text, message);
        writeBody(*text, message);
        // The speaker and the body were added with false, so the text is finished here, before its
        // size is read for the row.
        text->flush();
    }
    auto node = Node::create();
    // The row grows with the wrapped text: a text 60 points high gives a row of 78.
    float height = text->getContentSize().height + 2 * margin;
    node->setContentSize(listWidth, height);
    auto ground = NineSlice::createWithSpriteFrameName("chat_line.png");
    ground->setContentSize(listWidth, height);
    ground->setAnchorPoint(0, 0);
    if (message->isOwn())
        ground->setColor({ 255, 206, 120 });
    node->addChild(ground, -1);
    auto picture = bake(text);
    picture->setPosition(signSpace, margin);
    // The text gets tag 1 and the sign tag 2, the same as in createSingleMessageNode.
    node->addChild(picture, 0, 1);
    auto sign = makeSign(kind, signWidth);
    // Keeps the sign beside the first line, however many lines follow. In a row 78 high its centre
    // is at 78 - 9 - 15 + 1 = 55.
    sign->setPosition(signSpace / 2 + 1, height - margin - signWidth / 2 + 1);
    node->addChild(sign, 0, 2);
    return node;
}

Ref<Node> MessageNodeCreater::createSingleMessageNode(const Message& message, int width, int fontSize)
{
    constexpr float signWidth = 36;
    const MessageKind& kind = message.kind();
    auto text = MultipTextbox::create();
    text->setFontSize(fontSize);
    if (kind.isOfSystem()) {
        text->setCurrentFontColor(systemChannelColor);
        // The marks around names are taken out in firstLine, as this form has no links and would
        // show them as text.
        text->addSingleText(firstLine(message), width);
    } else {
        text->setFontName(nameFont);
        text->addSingleText(speakerOf(message), width, false);
        text->setFontName(plainFont);
        if (kind.horn)
            text->setCurrentFontColor(systemChannelColor);
        text->addSingleText(": ", width, false);
        text->setCurrentFontColor(kind.isShared() ? reportColor : text->getDefaultFontColor());
        // Shared things appear under the same wording as in the full row, but as plain text that
        // can't be tapped.
        text->addSingleText(textOfShared(message), width);
    }
    auto node = Node::create();
    auto sign = makeSign(kind, signWidth);
    // With a single line the sign can simply be centred on the text's height.
    sign->setPosition(signWidth / 2, text->getContentSize().height / 2);
    node->addChild(sign, 0, 2);
    text->setAnchorPoint(0, 0);
    text->setPosition(signWidth + 6, 0);
    node->addChild(text, 0, 1);
    // The node is as wide as the sign, the gap of 6 and the text together: a text of 200 gives
    // 242. Its height is the text's alone, even if the sign is higher.
    node->setContentSize(text->getPositionX() + text->getContentSize().width, text->getContentSize().height);
    return node;
}
