#include "engine/app/App.hpp"

int main(int count, char** arguments) { return engine::RunApp("Splash", {arguments + 1, arguments + count}); }
