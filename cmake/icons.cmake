# Renders all icons into one image, each in three sizes, and lists their names in the same order.
# cmake -DICONS=<folder> -DOUTPUT=<folder> -DDRAW=<rsvg-convert> -P icons.cmake
# The layout must match engine/ui/UiAtlas.cpp: each row has 10 blocks of 196 x 132 pixels.
file(GLOB files ${ICONS}/*.svg)
list(SORT files)
list(LENGTH files count)
math(EXPR height "(${count} + 9) / 10 * 132")

set(drawing "")
set(names "")
set(index 0)
foreach(file IN LISTS files)
  get_filename_component(name "${file}" NAME_WE)
  string(APPEND names "${name}\n")
  file(READ "${file}" icon)
  math(EXPR x "${index} % 10 * 196 + 1")
  math(EXPR y "${index} / 10 * 132 + 1")
  math(EXPR beside "${x} + 130")
  math(EXPR below "${y} + 66")
  foreach(area "x=\"${x}\" y=\"${y}\" width=\"128\" height=\"128\""
               "x=\"${beside}\" y=\"${y}\" width=\"64\" height=\"64\""
               "x=\"${beside}\" y=\"${below}\" width=\"32\" height=\"32\"")
    string(REPLACE "<svg " "<svg ${area} " placed "${icon}")
    string(APPEND drawing "${placed}")
  endforeach()
  math(EXPR index "${index} + 1")
endforeach()

file(WRITE ${OUTPUT}/icons.svg
  "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"1960\" height=\"${height}\">${drawing}</svg>")
execute_process(COMMAND ${DRAW} ${OUTPUT}/icons.svg -o ${OUTPUT}/icons.png COMMAND_ERROR_IS_FATAL ANY)
file(REMOVE ${OUTPUT}/icons.svg)
file(WRITE ${OUTPUT}/icons.txt "${names}")
