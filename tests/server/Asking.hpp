#pragma once

#include "engine/network/Http.hpp"

/// Waits for the answer to one request.
inline engine::HttpResponse Ask(engine::HttpRequest request) {
  engine::Http http;
  engine::HttpCall call = http.Send(std::move(request));
  while (!call.IsDone()) http.Poll(1);
  return call.Response();
}
