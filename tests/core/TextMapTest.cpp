/*
 * Feeds small text maps to the map reader, builder, checker and Tiled export. The fixture keeps
 * the map texts in memory and hands them out by file name, so a test can add partner maps, replace
 * them or remove them. Most maps are stored as A.map after a fixed head of two legends, then read,
 * built into the world or checked for complaints. Solid cells, placed objects, fields of a probe
 * component and error texts show the results.
 */
#include <gtest/gtest.h>

#include "core/art/Art.h"
#include "core/art/PixelBook.h"
#include "core/map/TiledExport.h"
#include "engine/Engine.h"
#include "engine/draw/Renderer.h"
#include "engine/map/MapChecker.h"
#include "engine/map/MapLoader.h"

namespace {

// Stands in for a component of the game: describe makes its fields settable by name from a map
// text, and tests read back what arrived. A direct of -1 means that no map has set it.
class TextMapProbe : public Component {
public:
  std::string label, nextSceneName;
  std::vector<std::string> lines;
  Ref<GameObject> other;
  float nextX = 0, nextY = 0;
  int direct = -1;
  static void describe(Description& d) {
    d.field("label", &TextMapProbe::label);
    d.field("lines", &TextMapProbe::lines);
    d.field("other", &TextMapProbe::other);
    d.field("nextSceneName", &TextMapProbe::nextSceneName);
    d.field("nextX", &TextMapProbe::nextX);
    d.field("nextY", &TextMapProbe::nextY);
    d.field("direct", &TextMapProbe::direct);
  }
};
const Register<TextMapProbe> registered;

/// Two lines, so that the text of a case begins in line 3.
const std::string head = "legend terrain\nlegend test\n";
// The door form needs its to, while parameters marked =? may be left out. It writes the
// destination into the probe, so the tests can read where a door leads.
const std::string testLegend = R"(
form door to label=? arrive=? -> object name=door span passage door=$to label=$label arrive=$arrive TextMapProbe{}
form closed-door -> object name=closed
. grass
# cliff
~ water
= stairs
v ledge-down
c conveyor down
b breakable bush
S arrival start
x object name=x
)";

// The function given to setMapTexts captures this, so the destructor must take it back before
// files is gone.
class TextMap : public testing::Test {
protected:
  TextMap() {
    World::reset();
    registerArt();
    // Copied before setMapTexts below, after which only the texts in files can be found.
    files["legends/terrain.legend"] = mapText("legends/terrain.legend").value();
    files["legends/test.legend"] = testLegend;
    setMapTexts(
        [this](const std::string& file) { return files.contains(file) ? std::optional(files[file]) : std::nullopt; });
  }
  ~TextMap() override {
    setMapTexts({});
    World::reset();
  }

  MapFile read(const std::string& text) {
    files["A.map"] = head + text;
    return MapFile::read("A");
  }
  void build(const std::string& text) {
    read(text);
    maps::build("A");
  }
  /// Only those about this map; the game's own gates and arrival points have no maps here.
  std::string complaints(const std::string& text) {
    files["A.map"] = head + text;
    std::string all;
    for (const std::string& line : maps::complaints({"A"}))
      if (!line.starts_with("warps") && !line.starts_with("arrival")) all += line + "\n";
    return all;
  }
  // Counts among objects of the same name; at() throws when there are too few, so a missing object
  // fails the test.
  static TextMapProbe& probe(const std::string& name, size_t index = 0) {
    return *World::findAll(name).at(index)->get<TextMapProbe>();
  }

  std::map<std::string, std::string> files;
};

/// "#" for a cell whose middle is solid, row by row from the top.
std::string solidCells(const MapFile& map) {
  // The map has a border one cell wide around the grid, hence the 2 taken from the width and the 3
  // from the height: a grid of 3 rows has height 5, and y runs 2, 1, 0. Row 0 is the bottom one.
  std::string rows;
  for (int y = map.height - 3; y >= 0; y--) {
    for (int x = 0; x < map.width - 2; x++) rows += map.isSolid({float(x) + 0.5f, float(y) + 0.5f}) ? '#' : '.';
    rows += '\n';
  }
  return rows;
}

