/*
 * Checks how templates, scenes and addresses are read from a content folder. The fixture writes a
 * small folder with one lantern template, and each test adds the files it needs before asking
 * Assets for them. Templates are read on request, kept in a cache and copied into the world, while
 * scenes and addressed assets arrive through operations that finish in a later frame. Broken files
 * have to give errors that name the file, the line and the problem.
 */
#include "engine/assets/Assets.h"

#include <gmock/gmock.h>

#include <fstream>

#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

namespace fs = std::filesystem;
using engine::Object;

namespace {

// The two references differ in strictness: without a "Glow", reading a template fails, but without
// a "Hook", hook just stays empty.
struct Lantern : engine::Component {
  float light = 1;
  engine::Ref<Object> glow, hook;  // by default, the children "Glow" and "Hook"
  static void Describe(engine::Description<Lantern>& d) {
    d.AddField("light", &Lantern::light);
    d.AddField("glow", &Lantern::glow);
    OPTIONAL_FIELDS(hook);
  }
};

struct AssetsTest : testing::Test {
  // Registering Lantern lets the XML name it as a component. The directories have to exist before
  // Write is called, because a file stream doesn't create them.
  void SetUp() override {
    engine::Register<Lantern>();
    fs::create_directories(folder / "templates/Props");
    fs::create_directories(folder / "scenes");
    Write("templates/Props/Lantern.xml", R"(
      <object position="0 2 0"><Lantern light="3"/><object name="Glow"/></object>)");
  }
  void Write(const std::string& file, const std::string& text) { std::ofstream(folder / file) << text; }
  // Reads the XML as a template and returns the error without the path of the temporary folder,
  // which would differ between runs. Each call makes new Assets, so nothing cached from the
  // previous case can hide an error.
  std::string ErrorOf(const std::string& xml) {
    Write("templates/Broken.xml", xml);
    try {
      engine::Assets({folder}).Template("broken");
    } catch (const std::exception& error) {
      const std::string text = error.what();
      return text.substr(text.find("Broken.xml"));
    }
    return "no error";
  }

  // Must be declared before folder, which refers to its path.
  const TempFolder temporary;
  const fs::path& folder = temporary.path;
};

}  // namespace

TEST_F(AssetsTest, TemplatesAreCachedAndTheirNamesIgnoreCase) {
  TestWorld world;
  engine::Assets assets({folder});
  Object* lantern = assets.Template("PROPS/lantern");
  ASSERT_TRUE(lantern);
  EXPECT_EQ(lantern, assets.Template("Props/Lantern"));
  // Templates themselves are inactive, and only their copies become active.
  EXPECT_FALSE(lantern->Active());
  EXPECT_FALSE(assets.Template("Props/Candle"));

  // Copies are made from the cached object and not from the file, so the copy below has 5 instead
  // of 3.
  lantern->Need<Lantern>().light = 5;
  Object& copy = engine::Instantiate(*lantern);
  EXPECT_TRUE(copy.Active());
  EXPECT_EQ(copy.Name(), "Lantern");
  EXPECT_EQ(copy.Need<Lantern>().light, 5);
  // References inside a template point to the copy's own children after copying.
  EXPECT_EQ(copy.Need<Lantern>().glow, copy.Find("Glow"));
}

TEST_F(AssetsTest, UnloadedTemplatesAreReadAgain) {
  TestWorld world;
  Write("templates/Tower.xml", "<object/>");
  engine::Assets assets({folder});
  const engine::Ref<Object> lantern = assets.Template("props/lantern"), tower = assets.Template("tower");
  Object& copy = engine::Instantiate(*lantern);

  assets.UnloadTemplates("Props/");
  world.Frames();
  // The reference becomes empty when its template is gone. The tower lies outside "Props/" and
  // stays cached, and the copy in the world keeps its values.
  EXPECT_FALSE(lantern);
  EXPECT_EQ(tower, assets.Template("tower"));
  EXPECT_EQ(copy.Need<Lantern>().light, 3);
  EXPECT_EQ(assets.Template("props/lantern")->Need<Lantern>().light, 3);
}

TEST_F(AssetsTest, NestedTemplatesCanBeModified) {
  Write("templates/Wall.xml", R"(
    <object name="Wall">
      <object name="Left" template="props/lantern" position="1 0 0">
        <Lantern light="7" hook=".."/>
        <change name="Glow" active="false"/>
        <object name="Moth"/>
      </object>
    </object>)");
  TestWorld world;
  engine::Assets assets({folder});
  Object& left = *assets.Template("wall")->Find("Left");
  // Naming a component that the template already has changes it instead of adding a second one.
  EXPECT_EQ(left.Components().size(), 1u);
  EXPECT_EQ(left.Need<Lantern>().light, 7);
  EXPECT_EQ(left.Need<Lantern>().hook->Name(), "Wall");
  // Glow from the template and the added Moth. <change> modifies a child, while <object> adds one.
  EXPECT_EQ(left.ChildCount(), 2);
  // ActiveSelf is needed here, because everything in a template is inactive through its root.
  EXPECT_FALSE(left.Find("Glow")->ActiveSelf());
  EXPECT_EQ(left.LocalPosition(), engine::Vector3(1, 0, 0));
}

