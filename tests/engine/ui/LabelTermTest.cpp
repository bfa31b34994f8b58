#include "engine/ui/LabelTerm.h"

#include "engine/scene/Description.h"
#include "engine/ui/Label.h"
#include "tests/support/TestInterface.h"

TEST(LabelTerm, WritesItsLabelButNotOverTheTextOfCode) {
  TestInterface ui;
  engine::Object& title = ui.canvas->Owner().AddChild("title");
  title.SetActive(false);
  engine::Label& label = title.Add<engine::Label>();
  engine::LabelTerm& term = title.Add<engine::LabelTerm>();
  term.SetTerm("no such term {LEVEL}");
  term.Class().FindField("parameters")->Read(term, "LEVEL");

  label.SetText("by code");
  title.SetActive(true);
  EXPECT_EQ(label.Text(), "by code");
  term.SetParameter("LEVEL", "7", false);
  EXPECT_EQ(label.Text(), "by code");
  term.SetTerm(term.Term());
  EXPECT_EQ(label.Text(), "no such term 7");
  EXPECT_THROW(term.SetParameter("GOLD", "7"), std::invalid_argument);
}
