#pragma once

namespace pugi {
struct xml_node_struct;
}

// An element of a data file. Like a pointer, it can be used only as long as the file's document exists.
//
//   for (XmlElement child : element) ...   its child elements, without the text between them
class XmlElement {
public:
    class Iterator;

    XmlElement() = default;
    explicit XmlElement(pugi::xml_node_struct* node)
        : m_node(node)
    {
    }
    explicit operator bool() const { return m_node != nullptr; }
    bool operator==(const XmlElement&) const = default;

    const char* name() const;
    // attribute() and text() return null if the element has none.
    const char* attribute(const char* name) const;
    const char* text() const;
    XmlElement firstChild() const;
    XmlElement next() const; // the next element with the same parent
    Iterator begin() const;
    Iterator end() const;

    pugi::xml_node_struct* node() const { return m_node; }

private:
    pugi::xml_node_struct* m_node = nullptr;
};

class XmlElement::Iterator {
public:
    explicit Iterator(XmlElement element)
        : m_element(element)
    {
    }
    XmlElement operator*() const { return m_element; }
    Iterator& operator++()
    {
        m_element = m_element.next();
        return *this;
    }
    bool operator==(const Iterator&) const = default;

private:
    XmlElement m_element;
};

inline XmlElement::Iterator XmlElement::begin() const { return Iterator(firstChild()); }
inline XmlElement::Iterator XmlElement::end() const { return Iterator({}); }
