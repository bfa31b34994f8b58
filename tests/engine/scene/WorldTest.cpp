/*
 * Checks how a world runs its objects: when components are created, enabled, updated and
 * destroyed, what happens when they fail or remove themselves, and how scenes are loaded and
 * replaced. The tests build objects in the fixture's TestWorld, attach recording or scripted
 * components, run frames and compare the logged calls with an expected string. The logs are global
 * or static strings that outlive a test, so the fixture clears one before each test and
 * OrderOfUpdates clears the others before it measures.
 */
#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

using engine::Component;
using engine::Object;
using engine::Ref;

namespace {

std::string calls;

// Logs each lifecycle call as the object's name, a dot and the method, followed by a space.
// Expected strings therefore end in a space too.
struct CallRecorder : Component {
  void Record(const std::string& method) { calls += Owner().Name() + "." + method + " "; }
  void OnCreate() override { Record("create"); }
  void OnEnable() override { Record("enable"); }
  void OnStart() override { Record("start"); }
  void OnUpdate() override { Record("update"); }
  void OnLateUpdate() override { Record("late"); }
  void OnDisable() override { Record("disable"); }
  void OnDestroy() override { Record("destroy"); }
};

// Records in which order the objects get each kind of update.
struct OrderRecorder : Component {
  static inline std::string fixed, updates, late;
  // Adds a name only once per log, since the measured time may span several frames. The search
  // finds substrings as well, so no object's name may be part of another's in a test that uses
  // this.
  void Record(std::string& order) {
    const bool isRecorded = order.find(Owner().Name()) != std::string::npos;
    if (!isRecorded) order += Owner().Name() + " ";
  }
  // Starts as a function that does nothing, because calling an empty std::function would throw.
  std::function<void()> onCreate = [] {};
  void OnCreate() override { onCreate(); }
  void OnFixedUpdate() override { Record(fixed); }
  void OnUpdate() override { Record(updates); }
  void OnLateUpdate() override { Record(late); }
};

// Runs whatever a test assigns to it. A callback that isn't set is skipped, but onCreate and
// onEnable have to be assigned while the object is inactive, or their moment has already passed.
struct Acting : Component {
  std::function<void()> onCreate, onEnable, onUpdate, onDisable;
  void OnCreate() override {
    if (onCreate) onCreate();
  }
  void OnEnable() override {
    if (onEnable) onEnable();
  }
  void OnUpdate() override {
    if (onUpdate) onUpdate();
  }
  void OnDisable() override {
    if (onDisable) onDisable();
  }
};

struct WorldTest : testing::Test {
  void SetUp() override { calls.clear(); }
  // Returns the order in which objects were updated, after checking that fixed and late updates
  // came in the same order. One string can thus stand for all three.
  std::string OrderOfUpdates() {
    std::string &fixed = OrderRecorder::fixed, &updates = OrderRecorder::updates, &late = OrderRecorder::late;
    for (std::string* order : {&fixed, &updates, &late}) order->clear();
    world.Seconds(0.1);  // a single frame may have no fixed step
    EXPECT_EQ(fixed, updates);
    EXPECT_EQ(late, updates);
    return updates;
  }
  TestWorld world;
};

}  // namespace

TEST_F(WorldTest, LifecycleMethodsRunInOrder) {
  Object& root = world.Add("a");
  root.Add<CallRecorder>();
  root.AddChild("b").Add<CallRecorder>();
  world.Frames();
  // Creating and enabling go object by object, while starting, updating and late updating each
  // pass over both objects before the next step begins.
  EXPECT_EQ(calls, "a.create a.enable b.create b.enable a.start b.start a.update b.update a.late b.late ");

  calls.clear();
  root.SetActive(false);
  world.Frames();
  root.SetActive(true);
  // Destroying is deferred: the component can still be found, and both objects get a whole frame
  // of updates before they are disabled and destroyed. The second activation brought no further
  // create or start.
  root.Destroy();
  EXPECT_TRUE(root.Get<CallRecorder>());
  world.Frames();
  EXPECT_EQ(calls,
            "a.disable b.disable a.enable b.enable a.update b.update a.late b.late "
            "a.disable b.disable a.destroy b.destroy ");
}

TEST_F(WorldTest, OnStartWaitsUntilTheObjectIsActive) {
  Object& pooled = world.Add("p");
  pooled.Add<CallRecorder>();
  // Create and enable have already run inside Add. Start is held back until a frame finds the
  // object active, and then runs once, before the first update.
  pooled.SetActive(false);
  world.Frames();
  EXPECT_EQ(calls, "p.create p.enable p.disable ");
  pooled.SetActive(true);
  world.Frames();
  EXPECT_EQ(calls, "p.create p.enable p.disable p.enable p.start p.update p.late ");
}

