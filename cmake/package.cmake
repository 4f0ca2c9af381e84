# cpack reads this first. The sounds have Chinese names, which it packs only where the locale knows them.
set(ENV{LC_ALL} C.UTF-8)

# The libraries that the program needs. cpack would look for programs in each file of the content, which takes minutes,
# and without the tool make a package that asks for no library.
list(GET CPACK_INSTALL_CMAKE_PROJECTS 0 build)
file(WRITE ${build}/debian/control "Source: lumaron\n\nPackage: lumaron\nArchitecture: any\n")  # the tool wants one
execute_process(COMMAND dpkg-shlibdeps -O lumaron WORKING_DIRECTORY ${build}
                OUTPUT_VARIABLE libraries OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_VARIABLE why RESULT_VARIABLE result)
if(NOT result EQUAL 0 OR NOT libraries MATCHES "Depends=(.+)")
  message(FATAL_ERROR "dpkg-shlibdeps (in the package dpkg-dev) names no libraries: ${result}\n${why}")
endif()
string(APPEND CPACK_DEBIAN_PACKAGE_DEPENDS ", ${CMAKE_MATCH_1}")
