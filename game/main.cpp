#include "engine/app/App.hpp"

int main(int count, char** arguments) {
  return engine::RunApp("First", {arguments + 1, arguments + count});
}
