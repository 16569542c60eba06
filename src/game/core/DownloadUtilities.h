#pragma once

#include <algorithm>
#include <string>
#include <vector>

// What the resource downloader and many features share: sorting, digests, folders.
namespace DownloadUtilities {

// Ascending where cmp(pivot, element) tells that the element is greater. Equal ones come in reverse order.
template <class T, class Compare> void myQuickSort(std::vector<T>& list, Compare cmp)
{
    std::reverse(list.begin(), list.end());
    std::stable_sort(list.begin(), list.end(), cmp);
}

// The digest of the text followed by the key that the game server knows, in lower case.
std::string myGetMd5CodeWithString(const std::string& text);
// Empty where the file can't be read.
std::string myGetMd5StringOfFile(const std::string& path);
// Removes all that the folder holds, and not the folder. Links aren't followed.
void remove_dir(const std::string& path);
// As text; empty where the name isn't known. Looks it up at once.
std::string myGetIPAddressWithDomainName(const std::string& name);

} // namespace DownloadUtilities
