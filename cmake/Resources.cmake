# The target `resources` brings the data files of all games to where the programs look for them:
# Games/Separate/<room>/data/** becomes <build>/data/<room>/**. Programs that read them are built with
# add_dependencies(<program> resources); the tests of the games already are. The texts that belong to no game, of
# assets/texts, become <build>/data/texts.
#
# The same file does the copying when it is run as a script.
if(CMAKE_SCRIPT_MODE_FILE)
  file(GLOB rooms ${FROM}/*/data)
  foreach(data ${rooms})
    cmake_path(GET data PARENT_PATH room)
    cmake_path(GET room FILENAME name)
    file(GLOB_RECURSE present RELATIVE ${TO}/${name} ${TO}/${name}/*)
    foreach(file ${present})
      # Clips are made from recipes and stand there too.
      if(NOT EXISTS ${data}/${file} AND NOT file MATCHES "\\.wav$")
        file(REMOVE ${TO}/${name}/${file})
      endif()
    endforeach()
    # Copies only what is newer.
    file(COPY ${data}/ DESTINATION ${TO}/${name})
  endforeach()
else()
  add_custom_target(resources
    COMMAND ${CMAKE_COMMAND} -DFROM=${CMAKE_SOURCE_DIR}/Games/Separate -DTO=${CMAKE_BINARY_DIR}/data
            -P ${CMAKE_CURRENT_LIST_FILE}
    COMMAND ${CMAKE_COMMAND} -E copy_directory ${CMAKE_SOURCE_DIR}/assets/texts ${CMAKE_BINARY_DIR}/data/texts
    COMMENT "Copying the data of the games and the app's texts")
endif()
