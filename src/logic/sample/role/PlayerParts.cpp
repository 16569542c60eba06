/*
 * Finds or makes a player's parts by their exact class, which is the key of the map for get as
 * well as for read.
 */
#include "sample/role/PlayerParts.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"

using namespace engine;

PlayerPart& PlayerParts::get(std::type_index kind, Ref<PlayerPart> (*create)())
{
    Ref<PlayerPart>& part = m_parts[kind].part;
    if (!part)
        part = create();
    return *part;
}

void PlayerParts::read(std::string_view className, client::IoBuffer& buffer)
{
    Clazz* found = ClassLoader::findClass(className);
    auto part = Ref<PlayerPart>::cast(found ? found->newInstance() : nullptr);
    if (!part)
        return buffer.fail("no PlayerPart is registered under this name");
    PlayerPart& live = *part;
    // typeid of the object gives its own class, the same key that ofPlayer asks for. The part is
    // stored before it reads, so a lookup during bytesRead finds it.
    m_parts[typeid(live)] = { std::move(part), true };
    live.bytesRead(buffer);
}

void PlayerParts::takeOver(const PlayerParts& before)
{
    for (const auto& [kind, old] : before.m_parts) {
        Entry& own = m_parts[kind];
        if (own.hasRecord)
            own.part->takeOver(*old.part);
        else
            own = old;
    }
}
