/*
 * Feeds hand-written maps to the reader, the loader and the checker. The fixture keeps the texts
 * of all files in memory and serves them by name, registers two components and two templates that
 * maps can refer to, and collects the lines of the log. write() composes a small map around the
 * objects of a test and load() makes a scene of it, whose objects are then compared; the checker
 * instead returns its complaints without a scene being loaded. Pixels in a map count down from the
 * top, world units up from the bottom.
 */
#include <gtest/gtest.h>

#include "Toucher.h"
#include "drive/LoggedErrors.h"
#include "engine/Replacements.h"
#include "engine/map/MapChecker.h"
#include "engine/map/MapFile.h"
#include "engine/map/MapLoader.h"
#include "engine/map/TileCollider.h"
#include "engine/map/TileRenderer.h"

namespace {

/// Stands for the scripts that maps place.
class MapThing : public Component {
public:
  std::string label = "usual";
  int count = 1;
  std::vector<int> list;
  Ref<GameObject> other;
  Ref<MapThing> partner;
  static void describe(Description& d) {
    d.field("label", &MapThing::label);
    d.field("count", &MapThing::count);
    d.field("list", &MapThing::list);
    d.field("other", &MapThing::other);
    d.field("partner", &MapThing::partner);
  }
  // Copies the partner's label at the moment of creation, which shows whether references and
  // fields were filled in by then.
  void created() override { sawLabel = partner ? partner->label : ""; }
  std::string sawLabel;
};

// Has the fields that the checker examines by name: the scene with its arrival point, the event
// class, the smallest allowed encountParMax and the warp gate. The defaults are valid, so a test
// spoils one at a time.
class MapDoor : public Component {
public:
  std::string nextSceneName, eventClassName;
  float nextX = 0, nextY = 0;
  int encountParMax = 2, warpGateId = 1;
  static void describe(Description& d) {
    d.field("nextSceneName", &MapDoor::nextSceneName);
    d.field("eventClassName", &MapDoor::eventClassName);
    d.field("nextX", &MapDoor::nextX);
    d.field("nextY", &MapDoor::nextY);
    d.field("encountParMax", &MapDoor::encountParMax);
    d.field("warpGateId", &MapDoor::warpGateId);
  }
};

class MapTest : public testing::Test {
protected:
  void SetUp() override {
    World::reset();
    Components::add(typeOf<MapThing>());
    Components::add(typeOf<MapDoor>());
    replaceTemplate("Test/Npc", [](GameObject& root) {
      // The scale of 2 is there to show that the size given in a map holds in the world, whatever
      // the template's scale.
      root.setScale({2, 2, 1});
      root.add<BoxCollider>();
      const auto image = GameObject::make("Image", root);
      image->add<MapThing>()->count = 5;
    });
    replaceTemplate("Test/Base", [](GameObject& root) {
      GameObject::make("NPCBox", root);
      GameObject::make("MainScript", root)->add<MapThing>()->label = "base";
    });
    // A file that is not in texts counts as missing. The function holds on to this fixture, so
    // TearDown has to take it back.
    setMapTexts([this](const std::string& file) -> std::optional<std::string> {
      const auto found = texts.find(file);
      return found == texts.end() ? std::nullopt : std::optional(found->second);
    });
    endLog = log::listen([this](log::Level, const std::string& line) { lines.push_back(line); });
    // Ids count from 0 here but from 1 in the map, as the tileset's firstgid is 1. So the map's 2
    // is id 1, solid in its top 3 of 16 pixels; its 3 is id 2, with a named picture and a
    // MapThing; its 4 is id 3, the animation of ids 0 and 2.
    texts["tiles/ground.tsj"] = R"({"type":"tileset","name":"ground","tilewidth":16,"tileheight":16,"tilecount":4,
      "columns":4,"image":"../../art/Tiles/Meadow.png","tiles":[
        {"id":1,"objectgroup":{"objects":[{"id":1,"x":0,"y":0,"width":16,"height":3}]}},
        {"id":3,"animation":[{"tileid":0,"duration":100},{"tileid":2,"duration":250}]},
        {"id":2,"properties":[{"name":"picture","value":"Tiles/Meadow/grass#2"},{"name":"slow","type":"class","propertytype":"MapThing","value":{"count":9}}]}]})";
    texts["warps.json"] = R"({"1":{"title":"","scene":"Field9"}})";
  }
  void TearDown() override {
    // Both the listener and the source of texts refer to members of this object and must be gone
    // before it is.
    endLog();
    setMapTexts({});
  }

  /// A map of 4 by 3 tiles at (450, 0): a wall on the left, a ledge at (451, 2), a special tile at (453, 0).
  void write(const std::string& name, const std::string& objects, const std::string& properties = "") {
    // 32 pixels are one world unit. The first row of data is the top one, y = 2, so its second
    // entry lies at (451, 2) and the last entry of the last row at (453, 0).
    texts[name + ".tmj"] = R"({"type":"map","orientation":"orthogonal","width":4,"height":3,"tilewidth":32,
      "tileheight":32,"tilesets":[{"firstgid":1,"source":"tiles/ground.tsj"}],"properties":[
        {"name":"originX","type":"float","value":450})" +
                           properties + R"(],"layers":[
        {"type":"tilelayer","name":"物マップ","data":[1,2,0,0, 1,0,0,0, 1,0,0,3],
         "properties":[{"name":"collider","type":"string","value":"solid"}]},
        {"type":"objectgroup","name":"NPCBox","objects":[)" +
                           objects + "]}]}";
  }
  // The fields are written without their outer braces, which the doubled ones in the format add.
  static std::string part(const std::string& type, const std::string& fields) {
    return fmt::format(R"({{"name":"part","type":"class","propertytype":"{}","value":{{{}}}}})", type, fields);
  }
  static std::string object(int id, const std::string& rest, const std::string& properties = "") {
    // The rest stands between two commas, so it can't be empty.
    return fmt::format(R"({{"id":{},"name":"o{}",{},"properties":[{}]}})", id, id, rest, properties);
  }
  void load(const std::string& name) {
    Scenes::load(name);
    // The scene is there after the next frame.
    World::step();
  }

  std::map<std::string, std::string> texts;
  std::vector<std::string> lines;
  std::function<void()> endLog;
};

