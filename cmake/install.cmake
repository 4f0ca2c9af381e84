# `cmake --install build/release` puts the built game where a Linux desktop looks for it; cpack makes a Debian package of
# that. Neither builds anything: tools/build.sh release lumaron sounds tables does.
set(CMAKE_SKIP_INSTALL_ALL_DEPENDENCY ON)
# Everybody may play, whatever the umask of who installs it: new folders would follow that.
install(CODE [[
  foreach(folder . games share share/applications share/doc share/doc/lumaron share/games share/games/lumaron share/icons
          share/icons/hicolor share/icons/hicolor/256x256 share/icons/hicolor/256x256/apps share/man share/man/man6
          share/lintian share/lintian/overrides)
    set(folder "$ENV{DESTDIR}${CMAKE_INSTALL_PREFIX}/${folder}")
    if(NOT EXISTS "${folder}" OR folder MATCHES "/_CPack_Packages/|/lumaron$")
      file(MAKE_DIRECTORY "${folder}")
      file(CHMOD "${folder}" PERMISSIONS
        OWNER_READ OWNER_WRITE OWNER_EXECUTE GROUP_READ GROUP_EXECUTE WORLD_READ WORLD_EXECUTE)
    endif()
  endforeach()
]])
install(TARGETS lumaron DESTINATION games)
install(DIRECTORY content DESTINATION share/games/lumaron PATTERN content/tables EXCLUDE)  # packed below
install(DIRECTORY ${CMAKE_BINARY_DIR}/package DESTINATION share/games/lumaron)
install(FILES cmake/lumaron.desktop DESTINATION share/applications)
install(FILES content/pictures/game-icon.png DESTINATION share/icons/hicolor/256x256/apps RENAME lumaron.png)
install(FILES cmake/copyright DESTINATION share/doc/lumaron)
install(FILES cmake/lintian-overrides DESTINATION share/lintian/overrides RENAME lumaron)
foreach(page changelog lumaron.6)  # a package has them packed
  execute_process(COMMAND gzip -9nc ${CMAKE_SOURCE_DIR}/cmake/${page} OUTPUT_FILE ${CMAKE_BINARY_DIR}/${page}.gz)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/cmake/${page})
endforeach()
install(FILES ${CMAKE_BINARY_DIR}/changelog.gz DESTINATION share/doc/lumaron)
install(FILES ${CMAKE_BINARY_DIR}/lumaron.6.gz DESTINATION share/man/man6)

set(CPACK_GENERATOR DEB)
set(CPACK_PROJECT_CONFIG_FILE ${CMAKE_SOURCE_DIR}/cmake/package.cmake)
set(CPACK_PACKAGE_NAME lumaron)
set(CPACK_PACKAGE_VERSION 1.0)
set(CPACK_PACKAGE_CONTACT "The maintainers of Lumaron <maintainers@lumaron.example>")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "role-playing game: collect heroes and fight in 3D arenas")
set(CPACK_PACKAGE_DESCRIPTION "Sixty heroes with as many skins are levelled, advanced and tied to others,
and wear equipment, crystals and cards. A story of 54 stages leads through six
chapters; each day brings trials, chases, a world boss and duels, and an
airport whose buildings go on producing while the game is closed.

The game plays by mouse, touch, keyboard or gamepad, and needs no network.")
set(CPACK_PACKAGING_INSTALL_PREFIX /usr)
set(CPACK_STRIP_FILES ON)
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION games)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "libcurl4, fonts-wqy-microhei, fonts-materialdesignicons-webfont, libegl1, libgl1, libgl1-mesa-dri")
include(CPack)
