# The target `resources` copies the data files of all games to where the programs look for them:
# Games/Separate/<game>/data/** becomes <build>/data/<game>/**, and assets/texts becomes <build>/data/texts. Programs
# that read them need add_dependencies(<program> resources), which the tests of the games already have.
#
# When it is run as a script, this file does the copying.
if(CMAKE_SCRIPT_MODE_FILE)
  file(GLOB rooms ${FROM}/*/data)
  foreach(data ${rooms})
    cmake_path(GET data PARENT_PATH room)
    cmake_path(GET room FILENAME name)
    file(GLOB_RECURSE present RELATIVE ${TO}/${name} ${TO}/${name}/*)
    foreach(file ${present})
      # Clips are made from recipes, and are in the same folder.
      if(NOT EXISTS ${data}/${file} AND NOT file MATCHES "\\.wav$")
        file(REMOVE ${TO}/${name}/${file})
      endif()
    endforeach()
    # Skips files that already have the same date there.
    file(COPY ${data}/ DESTINATION ${TO}/${name})
  endforeach()
else()
  # The app's icon for the window and for notifications.
  set(icon ${CMAKE_SOURCE_DIR}/assets/kit/app-icon.svg)
  foreach(name_and_size small/48 large/256)
    cmake_path(GET name_and_size PARENT_PATH name)
    cmake_path(GET name_and_size FILENAME size)
    set(file ${CMAKE_BINARY_DIR}/data/notification_icon_${name}.png)
    add_custom_command(VERBATIM OUTPUT ${file} DEPENDS ${icon}
      COMMAND rsvg-convert --width ${size} --height ${size} --output ${file} ${icon})
    list(APPEND icons ${file})
  endforeach()

  add_custom_target(resources VERBATIM DEPENDS ${icons}
    COMMAND ${CMAKE_COMMAND} -DFROM=${CMAKE_SOURCE_DIR}/Games/Separate -DTO=${CMAKE_BINARY_DIR}/data
            -P ${CMAKE_CURRENT_LIST_FILE}
    COMMAND ${CMAKE_COMMAND} -E copy_directory ${CMAKE_SOURCE_DIR}/assets/texts ${CMAKE_BINARY_DIR}/data/texts
    COMMENT "Copying the data of the games and the app's texts")
endif()