TEST_F(TextMap, ErrorsNameFileLineAndColumn) {
  const std::pair<const char*, const char*> cases[] = {
      {"grid\n...\n.草?\n\n草 grass", "A.map:5:3: no legend has the letter '?'"},
      {"grid\n...\n..\n", "A.map:5:3: the row has 2 letters, not 3"},
      {"a grass + ook\ngrid\na", "A.map:3:11: nothing is called ook"},
      {"a oak flta\ngrid\n.a", "A.map:3:7: thing has no option flta"},
      {"a thing nothing\ngrid\n.a", "A.map:3:9: no art file of the legend has a frame called nothing"},
      {"a door\ngrid\n.a", "A.map:3:3: door needs its to"},
      {"a object\n  TextMapProbe{lable=1}\ngrid\n.a", "A.map:4:16: TextMapProbe has no field lable"},
      {"a object TextMapProbe{other=@y}\ngrid\n.a", "A.map:3:23: no object is called y"},
      {"a object name=\"x\ngrid\n.a", "A.map:3:15: the closing quote is missing"},
      {"a object size=[1 1\ngrid\n.a", "A.map:3:15: the closing ] is missing"},
      {"a oak\na pine\ngrid\n.a", "A.map:4:1: the letter a is defined in line 3 already"},
      {"form loop -> loop\na loop\ngrid\n.a", "A.map:4:3: the form loop uses itself"},
      {"grid\n..\n\nat 3 1 oak", "A.map:6:4: this lies outside the grid"},
      {"legend none", "A.map:3:8: legends/none.legend is missing"},
  };
  for (const auto& [text, error] : cases)
    EXPECT_EQ(complaints(text), std::string("the map A can't be read: ") + error + "\n");
}

TEST_F(TextMap, TerrainAndThingsBringTheirColliders) {
  const MapFile map = read(R"(C cottage
d object passage
B water + bridge
T woods
grid
.....~.T
.CCCC~..
.CCCCB..
.CdCC~.#
....=...
........

heights cliff
......11
)");
  // The heights row raises the last two cells of the top row, and the cliff face below them fills
  // the end of the second. The bridge opens the water in the third row, and the passage opens the
  // cottage wall in the fourth.
  EXPECT_EQ(solidCells(map), ".....#.#\n.#######\n.####...\n.#.###.#\n........\n........\n");
  EXPECT_TRUE(map.isSolid({-0.5f, 0.5f})) << "nobody walks out of an area";
}

TEST_F(TextMap, ASecondGridLiesOverTheFirst) {
  // A dot, a blank or a row cut short in the second grid leaves what lies below, so the water
  // stays solid on both sides of the bridge.
  EXPECT_EQ(solidCells(read("o oak\nB bridge\ngrid\n...\n~~~\n...\n\ngrid\n  o\n.B\n")), "..#\n#.#\n...\n");
}

TEST_F(TextMap, RaisedGroundHasRimsAndFacesExceptAtStairs) {
  const MapFile map = read("grid\n....\n....\n..=.\n..=.\n....\n\nheights cliff\n....\n.22.\n");
  // Ground of height 2 has a face two rows deep, which the stairs open in their column. The raised
  // cells themselves can be walked on.
  EXPECT_EQ(solidCells(map), "....\n....\n.#..\n.#..\n....\n");
  // The rims are too thin for solidCells, which looks at the middles, so points near the left,
  // right and upper edges are tried. The lower edge above the stairs must stay open.
  for (const Vec2 rim : {Vec2{1.1f, 3.5f}, {2.9f, 3.5f}, {1.5f, 3.9f}}) EXPECT_TRUE(map.isSolid(rim));
  EXPECT_FALSE(map.isSolid({2.5f, 3.1f}));
}

