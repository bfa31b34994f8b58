# In the build for players the files of a folder are compiled as one, which takes half as long: their headers are read
# once. In the others each is compiled by itself, so a missing header is found, and a changed line compiles one file
# only. CMake could join them, too, but by names that copies of the project would not share with ccache.
# So within a folder each helper has a name of its own; the compiler says "redefinition of" or "is ambiguous" otherwise.

# These stay alone: one that is told the version, and what takes long enough.
set(alone
  engine/data/Folders.cpp
  game/config/StuffTables.cpp
  game/config/StuffStorageData.cpp
  game/server/Server.cpp
  tools/tables/Check.cpp
  tools/tables/PlainTable.cpp
  tools/tables/Tables.cpp)

function(join_files files)
  if(NOT CMAKE_BUILD_TYPE STREQUAL "Release" OR DEVELOPMENT)
    return()
  endif()
  foreach(file IN LISTS ${files})
    file(RELATIVE_PATH name ${PROJECT_SOURCE_DIR} ${file})
    if(name IN_LIST alone)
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
    set_source_files_properties(${file} PROPERTIES COMPILE_OPTIONS -Wno-subobject-linkage)  # it takes them for headers
    list(APPEND joined ${file})
  endforeach()
  set(${files} ${joined} PARENT_SCOPE)
endfunction()
