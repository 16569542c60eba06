#pragma once

#include "parser/NormalParser.h"
#include "sample/Sample.h"

#include <array>
#include <memory>
#include <vector>

// The templates of one kind of sample, by sid. The game's own objects are copies of them.
//
// A concrete factory is found with instance(), see FactoryInstance.
class SampleFactory : public NormalParser {
public:
    SampleFactory() = default;
    SampleFactory(const SampleFactory&);
    SampleFactory& operator=(const SampleFactory&) { return *this; }

    // A later sample replaces one with the same sid; sid 0 isn't kept, nor one that no message could name.
    void setSample(engine::Object* object);
    // The template itself, shared and not to be changed; null where there is none.
    Sample* getSample(int sid) const;
    // A copy of the template; null where there is none.
    engine::Ref<Sample> createSample(int sid) const;
    // The same for one kind of sample.
    template <class T> T* getSample(int sid) const { return engine::as<T>(getSample(sid)); }
    template <class T> engine::Ref<T> create(int sid) const
    {
        Sample* sample = getSample(sid);
        return sample ? engine::Ref<T>::cast(sample->copy()) : nullptr;
    }

    engine::Ref<engine::Object> normalParse(const XmlElement& element, XmlContext* context, engine::Object* parent) override;
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;

private:
    // By sid, in pages; those without any sample are null.
    static constexpr std::size_t pageSize = 256;
    using Page = std::array<engine::Ref<Sample>, pageSize>;
    struct Place {
        std::size_t page;
        std::size_t inPage;
    };
    static Place placeOf(int sid);
    std::vector<std::unique_ptr<Page>> m_pages;
};
