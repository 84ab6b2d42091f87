// What the game asks of the machine it runs on. While a script plays, nothing here reaches beyond the
// program.
#pragma once

#include <string>

namespace engine::device {

std::string Clipboard();
void SetClipboard(const std::string& text);

/// Shows a page in the system's browser. False when that fails, and for all but http and https addresses.
bool OpenUrl(const std::string& url);

/// Shows an error that ends the program, and waits until the player has closed it.
void ShowError(const std::string& text);

/// False, since a desktop can't vibrate. `Vibrate` does nothing.
bool CanVibrate();
void Vibrate();

/// Sets how many frames are drawn a second at most.
void SetFrameRate(int pictures);
int FrameRate();

const std::string& Version();  // "1.200.0"
const std::string& Package();  // the program's unique name
/// The first language that the player chose for the system, such as "ru" or "zh-TW"; "en" when unknown.
std::string Language();

/// Ends the program after this frame. A signal handler may call it.
void Quit();
bool IsQuitting();

/// For scripts: the clipboard is the program's own, no browser opens and the language is English.
void Detach();
bool IsDetached();

}  // namespace engine::device
