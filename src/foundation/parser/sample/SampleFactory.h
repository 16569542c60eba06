#pragma once

#include "parser/NormalParser.h"
#include "parser/sample/Sample.h"

#include <array>
#include <memory>
#include <vector>

// The templates of one kind of samples. They are found by their sid; the game copies them to make its own objects.
//
// Use instance() to get a factory (FactoryInstance.h).
class SampleFactory : public NormalParser {
public:
    SampleFactory() = default;
    SampleFactory(const SampleFactory&);
    SampleFactory& operator=(const SampleFactory&) { return *this; }

    // Adds a template, which replaces one with the same sid. Sids must be -1 or fit 16 bits, as in messages; sid 0
    // isn't stored.
    void setSample(engine::Object* object);
    // The template itself, which is shared and mustn't be changed. Null if the factory has none with this sid.
    Sample* getSample(int sid) const;
    // A copy of the template, or null if the factory has none with this sid.
    engine::Ref<Sample> createSample(int sid) const;
    // getSample and create return null if the template isn't of class T.
    template <class T> T* getSample(int sid) const { return engine::as<T>(getSample(sid)); }
    template <class T> engine::Ref<T> create(int sid) const
    {
        Sample* sample = getSample(sid);
        return sample ? engine::Ref<T>::cast(sample->copy()) : nullptr;
    }

    engine::Ref<engine::Object> normalParse(const XmlElement& element, XmlContext* context, engine::Object* parent) override;
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;

private:
    // The templates by sid. The list is split into pages, so that unused ranges of sids need no memory: their pages are
    // null.
    static constexpr std::size_t pageSize = 256;
    using Page = std::array<engine::Ref<Sample>, pageSize>;
    struct Place {
        std::size_t page;
        std::size_t inPage;
    };
    static Place placeOf(int sid);
    std::vector<std::unique_ptr<Page>> m_pages;
};
