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
      for (pugi::xml_node node : top.children()) ReadObject(node, nullptr, false);
    } else {
      ReadObject(top, nullptr, false);
    }
    // Read the fields last, because they may refer to any object in the file.
    for (const NewOrChanged& component : components) ReadFields(component);
  }

 private:
  struct NewOrChanged {
    Component* component;
    pugi::xml_node node;
    bool isNew;
  };

  // `isInCopy` says whether the parent comes from a template: it is a copy, or an object in one.
  void ReadObject(pugi::xml_node node, Object* parent, bool isInCopy) {
    const std::string_view tag = node.name();
    const bool isChange = tag == "change" && parent;
    if (tag != "object" && !isChange) Fail(node, fmt::format("expected <object>, found <{}>", tag));

    Object& object = isChange ? FindExisting(node, *parent) : AddNew(node, parent, isInCopy);
    const bool isFromTemplate = isChange || node.attribute("template");
    for (pugi::xml_attribute attribute : node.attributes()) ReadAttribute(object, node, attribute);
    for (pugi::xml_node child : node.children()) {
      if (child.type() != pugi::node_element) continue;
      const std::string_view childTag = child.name();
      if (childTag == "object" || childTag == "change")
        ReadObject(child, &object, isFromTemplate);
      else
        ReadComponent(child, object, isFromTemplate);
    }
  }

  Object& FindExisting(pugi::xml_node node, const Object& parent) {
    if (node.attribute("template")) Fail(node, "only an <object> can copy a template");
    const std::string_view name = node.attribute("name").as_string();
    Object* existing = parent.Find(name);
    if (!existing) Fail(node, fmt::format("{} has no child \"{}\" to change", parent.Path(), name));
    return *existing;
  }

  Object& AddNew(pugi::xml_node node, Object* parent, bool isInCopy) {
    Object& added = node.attribute("template") ? CopyTemplate(node, parent) : AddEmpty(node, parent);
    const bool isNameTaken = isInCopy && parent->Find(added.Name()) != &added;
    if (isNameTaken)
      Fail(node, fmt::format("{} already has a child \"{}\". Use <change> to change it", parent->Path(), added.Name()));
    return added;
  }

  Object& CopyTemplate(pugi::xml_node node, Object* parent) {
    const std::string_view path = node.attribute("template").as_string();
    const Object* original = findTemplate(path);
    if (!original) Fail(node, fmt::format("there is no template \"{}\"", path));
    Object& copy = CopyInto(scene, *original, parent);
    if (const pugi::xml_attribute name = node.attribute("name")) copy.SetName(name.value());
    return copy;
  }

  Object& AddEmpty(pugi::xml_node node, Object* parent) {
    const pugi::xml_attribute name = node.attribute("name");
    const std::string newName = name ? name.value() : file.stem().string();
    return parent ? parent->AddChild(newName) : scene.AddObject(newName);
  }

  void ReadAttribute(Object& object, pugi::xml_node node, pugi::xml_attribute attribute) {
    const std::string_view name = attribute.name(), text = attribute.value();
    try {
      if (name == "active")
        object.SetActive(ReadText<bool>(text));
      else if (name == "position")
        object.SetLocalPosition(ReadText<Vector3>(text));
      else if (name == "rotation")
        object.SetLocalRotation(Rotation::Euler(ReadText<Vector3>(text)));
      else if (name == "scale")
        object.SetScale(ReadScale(text));
      else if (name != "name" && name != "template")
        throw std::invalid_argument("objects have no such attribute");
    } catch (const std::exception& error) {
      Fail(node, fmt::format("{}: {}", name, error.what()));
    }
  }

  static Vector3 ReadScale(std::string_view text) {
    return Words(text).size() == 1 ? one * ReadText<float>(text) : ReadText<Vector3>(text);
  }

  // Only finds or adds the component. ReadFields follows later.
  void ReadComponent(pugi::xml_node node, Object& object, bool isInCopy) {
    const ComponentClass* type = FindClass(node.name());
    if (!type) Fail(node, fmt::format("there is no component <{}>", node.name()));
    if (isInCopy) {
      for (auto& component : object.Components()) {
        if (&component->Class() != type) continue;
        components.push_back({.component = component.get(), .node = node, .isNew = false});
        return;
      }
    }
    components.push_back({.component = &object.Add(*type), .node = node, .isNew = true});
  }

  void ReadFields(const NewOrChanged& read) {
    const auto& [component, node, isNew] = read;
    try {
      for (pugi::xml_attribute attribute : node.attributes()) ReadField(*component, attribute);
      if (isNew) FindTargets(*component, node);  // a copied component already has those of the template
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

  // Sets the references that the file doesn't mention. Each points to the nearest object below that has the name of the
  // field, with a capital letter: `lid` finds "Lid". An optional reference only finds a direct child, or stays null.
  static void FindTargets(Component& component, pugi::xml_node node) {
    for (auto& field : component.Class().Fields()) {
      const std::string name = field->DefaultTarget();
      const bool isReference = !name.empty();
      const bool isSet = !node.attribute(field->Name().c_str()).empty();
      if (!isReference || isSet) continue;
      if (field->IsOptional() && !component.Owner().Find(name)) continue;
      field->Read(component, PathToNearest(component.Owner(), name));
    }
  }

  static std::string PathToNearest(const Object& top, const std::string& name) {
    struct Place {
      const Object* object;
      std::string path;
    };
    std::vector<Place> places{{&top, ""}};  // grows during the search, so that the nearest objects come first
    for (size_t i = 0; i < places.size(); ++i) {
      const auto [object, path] = places[i];
      if (object->Find(name)) return path + name;
      for (auto& child : object->Children()) places.push_back({child.get(), path + child->Name() + "/"});
    }
    return name;  // nothing is there, so reading the field with this path reports that the object is missing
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
  std::vector<NewOrChanged> components;
};

}  // namespace

void ReadObjects(const std::filesystem::path& file, Scene& scene, const FindTemplate& findTemplate) {
  ObjectReader(file, scene, findTemplate).Read();
}

}  // namespace engine
