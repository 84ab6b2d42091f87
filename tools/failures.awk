# Reads what test processes wrote: prints what failed, drops what went well, counts both.
FNR == 1 { ended = bad = 0 }
/^\[ RUN      \]/ { text = "" }
{ text = text $0 "\n" }
/^\[       OK \]/ { passed++; text = "" }
/^\[  SKIPPED \] .* ms\)$/ { skipped++; text = "" }
/^\[  FAILED  \] .* ms\)$/ { failed++; bad = 1; printf "%s", text; text = "" }
/^\[==========\] .* ran\./ { ended = 1 }

# A process that crashed in a test, or whose memory a sanitizer complains about after the last one.
/^exit code / && !(ended && bad) { failed++; printf "%s", text }

END {
  if (!passed && !failed && !skipped) print "there was nothing to run"
  printf "%d passed, %d failed%s\n", passed, failed, skipped ? ", " skipped " skipped" : ""
  exit failed || !passed
}
