# A program expects a folder `content` next to it, with the authored content and, in `built`, the generated content. In
# the build folder both are symbolic links; `cmake --install` copies the files.
file(GLOB authored_folders CONFIGURE_DEPENDS LIST_DIRECTORIES true RELATIVE ${PROJECT_SOURCE_DIR}/content content/*)
file(REMOVE_RECURSE ${PROJECT_BINARY_DIR}/content)  # links to folders that no longer exist
file(MAKE_DIRECTORY ${PROJECT_BINARY_DIR}/content ${BUILT_CONTENT})
foreach(folder IN LISTS authored_folders)
  file(CREATE_LINK ${PROJECT_SOURCE_DIR}/content/${folder} ${PROJECT_BINARY_DIR}/content/${folder} SYMBOLIC)
endforeach()
file(CREATE_LINK ${BUILT_CONTENT} ${PROJECT_BINARY_DIR}/content/built SYMBOLIC)
install(DIRECTORY content DESTINATION .)
install(DIRECTORY ${BUILT_CONTENT}/ DESTINATION content/built)

# Generated content. Each rule adds its outputs to the target `content`.
add_custom_target(content ALL)
include(cmake/rooms.cmake)
include(cmake/addresses.cmake)

if(CMAKE_BUILD_TYPE STREQUAL "Release")
  # Tables, packed in the way the game server sends them. Fails if there is a mistake in them.
  file(GLOB_RECURSE table_files CONFIGURE_DEPENDS content/tables/*.txt content/terms/*.txt)
  add_custom_command(OUTPUT ${BUILT_CONTENT}/Config
    COMMAND tables_tool pack ${BUILT_CONTENT}/Config
    DEPENDS tables_tool ${table_files}
    VERBATIM)
  add_custom_command(OUTPUT ${BUILT_CONTENT}/JSONEnum
    COMMAND tables_tool texts ${BUILT_CONTENT}/JSONEnum
    DEPENDS tables_tool
    VERBATIM)
  # Sounds and music. They depend on the sources of sounds_tool, not on the program: any change to the engine relinks it.
  file(GLOB recipes CONFIGURE_DEPENDS content/sounds/recipes/*.txt)
  file(GLOB sound_tools CONFIGURE_DEPENDS tools/sounds/* engine/audio/Recipe.* engine/audio/Wave.*)
  add_custom_command(OUTPUT ${BUILT_CONTENT}/sounds/made
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${BUILT_CONTENT}/sounds
    COMMAND sounds_tool recipes content/sounds/recipes ${BUILT_CONTENT}/sounds
    COMMAND ${CMAKE_COMMAND} -E touch ${BUILT_CONTENT}/sounds/made
    DEPENDS ${recipes} ${sound_tools}
    WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
    COMMENT "Generating the sounds"
    VERBATIM)
  set(audio_files ${BUILT_CONTENT}/sounds/made)
  file(GLOB scores CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR}/content/music content/music/*.txt)
  foreach(score IN LISTS scores)
    string(REPLACE ".txt" ".ogg" piece ${BUILT_CONTENT}/music/${score})
    add_custom_command(OUTPUT ${piece}
      COMMAND sounds_tool score content/music/${score} ${piece}
      DEPENDS content/music/${score} ${sound_tools}
      WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
      COMMENT "Rendering the music ${score}"
      VERBATIM)
    list(APPEND audio_files ${piece})
  endforeach()
  add_custom_target(audio DEPENDS ${audio_files})
  add_dependencies(content audio)

  add_custom_target(packed_tables DEPENDS ${BUILT_CONTENT}/Config ${BUILT_CONTENT}/JSONEnum)
  add_dependencies(content packed_tables)

  # Icons of gear, rendered from its models.
  file(GLOB_RECURSE gear_models CONFIGURE_DEPENDS content/models/heroes/*.txt)
  file(GLOB icon_tools CONFIGURE_DEPENDS tools/icons/* game/creatures/hero/GearLook.* engine/render/shapes/ModelSource.*
    engine/render/shapes/Solid.* engine/assets/ModelReader.* engine/assets/ModelDraft.* engine/assets/ShapeReader.*)
  add_custom_command(OUTPUT ${BUILT_CONTENT}/rendered_icons.drawn
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${BUILT_CONTENT}/rendered_icons
    COMMAND icons_tool ${BUILT_CONTENT}/rendered_icons
    COMMAND ${CMAKE_COMMAND} -E touch ${BUILT_CONTENT}/rendered_icons.drawn
    DEPENDS ${gear_models} ${icon_tools}
    COMMENT "Rendering the icons of gear"
    VERBATIM)
  add_custom_target(gear_icons DEPENDS ${BUILT_CONTENT}/rendered_icons.drawn)
  add_dependencies(content gear_icons)

  # Templates and scenes. The game reads them as they are, so they are only checked. The check depends on the program,
  # because a change to a component can make a template wrong, and on the texts, sounds and icons that templates name.
  file(GLOB_RECURSE template_files CONFIGURE_DEPENDS content/templates/*.xml content/scenes/*.xml
    content/terms/English/*.txt content/sounds/handlers/*.txt)
  add_custom_command(OUTPUT ${BUILT_CONTENT}/templates.checked
    COMMAND templates_tool
    COMMAND ${CMAKE_COMMAND} -E touch ${BUILT_CONTENT}/templates.checked
    DEPENDS templates_tool ${template_files} ${BUILT_CONTENT}/icons.txt ${BUILT_CONTENT}/rendered_icons.drawn
    COMMENT "Checking the templates"
    VERBATIM)
  add_custom_target(checked_templates DEPENDS ${BUILT_CONTENT}/templates.checked)
  add_dependencies(content checked_templates)

  # Rooms. Each one is rebuilt when its drawing changes, or the code and models that all rooms are built with. Again,
  # they don't depend on rooms_tool itself. But they do depend on the header of their files, which changes with any
  # record or enum in them.
  set(room_header ${BUILT_CONTENT}/room_header)
  add_custom_command(OUTPUT ${room_header}
    COMMAND rooms_tool header > room_header
    COMMAND ${CMAKE_COMMAND} -E copy_if_different room_header ${room_header}
    DEPENDS rooms_tool
    VERBATIM)
  file(GLOB room_tools CONFIGURE_DEPENDS tools/rooms/* game/world/scenery/*.* game/world/scenery/dressing/*
    game/world/rooms/RoomFile.* game/world/rooms/RoomGrid.* game/world/rooms/StairInfo.* game/config/DungeonThemes.h
    engine/data/Binary.* engine/data/LZ4.* content/models/walls/*/*
    engine/navigation/NavMesh.* engine/render/shapes/Model.* engine/render/shapes/ModelSource.*
    engine/render/shapes/Solid.* engine/assets/ModelReader.* engine/assets/ModelDraft.* engine/assets/ShapeReader.*)
  set(built_rooms "")
  set(room_folders "")
  foreach(room IN LISTS rooms)
    set(file ${BUILT_CONTENT}/rooms/${room}.room)
    set(drawing content/rooms/${drawing_of_${room}}.txt)
    add_custom_command(OUTPUT ${file}
      COMMAND rooms_tool build ${drawing} ${file}
      DEPENDS ${drawing} ${room_tools} ${room_header}
      WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
      COMMENT "Building the room ${room}"
      VERBATIM)
    list(APPEND built_rooms ${file})
    get_filename_component(folder ${room} DIRECTORY)
    # Rooms in subfolders, such as icecave/arena, stand alone. Themes that share their rooms with one that fits together
    # fit as well.
    if(room STREQUAL drawing_of_${room} AND NOT folder MATCHES "/")
      list(APPEND room_folders ${folder})
    endif()
  endforeach()
  list(REMOVE_DUPLICATES room_folders)
  foreach(folder IN LISTS room_folders)
    add_test(NAME floors_${folder} COMMAND rooms_tool floors ${BUILT_CONTENT}/rooms/${folder})
  endforeach()
  add_custom_target(rooms DEPENDS ${built_rooms})
  add_dependencies(content rooms)