TEST_F(MapTest, TilesLieWhereTheSceneExpectsThem) {
  write("Field1", "");
  load("Field1");
  const auto layer = World::find("物マップ")->get<TileLayer>();
  // A cell is named by its lower left corner, so the middle of one is half a unit further on both
  // axes.
  EXPECT_EQ(layer->cellAt({450.5f, 2.5f}), (Cell{450, 2}));
  EXPECT_EQ(layer->at({451, 2}), 2);
  EXPECT_EQ(layer->at({453, 0}), 3);
  EXPECT_EQ(layer->behaviour<MapThing>(3)->count, 9);
  EXPECT_EQ(World::all<MapThing>().size(), 1u);  // made with the scene
  // The ledge is the top 3/16 of its cell, so its underside is at 2.8125, just over the box, while
  // the box's left side is at the wall's edge, 451. It touches two wall tiles and the ledge.
  auto walker = box("w", {451.5f, 2.31f}, Kind::Solid, BodyType::Dynamic);
  World::step();
  EXPECT_EQ(Toucher::step(), "w=物マップ 1@450,1 w=物マップ 1@450,2 w=物マップ 2@451,2");
  EXPECT_EQ(lines, std::vector<std::string>{});
}

TEST_F(MapTest, TilesShowTheirFrameOrANamedPicture) {
  write("Field1", "");
  const MapFile map = MapFile::read("Field1");
  const auto looks = [&](size_t tile) {
    std::string all;
    for (const auto& look : map.kinds.at(tile)->looks)
      all += fmt::format("{}#{} {} ", look.picture, look.frame, look.seconds);
    return all;
  };
  // The picture's name comes from the tileset's image path, from Tiles on and without the ending.
  // A still tile has one look with 0 seconds.
  EXPECT_EQ(looks(2), "Tiles/Meadow#1 0 ");
  EXPECT_EQ(looks(3), "Tiles/Meadow/grass#2 0 ");
  // Milliseconds become seconds. The second frame is id 2, so it shows that tile's own named
  // picture.
  EXPECT_EQ(looks(4), "Tiles/Meadow#0 0.1 Tiles/Meadow/grass#2 0.25 ");
}

