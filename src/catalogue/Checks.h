#pragma once

#include <string>
#include <vector>

struct CharaRow;
struct ItemRow;

/// What the compiler can't see in a row.
namespace catalogue {

/// Throws where two rows of a family have one name. The families are read at their first use, which may come late.
void checkNames();

// Each throws, and says what to do, where the entry can't be saved.
void checkSaveGroup(const CharaRow& row);
void checkSaveGroup(const ItemRow& row);
void checkSaveGroups();

/// For the map checker: a line for each picture of the entry that is only a placeholder.
std::vector<std::string> missingPictures(const CharaRow& row);
std::vector<std::string> missingPictures(const ItemRow& row);
std::vector<std::string> missingPictures();

}  // namespace catalogue
