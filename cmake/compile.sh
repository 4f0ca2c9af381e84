#!/bin/sh
# Compiles through ccache, so that checkouts in other folders share what is already built.
export CCACHE_BASEDIR="${0%/cmake/compile.sh}" CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_MAXSIZE=20G
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
# An old precompiled header beside the new one would be taken for an input, and its sum for the headers' texts.
# It is looked up by those texts alone: one made before a change of white space no longer fits "#pragma once".
for word in "$@"; do
    case "$word" in
        *.gch) rm -f "$word" "$word.sum"; export CCACHE_DEPEND=1 ;;
    esac
done
ccache "$@" || exit $?
# For ccache a sum over the texts of its headers stands for the large precompiled header, which differs between checkouts.
for word in "$@"; do
    case "$word" in
        *.gch) tr -s ' \\' '\n' < "$word.d" | grep -v -e ':$' -e /cmake_pch -e '^$' | xargs cat | md5sum > "$word.sum" ;;
    esac
done
