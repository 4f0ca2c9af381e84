# cpack reads this first. The sounds have Chinese names, which it packs only where the locale knows them.
set(ENV{LC_ALL} C.UTF-8)
# Without the tool it would make a package that asks for no library.
find_program(SHLIBDEPS dpkg-shlibdeps)
if(NOT SHLIBDEPS)
  message(FATAL_ERROR "dpkg-shlibdeps is missing: install dpkg-dev")
endif()
