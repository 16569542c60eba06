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
    if (unread().size() < lengthSize)
        return shortestBody;
    return boost::endian::load_big_s32(reinterpret_cast<const unsigned char*>(unread().data()));
}

std::string_view FrameReader::nextBody() const
{
    int length = bodyLength();
    auto size = static_cast<std::size_t>(length);
    return canBeTrue(length) && unread().size() >= lengthSize + size ? unread().substr(lengthSize, size) : std::string_view();
}

bool FrameReader::next(engine::Ref<IoBuffer>& body)
{
    std::string_view bytes = nextBody();
    if (bytes.empty())
        return false;
    if (!body || body->referenceCount() > 1)
        body = engine::make<IoBuffer>();
    body->clear();
    body->write(bytes.data(), static_cast<int>(bytes.size()));
    m_offset += lengthSize + bytes.size();
    return true;
}

} // namespace client
