/*
 * Collects received bytes and hands them out as frame bodies, however the network has split them.
 * Reading only moves an offset; the bytes before it are dropped at the next append.
 */
#include "client/FrameReader.h"

#include <boost/endian/conversion.hpp>

namespace client {

void FrameReader::append(std::string_view bytes)
{
    m_bytes.erase(0, m_offset);
    m_offset = 0;
    m_bytes += bytes;
}

int FrameReader::bodyLength() const
{
    // Too few bytes for a length aren't damage, so a value that passes the check stands in.
    if (unread().size() < lengthSize)
        return shortestBody;
    return boost::endian::load_big_s32(reinterpret_cast<const unsigned char*>(unread().data()));
}

bool FrameReader::hasFrame() const
{
    int length = bodyLength();
    return canBeTrue(length) && unread().size() >= lengthSize + static_cast<std::size_t>(length);
}

bool FrameReader::next(engine::Ref<IoBuffer>& body)
{
    if (!hasFrame())
        return false;
    // A body that is still held elsewhere must not be overwritten.
    if (!body || body->referenceCount() > 1)
        body = engine::make<IoBuffer>();
    body->clear();
    int length = bodyLength();
    body->write(unread().data() + lengthSize, length);
    m_offset += lengthSize + static_cast<std::size_t>(length);
    return true;
}

} // namespace client
