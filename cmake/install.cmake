# `cmake --install build/release` puts the built game where a Linux desktop looks for it; cpack makes a Debian package of
# that. Neither builds anything: tools/build.sh release lumaron sounds tables does.
set(CMAKE_SKIP_INSTALL_ALL_DEPENDENCY ON)
install(TARGETS lumaron DESTINATION games)
install(DIRECTORY content DESTINATION share/games/lumaron PATTERN content/tables EXCLUDE)  # packed below
install(DIRECTORY ${CMAKE_BINARY_DIR}/package DESTINATION share/games/lumaron)
install(FILES cmake/lumaron.desktop DESTINATION share/applications)
install(FILES content/pictures/game-icon.png DESTINATION share/icons/hicolor/256x256/apps RENAME lumaron.png)

set(CPACK_GENERATOR DEB)
set(CPACK_PACKAGE_NAME lumaron)
set(CPACK_PACKAGE_VERSION 1.0)
set(CPACK_PACKAGE_CONTACT "The maintainers of Lumaron")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "role-playing game: collect heroes and fight in 3D arenas")
set(CPACK_PACKAGING_INSTALL_PREFIX /usr)
set(CPACK_STRIP_FILES ON)
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION games)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "libsdl2-mixer-2.0-0, libcurl4, fonts-wqy-microhei, fonts-materialdesignicons-webfont, libegl1, libgl1, libgl1-mesa-dri")
include(CPack)
