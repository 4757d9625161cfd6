/*
 * Finds the save group of a catalogue entry, where a group named in the row wins over the number
 * in its class name.
 */
#include "model/SaveGroupOf.h"

#include "model/CharaBase.h"

// Most groups hold twenty consecutive numbers.

int saveGroupOf(const CharaRow& row) {
  if (row.data.saveGroup != 0) return row.data.saveGroup;
  const int number = numberOf(row.className);
  if (number <= 20) return 10000;
  // 21 to 40 give 10021, and 41 gives 10041.
  if (number < 10000) return 10001 + (number - 1) / 20 * 20;
  if (number < 90000) return 20001 + (number - 10001) / 20 * 20;
  return 90001;
}

int saveGroupOf(const ItemRow& row) {
  if (row.data.saveGroup != 0) return row.data.saveGroup;
  const int number = numberOf(row.className);
  // Here groups count up by one: 21 to 40 give 500002.
  if (number < 500) return 500001 + (number - 1) / 20;
  if (number < 1000) return 500025 + (number - 501) / 20;
  if (number < 10000) return 500050 + (number - 1001) / 20;
  if (number < 15000) return 500500 + (number - 10001) / 20;
  return number / 1000 == 16 ? 506000 : 505000;
}
