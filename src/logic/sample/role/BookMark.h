#pragma once

#include "common/SocialTerms.h"
#include "engine/base/Object.h"

#include <string>
#include <vector>

namespace client {
class IoBuffer;
}

// A cell of the world map that the player or his alliance has noted.
class BookMark : public engine::Object {
public:
    using enum BookmarkType::Type;
    using List = std::vector<engine::Ref<BookMark>>;

    static engine::Ref<BookMark> BytesReadBookMark(client::IoBuffer* buffer);
    static void readList(List& list, client::IoBuffer* buffer);

    void updateTempDate(); // drops the unsaved changes of name and type
    void updateFormalDate(); // makes the changed name and type the saved ones
    bool checkName() const { return m_name == m_tempName; }
    bool checkType() const { return m_type == m_tempType; }
    bool checkLocation() const { return m_tempLocation == -1 || m_tempLocation == m_location; }
    bool revertTempType(int flag); // switches a flag of BookmarkType; true if it is set now

    static void resetBookMarkArrayByTempLocation(List& list);
    static void resortBookMarkArrayByLocation(List& list);
    // Moves the bookmark one step up or down, past the next one that has a flag of the mask (0: past any). False where
    // there is none.
    static bool sortBookMarkLocation(List& list, BookMark* bookMark, int mask, bool up);
    // Puts the bookmarks at the places that are set for them, and writes what the player has changed. Whoever applies the records
    // one after the other gets the player's list. Returns how many records there are.
    static int writeChanges(List& list, client::IoBuffer& buffer);
    static void readChanges(List& list, client::IoBuffer* buffer, int count);

    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    int getIndex() const { return m_index; }
    void setIndex(int index) { m_index = index; }
    void setType(int type) { m_type = type; }
    int getLocation() const { return m_location; }
    void setLocation(int location) { m_location = location; }

    // The values that the player has chosen, but not saved yet
    const std::string& getTempName() const { return m_tempName; }
    void setTempName(std::string tempName) { m_tempName = std::move(tempName); }
    int getTempType() const { return m_tempType; }
    int getTempLocation() const { return m_tempLocation; }
    void setTempLocation(int tempLocation) { m_tempLocation = tempLocation; }
    bool getIsDelete() const { return m_isDelete; }
    void setIsDelete(bool isDelete) { m_isDelete = isDelete; }

private:
    static void takeTempLocations(List& list);
    void writeChange(client::IoBuffer& buffer, int newPlace) const; // newPlace is -1 if the list needn't move the bookmark

    std::string m_name;
    int m_index = 0; // the cell on the world map
    int m_type = 0; // a sum of Type's flags
    int m_location = 0; // the place in the list of bookmarks
    std::string m_tempName;
    int m_tempType = 0;
    int m_tempLocation = -1; // the place to which the player has moved the bookmark; -1: not moved
    bool m_isDelete = false;
};
