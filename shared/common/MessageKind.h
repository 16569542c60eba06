#pragma once

// What a type of chat message means: the channel it appears in, and what it contains.
struct MessageKind {
    // The types that code names. The first three are lines that players write themselves.
    enum Type { ToWorld = 1, ToAlliance = 2, ToOne = 4, OfSystem = 8 };
    enum Channel { Nowhere, World, Alliance, Whisper };
    enum Content { Talk, Horn, System, SystemParts, Achievement, Equipment, Ship, Officer, Report, SpyReport, WarReport };

    int type = 0;
    Channel channel = Nowhere;
    Content content = Talk;
    bool isBlockable = false; // whether messages from blocked players are hidden
    int horn = 0; // kind of horn; 0 if the message isn't sent with one

    bool isOfSystem() const { return content == System || content == SystemParts; }
    // Messages that contain a link to what the sender shares, such as a report.
    bool isShared() const { return content >= Achievement; }
    // Whether the message's data end with the receiver's name; for hasRank, with the sender's rank.
    bool hasTarget() const { return channel == Whisper && content != SpyReport && content != WarReport; }
    bool hasRank() const { return channel == World && (content == Talk || content == Horn || content == Achievement || content == Report); }

    // For an unknown type, the result has the channel Nowhere.
    static const MessageKind& of(int type);
};
