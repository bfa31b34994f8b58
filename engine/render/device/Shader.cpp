/*
 * Builds a program from two stages and gives access to its uniforms. Each stage is joined,
 * compiled and attached before linking, and a failure in any step throws with the shader's name.
 * The handle owns the program, so it is also dropped when the constructor throws.
 */
#include "engine/render/device/Shader.h"

#include <epoxy/gl.h>

namespace engine {

namespace {

void Attach(unsigned program, unsigned stage, const char* name, Shader::Texts texts) {
  // GLSL wants the version before any other code, so the pieces must not contain their own.
  std::string source = "#version 330 core\n";
  for (std::string_view text : texts) source += text;
  const char* text = source.c_str();
  const unsigned shader = glCreateShader(stage);
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);

  int succeeded = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &succeeded);
  if (!succeeded) {
    char log[4096] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    throw std::runtime_error(fmt::format("Can't compile shader \"{}\":\n{}", name, log));
  }
  glAttachShader(program, shader);
  // This only marks it for deletion: it lives on while it is attached to the program.
  glDeleteShader(shader);
}

}  // namespace

Shader::Shader(const char* name, Texts vertex, Texts fragment) {
  const unsigned id = program.Make();
  Attach(id, GL_VERTEX_SHADER, name, vertex);
  Attach(id, GL_FRAGMENT_SHADER, name, fragment);
  glLinkProgram(id);

  int succeeded = 0;
  glGetProgramiv(id, GL_LINK_STATUS, &succeeded);
  if (!succeeded) throw std::runtime_error(fmt::format("Can't link shader \"{}\"", name));
  const unsigned scene = glGetUniformBlockIndex(id, "Scene");
  // A program that doesn't use the block has no index for it.
  if (scene != GL_INVALID_INDEX) glUniformBlockBinding(id, scene, 0);  // SceneBlock::Fill binds its buffer there
}

void Shader::Use() const {
  glUseProgram(program.Id());
}

int Shader::Uniform(const char* uniform) const {
  return glGetUniformLocation(program.Id(), uniform);
}

void Shader::SetTexture(const char* sampler, int unit) const {
  // glUniform1i changes the program in use, so this one has to be selected first, and it stays
  // selected.
  Use();
  glUniform1i(Uniform(sampler), unit);
}

}  // namespace engine
