#pragma once

#include "sample/prop/Prop.h"

#include <string>

// A prop that is kept in stacks.
class NormalProp : public engine::Copying<NormalProp, Prop> {
public:
    static inline int m_NewMaxproduceNum = 11;

    NormalProp() { m_produceCap = m_NewMaxproduceNum; }
    void bytesRead(client::IoBuffer* buffer) override;

    // Each of these changes the stack by the whole number, or leaves it and returns false.
    bool increase(int number);
    bool decrease(int number);
    // Each of these changes the stack by as much as possible, and returns the rest.
    int increasePossible(int number);
    int decreasePossible(int number);
    std::string toString() const override;

    int getCount() const { return m_count; }
    void setCount(int count) { m_count = count; }
    int getMaxCount() const { return m_maxCount; }
    void setMaxCount(int maxCount) { m_maxCount = maxCount; }

private:
    int m_count = 0;
    int m_maxCount = 1; // how many props a stack can hold; 0: any number
};
