/*
 * Assembles banners from sprite frames that tables in Player list by sid. Both create functions
 * combine a pole, a cloth and an emblem, and leave out a cloth or emblem that the tables don't
 * have. A part's tag is its drawing order too, so the beam lies over the cloth and the emblem over
 * both. BannerNode holds the sheet with the frames, so the node has to exist before parts are
 * added to it.
 */
#include "scene/alliance/BannerNode.h"

#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

enum Tag { Cloth = 1, Beam, Emblem };

template <class T> const T* find(const std::map<int, T>& table, int sid)
{
    auto found = table.find(sid);
    return found == table.end() ? nullptr : &found->second;
}

// Keeps the picture sheet loaded as long as a banner shows.
class BannerNode : public Node {
public:
    // The calls come in pairs, one for each node. A small banner nests its pole as a second
    // BannerNode, so it makes both calls twice.
    BannerNode() { SpriteFrameCache::instance().addSheet(sheet); }
    ~BannerNode() override { SpriteFrameCache::instance().removeSheet(sheet); }

private:
    static constexpr const char* sheet = "allianceBanner.plist";
};

Ref<Node> createNode(Size size)
{
    auto node = make<BannerNode>();
    node->setAnchorPoint(0.5f, 0);
    node->setContentSize(size);
    return node;
}

Sprite* addPart(Node& node, const std::string* frame, Tag tag)
{
    if (!frame)
        return nullptr;
    // The parent keeps the part alive when this reference ends, so the returned pointer is valid
    // as long as the part stays its child.
    auto part = Sprite::createWithSpriteFrameName(*frame);
    node.addChild(part, tag, tag);
    return part.get();
}

// The pictures of cloths are white, so that they can take every colour.
Sprite* addCloth(Node& node, const std::map<int, std::string>& shapes, const AllianceBanner& banner)
{
    // An unknown colour leaves out the cloth even if its shape is known.
    const Color3* color = find(Player::allianceBannerColor, banner.colorSid);
    Sprite* cloth = color ? addPart(node, find(shapes, banner.modelSid), Cloth) : nullptr;
    if (cloth)
        cloth->setColor(*color);
    return cloth;
}

Ref<Node> createPole(Size size)
{
    static const std::string frame = "flag_beam_01.png";
    Ref<Node> node = createNode(size);
    Sprite* beam = addPart(*node, &frame, Beam);
    beam->setScale(0.9f);
    beam->setPosition(size.width / 2, 1.2f * beam->getContentSize().height);
    // Scales the whole node, including the parts that createAllianceBanner adds afterwards: a
    // width of 200 gives 1, a width of 40 gives 0.2.
    node->setScale(size.width / 200);
    return node;
}

} // namespace

Ref<Node> createAllianceBanner(const AllianceBanner& banner, Size size)
{
    Ref<Node> node = createPole(size);
    if (Sprite* cloth = addCloth(*node, Player::allianceBannerModel, banner)) {
        cloth->setScale(0.9f);
        cloth->setPosition(size.width / 2 + 1, 0.2f * cloth->getContentSize().height);
    }
    if (Sprite* emblem = addPart(*node, find(Player::allianceBannerPicture, banner.pictureSid), Emblem)) {
        emblem->setScale(1.1f);
        emblem->setPosition(size.width / 2, 0.43f * emblem->getContentSize().height);
    }
    return node;
}

Ref<Node> createAllianceMinBanner(const AllianceBanner& banner, Size size)
{
    Ref<Node> node = createNode(size);
    Ref<Node> pole = createPole(size);
    pole->setPosition(size.width / 2, 0);
    // The pole is a child with its own scale, so that its factor doesn't shrink the cloth and
    // emblem, which are fitted to the width below.
    node->addChild(pole, Beam);
    if (Sprite* emblem = addPart(*node, find(Player::allianceBannerMinPicture, banner.pictureSid), Emblem)) {
        // An emblem 80 wide in a banner 40 wide gets the scale 0.5.
        emblem->setScale(size.width / emblem->getContentSize().width);
        emblem->setPosition(size.width / 2, size.height / 2);
    }
    if (Sprite* cloth = addCloth(*node, Player::allianceBannerMinModel, banner)) {
        cloth->setScale(size.width / cloth->getContentSize().width);
        cloth->setPosition(size.width / 2, 0.35f * size.height);
    }
    return node;
}

void addBannerTo(Node& row, const AllianceBanner& banner)
{
    constexpr Size size { 40, 40 };
    constexpr float x = 38, hang = 15; // hang tells how far above its node the banner's picture has its centre
    auto node = createAllianceMinBanner(banner, size);
    // The node is anchored at the middle of its lower edge. In a row 80 high it sits at 25, which
    // puts the picture's centre at 40, the middle of the row.
    node->setPosition(x, row.getContentSize().height / 2 - hang);
    row.addChild(node, 1);
}
