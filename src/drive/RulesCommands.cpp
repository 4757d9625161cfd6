// The commands for catalogues and battles that are described in files.
#include "drive/BattleFile.h"
#include "drive/CatalogueJson.h"
#include "drive/Command.h"
#include "drive/Duel.h"

namespace {

const DefineCommand catalogueCommand("catalogue", [](Script& s, Words& w) {
  const std::string family = w.text("a family");
  if (family == "world") s.driver();
  writeCatalogue(family, w.text("a file"));
});

const DefineCommand battleCommand("battle", [](Script& s, Words& w) { openBattleFile(s.driver(), w.text("a file")); });

const DefineCommand duelCommand("duel", [](Script& s, Words& w) { playDuel(w.text("a file"), s.out); });

}  // namespace
