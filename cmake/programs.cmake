# Each folder of tools/ with C++ files is a program, such as runs_tool. So is each file of bench/, such as bench_hall.
function(add_program name library)
  add_executable(${name} ${ARGN})
  target_link_libraries(${name} PRIVATE ${library})
  target_precompile_headers(${name} REUSE_FROM engine)
endfunction()

# A game that was built on Debian 12 must also start on Debian 13, which has other versions of these two libraries. So
# they are installed in `lib`, next to the game. Programs look there first; the build folder has no `lib`.
set(CMAKE_BUILD_WITH_INSTALL_RPATH ON)
set(CMAKE_INSTALL_RPATH "$ORIGIN/lib")
add_program(buried_king game game/main.cpp)
install(TARGETS buried_king
  RUNTIME_DEPENDENCIES PRE_INCLUDE_REGEXES libfmt libsimdjson PRE_EXCLUDE_REGEXES .
  RUNTIME DESTINATION .
  LIBRARY DESTINATION lib)

find_file(SOUNDFONT MuseScore_General_Lite.sf3 PATHS /usr/share/sounds/sf3 REQUIRED)
find_file(NOISES FluidR3_GS.sf2 PATHS /usr/share/sounds/sf2 REQUIRED)
set_source_files_properties(tools/sounds/Orchestra.cpp PROPERTIES
  COMPILE_DEFINITIONS "SOUNDFONT=\"${SOUNDFONT}\";NOISES=\"${NOISES}\"")

# Only tests know the path of the project.
set_source_files_properties(
  tests/content/NamesTest.cpp tests/game/LayersTest.cpp tests/game/MemberNamesTest.cpp
  tests/game/model/account/AccountTest.cpp tests/game/presentation/sound/SoundNameTest.cpp
  tests/bots/GameDriver.cpp tests/journeys/Gallery.cpp PROPERTIES
  COMPILE_DEFINITIONS PROJECT_FOLDER="${PROJECT_SOURCE_DIR}")

# Failed tests name their files relative to the project. Copies of it share the objects in ccache, so an absolute path
# could be that of another copy. Newer versions of ccache have already replaced the folder of the project by ../../.
set(relative_paths -fmacro-prefix-map=${PROJECT_SOURCE_DIR}/= -fmacro-prefix-map=../../=)