TEST_F(AssetsTest, ReferencesFindTheNearestDescendant) {
  Write("templates/Tower.xml", R"(
    <object><Lantern/>
      <object name="Room"><object name="Shelf"><object name="Glow"/><object name="Hook"/></object></object>
      <object name="Roof"><object name="Glow"/></object>
    </object>)");
  TestWorld world;
  engine::Assets assets({folder});
  const Lantern& lantern = assets.Template("tower")->Need<Lantern>();
  // Room comes first in the file, but its Glow is three levels down and Roof's only two, so depth
  // decides and not the order.
  EXPECT_EQ(lantern.glow->Parent()->Name(), "Roof") << "the nearest one";
  EXPECT_FALSE(lantern.hook) << "an optional object is only found as a direct child";
}

TEST_F(AssetsTest, ErrorsNameFileLineAndProblem) {
  const std::pair<const char*, const char*> cases[] = {
      {"<object>\n\n<Lamp/></object>", "Broken.xml:3: there is no component <Lamp>"},
      {"<object>\n<Lantern size='2'/></object>", "Broken.xml:2: Lantern has no field \"size\""},
      {"<object><object name='Glow'/><Lantern light='big'/></object>",
       "Broken.xml:1: Lantern.light: expected a number, found \"big\""},
      {"<object><Lantern/></object>", "Broken.xml:1: Lantern of Broken: no Object at \"Glow\""},
      {"<object template='props/candle'/>", "Broken.xml:1: there is no template \"props/candle\""},
      {"<object template='broken'/>", "Broken.xml:1: there is no template \"broken\""},  // itself
      {"<object at='1'/>", "Broken.xml:1: at: objects have no such attribute"},
      {"<object template='props/lantern'>\n<change name='Glwo'/></object>",
       "Broken.xml:2: Lantern has no child \"Glwo\" to change"},
      {"<object template='props/lantern'>\n<object name='Glow'/></object>",
       "Broken.xml:2: Lantern already has a child \"Glow\". Use <change> to change it"},
      {"<object template='props/lantern'><change name='Glow' template='props/lantern'/></object>",
       "Broken.xml:1: only an <object> can copy a template"},
  };
  for (auto& [xml, expected] : cases) EXPECT_EQ(ErrorOf(xml), expected);
}

TEST_F(AssetsTest, WorldLoadsScenesFromAssets) {
  Write("scenes/Hall.xml", "<scene><object name='A'/><object name='B' template='props/lantern'/></scene>");
  TestWorld world;
  engine::Assets assets({folder});
  // Has to come before LoadScene, so that the world knows where to find "Hall".
  assets.ProvideScenesTo(world);
  auto hall = world.LoadScene("Hall");
  world.Frames();
  ASSERT_TRUE(hall.Succeeded());
  EXPECT_TRUE(hall.Value()->Find("B/Glow")->Active());
}

TEST_F(AssetsTest, AssetsAreLoadedByAddressInALaterFrame) {
  Write("templates/Broken.xml", "<object><Lamp/></object>");
  // Each line holds an address, a template and, if wanted, a label that several assets can share.
  Write("addresses.txt", "Lantern props/lantern lights\nRuin broken lights\nTorch props/torch\n");
  TestWorld world;
  engine::Assets assets({folder});
  auto lights = assets.Locate("lights"), lantern = assets.Locate("Lantern"), unknown = assets.Locate("moon");
  EXPECT_FALSE(lights.Done());
  world.Frames();
  // A label gives the addresses of all its assets in the order of the file. Ruin is among them
  // although its template is broken, because locating doesn't read templates.
  EXPECT_EQ(lights.Value(), (std::vector<std::string>{"Lantern", "Ruin"}));
  EXPECT_EQ(lantern.Value(), std::vector<std::string>{"Lantern"});
  // An unknown name gives an empty list here, but an error when it is loaded.
  EXPECT_TRUE(unknown.Value().empty());

  std::vector<engine::Operation<engine::Ref<Object>>> loads;
  for (const char* address : {"Lantern", "Ruin", "Torch", "Moon", "Lantern"}) loads.push_back(assets.Load(address));
  EXPECT_FALSE(loads[0].Done());
  world.Frames();
  // Loading and Template share one cache, so both give the same object.
  EXPECT_EQ(loads[0].Value(), assets.Template("props/lantern"));
  EXPECT_THAT(loads[1].Error(), testing::HasSubstr("there is no component <Lamp>"));
  EXPECT_EQ(loads[2].Error(), "there is no template \"props/torch\"");
  EXPECT_EQ(loads[3].Error(), "no asset has the address \"Moon\"");
  // Failed loads count too: three of the first four fail, and the fifth still waits for the next
  // frame.
  EXPECT_FALSE(loads[4].Done()) << "only four are loaded per frame";
  world.Frames();
  EXPECT_TRUE(loads[4].Succeeded());
}

TEST_F(AssetsTest, OtherFileFormatsCanBeAdded) {
  fs::create_directories(folder / "rooms/cave");
  Write("rooms/cave/Den.room", "42");
  TestWorld world;
  engine::Assets assets({folder});
  // The reader fills a scene from the file and gets a function to look up other templates. The new
  // files are then found through Template like the XML ones, again without regard to case.
  assets.AddFormat("rooms", ".room", [](const fs::path& file, engine::Scene& scene, const engine::FindTemplate& find) {
    std::ifstream(file) >> scene.AddObject("Den").Add<Lantern>().light;
    EXPECT_TRUE(find("props/lantern"));
  });
  EXPECT_EQ(assets.Template("rooms/cave/den")->Need<Lantern>().light, 42);
}
