#pragma once

#include "parser/sample/Sample.h"

#include <string>

// A thing with a name, a picture and a description. Depending on the kind of thing, name and description are texts or
// keys of texts.
class Described : public Sample {
public:
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getIcon() const { return m_icon; }
    void setIcon(std::string icon) { m_icon = std::move(icon); }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }

private:
    std::string m_name;
    std::string m_icon;
    std::string m_description;
};
