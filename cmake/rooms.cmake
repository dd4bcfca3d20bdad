# A room is a folder with one subject: a library that may include only the rooms it names. Its sources are found by
# themselves. Every room is reached through a folder of links to its headers that shows no other room, not even those within it, so a
# forbidden #include fails. They are relative: a copied or renamed checkout shows its own.
set(ROOM_LINKS ${CMAKE_SOURCE_DIR}/build/headers)

# The targets of rooms: `common/files` is `common_files`
function(room_names out)
  string(REPLACE "/" "_" names "${ARGN}")
  set(${out} ${names} PARENT_SCOPE)
endfunction()

function(expect path)  # or a misspelt room would be left out, and its tests with it
  if(NOT EXISTS ${CMAKE_SOURCE_DIR}/${path})
    message(FATAL_ERROR "${path} is missing")
  endif()
endfunction()

function(open_room folder target scope)
  set(links ${ROOM_LINKS}/${target}/${folder})
  file(MAKE_DIRECTORY ${links})
  file(RELATIVE_PATH sources ${links} ${CMAKE_SOURCE_DIR}/${folder})
  file(GLOB headers RELATIVE ${CMAKE_SOURCE_DIR}/${folder} CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.h)
  foreach(header ${headers})
    if(NOT IS_SYMLINK ${links}/${header})
      file(CREATE_LINK ${sources}/${header} ${links}/${header} SYMBOLIC)
    endif()
  endforeach()
  target_include_directories(${target} ${scope} ${ROOM_LINKS}/${target})
endfunction()

# room(folder USES folder...): a library; `main.cpp` in it belongs to the program of the same name
function(room folder)
  cmake_parse_arguments(ROOM "" "" "USES" ${ARGN})
  expect(${folder})
  room_names(target ${folder})
  room_names(uses ${ROOM_USES})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
  list(REMOVE_ITEM sources ${CMAKE_SOURCE_DIR}/${folder}/main.cpp)
  if(sources)
    add_library(${target} STATIC ${sources})
    open_room(${folder} ${target} PUBLIC)
    target_link_libraries(${target} PUBLIC ${uses} PRIVATE suite_options)
  else()
    add_library(${target} INTERFACE)
    open_room(${folder} ${target} INTERFACE)
    target_link_libraries(${target} INTERFACE ${uses})
  endif()
endfunction()

# program(folder [NAMES name...]): one executable from its room and its main.cpp, or several that differ in their name
add_custom_target(programs)  # all of them
function(program folder)
  cmake_parse_arguments(PROGRAM "" "" "NAMES" ${ARGN})
  expect(${folder}/main.cpp)
  room_names(target ${folder})
  get_filename_component(names ${folder} NAME)
  if(PROGRAM_NAMES)
    set(names ${PROGRAM_NAMES})
  endif()
  foreach(name ${names})
    add_executable(run_${name} ${folder}/main.cpp)
    set_target_properties(run_${name} PROPERTIES OUTPUT_NAME ${name} RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
    target_compile_definitions(run_${name} PRIVATE PROGRAM_NAME="${name}")
    target_link_libraries(run_${name} PRIVATE suite_options ${target} platform_qt)
    add_dependencies(programs run_${name})
  endforeach()
endfunction()

# room_tests(folder USES folder... [ON platform]): the tests in tests/<folder>, on the bench unless said otherwise. Those of dialogs
# are listed twice, the second time ON qt_bench under another NAME: they are compiled once.
function(room_tests folder)
  cmake_parse_arguments(TESTS "" "ON;NAME" "USES" ${ARGN})
  expect(tests/${folder})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${folder}/*.cpp)
  if(NOT TESTS_ON)
    set(TESTS_ON platform_bench)
  endif()
  room_names(target ${folder})
  room_names(uses ${TESTS_USES})
  if(TARGET test_${target})
    set(sources $<TARGET_OBJECTS:test_${target}>)
  endif()
  if(TESTS_NAME)
    set(target ${TESTS_NAME})
  endif()
  add_executable(test_${target} ${sources})
  target_include_directories(test_${target} PRIVATE ${CMAKE_SOURCE_DIR})
  target_link_libraries(test_${target} PRIVATE suite_options GTest::gtest_main ${uses} ${TESTS_ON})
  target_compile_options(test_${target} PRIVATE -O0)  # they are compiled more often than they run
  add_test(NAME ${target} COMMAND test_${target})
  set_tests_properties(${target} PROPERTIES TIMEOUT 3600 ENVIRONMENT "QT_QPA_PLATFORM=offscreen")  # ends one that hangs
endfunction()

# room_bench(name USES folder...): the measurements in bench/<name>.cpp; they are built with the rest and started by hand
function(room_bench name)
  cmake_parse_arguments(BENCH "" "" "USES" ${ARGN})
  expect(bench/${name}.cpp)
  room_names(uses ${BENCH_USES})
  add_executable(bench_${name} bench/${name}.cpp)
  target_link_libraries(bench_${name} PRIVATE suite_options benchmark::benchmark_main ${uses} platform_qt)
endfunction()
