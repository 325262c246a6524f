#!/bin/sh
# Installs Debian packages as root, and waits while another program uses apt.
export LC_ALL=C
log=$(mktemp)
trap 'rm -f "$log"' EXIT
# apt-get has a time-out for the lock on the packages, but none for the lock on their lists.
tries=60
until apt-get update >"$log" 2>&1; do
    tries=$((tries - 1))
    grep -q 'Could not get lock' "$log" && [ "$tries" -gt 0 ] || { tail -n 5 "$log" >&2; exit 1; }
    sleep 5
done
apt-get -o DPkg::Lock::Timeout=300 install -y --no-install-recommends "$@" >"$log" 2>&1 || { tail -n 5 "$log" >&2; exit 1; }
