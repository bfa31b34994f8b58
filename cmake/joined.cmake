# Unity build. The release and debug builds compile all files of a folder as one. This takes half the time, because it
# reads their headers only once. The other builds compile each file separately, so that missing includes are found and a
# change recompiles a single file. CMake's own unity builds use absolute paths, so copies of the project couldn't share
# the cache.
# Helpers in the same folder therefore need different names. Otherwise the compiler reports "redefinition of" or
# "is ambiguous".

# The files that take longest to compile. The precompiled header would save them little. Without it, they can start
# immediately, while everything else is waiting for it.
set(long_files
  game/config/Tables.cpp
  game/config/TablesDocument.cpp
  tools/tables/Check.cpp
  tools/tables/PlainTable.cpp
  tools/tables/Tables.cpp)
set_source_files_properties(${long_files} PROPERTIES SKIP_PRECOMPILE_HEADERS ON)

# These are always compiled separately:
# - Folders.cpp, which needs a definition for the version
# - the long files, so that they compile in parallel
# - the looks of dungeons, so that a new one can start as a copy of another
file(GLOB dungeon_looks RELATIVE ${PROJECT_SOURCE_DIR} game/world/scenery/dressing/*.cpp)
set(separate_files
  ${dungeon_looks}
  ${long_files}
  engine/data/Folders.cpp
  game/server/Server.cpp)

function(join_files files)
  if(NOT CMAKE_BUILD_TYPE MATCHES "Release|Debug" OR DEVELOPMENT)
    return()
  endif()
  foreach(file IN LISTS ${files})
    file(RELATIVE_PATH name ${PROJECT_SOURCE_DIR} ${file})
    if(name IN_LIST separate_files)
      list(APPEND joined ${file})
    else()
      get_filename_component(folder ${name} DIRECTORY)
      list(APPEND folders ${folder})
      string(APPEND text_of_${folder} "#include \"${name}\"\n")
    endif()
  endforeach()
  list(REMOVE_DUPLICATES folders)
  foreach(folder IN LISTS folders)
    set(file ${PROJECT_BINARY_DIR}/joined/${folder}/all.cpp)
    file(CONFIGURE OUTPUT ${file} CONTENT "${text_of_${folder}}")
    set_source_files_properties(${file} PROPERTIES COMPILE_OPTIONS -Wno-subobject-linkage)  # GCC takes them for headers
    list(APPEND joined ${file})
  endforeach()
  set(${files} ${joined} PARENT_SCOPE)
endfunction()
