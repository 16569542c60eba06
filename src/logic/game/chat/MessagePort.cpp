#include "game/chat/MessagePort.h"

#include "client/IoBuffer.h"
#include "game/alliance/Alliance.h"
#include "game/chat/HornData.h"
#include "game/core/Global.h"
#include "game/core/RoleStore.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr std::size_t mostWhispers = 30;
constexpr std::size_t mostLines = 50;
const RoleStore readWhispers("read_whispers"); // the time of the last whisper that the player has read
const RoleStore readOfAlliance("read_alliance_lines"); // the alliance whose lines the player has read, and the time of the last one

// Chat lines and numbers of unread ones from before the player logged in again. Lines that come once more aren't new to him.
struct Former {
    bool isThere = false;
    MessagePort::Messages messages;
    int worldCount = 0;
    int allianceCount = 0;
    int allianceId = 0; // the alliance to which `allianceCount` belongs
    int whisperCount = 0;
};
Former former;

bool contains(const MessagePort::Messages& list, const Message& message)
{
    return std::ranges::any_of(list, [&](const Ref<Message>& other) { return other->isSame(message); });
}

std::size_t roomOf(const MessagePort::Messages& list) { return &list == &MessagePort::getWhisperMessageArray() ? mostWhispers : mostLines; }

// Whether the list is full of later lines.
bool isPast(const MessagePort::Messages& list, const Message& message)
{
    return list.size() >= roomOf(list) && message.time <= list.front()->time;
}

bool isCounted(const Message& message) { return !message.isOwn() && message.kind().content != MessageKind::SystemParts; }

void countUnread(const Message& message)
{
    Player& player = *Global::player;
    const MessageKind& kind = message.kind();
    if (!isCounted(message))
        return;
    if (kind.channel == MessageKind::World)
        player.setWorldChatNum(player.getWorldChatNum() + 1);
    else if (kind.channel == MessageKind::Alliance)
        player.setAllianceChatNum(player.getAllianceChatNum() + 1);
    else if (kind.channel == MessageKind::Whisper)
        player.setChatSelfNum(player.getChatSelfNum() + 1);
}

bool isBlocked(const Message& message) { return message.kind().isBlockable && Global::player->checkBlackList(message.source); }

// How many unread lines are left without those of blocked players. The unread lines are the last of the list.
int countUnreadWithoutBlocked(const MessagePort::Messages& list, int unread)
{
    int left = unread;
    for (auto line = list.rbegin(); line != list.rend() && unread > 0; ++line)
        if (isCounted(**line)) {
            --unread;
            left -= isBlocked(**line);
        }
    return left;
}

} // namespace

MessagePort::Messages* MessagePort::listOf(const Message& message)
{
    switch (message.kind().channel) {
    case MessageKind::World:
        return &worldMessageArray;
    case MessageKind::Alliance:
        return &allianceMessageArray;
    case MessageKind::Whisper:
        return &whisperMessageArray;
    default:
        return nullptr;
    }
}

void MessagePort::transmit(client::Connect&, client::IoBuffer& body)
{
    if (!Global::player)
        return;
    Ref<Message> message = Message::bytesReadMessage(body);
    const Messages* list = listOf(*message);
    if (body.hasFailed() || (list && contains(*list, *message)))
        return;
    if (isBlocked(*message) || !GuideManager::checkGuide()) // such a line isn't shown, so it is dropped
        return;
    countUnread(*message);
    addMessage(message, true);
}

// A line that arrives late goes to the place where it belongs by its time.
void MessagePort::file(const Ref<Message>& message)
{
    Messages& list = *listOf(*message);
    auto earlier = std::find_if(list.rbegin(), list.rend(), [&](const Ref<Message>& other) { return other->time <= message->time; });
    list.insert(earlier.base(), message);
    if (list.size() > roomOf(list))
        list.erase(list.begin());
}

void MessagePort::addMessage(const Ref<Message>& message, bool notify)
{
    if (!Global::player || isBlocked(*message))
        return;
    if (!GuideManager::checkGuide()) {
        if (!notify)
            worldMessageArray.push_back(message);
        return;
    }
    if (listOf(*message))
        file(message);
    switch (message->kind().channel) {
    case MessageKind::World:
        fire(eventWorld);
        break;
    case MessageKind::Alliance:
        if (!notify)
            Global::player->setAllianceChatNum(0);
        else if (!message->isOwn())
            fire(eventAlliance);
        break;
    case MessageKind::Whisper:
        if (!message->isOwn())
            fire(eventWhisper);
        break;
    default:
        break;
    }
    if (notify)
        fire(eventMessage, message.get());
}

// Finds players' new names in whispers that come again. The server itself tells only those of friends and allies.
void MessagePort::learnNewNames(const Messages& messages)
{
    for (const Ref<Message>& known : Messages(whisperMessageArray)) {
        if (contains(messages, *known))
            continue;
        auto twin = std::ranges::find_if(messages, [&known](const Ref<Message>& other) {
            return other->time == known->time && other->type == known->type && other->content == known->content
                && (other->source == known->source) != (other->target == known->target);
        });
        if (twin == messages.end())
            continue;
        rename(known->source, (*twin)->source);
        rename(known->target, (*twin)->target);
    }
}

