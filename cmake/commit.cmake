# Defines GAME_COMMIT in a header. It ends in "-dirty" if files were changed since, and is "unknown" outside a clone.
# cmake -DHEADER=<file> -P commit.cmake
execute_process(COMMAND git describe --always --dirty
  OUTPUT_VARIABLE commit OUTPUT_STRIP_TRAILING_WHITESPACE RESULT_VARIABLE error ERROR_QUIET)
if(error)
  set(commit unknown)
endif()
file(CONFIGURE OUTPUT ${HEADER} CONTENT "#define GAME_COMMIT \"${commit}\"\n")