TEST_F(MapTest, ObjectsTakeShapeBodyAndPlace) {
  const ExpectedError expected("there is no picture Tiles/Meadow");
  write("Field1",
        object(1, R"("x":32,"y":64,"width":16,"height":32)") + "," +
            object(2, R"("x":32,"y":64,"width":32,"height":32,"rotation":90,"ellipse":true)",
                   R"({"name":"trigger","type":"bool","value":true},{"name":"body","value":"kinematic"},
                      {"name":"mass","type":"float","value":3},{"name":"z","type":"float","value":-2},
                      {"name":"parent","type":"object","value":1})") +
            "," + object(3, R"("x":0,"y":0,"visible":false,"polygon":[{"x":0,"y":0},{"x":32,"y":0},{"x":0,"y":64}])") +
            "," + object(4, R"("x":64,"y":32,"width":32,"height":32,"gid":2)") + "," +
            object(5, R"("x":64,"y":32,"width":32,"height":32,"gid":1)") + "," +
            object(6, R"("x":8,"y":8,"point":true)"));
  load("Field1");
  // The second object names the first as its parent, so it is looked up there and the others
  // directly in their layer.
  const auto o = [](int id) {
    return World::find("NPCBox")->getAllBelow<Collider>().empty() ? Ref<GameObject>()
           : id == 2                                              ? World::find("o1")->child("o2")
                     : World::find("NPCBox")->child(fmt::format("o{}", id));
  };
  // Pixels 32 to 48 are 1 to 1.5 units, so the middle is 450 + 1.25. Pixels 64 to 96 from the top
  // of a map 3 units high are 1 down to 0, so the middle is 0.5.
  EXPECT_EQ(o(1)->position(), Vec3(451.25f, 0.5f));
  EXPECT_EQ(o(1)->get<BoxCollider>()->size, (Vec2{0.5f, 1}));
  EXPECT_FALSE(o(1)->get<Body>());
  // The corner is at (451, 1). A quarter turn clockwise moves the middle from the right of it to
  // the left, from 451.5 to 450.5, and leaves its height at 0.5.
  EXPECT_NEAR(o(2)->worldPosition().x, 450.5f, 1e-4);  // turned about its corner
  EXPECT_NEAR(o(2)->worldPosition().y, 0.5f, 1e-4);
  EXPECT_EQ(o(2)->worldPosition().z, -2);
  EXPECT_TRUE(o(2)->get<CircleCollider>()->trigger);
  EXPECT_EQ(o(2)->get<Body>()->type, BodyType::Kinematic);
  EXPECT_EQ(o(2)->get<Body>()->mass, 3);
  EXPECT_FALSE(o(3)->isActive());
  // The place is the middle of the polygon's bounding box, 1 by 2 units, and the points are
  // relative to it: (0, 64) becomes (-0.5, -1).
  EXPECT_EQ(o(3)->position(), Vec3(450.5f, 2));
  EXPECT_EQ(o(3)->get<PolygonCollider>()->points[2], (Vec2{-0.5f, -1}));
  // An object with a tile picture is placed by its lower left corner, unlike the rectangles: y =
  // 32 is its bottom at height 2, so the middle is 2.5.
  EXPECT_EQ(o(4)->position(), Vec3(452.5f, 2.5f));
  // The shape comes from tile 2 of the tileset; the next object shows tile 1, which has none, and
  // so gets no collider.
  EXPECT_EQ(o(4)->getAll<PolygonCollider>().size(), 1u);
  EXPECT_EQ(o(4)->get<SpriteRenderer>()->size, (Vec2{1, 1}));
  EXPECT_LT(World::find("物マップ")->get<Renderer>()->order, o(4)->get<Renderer>()->order);
  EXPECT_FALSE(o(5)->get<Collider>());
  EXPECT_FALSE(o(6)->get<Collider>());
}

