#pragma once

#include <algorithm>
#include <string>
#include <vector>

// Small helpers for sorting, digests, folders and addresses
class DownloadUtilities {
public:
    // Sorts the list. cmp(a, b) tells whether a comes before b; elements that are equal end up in reverse order.
    template <class T, class Compare> static void myQuickSort(std::vector<T>& list, Compare cmp)
    {
        std::reverse(list.begin(), list.end());
        std::stable_sort(list.begin(), list.end(), cmp);
    }

    // The MD5 digest, in lower case, of the text with the setting "requestKey" appended. The game server checks it.
    static std::string myGetMd5CodeWithString(const std::string& text);
    // The file's MD5 digest in lower case; empty if the file can't be read.
    static std::string myGetMd5StringOfFile(const std::string& path);

    // Makes all folders of the path, up to its last slash. Returns 0, or -1 if that fails.
    static int create_multi_dir(const std::string& path);
    // Makes all folders of the path, up to its last slash, and returns that part of the path.
    static std::string makeDirForFilenameIfNeeded(const std::string& path);
    // Empties the folder, but keeps the folder itself. Doesn't follow links.
    static void remove_dir(const std::string& path);

    // Seconds since 1970, with fractions.
    static double myGetCurrentTimeInSecond();
    // Blocks until the name is looked up. Returns the address as text, or an empty string if the name is unknown.
    static std::string myGetIPAddressWithDomainName(const std::string& name);
};