TEST_F(TextMap, AHigherGroundDrawsItsEdgeOverAllThatItMeets) {
  const MapFile map = read("s sand\ngrid\n...sss\n.~~~~s\n.~~~~s\n.~~~~s\n...sss\n");
  const auto& ground = std::get<MapTiles>(map.layers[0]).tiles;
  // Skips the border cell on each side: cell 0, 0 of the grid is at column 1, row 1 of the layer.
  const auto kindAt = [&](int x, int y) { return map.kinds[ground[size_t((y + 1) * map.width + x + 1)]]; };
  // This one sheet serves all the cells looked up below, so their frames must come from the same
  // picture.
  const Sheet sheet = pictures::load(kindAt(0, 0)->looks[0].picture).value();
  const auto count = [&](int x, int y, char letter) {
    const Sheet::Frame frame = sheet.frames.at(size_t(kindAt(x, y)->looks[0].frame));
    int found = 0;
    // Walks the 16 by 16 pixels of a frame row by row: i = 35 is column 3, row 2.
    for (int i = 0; i < 256; i++) found += sheet.picture.at(frame.x + i % 16, frame.y + i / 16) == art::colorOf(letter);
    return found;
  };
  EXPECT_GT(count(1, 3, 'k'), 0) << "grass shows in the rounded corner";
  EXPECT_GT(count(4, 3, '8'), 0) << "and sand in the other";
  EXPECT_EQ(count(4, 3, 'k'), 0);
  // More than 15 pixels is at least one full row of the 16 pixel frame. The cell below it has
  // water on all sides and must show neither bank nor grass.
  EXPECT_GT(count(2, 3, 'w'), 15) << "the bank";
  EXPECT_EQ(count(2, 2, 'w') + count(2, 2, 'k'), 0);
  EXPECT_EQ(kindAt(2, 3)->looks.size(), 4u) << "water moves";
}

TEST_F(TextMap, FormsMakeObjectsWithFieldsChildrenAndReferences) {
  build(R"(form person name id say=? facing=down sees=?
  -> object name=$name TextMapProbe{label=${id:Event} lines=[$say] direct=$facing}
  + child when=$sees name=eyes reach=$sees toward=$facing trigger
a person Ann 7b say=["one\n" "two"] facing=left sees=2
c person Cy Special TextMapProbe{other=@Ann}
p pin 100.5 50
grid
...a
cp..
)");
  // The Event format pads the short id 7b to Event00007b but leaves the word Special as it is.
  EXPECT_EQ(probe("Ann").label, "Event00007b");
  EXPECT_EQ(probe("Ann").lines, (std::vector<std::string>{"one\n", "two"}));
  EXPECT_EQ(probe("Ann").direct, 3);
  EXPECT_EQ(probe("Cy").label, "Special");
  EXPECT_EQ(probe("Cy").other, World::find("Ann"));
  // The pin fixes the middle of its cell at x 100.5 and the lower edge at y 50. Ann stands two
  // cells to the right and one up: 100.5 + 2 and 50 + 1 + 0.5.
  EXPECT_EQ(World::find("Ann")->worldPosition().xy(), (Vec2{102.5f, 51.5f}));
  // Only Ann has sees, so Cy gets no such child. Her two cells to the left have their middles at
  // 101.5 and 100.5, which puts the child at 101.
  ASSERT_EQ(World::findAll("eyes").size(), 1u);
  EXPECT_EQ(World::find("Ann")->child("eyes")->worldPosition().xy(), (Vec2{101, 51.5f}));
}

TEST_F(TextMap, DoorsLeadInFrontOfTheirPartners) {
  // The two letters w form one door two cells high. Its middle is at y 21, and the cell in front
  // of it has its middle at x 40 + 1.5.
  files["B.map"] = head + "origin 40 20\nw door A\ngrid\n...\nw..\nw..\n";
  build(R"(area out
grid
#i#.e
....e
l....

e door B
i door A cellar
l door C later

area in
grid
...
.i.

i door A cellar
)");
  std::vector<std::string> doors;
  for (const auto& door : World::findAll("door")) {
    const TextMapProbe& to = *door->get<TextMapProbe>();
    doors.push_back(fmt::format("{} {} {} {}", to.nextSceneName, to.nextX, to.nextY, to.direct));
  }
  // The door to C is missing here, as it is marked later and has no map yet; it becomes the closed
  // object instead. The 18.5 is cell 1 of the second area, which therefore begins at x 17. The
  // last number is the direction: 0 up, 1 right, 2 down.
  EXPECT_EQ(doors, (std::vector<std::string>{"B 41.5 21 1", "A 18.5 1.65 0", "A 1.5 1.5 2"}));
  EXPECT_TRUE(World::find("closed"));

  World::reset();
  files["C.map"] = head + "d door A\ngrid\nd.\n";
  maps::build("A");
  EXPECT_FALSE(World::find("closed")) << "the door opens once its scene exists";
}