TEST_F(MapTest, ComponentsOverrideTemplatesAndResolveReferences) {
  write("Field1",
        object(1, R"("type":"Test/Npc","x":0,"y":0,"width":16,"height":16)",
               part("MapThing", R"("label":"門番","list":"[1,2]","partner":2)")) +
            "," + object(2, R"("x":0,"y":0,"point":true)", part("MapThing", R"("label":"two","other":1,"partner":99)")),
        "," + part("MapThing", R"("count":7)") + R"(,{"name":"base","type":"string","value":"Test/Base"})");
  load("Field1");
  const auto npc = World::find("o1");
  // The object's layer NPCBox is the one that the base template brought along, not a new one
  // beside it.
  EXPECT_EQ(npc->parent()->parent()->name(), "Base");
  // 16 of 32 pixels are half a unit, although the template's root is scaled by 2.
  EXPECT_EQ(npc->get<BoxCollider>()->bounds().size(), (Vec2{0.5f, 0.5f}));
  // The part in the map reached the MapThing that the template has in its child, so the fields are
  // looked for there.
  const auto thing = npc->child("Image")->get<MapThing>(), two = World::find("o2")->get<MapThing>();
  EXPECT_EQ(thing->label, "門番");
  EXPECT_EQ(thing->count, 5);  // a missing member keeps what the template has
  EXPECT_EQ(thing->list, (std::vector<int>{1, 2}));
  EXPECT_EQ(thing->sawLabel, "two");  // everything was filled in before the created handlers
  EXPECT_EQ(two->other, npc);
  // No object has the number 99, so the reference stays empty.
  EXPECT_FALSE(two->partner);
  EXPECT_EQ(two->count, 1);
  EXPECT_EQ(World::find("MainScript")->get<MapThing>()->label, "base");
  // The map's own properties go to the component in the base template, whose label they leave
  // alone.
  EXPECT_EQ(World::find("MainScript")->get<MapThing>()->count, 7);
}

TEST_F(MapTest, BrokenMapsAreLoggedAndReplaced) {
  const ExpectedError expected("can't be read");
  // Scenes whose names begin with Cave are known even without a file, and Test/Base takes the
  // place of those that can't be read.
  maps::expect("Cave", "Test/Base");
  texts["Cave1.tmj"] = R"({"width":4,)";
  texts["Cave2.tmj"] = R"({"width":4,"height":3,"tilewidth":32,"tileheight":32,"layers":[],
    "tilesets":[{"firstgid":1,"source":"tiles/none.tsj"}]})";
  write("Cave3", "");
  // Cuts the first row out of the data, which leaves 8 tiles for a map of 12. Cave4, in the list
  // below, has no text at all.
  texts["Cave3.tmj"].replace(texts["Cave3.tmj"].find("[1,2,0,0,"), 9, "[");
  for (const std::string name : {"Cave1", "Cave2", "Cave3", "Cave4"}) {
    lines.clear();
    load(name);
    EXPECT_EQ(Scenes::active(), name);
    EXPECT_TRUE(World::find("MainScript")) << name;
    // One line for one broken map, and it must name the map so that the mistake can be found.
    ASSERT_EQ(lines.size(), 1u) << name;
    EXPECT_NE(lines[0].find(name), std::string::npos) << lines[0];
  }
  EXPECT_FALSE(Scenes::exists("Elsewhere"));
}

