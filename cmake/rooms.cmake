# Lists the rooms to build in `rooms`, such as mineshaft/mineshaft_room_boss. For each of them, `drawing_of_ROOM` is the
# path of its drawing in content/rooms, without extension.
file(GLOB_RECURSE drawings CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR}/content/rooms content/rooms/*.txt)
list(TRANSFORM drawings REPLACE "\\.txt$" "")
set(rooms ${drawings})
foreach(room IN LISTS rooms)
  set(drawing_of_${room} ${room})
endforeach()

# Gives a theme the same rooms as another one, with a different look.
macro(share_rooms kind look)
  foreach(drawing IN LISTS drawings)
    if(drawing MATCHES "^${kind}/")
      string(REPLACE ${kind} ${look} room ${drawing})
      list(APPEND rooms ${room})
      set(drawing_of_${room} ${drawing})
    endif()
  endforeach()
endmacro()
share_rooms(mineshaft emberdelve)
share_rooms(catacomb ossuary)
share_rooms(plains sunkenmarket)
share_rooms(mineshaft oldmineshaft)
