#pragma once

// What the server's types of chat messages mean. Lists, marks, signs and links all go by this table.
struct MessageKind {
    enum Channel { Nowhere, World, Alliance, Whisper };
    enum Content { Talk, Horn, System, SystemParts, Achievement, Equipment, Ship, Officer, Report, SpyReport, WarReport };

    int type = 0;
    Channel channel = Nowhere;
    Content content = Talk;
    bool isBlockable = false; // the player reads none of those whom he has blocked
    int horn = 0; // its kind

    bool isOfSystem() const { return content == System || content == SystemParts; }
    // Shown with a link that opens it
    bool isShared() const { return content >= Achievement; }
    // At the line's end stands who is spoken to, or the speaker's rank.
    bool hasTarget() const { return channel == Whisper && content != SpyReport && content != WarReport; }
    bool hasRank() const { return channel == World && (content == Talk || content == Horn || content == Achievement || content == Report); }

    // Nowhere where the game doesn't know the type
    static const MessageKind& of(int type);
};