// The same seed only leads to the same fight as long as this order stays the same.
TEST_F(WorldTest, ComponentsUpdateInTheOrderInWhichTheyWereCreated) {
  Object& pool = world.Add("pool");
  Object& spare = pool.AddChild("spare");
  spare.SetActive(false);
  spare.Add<OrderRecorder>();  // isn't created before it is needed
  Object& wolf = pool.AddChild("wolf");
  wolf.Add<OrderRecorder>();
  Object& hero = world.Add("hero");
  hero.SetActive(false);
  // The sword is added and created while the hero's own OnCreate is still running, so it takes its
  // place ahead of the hero. The hero is inactive until the callback is set, as Add would
  // otherwise create the component at once.
  hero.Add<OrderRecorder>().onCreate = [&] { hero.AddChild("sword").Add<OrderRecorder>(); };
  hero.SetActive(true);
  EXPECT_EQ(OrderOfUpdates(), "wolf sword hero ") << "the hero isn't finished before the sword";

  wolf.SetActive(false);
  EXPECT_EQ(OrderOfUpdates(), "sword hero ");
  // The spare is created only now and goes to the end. The wolf returns after it, under another
  // parent, and still has its old place at the front, because neither activation nor the hierarchy
  // decides the order.
  spare.SetActive(true);
  wolf.SetParent(&hero);
  wolf.SetActive(true);
  EXPECT_EQ(OrderOfUpdates(), "wolf sword hero spare ") << "the wolf is back from the pool";
}

TEST_F(WorldTest, ComponentsCreatedDuringAnUpdateWaitForTheNextOne) {
  Object& archer = world.Add("archer");
  Object& arrow = archer.AddChild("arrow");
  arrow.SetActive(false);
  arrow.Add<CallRecorder>();
  // The arrow joins in the middle of the update pass. It is started and gets the late update of
  // the same frame, but no update.
  archer.Add<Acting>().onUpdate = [&] { arrow.SetActive(true); };
  world.Frames();
  EXPECT_EQ(calls, "arrow.create arrow.enable arrow.start arrow.late ");
}

TEST_F(WorldTest, ObjectsMayDisableOrDestroyThemselves) {
  Object& shy = world.Add("shy");
  auto& acting = shy.Add<Acting>();
  shy.SetActive(false);
  // The object is switched off again while it is still being switched on. The outer SetActive must
  // not leave the component running afterwards.
  acting.onEnable = [&] { shy.SetActive(false); };
  shy.SetActive(true);
  EXPECT_FALSE(acting.Running());

  Object& brief = world.Add("brief");
  const Ref<Object> reference = brief;
  auto& other = brief.Add<Acting>();
  brief.AddChild("child").Add<CallRecorder>();
  // The callback destroys the component that is calling it, so the world must not touch that
  // component once the call returns. The child goes with its parent before its own first update,
  // which is why the log has a start but no update.
  other.onUpdate = [&] { brief.DestroyNow(); };
  world.Frames(2);
  EXPECT_FALSE(reference);
  EXPECT_EQ(calls, "child.create child.enable child.start child.disable child.destroy ");
  // A reference to a destroyed object turns false, and using it throws instead of reaching freed
  // memory.
  EXPECT_THROW(reference->Name(), engine::MissingObject);
}

TEST_F(WorldTest, ObjectsDestroyedWhileTheirParentIsDeactivatedAreDisabled) {
  Object& parent = world.Add("parent");
  Object& child = parent.AddChild("child");
  child.Add<CallRecorder>();
  // The child vanishes while the parent's deactivation is still on its way through the hierarchy.
  // It must get its disable call all the same.
  parent.Add<Acting>().onDisable = [&] { child.DestroyNow(); };
  parent.SetActive(false);
  EXPECT_NE(calls.find("child.disable"), std::string::npos);
}

TEST_F(WorldTest, ExceptionsInComponentsAreLoggedAndOthersContinue) {
  Object& root = world.Add("root");
  root.Add<Acting>().onUpdate = [] { throw std::runtime_error("no fuel"); };
  root.Add<Acting>().onUpdate = [&] { root.Child("pump").SetActive(true); };
  int updates = 0;
  root.Add<Acting>().onUpdate = [&] { ++updates; };
  // A message names the component, the method and the object, then gives the exception's text. The
  // second one comes from looking up a child that doesn't exist.
  ExpectLog("Acting.OnUpdate of root: no fuel");
  ExpectLog("Acting.OnUpdate of root: root has no child \"pump\"");
  world.Frames();
  EXPECT_EQ(updates, 1);
}

TEST_F(WorldTest, ComponentThatCantBeCreatedDoesntRun) {
  Object& root = world.Add("root");
  root.SetActive(false);
  auto& broken = root.Add<Acting>();
  broken.onCreate = [] { throw std::runtime_error("no engine"); };
  // Neither may run after OnCreate has thrown, so each of them fails the test if it is called.
  broken.onEnable = broken.onUpdate = [] { ADD_FAILURE(); };
  root.Add<CallRecorder>();
  ExpectLog("Acting.OnCreate of root: no engine");
  root.SetActive(true);
  world.Frames();
  EXPECT_EQ(calls, "root.create root.enable root.start root.update root.late ") << "the others run";
}

