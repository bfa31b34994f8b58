/*
 * Checks that copying an object also carries over its components' fields and references, and that
 * fields can be read from text. Bell describes a number, single references and a list of
 * references for this. CallRecorder and the functions passed in by a test append to the shared
 * `calls`, which shows the order in which a copy is prepared.
 */
#include "engine/scene/Instantiate.h"

#include "engine/scene/Description.h"
#include "tests/support/TestWorld.h"

using engine::Object;
using engine::Ref;

namespace {

// Isn't a component itself, so `neighbour` refers to a component through another base class.
struct Talker {
  virtual ~Talker() = default;
};

struct Bell : engine::Component, Talker {
  float size = 1;
  Ref<Object> rope;
  Ref<Talker> neighbour;
  std::vector<Ref<Object>> others;

  static void Describe(engine::Description<Bell>& d) {
    d.AddField("size", &Bell::size);
    d.AddField("rope", &Bell::rope);
    OPTIONAL_FIELDS(neighbour);
    d.AddField("others", &Bell::others);
  }
};

std::string calls;

struct CallRecorder : engine::Component {
  void OnCreate() override { calls += "OnCreate"; }
};

}  // namespace

TEST(InstantiateTest, ReferencesWithinTheOriginalPointIntoTheCopy) {
  TestWorld world;
  Object& outside = world.Add("outside");
  Object& original = world.Add("tower");
  Bell& bell = original.AddChild("bell").Add<Bell>();
  bell.size = 3;
  bell.rope = bell.Owner().AddChild("Rope");
  bell.neighbour = bell;
  // One reference to the root of what is copied and one to an object beyond it, which has to be
  // treated differently.
  bell.others = {Ref<Object>(original), Ref<Object>(outside)};

  Object& copy = engine::Instantiate(original);
  const Bell& copied = copy.Find("bell")->Need<Bell>();
  EXPECT_EQ(copy.Name(), "tower");
  EXPECT_EQ(copied.size, 3);
  EXPECT_EQ(copied.rope, copy.Find("bell/Rope"));
  EXPECT_EQ(copied.neighbour.Get(), &copied);
  EXPECT_EQ(copied.others[0], &copy);
  // `outside` isn't part of the copied tree, so the copy refers to the same object as the
  // original.
  EXPECT_EQ(copied.others[1], &outside);
}

TEST(InstantiateTest, CopyIsPreparedBeforeOnCreate) {
  TestWorld world;
  Object& original = world.Add("one");
  // An inactive original gives an inactive copy, so OnCreate can't run before the caller's
  // function has had its turn.
  original.SetActive(false);
  original.Add<CallRecorder>();

  calls.clear();
  world.prepare = [](Object&) { calls += "world "; };
  engine::Instantiate(original, nullptr, [](Object& copy) {
    // Switching the copy on here doesn't call OnCreate at once: "caller " is added first, so
    // OnCreate waits until this function has returned.
    copy.SetActive(true);
    calls += "caller ";
  });
  EXPECT_EQ(calls, "world caller OnCreate");
}

TEST(DescriptionTest, FieldsAreReadFromValuesAndPaths) {
  TestWorld world;
  Object& root = world.Add("root");
  Bell& bell = root.Add<Bell>();
  root.AddChild("A").AddChild("B c");

  const engine::ComponentClass& type = bell.Class();
  type.FindField("size")->Read(bell, " 2.5 ");
  type.FindField("rope")->Read(bell, "A/B c");
  // Paths begin at the bell's own object, list entries are separated by semicolons, and ".." leads
  // to the parent, so the second entry is A again.
  type.FindField("others")->Read(bell, "A; A/B c/..");
  EXPECT_EQ(bell.size, 2.5f);
  EXPECT_EQ(bell.rope->Path(), "root/A/B c");
  EXPECT_EQ(bell.others[1]->Name(), "A");
  // The default target is the field's name with a capital letter.
  EXPECT_EQ(type.FindField("rope")->DefaultTarget(), "Rope");
  // A path that leads nowhere and a text that isn't a number are errors, with a different
  // exception for each.
  EXPECT_THROW(type.FindField("rope")->Read(bell, "C"), std::runtime_error);
  EXPECT_THROW(type.FindField("size")->Read(bell, "big"), std::invalid_argument);
}
