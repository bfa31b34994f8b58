#include "engine/assets/ObjectReader.h"

#include <fmt/format.h>

#include <fstream>
#include <pugixml.hpp>

#include "engine/core/Text.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/Instantiate.h"

namespace engine {

namespace {

class ObjectReader {
 public:
  ObjectReader(const std::filesystem::path& file, Scene& scene, const FindTemplate& findTemplate)
      : file(file), scene(scene), findTemplate(findTemplate) {}

  void Read() {
    pugi::xml_document document;
    const auto result = document.load_file(file.c_str());
    if (!result) Fail(result.offset, result.description());
    const pugi::xml_node top = document.document_element();
    if (std::string_view(top.name()) == "scene") {
      for (pugi::xml_node node : top.children()) ReadObject(node, nullptr);
    } else {
      ReadObject(top, nullptr);
    }
    // Read the fields last, because they may refer to any object in the file.
    for (const Pending& pending : components) ReadFields(pending);
  }

 private:
  struct Pending {
    Component* component;
    pugi::xml_node node;
    bool isNew;
  };

  void ReadObject(pugi::xml_node node, Object* parent) {
    if (std::string_view(node.name()) != "object") {
      Fail(node, fmt::format("expected <object>, found <{}>", node.name()));
    }
    Object& object = FindOrMake(node, parent);
    for (pugi::xml_attribute attribute : node.attributes()) ReadAttribute(object, node, attribute);
    for (pugi::xml_node child : node.children()) {
      if (child.type() != pugi::node_element) continue;
      if (std::string_view(child.name()) == "object")
        ReadObject(child, &object);
      else
        ReadComponent(object, child);
    }
  }

  // If the name matches an object within a copied template, that object is modified instead of adding a new one.
  Object& FindOrMake(pugi::xml_node node, Object* parent) {
    const std::string name = node.attribute("name").as_string();
    const std::string_view path = node.attribute("template").as_string();
    if (path.empty()) {
      if (Object* existing = parent && IsCopied(*parent) ? parent->Find(name) : nullptr) return *existing;
      const std::string newName = name.empty() ? file.stem().string() : name;
      return parent ? parent->AddChild(newName) : scene.AddObject(newName);
    }
    const Object* original = findTemplate(path);
    if (!original) Fail(node, fmt::format("there is no template \"{}\"", path));
    Object& copy = CopyInto(scene, *original, parent);
    copied.push_back(&copy);
    return copy;
  }

  bool IsCopied(const Object& object) const {
    return std::ranges::any_of(copied, [&](const Object* copy) { return object.IsWithin(*copy); });
  }

  void ReadAttribute(Object& object, pugi::xml_node node, pugi::xml_attribute attribute) {
    const std::string_view name = attribute.name(), text = attribute.value();
    try {
      if (name == "name")
        object.SetName(std::string(text));
      else if (name == "active")
        object.SetActive(ReadText<bool>(text));
      else if (name == "position")
        object.SetLocalPosition(ReadText<Vector3>(text));
      else if (name == "rotation")
        object.SetLocalRotation(Rotation::Euler(ReadText<Vector3>(text)));
      else if (name == "scale")
        object.SetScale(ReadScale(text));
      else if (name != "template")
        throw std::invalid_argument("objects have no such attribute");
    } catch (const std::exception& error) {
      Fail(node, fmt::format("{}: {}", name, error.what()));
    }
  }

  static Vector3 ReadScale(std::string_view text) {
    return Words(text).size() == 1 ? one * ReadText<float>(text) : ReadText<Vector3>(text);
  }

  void ReadComponent(Object& object, pugi::xml_node node) {
    const ComponentClass* type = FindClass(node.name());
    if (!type) Fail(node, fmt::format("there is no component <{}>", node.name()));
    if (IsCopied(object)) {
      for (auto& component : object.Components()) {
        if (&component->Class() == type)
          return components.push_back({.component = component.get(), .node = node, .isNew = false});
      }
    }
    components.push_back({.component = &object.Add(*type), .node = node, .isNew = true});
  }

  void ReadFields(const Pending& pending) {
    const auto& [component, node, isNew] = pending;
    try {
      for (pugi::xml_attribute attribute : node.attributes()) ReadField(*component, attribute);
      if (isNew) FindChildren(*component, node);
    } catch (const std::exception& error) {
      Fail(node, error.what());
    }
  }

  static void ReadField(Component& component, pugi::xml_attribute attribute) {
    const std::string_view name = attribute.name();
    if (name == "enabled") return component.SetEnabled(ReadText<bool>(attribute.value()));
    const Field* field = component.Class().FindField(name);
    if (!field) throw std::invalid_argument(fmt::format("{} has no field \"{}\"", component.Class().Name(), name));
    try {
      field->Read(component, attribute.value());
    } catch (const std::exception& error) {
      throw std::invalid_argument(fmt::format("{}.{}: {}", component.Class().Name(), name, error.what()));
    }
  }

  // References that the file doesn't set point to the object named after the field: the nearest descendant, or only a
  // direct child if the reference is optional.
  static void FindChildren(Component& component, pugi::xml_node node) {
    for (auto& field : component.Class().Fields()) {
      const std::string name = field->DefaultTarget();
      if (name.empty() || node.attribute(field->Name().c_str())) continue;
      if (component.Owner().Find(name))
        field->Read(component, name);
      else if (!field->IsOptional())
        field->Read(component, PathToNearest(component.Owner(), name));
    }
  }

  static std::string PathToNearest(const Object& top, const std::string& name) {
    std::vector<std::pair<const Object*, std::string>> level{{&top, ""}}, next;
    for (; !level.empty(); level = std::exchange(next, {})) {
      for (auto& [object, path] : level) {
        if (object->Find(name)) return path + name;
        for (auto& child : object->Children()) next.emplace_back(child.get(), path + child->Name() + "/");
      }
    }
    return name;  // reading the field with this path reports what is missing
  }

  [[noreturn]] void Fail(pugi::xml_node node, const std::string& problem) const { Fail(node.offset_debug(), problem); }

  [[noreturn]] void Fail(std::ptrdiff_t offset, const std::string& problem) const {
    std::ifstream stream(file);
    std::string text(static_cast<size_t>(std::max<std::ptrdiff_t>(offset, 0)), ' ');
    stream.read(text.data(), static_cast<std::streamsize>(text.size()));
    const auto line = 1 + std::ranges::count(text, '\n');
    throw std::runtime_error(fmt::format("{}:{}: {}", file.string(), line, problem));
  }

  const std::filesystem::path& file;
  Scene& scene;
  const FindTemplate& findTemplate;
  std::vector<const Object*> copied;
  std::vector<Pending> components;
};

}  // namespace

void ReadObjects(const std::filesystem::path& file, Scene& scene, const FindTemplate& findTemplate) {
  ObjectReader(file, scene, findTemplate).Read();
}

}  // namespace engine