TEST_F(WorldTest, ComponentsAreCreatedWhenTheyFirstRun) {
  Object& root = world.Add("r");
  root.SetActive(false);
  auto& component = root.Add<CallRecorder>();
  // An active object isn't enough: a disabled component stays uncreated until it is enabled
  // itself. No frame runs here, so no start is logged.
  component.SetEnabled(false);
  root.SetActive(true);
  EXPECT_EQ(calls, "");
  component.SetEnabled(true);
  component.SetEnabled(false);
  EXPECT_EQ(calls, "r.create r.enable r.disable ");
}

TEST_F(WorldTest, ChangingTheParentKeepsTheWorldPosition) {
  Object& cart = world.Add("cart");
  cart.SetPosition({10, 0, 0});
  cart.SetRotation(engine::Rotation::Euler(0, 90, 0));
  cart.SetScale(2);
  Object& box = world.Add("box");
  box.SetPosition({1, 2, 3});

  box.SetParent(&cart);
  EXPECT_LT(engine::Distance(box.Position(), {1, 2, 3}), 1e-4f);
  // The cart's scale of 2 is compensated as well, so the box keeps its size in the world.
  EXPECT_LT(engine::Distance(box.WorldScale(), engine::one), 1e-4f);
  // The cart moves by -10 along x and takes the box with it, from 1 to -9.
  cart.SetPosition({0, 0, 0});
  EXPECT_LT(engine::Distance(box.Position(), {-9, 2, 3}), 1e-4f);

  const engine::Vector3 local = box.LocalPosition();
  // Keeps the local numbers instead, so without a parent they become the position in the world.
  box.SetParent(nullptr, Object::Keep::Local);
  EXPECT_EQ(box.Position(), local);
}

TEST_F(WorldTest, DestroyChildrenTakesEffectImmediately) {
  Object& list = world.Add("list");
  for (int i = 0; i < 2; ++i) list.AddChild("row").Add<CallRecorder>();
  calls.clear();
  // The rows leave the list and are disabled at once. Only their destroy calls wait for the next
  // frame.
  list.DestroyChildren();
  EXPECT_EQ(list.ChildCount(), 0);
  EXPECT_EQ(calls, "row.disable row.disable ");
  world.Frames();
  EXPECT_EQ(calls, "row.disable row.disable row.destroy row.destroy ");
}

TEST_F(WorldTest, NewSceneMayReplaceThoseThatAreStillToBeLoaded) {
  world.buildScene = [](const std::string& name, engine::Scene& scene) { scene.AddObject(name); };
  // The request is made while the first scene finishes loading. It makes the waiting second load
  // fail, but is itself carried out one frame later and then removes the first scene.
  world.LoadScene("first", [this](engine::Scene&) { world.ReplaceScenes("replacement"); });
  const auto second = world.LoadScene("second");
  world.Frames();
  EXPECT_TRUE(second.Failed());
  EXPECT_FALSE(world.Find("replacement")) << "loaded in the frame of its request";
  world.Frames();
  EXPECT_TRUE(world.Find("replacement"));
  EXPECT_FALSE(world.Find("first"));
}

TEST_F(WorldTest, FrameThrowsIfTheOnlySceneCantBeLoaded) {
  world.buildScene = [](const std::string& name, engine::Scene&) {
    if (name == "Broken") throw std::runtime_error("line 7");
  };
  world.ReplaceScenes("Broken");
  world.ReplaceScenes("Hall");  // replaces the first load, which is no failure
  EXPECT_NO_THROW(world.Frames());
  world.ReplaceScenes("Broken");
  // With the only requested scene failing there is nothing to go on with, so the exception leaves
  // Frames instead of merely being logged.
  EXPECT_THROW(world.Frames(), std::runtime_error);
}

TEST_F(WorldTest, ScenesLoadInALaterFrame) {
  world.buildScene = [](const std::string& name, engine::Scene& scene) { scene.AddObject(name).Add<CallRecorder>(); };
  world.PersistentScene().AddObject("lasting").Add<CallRecorder>();
  world.Add("old").Add<CallRecorder>();

  auto level = world.LoadScene("level");
  EXPECT_FALSE(level.Done());
  world.Frames();
  ASSERT_TRUE(level.Succeeded());
  EXPECT_EQ(level.Value()->Name(), "level");

  auto cancelled = world.LoadScene("more");
  calls.clear();
  // The pending load fails right away, before any frame. The next frame removes both loaded scenes
  // completely before it creates the new one, and the object in the persistent scene is neither
  // disabled nor destroyed.
  world.ReplaceScenes("fresh");
  EXPECT_TRUE(cancelled.Failed());
  world.Frames();
  EXPECT_FALSE(level.Value());
  EXPECT_TRUE(
      calls.starts_with("level.disable level.destroy old.disable old.destroy fresh.create fresh.enable fresh.start "))
      << calls;
}
