#include "engine/app/App.hpp"
#include "game/startup/StartText.hpp"

int main(int count, char** arguments) {
  return engine::RunApp("Splash", {arguments + 1, arguments + count}, game::startup::StartText);
}
