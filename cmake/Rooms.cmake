find_package(GTest REQUIRED)

option(JOIN_FILES "Builds faster, but does not notice when a file lacks an include" ON)

# The compiler spends most of its time on headers, so several files are compiled together. Names in anonymous namespaces
# must therefore be unique within a target.
function(join_files target)
  if(JOIN_FILES)
    set_target_properties(${target} PROPERTIES UNITY_BUILD ON)
    # GCC treats the joined files as headers, and warns about lambdas in their routines.
    target_compile_options(${target} PRIVATE $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>)
  endif()
endfunction()

function(test_program name)
  add_executable(${name} ${ARGN})
  target_link_libraries(${name} PRIVATE GTest::gmock GTest::gtest_main)
  # Tests are a lot of code that runs only once, so optimising it takes longer than it saves.
  target_compile_options(${name} PRIVATE -Og)
endfunction()

# A room is a folder of code with one purpose. Its sources become the library NAME, and its *_test.cpp files the test
# program NAME_test, which also uses the libraries in TEST_USES. By default only the folder itself is searched; FOLDERS
# lists subfolders instead.
function(room name)
  cmake_parse_arguments(room "" "" "FOLDERS;USES;TEST_USES" ${ARGN})
  if(NOT room_FOLDERS)
    set(room_FOLDERS .)
  endif()
  set(patterns ${room_FOLDERS})
  list(TRANSFORM patterns PREPEND ${CMAKE_CURRENT_SOURCE_DIR}/)
  list(TRANSFORM patterns APPEND /*.cpp)
  file(GLOB sources CONFIGURE_DEPENDS ${patterns})
  set(tests ${sources})
  list(FILTER sources EXCLUDE REGEX "_test\\.cpp$")
  list(FILTER tests INCLUDE REGEX "_test\\.cpp$")
  cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE folder)

  if(sources)
    add_library(${name} STATIC ${sources})
    join_files(${name})
    if(folder MATCHES "^Games")
      # Games change most often, so they should be quick to rebuild.
      set_target_properties(${name} PROPERTIES UNITY_BUILD_BATCH_SIZE 2)
      # Tutorials have sizes of their own, whose constants may be named like those of the game.
      set(tutorials ${sources})
      list(FILTER tutorials INCLUDE REGEX "Tutorial\\.cpp$")
      set_source_files_properties(${tutorials} PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON)
    endif()
    set(kind PUBLIC)
  else()
    add_library(${name} INTERFACE)
    set(kind INTERFACE)
  endif()
  # Only for includes in quotes: the standard library has a header <format>, and the project's folder a program of that
  # name.
  target_compile_options(${name} ${kind} -iquote${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} ${kind} ${room_USES})

  if(tests)
    test_program(${name}_test ${tests})
    target_link_libraries(${name}_test PRIVATE ${name} ${room_TEST_USES})
    # The tests of a game's rules and those of its screen share few headers, so joining them would save little.
    if(NOT folder MATCHES "^Games")
      join_files(${name}_test)
    endif()
    add_test(NAME ${name} COMMAND ${name}_test WORKING_DIRECTORY ${CMAKE_BINARY_DIR})
    if(folder MATCHES "^(BrenvikFramework|toolkit|services|shell|Games)")
      add_dependencies(${name}_test pictures clips resources)
    endif()
  endif()
endfunction()

# The libraries that every game can use. Those that it does not call cost nothing.
set(game_uses match look tutorial cards card_table toolkit_board toolkit_scene toolkit_tones toolkit_touch engine_physics)

# The room of a game, below Games/. The app includes all games in Games/Separate.
function(game_room name)
  cmake_parse_arguments(room "" "" "FOLDERS;USES" ${ARGN})
  room(${name} FOLDERS ${room_FOLDERS} USES ${game_uses} ${room_USES} TEST_USES playtest)
  set_property(GLOBAL APPEND PROPERTY game_rooms ${name})
endfunction()
