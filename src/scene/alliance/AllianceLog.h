/*
 * The log page of an alliance, built on AlliancePages; it supplies the rows and reacts to events
 * that add entries.
 */
#pragma once

#include "scene/alliance/AlliancePages.h"

class AllianceLog : public AlliancePages {
public:
    static engine::Ref<AllianceLog> create(engine::Size size) { return engine::createNode<AllianceLog>(size); }
    using AlliancePages::init;
    bool init(engine::Size size);
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
