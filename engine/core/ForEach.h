#pragma once

// FOR_EACH(MACRO, a, b, c) becomes MACRO(a) MACRO(b) MACRO(c). It takes up to some 256 arguments.
//
// Macros can't loop or call themselves. So FOR_EACH_STEP handles one argument and writes down the call for the
// remaining ones in a form that only becomes a call when it is read again. FOR_EACH_RESCAN makes the preprocessor read
// its own output often enough.
#define FOR_EACH(macro, ...) FOR_EACH_RESCAN(FOR_EACH_STEP(macro, __VA_ARGS__))
#define FOR_EACH_STEP(macro, argument, ...) \
  macro(argument) __VA_OPT__(FOR_EACH_NEXT_STEP FOR_EACH_PARENTHESES(macro, __VA_ARGS__))
#define FOR_EACH_NEXT_STEP() FOR_EACH_STEP
#define FOR_EACH_PARENTHESES ()

#define FOR_EACH_RESCAN(...) FOR_EACH_RESCAN4(FOR_EACH_RESCAN4(FOR_EACH_RESCAN4(FOR_EACH_RESCAN4(__VA_ARGS__))))
#define FOR_EACH_RESCAN4(...) FOR_EACH_RESCAN3(FOR_EACH_RESCAN3(FOR_EACH_RESCAN3(FOR_EACH_RESCAN3(__VA_ARGS__))))
#define FOR_EACH_RESCAN3(...) FOR_EACH_RESCAN2(FOR_EACH_RESCAN2(FOR_EACH_RESCAN2(FOR_EACH_RESCAN2(__VA_ARGS__))))
#define FOR_EACH_RESCAN2(...) FOR_EACH_RESCAN1(FOR_EACH_RESCAN1(FOR_EACH_RESCAN1(FOR_EACH_RESCAN1(__VA_ARGS__))))
#define FOR_EACH_RESCAN1(...) __VA_ARGS__