TEST_F(MapTest, AMissingTemplateLeavesASign) {
  const ExpectedError expected("there is no template Test/None");
  write("Field1", object(1, R"("type":"Test/None","x":0,"y":0)"));
  lines.clear();
  load("Field1");
  ASSERT_EQ(lines.size(), 1u);
  EXPECT_NE(lines[0].find("Test/None"), std::string::npos) << lines[0];
  // The object is still made and shows a sprite, so the gap can be seen in the scene.
  EXPECT_TRUE(World::find("o1")->get<SpriteRenderer>()->sprite);
}

TEST_F(MapTest, TheCheckerFindsWhatIsWrong) {
  // Tells the checker which values this field may have; any name but Known is a mistake.
  maps::checkNames("eventClassName", [](const std::string& name) { return name == "Known"; });
  maps::expect("Field", "");
  struct Case {
    std::string objects;
    const char* complaint;  // none: all is well
  };
  const auto door = [](const std::string& fields) { return object(1, R"("x":0,"y":0)", part("MapDoor", fields)); };
  // Every case but the first has a single mistake. The point 450.5, 1.5 is in the wall of column
  // 450, and 454.5 is beyond the last column, 453.
  const Case cases[] = {
      {door(R"("nextSceneName":"Field1","nextX":452.5,"nextY":1.5,"eventClassName":"Known")"), nullptr},
      {door(R"("nextSceneName":"Field1","nextX":450.5,"nextY":1.5)"), "450.5, 1.5 lies inside a wall of Field1"},
      {door(R"("nextSceneName":"Field1","nextX":454.5,"nextY":1.5)"), "454.5, 1.5 lies outside of Field1"},
      {door(R"("nextSceneName":"Field9","nextX":1,"nextY":1)"), "there is no scene Field9"},
      {door(R"("eventClassName":"Unknown")"), "eventClassName names Unknown, which nobody knows"},
      {door(R"("encountParMax":1)"), "encountParMax of MapDoor must be at least 2"},
      {door(R"("warpGateId":7)"), "there is no warp gate 7"},
      {door(R"("next":7)"), "MapDoor has no field next"},
      {door(R"("nextX":"far")"), "nextX of MapDoor can't be"},
      {object(1, R"("x":0,"y":0)", part("MapThing", R"("other":8)")), "there is no object 8"},
      {object(1, R"("x":0,"y":0)", part("MapThing", R"("list":"[1,")")), "list of MapThing can't be"},
      {object(1, R"("x":0,"y":0)", part("MapNothing", "")), "there is no component MapNothing"},
      {object(1, R"("x":0,"y":0,"type":"Test/None")"), "there is no template Test/None"},
      {object(1, R"("x":0,"y":0)", R"({"name":"triger","value":true})"), "unknown property triger"},
      {object(1, R"("x":0,"y":0)", R"({"name":"body","value":"soft"})"), "body can't be \"soft\""},
      {object(1, R"("x":0,"y":0,"width":32,"height":32,"gid":9)"), "its picture is in no tileset"},
  };
  for (const Case& c : cases) {
    write("Field1", c.objects);
    // The map is only checked here, so one with a mistake needs no expected error in the log.
    const auto complaints = maps::complaints({"Field1"});
    if (!c.complaint) {
      EXPECT_EQ(complaints, std::vector<std::string>{});
      continue;
    }
    ASSERT_EQ(complaints.size(), 1u) << c.complaint;
    EXPECT_NE(complaints[0].find(c.complaint), std::string::npos) << complaints[0];
    // Position 0 means that the complaint begins with the scene, the layer and the object with its
    // number.
    EXPECT_EQ(complaints[0].find("Field1, NPCBox, o1 (1): "), 0u) << complaints[0];
  }
  write("Field1", "");
  // This point is in the leftmost column, which write() fills with wall tiles.
  maps::checkArrival("Field1", {450, 1});
  texts["warps.json"] = R"({"1":{"title":"","scene":"Field1"}})";
  EXPECT_EQ(maps::complaints({"Field3"}).size(), 3u);
}

}  // namespace
