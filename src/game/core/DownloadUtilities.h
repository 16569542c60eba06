#pragma once

#include <algorithm>
#include <string>
#include <vector>

// Sorting, digests, folders and the like, which many features call under the name of MyDownloadManager.
class DownloadUtilities {
public:
    // Ascending where cmp(pivot, element) tells that the element is greater. Equal ones come in reverse order.
    template <class T, class Compare> static void myQuickSort(std::vector<T>& list, Compare cmp)
    {
        std::reverse(list.begin(), list.end());
        std::stable_sort(list.begin(), list.end(), cmp);
    }

    // The digest of the text followed by the key that the game server knows, in lower case.
    static std::string myGetMd5CodeWithString(const std::string& text);
    // Empty where the file can't be read.
    static std::string myGetMd5StringOfFile(const std::string& path);

    // Makes the folders before the path's last slash. 0, or -1 where one can't be made.
    static int create_multi_dir(const std::string& path);
    // The same; gives the folders' path with its slash.
    static std::string makeDirForFilenameIfNeeded(const std::string& path);
    // Removes all that the folder holds, and not the folder. Links aren't followed.
    static void remove_dir(const std::string& path);

    // Since 1970, with the fraction.
    static double myGetCurrentTimeInSecond();
    // As text; empty where the name isn't known. Looks it up at once.
    static std::string myGetIPAddressWithDomainName(const std::string& name);
};
