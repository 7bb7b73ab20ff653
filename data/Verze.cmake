# Writes Verze.ini beside the program when it has been built: cmake -DFILE=… -DVERSION=… -P Verze.cmake
string(TIMESTAMP Date "%d.%m.%Y")
string(REGEX REPLACE "(^|\\.)0" "\\1" Date ${Date})
file(WRITE ${FILE} "[APPLICATION]\nVERSION=${VERSION}\nCREATION DATE=${Date}\n")
file(SIZE ${FILE} Size)
if(Size EQUAL 0) # on a full disk
    message(FATAL_ERROR "${FILE}: cannot be written")
endif()
