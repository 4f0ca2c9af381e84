# Compiles the files of a room several at a time, which takes a fifth of the time: their headers are read once. So what is
# local to a file needs a name that no neighbour has.
option(GROUPS "compile several files at a time" OFF)

function(compile_in_groups target)
  if(NOT GROUPS)
    return()
  endif()
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  # A type of an unnamed namespace is as good in a group's file as in one of its own.
  target_compile_options(${target} PRIVATE $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>)
  foreach(source ${ARGN})
    file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR} ${source})
    string(REGEX REPLACE "^src/(engine/[a-z]+|[a-z]+)/.*" "\\1" room ${path})
    string(MAKE_C_IDENTIFIER ${room} room)
    math(EXPR count_${room} "${count_${room}}+0")
    math(EXPR number "${count_${room}} / 10")
    math(EXPR count_${room} "${count_${room}} + 1")
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${room}_${number})
  endforeach()
endfunction()
