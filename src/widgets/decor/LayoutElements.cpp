// Registers classes of this folder, so that layout documents can use them.

#include "decor/CCScrollMenu.h"
#include "decor/ScaleMenuItemSprite.h"
#include "decor/ScrollView.h"
#include "engine/layout/MenuItemLoader.h"

namespace {

using CCScrollMenuLoader = engine::LoaderOf<CCScrollMenu>;
using ScrollViewLoader = engine::LoaderOf<ScrollView>;
using ScaleMenuItemSpriteLoader = engine::LoaderOf<ScaleMenuItemSprite, engine::MenuItemLoader>;

const engine::NodeLoader::Registration elements[] = {
    { "CCScrollMenu", engine::make<CCScrollMenuLoader>() },
    { "ScrollView", engine::make<ScrollViewLoader>() },
    { "ScaleMenuItemSprite", engine::make<ScaleMenuItemSpriteLoader>() },
};

} // namespace
