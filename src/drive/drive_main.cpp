#include <fstream>
#include <iostream>

#include "drive/Script.h"

int main(int count, char** words) {
  if (count < 2) return runScript(std::cin, std::cout) ? 0 : 1;
  std::ifstream file(words[1]);
  if (file) return runScript(file, std::cout) ? 0 : 1;
  std::cout << "the script " << words[1] << " can't be read" << std::endl;
  return 1;
}