TEST_F(TextMap, TheCheckerFindsWhatIsWalledOffOrHasNoPartner) {
  // Gives the doors to B in the cases their partner; without it those cases would bring a second
  // complaint.
  files["B.map"] = head + "w door A\ngrid\nw.\n";
  // An empty text expects no complaint, any other is a part of one. A breakable bush counts as a
  // way, a ledge only downwards, and two doors that are partners join the ground around them. An
  // object marked unreached may be walled off.
  const std::pair<const char*, const char*> cases[] = {
      {"grid\nS.x", ""},
      {"grid\nS~.x", "no way leads to column 4, row 1 of main"},
      {"u object unreached\ngrid\nS~.u", ""},
      {"grid\nSb.x", ""},
      {"grid\nS\nv\n.\nx", ""},
      {"grid\nx\n.\nv\nS", "no way leads to column 1, row 1"},
      {"grid\nS..x\n\nheights cliff\n..11", "no way leads to column 4"},
      {"g tile layer=エンカウントマップ\ngrid\nS~g", "no way leads to column 3"},
      {"i door A in\ngrid\nS.i~i..x", ""},
      {"i door A in\ngrid\nS.~i.~i.", "no way leads to column 4"},
      {"e door B\nl door C later\ngrid\ne.~.l", "no way leads to column"},
      {"e door B cave\ngrid\ne.", "A.map:3:3: the door needs one partner, but B has 0"},
      {"e door C\ngrid\ne.", "A.map:3:3: there is no map C"},
      {"y oak\ngrid\nS.", "A.map:3:1: the letter y is in no grid"},
      {"grid\n..", "the scene has no door, start or arrival"},
  };
  for (const auto& [text, expected] : cases) {
    const std::string found = complaints(text);
    EXPECT_TRUE(*expected ? found.find(expected) != std::string::npos : found.empty()) << text << "\n" << found;
  }
}

TEST_F(TextMap, TheCheckerFindsTrainersWhoWouldShutAWay) {
  // The trainer sees as many cells as its reach and walks up to whoever it sees. A ledge or
  // conveyor above column 3 sets the player down in that cell, so a trainer with reach 2 would
  // stop in the only way on. With reach 1 the cell is out of sight.
  const std::string trainer = "a object name=ギコ in=NPCBox + child Field/BattleAye in=NPCBox ";
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"reach=2 toward=right", "S..\n...\na..", ""},
      {"reach=2 toward=right", "S..\n...\na~.", "would walk into something"},
      {"reach=2 toward=right", "S..\n..v\na..", "sees column 3, row 3 of the area main, but would stand in the way"},
      {"reach=1 toward=right", "S..\n..v\na..", ""},
      {"reach=2 toward=right", "S..\n..c\na..", "would stand in the way"},
  };
  for (const auto& [sight, grid, expected] : cases) {
    const std::string found = complaints(trainer + sight + "\ngrid\n" + grid);
    EXPECT_TRUE(*expected ? found.find(expected) != std::string::npos : found.empty()) << sight << grid << "\n"
                                                                                       << found;
  }
}

TEST_F(TextMap, KeepsItsMeaningWhenConvertedForTiled) {
  files["B.map"] = head + "w door A\ngrid\nw.\n";
  const MapFile text = read("o oak\ne door B\ngrid\n.o.e\n~vb.\n....\n");
  const auto converted = textmap::exportToTiled(text, "Maps/A");
  // The text must go first, so that the name A can lead only to the converted map.
  files.erase("A.map");
  files["A.tmj"] = converted.map;
  const MapFile tiled = MapFile::read("A");
  EXPECT_EQ(solidCells(tiled), solidCells(text));
  // A ledge blocks a thin strip below the middle of its cell, which the comparison of solid cells
  // can't see.
  EXPECT_TRUE(tiled.isSolid({1.5f, 1.3f})) << "the ledge";
  EXPECT_TRUE(MapFile::read("B").problems.empty()) << "its partner still finds the door";
  EXPECT_GT(art::PixelBook(converted.tiles, "A").frames().size(), 4u);
  maps::build("A");
  EXPECT_EQ(World::find("oak")->worldPosition().xy(), (Vec2{1.5f, 3.5f}));
  EXPECT_EQ(World::find("oak")->get<SpriteRenderer>()->sprite.name(), "Tiles/Trees/oak");
  EXPECT_EQ(World::find("door")->worldPosition().xy(), (Vec2{3.5f, 2.5f}));
  // The door of B is in column 0, so the cell in front of it has its middle at 1.5.
  EXPECT_EQ(probe("door").nextX, 1.5f);
}

}  // namespace