endif()

# Fonts and icons. Everything that shows text needs them, including tests.
find_program(RSVG_CONVERT rsvg-convert REQUIRED)
find_path(FONTS PTC55F.ttf PATHS /usr/share/fonts /usr/local/share/fonts PATH_SUFFIXES truetype/paratype REQUIRED)
file(GLOB icons CONFIGURE_DEPENDS content/icons/*.svg)
set(icon_names "")
set(icon_images "")
foreach(icon IN LISTS icons)
  get_filename_component(name ${icon} NAME_WE)
  string(APPEND icon_names "${name}\n")
  foreach(size 128 64 32)
    set(image ${BUILT_CONTENT}/icons/${size}/${name}.png)
    add_custom_command(OUTPUT ${image}
      COMMAND ${RSVG_CONVERT} --width ${size} --height ${size} ${icon} --output ${image}
      DEPENDS ${icon}
      VERBATIM)
    list(APPEND icon_images ${image})
  endforeach()
endforeach()
file(CONFIGURE OUTPUT ${BUILT_CONTENT}/icons.txt CONTENT "${icon_names}")
add_custom_command(
  OUTPUT ${BUILT_CONTENT}/fonts/PTC55F.ttf
  COMMAND ${CMAKE_COMMAND} -E make_directory ${BUILT_CONTENT}/fonts
  COMMAND ${CMAKE_COMMAND} -E copy ${FONTS}/PTC55F.ttf ${FONTS}/PTC75F.ttf ${FONTS}/PTF75F.ttf ${BUILT_CONTENT}/fonts
  VERBATIM)
add_custom_target(icons_and_fonts DEPENDS ${icon_images} ${BUILT_CONTENT}/fonts/PTC55F.ttf)
add_dependencies(content icons_and_fonts)
add_dependencies(engine icons_and_fonts)
