// What the program opens first, and pictures of it.
#pragma once
#include <string>

/// Opens one panel on a screen of its own. "" or why not.
std::string OpenPanel(const std::string& name);
/// The game's first scene.
std::string OpenFirstScene();
/// Draws the screen as it is to a file; false, with a log line, when it can't be written. For runs without a
/// window: the frames between two pictures are not drawn.
bool TakeShot(const std::string& file);
