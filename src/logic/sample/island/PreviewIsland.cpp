/*
 * Reads an island of the world map from a message on top of its sample's values. Two flags at the
 * start decide how long the record is, and m_type must be set beforehand, as the message doesn't
 * carry it.
 */
#include "sample/island/PreviewIsland.h"

#include "client/IoBuffer.h"
#include "common/IslandKind.h"
#include "engine/base/Format.h"
#include "sample/Factories.h"
#include "sample/SampleReader.h"

using namespace engine;

Ref<PreviewIsland> PreviewIsland::bytesReadPreviewIsland(client::IoBuffer* buffer)
{
    return readSample<PreviewIsland>(IslandFactory::instance(), "PreviewIsland", buffer);
}

void PreviewIsland::bytesRead(client::IoBuffer* buffer)
{
    m_isPlayer = buffer->readBoolean();
    m_camouflage = buffer->readBoolean();
    m_index = buffer->readInt();
    // Without a player or a disguise the record ends here, but for a sea boss's state, and level
    // and name stay as they were.
    if (!m_isPlayer && !m_camouflage) {
        if (m_type == IslandKind::seaBoss)
            m_state = buffer->readBoolean();
        return;
    }
    m_level = buffer->readUnsignedByte();
    m_name = buffer->readUtf();
    m_state = buffer->readUnsignedByte();
    m_playerSid = buffer->readInt();
    m_isAlly = buffer->readBoolean();
    m_isAllEnemy = buffer->readBoolean();
    m_isAllDeclare = buffer->readBoolean();
    m_pictureSid = buffer->readUnsignedShort();
    m_colorSid = buffer->readUnsignedShort();
    m_modelSid = buffer->readUnsignedShort();
    m_tittleSid = buffer->readUnsignedShort();
    // A disguised island keeps its former style, since this picture would give the player away.
    if (!m_camouflage)
        m_style = "world_island_0.png";
}

std::string PreviewIsland::toString() const
{
    return Sample::toString() + formatText(",[level=%d],[style=%s],[selectStyle=%s", m_level, m_style, m_selectStyle);
}