void MessagePort::addLatest(const Messages& messages)
{
    if (!Global::player)
        return;
    learnNewNames(messages);
    const Former before = std::exchange(former, {});
    const std::vector<RoleStore::Entry> lastRead = readWhispers.read();
    const std::vector<RoleStore::Entry> lastOfAlliance = readOfAlliance.read();
    // Whether the player was already in his present alliance when he last read its lines.
    const bool isMember = !lastOfAlliance.empty() && lastOfAlliance.front().sid == Alliance::ownId();
    Player& player = *Global::player;
    player.setWorldChatNum(player.getWorldChatNum() + before.worldCount);
    if (before.allianceId == Alliance::ownId()) // unread lines of a former alliance don't count any more
        player.setAllianceChatNum(player.getAllianceChatNum() + before.allianceCount);
    player.setChatSelfNum(player.getChatSelfNum() + before.whisperCount);
    for (const Ref<Message>& message : messages) {
        const Messages* list = listOf(*message);
        if (!list || isBlocked(*message) || contains(*list, *message) || isPast(*list, *message))
            continue;
        // What an alliance said before the player joined isn't news to him.
        bool isOfAlliance = message->kind().channel == MessageKind::Alliance;
        bool wasThere = before.isThere && (!isOfAlliance || before.allianceId == Alliance::ownId());
        bool isNews = wasThere ? !contains(before.messages, *message)
            : isOfAlliance     ? isMember && message->time > lastOfAlliance.front().count
                               : true;
        if (message->kind().channel == MessageKind::Whisper)
            isNews = !lastRead.empty() && message->time > lastRead.front().count;
        if (isNews)
            countUnread(*message);
        file(message);
        if (isNews && before.isThere && message->kind().horn)
            hornMsgData = HornData { message->source, message->content, message->kind().horn };
    }
    if (lastRead.empty()) // the player is new on this device: whispers that he has read elsewhere aren't news
        noteRead(MessageKind::Whisper);
    if (!isMember)
        noteRead(MessageKind::Alliance);
    fire(eventWorld);
    fire(player.getAllianceChatNum() > 0 ? eventAlliance : eventAllianceRead);
    fire(eventLatest);
}

void MessagePort::noteRead(MessageKind::Channel channel)
{
    if (channel == MessageKind::World)
        return;
    const bool isWhisper = channel == MessageKind::Whisper;
    const Messages& lines = isWhisper ? whisperMessageArray : allianceMessageArray;
    const RoleStore& store = isWhisper ? readWhispers : readOfAlliance;
    const std::vector<RoleStore::Entry> last { { isWhisper ? 0 : Alliance::ownId(), lines.empty() ? 0 : lines.back()->time } };
    if (store.read() != last)
        store.write(last);
}

void MessagePort::clear()
{
    for (Messages* list : { &worldMessageArray, &allianceMessageArray, &whisperMessageArray })
        list->clear();
    former = {};
}

void MessagePort::reloginClear()
{
    former.isThere = true;
    for (Messages* list : { &worldMessageArray, &allianceMessageArray }) {
        former.messages.insert(former.messages.end(), list->begin(), list->end());
        list->clear();
    }
    if (!Global::player)
        return;
    // If loading the player fails, the game keeps this one: his counts are 0 until addLatest adds the former ones.
    Player& player = *Global::player;
    former.worldCount += player.getWorldChatNum();
    former.allianceCount += player.getAllianceChatNum();
    former.allianceId = Alliance::ownId();
    former.whisperCount += player.getChatSelfNum();
    player.setWorldChatNum(0);
    player.setAllianceChatNum(0);
    player.setChatSelfNum(0);
}

void MessagePort::clearAlliance()
{
    allianceMessageArray.clear();
    readOfAlliance.write({}); // what is said while the player is away isn't news to him when he comes back
    if (Global::player)
        Global::player->setAllianceChatNum(0);
    fire(eventAllianceRead);
}

void MessagePort::dropBlocked()
{
    auto isThere = [](const Ref<Message>& message) { return isBlocked(*message); };
    if (std::ranges::none_of(worldMessageArray, isThere) && std::ranges::none_of(allianceMessageArray, isThere))
        return;
    Player& player = *Global::player;
    player.setWorldChatNum(countUnreadWithoutBlocked(worldMessageArray, player.getWorldChatNum()));
    player.setAllianceChatNum(countUnreadWithoutBlocked(allianceMessageArray, player.getAllianceChatNum()));
    for (Messages* list : { &worldMessageArray, &allianceMessageArray })
        std::erase_if(*list, isThere);
    fire(player.getAllianceChatNum() > 0 ? eventAlliance : eventAllianceRead);
    fire(eventLatest);
}

void MessagePort::rename(const std::string& before, const std::string& name)
{
    if (before == name)
        return;
    for (Messages* list : { &worldMessageArray, &allianceMessageArray, &whisperMessageArray })
        for (Ref<Message>& message : *list) {
            if (message->source != before && message->target != before)
                continue;
            message = make<Message>(*message); // a new object, so that the chats draw the line anew
            for (std::string* who : { &message->source, &message->target })
                if (*who == before)
                    *who = name;
        }
    fire(eventLatest);
}