file(GLOB_RECURSE test_sources CONFIGURE_DEPENDS tests/*.cpp)
list(FILTER test_sources EXCLUDE REGEX "/tests/journeys/")
# The sources of the tools are tested, too. They come first, because those for the tables take longest to compile.
file(GLOB tool_mains CONFIGURE_DEPENDS tools/*/main.cpp)
foreach(main ${tool_mains})
  get_filename_component(folder ${main} DIRECTORY)
  file(GLOB parts CONFIGURE_DEPENDS ${folder}/*.cpp)
  list(REMOVE_ITEM parts ${main})
  list(PREPEND test_sources ${parts})
endforeach()
if(NOT DEVELOPMENT)
  list(FILTER test_sources EXCLUDE REGEX "/devtools/panels/")
endif()
add_executable(unit_tests ${test_sources})
target_link_libraries(unit_tests PRIVATE game gtest gmock ${SOUNDS_LINK_LIBRARIES})
target_compile_options(unit_tests PRIVATE ${relative_paths})
target_include_directories(unit_tests SYSTEM PRIVATE /usr/include/stb)
target_precompile_headers(unit_tests PRIVATE <cmake/precompiled.h> <gtest/gtest.h>)
if(CMAKE_BUILD_TYPE STREQUAL "Sanitized")
  foreach(part RANGE 7)  # they run in parallel
    add_test(NAME unit_tests_${part} COMMAND unit_tests --gtest_brief=1)
    set_tests_properties(unit_tests_${part} PROPERTIES ENVIRONMENT "GTEST_TOTAL_SHARDS=8;GTEST_SHARD_INDEX=${part}")
  endforeach()
endif()

# Automatic players for journeys, tools and benchmarks.
add_library(game_driver STATIC EXCLUDE_FROM_ALL tests/bots/GameDriver.cpp tests/bots/FightingBot.cpp
  tests/bots/UpgradingBot.cpp tests/bots/ExploringBot.cpp tests/bots/TutorialBot.cpp
  tests/bots/ClickEverythingBot.cpp tests/bots/CancellingBot.cpp tests/bots/LossTracker.cpp
  tests/bots/TypicalFights.cpp tests/bots/ThinkingBot.cpp tests/bots/MarkedChanges.cpp)
target_link_libraries(game_driver PUBLIC game)
target_precompile_headers(game_driver REUSE_FROM engine)
add_dependencies(game_driver content)

file(GLOB tool_folders CONFIGURE_DEPENDS LIST_DIRECTORIES true tools/*)
foreach(folder ${tool_folders})
  file(GLOB tool_sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  if(tool_sources)
    get_filename_component(tool ${folder} NAME)
    set(library game)
    if(tool STREQUAL "sounds")
      set(library engine)  # so that it can render the music while the game is still being compiled
    endif()
    if(tool STREQUAL "tables")
      join_files(tool_sources)
    endif()
    add_program(${tool}_tool ${library} ${tool_sources})
  endif()
endforeach()

target_sources(runs_tool PRIVATE tools/sounds/Loudness.cpp tools/tables/Curves.cpp tools/tables/Lists.cpp
  tools/tables/Numbers.cpp tools/tables/TableFile.cpp)
file(GLOB room_parts CONFIGURE_DEPENDS tools/rooms/*.cpp)
list(FILTER room_parts EXCLUDE REGEX "/main\\.cpp$")
target_sources(gallery_tool PRIVATE ${room_parts})
target_link_libraries(runs_tool PRIVATE game_driver ${SOUNDS_LINK_LIBRARIES})
target_link_libraries(server_tool PRIVATE ${SERVER_LINK_LIBRARIES})
target_link_libraries(sounds_tool PRIVATE ${SOUNDS_LINK_LIBRARIES})

if(CMAKE_BUILD_TYPE STREQUAL "Release")
  # Unit tests run in the sanitised build. Here they are built only on request.
  set_target_properties(unit_tests PROPERTIES EXCLUDE_FROM_ALL ON)

  file(GLOB bench_sources CONFIGURE_DEPENDS bench/*.cpp)
  foreach(source ${bench_sources})
    get_filename_component(bench ${source} NAME_WE)
    add_program(bench_${bench} game ${source} tests/journeys/support/Allocations.cpp)
    target_link_libraries(bench_${bench} PRIVATE game_driver)
  endforeach()

  # An installed copy of the game must start in any folder.
  set(copy ${PROJECT_BINARY_DIR}/copy)
  add_test(NAME copy COMMAND ${CMAKE_COMMAND} --install ${PROJECT_BINARY_DIR} --prefix ${copy})
  add_test(NAME copy_starts COMMAND ${copy}/buried_king --offscreen --dungeon 1 --frames 60 --data ${copy}/data)
  set_tests_properties(copy PROPERTIES FIXTURES_SETUP copy)
  set_tests_properties(copy_starts PROPERTIES FIXTURES_REQUIRED copy)

  # Automatic runs: many dungeons, how creatures move there, several runs in the same game, with the game killed, and
  # with a full disk.
  add_test(NAME runs COMMAND runs_tool fight 8)
  add_test(NAME runs_motion COMMAND runs_tool motion 3)
  add_test(NAME runs_repeat COMMAND runs_tool repeat 10)
  add_test(NAME runs_campaign COMMAND runs_tool campaign 22 1)
  add_test(NAME runs_kill COMMAND runs_tool kill 20)
  add_test(NAME runs_disk COMMAND runs_tool disk 20)

  # Each file is a journey. The test suites in Start.cpp have names that begin with Start, and run as journey_start.
  file(GLOB journey_sources CONFIGURE_DEPENDS tests/journeys/*.cpp)
  file(GLOB support_sources CONFIGURE_DEPENDS tests/journeys/support/*.cpp)
  add_executable(journeys ${journey_sources} ${support_sources} tests/main.cpp)
  target_link_libraries(journeys PRIVATE game_driver gtest gmock)
  target_compile_options(journeys PRIVATE ${relative_paths})
  target_precompile_headers(journeys PRIVATE <cmake/precompiled.h> <tests/journeys/support/Journey.h>)
  target_include_directories(journeys SYSTEM PRIVATE /usr/include/stb)
  add_dependencies(journeys buried_king gallery_tool server_tool)
  # ctest starts these first, so that no core is left alone with one of them at the end. It sorts all others by how long
  # they took the last time, so the list doesn't have to be complete.
  set(longest_journeys Balance BossBalance CancelledWindows DeadControls Hammering SkillBalance Stage Tutorial)
  foreach(source ${journey_sources})
    get_filename_component(suite ${source} NAME_WE)
    string(TOLOWER ${suite} journey)
    add_test(NAME journey_${journey} COMMAND journeys --gtest_filter=${suite}*)
    set_tests_properties(journey_${journey} PROPERTIES FAIL_REGULAR_EXPRESSION "Running 0 tests")
    if(suite IN_LIST longest_journeys)
      set_tests_properties(journey_${journey} PROPERTIES COST 1000)
    endif()
  endforeach()
endif()
