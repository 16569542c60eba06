/*
 * Handles the player's commands for equipment: making materials, selling, wearing, enlarging
 * stores, and raising pieces in level and tier. A handler reads its request, checks it against the
 * catalog and the armoury, and then pays and changes the state. Most handlers end with tell, which
 * pushes the whole armoury before the reply and clears the news flag. tellNews pushes it when
 * something else has set that flag. Both pushes have the same content, made by writeEquipment.
 */
#include "common/ClientPort.h"
#include "common/EquipmentRules.h"
#include "common/ItemSid.h"
#include "common/Prices.h"
#include "common/Pushes.h"
#include "kit/str_kit.h"
#include "server/Area.h"
#include "server/equipment/ArmouryState.h"
#include "server/player/PlayerJson.h"

#include <algorithm>
#include <bit>

namespace practice {

// The level is missing here because it is computed from exp.
template <class Archive> void fields(EquipmentState& piece, Archive field)
{
    field("uid", piece.uid);
    field("sid", piece.sid);
    field("exp", piece.exp);
    field("isWorn", piece.isWorn);
}

template <class Archive> void fields(ArmouryState& armoury, Archive field)
{
    field("equipmentMark", armoury.mark);
    field("equipment", armoury.pieces);
    field("materials", armoury.materials);
    field("expProps", armoury.expProps);
    field("lastEquipmentUid", armoury.lastUid);
    field("equipmentRooms", armoury.rooms);
}

namespace {

// In the costs of a step up, kinds from 1 to this one are resources, and higher ones are props,
// materials or pieces.
constexpr int lastResource = 5;

Push equipmentPush(const PlayerState& player, int now)
{
    return pushOf(ClientPort::news, NewsPush::Equipment, [&](client::IoBuffer& push) { writeEquipment(player, push, now); });
}

void tellNews(PlayerState& player, std::vector<Push>& pushes, int now)
{
    if (std::exchange(player.news.equipment, false))
        pushes.push_back(equipmentPush(player, now));
}

// Sends the new equipment before the answer, since the game reads it in that order.
void tell(CommandRequest& request)
{
    request.session->push(ClientPort::news, equipmentPush(request.player(), request.player().clock).payload);
    // Otherwise tellNews would push the same equipment a second time.
    request.player().news.equipment = false;
}

// Takes the next number from the request as a uid, so it has to be called where the uid stands in
// the message. The reference is valid until pieces are added, removed or sorted.
EquipmentState& readPiece(CommandRequest& request)
{
    auto& pieces = request.player().part<ArmouryState>().pieces;
    auto found = std::ranges::find(pieces, request.body.readInt(), &EquipmentState::uid);
    if (found == pieces.end())
        throw Refusal("equipment_gone");
    return *found;
}

// Takes skill books without telling the game, which takes them from the bag by itself.
void payProps(PlayerState& player, int count)
{
    bool wasNews = player.news.bag;
    if (count > 0)
        player.payProp(ItemSid::skillBook, count);
    // Puts back the earlier value instead of false, so that a change of the bag that is still to
    // be told isn't lost.
    player.news.bag = wasNews;
}

void make(CommandRequest& request)
{
    PlayerState& player = request.player();
    int sid = request.body.readUnsignedShort();
    int count = request.body.readInt();
    const Template* material = Catalog::shipped().find("EquipmentFactory", sid);
    std::vector<int> consumed = material ? material->list("consume") : std::vector<int> {};
    // An unknown sid leaves consumed empty, so the first condition also keeps the null pointer
    // from being used in the second. The cap on count bounds the products below.
    if (consumed.size() < 2 || material->kind != "EquipmentMaterial" || count < 1 || count > EquipmentRules::produceCap)
        throw Refusal("not_now");
    // consumed holds the sid of the needed material and the number for one product: 3 for each and
    // a count of 4 take 12. This is checked before the player pays, so a refusal costs nothing.
    if (player.part<ArmouryState>().count(consumed[0]) < consumed[1] * count)
        throw Refusal("material_not_enough");
    if (!player.pay(*material, 0, count))
        throw Refusal("material_not_enough");
    removeEquipment(player, consumed[0], consumed[1] * count);
    addEquipment(player, sid, count);
    tell(request);
}

void sell(CommandRequest& request)
{
    PlayerState& player = request.player();
    ArmouryState& armoury = player.part<ArmouryState>();
    std::int64_t price = 0;
    for (int left = request.body.readUnsignedByte(); left > 0; --left) {
        int uid = request.body.readInt();
        // Props and pieces share one uid counter, so a uid found here can't belong to a piece as
        // well.
        if (auto prop = armoury.expProps.find(uid); prop != armoury.expProps.end()) {
            price += EquipmentRules::priceOfAStep * Catalog::shipped().find("EquipmentFactory", prop->second)->number("steps");
            armoury.expProps.erase(prop);
        }
        auto piece = std::ranges::find(armoury.pieces, uid, &EquipmentState::uid);
        // Unknown uids and worn pieces are skipped without refusing the rest. A uid sent twice is
        // paid once, because the first sale has already erased it.
        if (piece == armoury.pieces.end() || piece->isWorn)
            continue;
        // A piece with 2 steps at level 3 brings 6 times the price of a step.
        price += EquipmentRules::priceOfAStep * piece->data().number("steps") * piece->level();
        armoury.pieces.erase(piece);
    }
    // Kinds of resources count from 1 in rewards but from 0 as indexes, hence the 1.
    player.give({ PlayerState::Money + 1, price });
    tell(request);
}

void wear(CommandRequest& request)
{
    EquipmentState& piece = readPiece(request);
    PlayerState& player = request.player();
    std::vector<int> slotLevels = Catalog::shipped().rules("EquipmentFactory").list("limitLevel");
    // The list holds pairs of slot and player level: 3, 20 would open slot 3 at level 20. The
    // piece's own limit is checked separately below.
    for (std::size_t i = 0; i + 1 < slotLevels.size(); i += 2)
        if (slotLevels[i] == piece.data().number("type") && player.level < slotLevels[i + 1])
            throw Refusal("level_not_enough");
    if (player.level < piece.data().number("limitLevel"))
        throw Refusal("level_not_enough");
    // A ship type wears one piece in each slot, so the former one comes off. The loop also reaches
    // the chosen piece, which is why it is put on afterwards.
    for (EquipmentState& other : player.part<ArmouryState>().pieces)
        if (other.data().number("style") == piece.data().number("style") && other.data().number("type") == piece.data().number("type"))
            other.isWorn = false;
    piece.isWorn = true;
    tell(request);
}

void takeOff(CommandRequest& request)
{
    readPiece(request).isWorn = false;
    tell(request);
}

void expand(CommandRequest& request)
{
    constexpr int more = 10;
    PlayerState& player = request.player();
    ArmouryState& armoury = player.part<ArmouryState>();
    int kind = request.body.readInt();
    // For the ship types the kind is a single bit whose position is the index of the store: 4
    // gives 2. A kind of 0 gives 32, which the next check refuses as too large.
    std::size_t store
        = kind == EquipmentRules::storeOfToolboxes ? 5 : static_cast<std::size_t>(std::countr_zero(static_cast<unsigned>(kind)));
    if (store >= armoury.rooms.size() || armoury.rooms[store] >= EquipmentRules::largestStore)
        throw Refusal("not_now");
    player.payGems(Prices::roomForEquipment);
    int& room = armoury.rooms[store];
    // The last enlargement may add less than 10, since the store ends at its largest size.
    room = std::min(room + more, EquipmentRules::largestStore);
    tell(request);
    request.reply.writeShort(room);
}

void advance(CommandRequest& request)
{
    PlayerState& player = request.player();
    ArmouryState& armoury = player.part<ArmouryState>();
    EquipmentState& target = readPiece(request);
    // A piece is at level 1 plus the number of thresholds reached, so level 10 begins at the ninth
    // threshold, index 10 - 2 = 8. More experience than that is of no use.
    int highest = target.data().at("maxexp", target.data().number("maxlevel") - 2);
    if (target.exp >= highest)
        throw Refusal("not_now");
    // The loop below just adds up and checks. Nothing is taken until every uid has proved valid,
    // so a refusal leaves the armoury as it was.
    std::set<int> fed;
    int exp = 0;
    for (int left = request.body.readUnsignedByte(); left > 0; --left) {
        int uid = request.body.readInt();
        auto piece = std::ranges::find(armoury.pieces, uid, &EquipmentState::uid);
        auto prop = armoury.expProps.find(uid);
        if (prop != armoury.expProps.end())
            exp += Catalog::shipped().find("EquipmentFactory", prop->second)->number("exp");
        else if (piece != armoury.pieces.end() && !piece->isWorn && uid != target.uid)
            exp += piece->data().at("exp", piece->level() - 1);
        else
            throw Refusal("equipment_gone");
        // A uid sent twice would count its experience twice, though there is one thing to take.
        if (!fed.insert(uid).second)
            throw Refusal("equipment_gone");
    }
    // Rounds up: if a book covered 100 experience, 250 would cost (250 + 99) / 100 = 3 books. The
    // whole sum is charged, even the part that the cap cuts off.
    payProps(player, (exp + EquipmentRules::expOfSkillBook - 1) / EquipmentRules::expOfSkillBook);
    // Must come before the pieces are erased, because erasing moves them and target refers to a
    // place in that vector.
    target.exp = std::min(target.exp + exp, highest);
    std::erase_if(armoury.expProps, [&](const auto& prop) { return fed.contains(prop.first); });
    std::erase_if(armoury.pieces, [&](const EquipmentState& piece) { return fed.contains(piece.uid); });
    tell(request);
}

void stepUp(CommandRequest& request)
{
    PlayerState& player = request.player();
    ArmouryState& armoury = player.part<ArmouryState>();
    EquipmentState& piece = readPiece(request);
    const Template* next = Catalog::shipped().find("EquipmentFactory", piece.data().number("nextSid"));
    if (!next || piece.level() < piece.data().number("maxlevel") || player.level < next->number("limitLevel"))
        throw Refusal("level_not_enough");
    std::vector<int> costs;
    str_kit::setIntArrayContent(costs, piece.data().text("consume"), ":");
    for (std::size_t i = 0; i + 1 < costs.size(); i += 2) {
        int kind = costs[i];
        // The piece itself doesn't count as its own material. If it isn't worn, count() includes
        // it, so one is subtracted: of two equal pieces, one is left to pay with.
        std::int64_t owned = kind <= lastResource ? player.resources[static_cast<std::size_t>(kind - 1)]
            : kind == ItemSid::skillBook          ? player.props[kind]
                                                  : armoury.count(kind) - (kind == piece.sid && !piece.isWorn);
        if (owned < costs[i + 1])
            throw Refusal("material_not_enough");
    }
    int uid = piece.uid;
    // With this sid removeEquipment can't match the piece. Its costs have been read before, since
    // data() finds nothing for it from here on.
    piece.sid = 0; // the piece can't be one of the materials for itself
    int nextSid = next->number("sid");
    // All costs were checked above, so the payment isn't broken off halfway for lack of something.
    // Resources are taken by giving a negative amount.
    for (std::size_t i = 0; i + 1 < costs.size(); i += 2)
        if (costs[i] <= lastResource)
            player.give({ costs[i], -costs[i + 1] });
        else if (costs[i] == ItemSid::skillBook)
            payProps(player, costs[i + 1]);
        else
            removeEquipment(player, costs[i], costs[i + 1]);
    // removeEquipment may have sorted and erased pieces, so the reference piece can point to
    // another one by now. The uid finds the right one, which keeps its experience and stays worn
    // if it was.
    std::ranges::find(armoury.pieces, uid, &EquipmentState::uid)->sid = nextSid;
    tell(request);
}

// Notes how far the player is in the workshop's tutorial.
void noteLesson(CommandRequest& request)
{
    bool isFinished = request.body.readBoolean();
    int index = request.body.readUnsignedByte();
    int& mark = request.player().part<ArmouryState>().mark;
    // The step doesn't go back: at mark 30, a late message with 20 leaves 30. An index alone stays
    // below the end, so it takes isFinished to complete the tutorial.
    mark = isFinished ? PlayerState::tutorialEnd : std::max(mark, std::min(index, PlayerState::tutorialEnd - 1));
}

} // namespace

// tellNews covers changes from outside these commands, for instance equipment won as a reward,
// since addEquipment sets the flag that it reads.
extern const Area equipmentArea {
    .name = "equipment",
    .commands = {
        { { ServerPort::equipment, EquipmentRequest::MakeMaterials }, make },
        { { ServerPort::equipment, EquipmentRequest::Sell }, sell },
        { { ServerPort::equipment, EquipmentRequest::PutOn }, wear },
        { { ServerPort::equipment, EquipmentRequest::ExpandStore }, expand },
        { { ServerPort::equipment, EquipmentRequest::Advance }, advance },
        { { ServerPort::equipment, EquipmentRequest::StepUp }, stepUp },
        { { ServerPort::equipment, EquipmentRequest::SaveLesson }, noteLesson },
        { { ServerPort::equipment, EquipmentRequest::TakeOff }, takeOff },
    },
    .player = { .kept = keptBesideOwner<ArmouryState> },
    .block = { { "materials, equipment and its stores", writeEquipment } },
    .tell = tellNews,
};

} // namespace practice
