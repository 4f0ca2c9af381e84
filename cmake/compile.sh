#!/bin/sh
# Compiles through ccache, so that checkouts in other folders share what is already built.
export CCACHE_BASEDIR="${0%/cmake/compile.sh}" CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_MAXSIZE=20G
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
ccache "$@" || exit $?
# A short sum stands for the large precompiled header when ccache compares.
for word in "$@"; do
    case "$word" in *.gch) md5sum < "$word" > "$word.sum" ;; esac
done
