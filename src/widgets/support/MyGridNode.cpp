/*
 * Creates a sprite for one map tile from a name, looking among the loaded frames before trying a
 * picture file.
 */
#include "support/MyGridNode.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"

using namespace engine;

Ref<MyGridNode> MyGridNode::create(const std::string& name)
{
    auto tile = make<MyGridNode>();
    return tile->initWithSpriteFrameName(name) ? tile : nullptr;
}

bool MyGridNode::initWithSpriteFrameName(const std::string& name)
{
    if (!check(!name.empty(), "Invalid filename for sprite"))
        return false;
    // A failure on either path returns before theFrameName is set, so create() hands out only
    // tiles that have a picture.
    if (Ref<SpriteFrame> frame = SpriteFrameCache::instance().find(name))
        initWithSpriteFrame(frame);
    else if (!TextureCache::instance().add(name) || !initWithFile(name))
        return false;
    theFrameName = name;
    return true;
}
