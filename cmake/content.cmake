# What the build makes from content/: each rule adds its outputs to the target `content`.
add_custom_target(content ALL)

if(CMAKE_BUILD_TYPE STREQUAL "Release")
  # The configuration, as the game server sends it. With a fault in the tables there is none.
  file(GLOB_RECURSE table_files CONFIGURE_DEPENDS content/tables/*.txt content/terms/*.txt)
  add_custom_command(OUTPUT ${BUILT_CONTENT}/Config
    COMMAND ${CMAKE_COMMAND} -E make_directory ${BUILT_CONTENT}
    COMMAND tables_tool pack ${BUILT_CONTENT}/Config
    DEPENDS tables_tool ${table_files})
  add_custom_target(packed_tables DEPENDS ${BUILT_CONTENT}/Config)
  add_dependencies(content packed_tables)
endif()
