# Makes a machine ready to build, play and test. The scripts at the root read it.
set -euo pipefail

fail() { echo "$*" >&2; exit 1; }

# Answers --help with the comment that the script begins with.
tell_help() {
  [[ " $* " == *" --help "* ]] || return 0
  awk 'NR > 1 { if (!/^#/) exit; sub(/^# ?/, ""); print }' "$(basename "$0")"
  exit
}

# The tools need no language data, which a small system may lack.
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

command -v dotnet >/dev/null || PATH="$PATH:$HOME/.dotnet:/usr/share/dotnet:/usr/lib/dotnet"
command -v dotnet >/dev/null || fail "The .NET 10 SDK is missing: https://dotnet.microsoft.com/download"

# What building takes, and what a window takes.
packages="ca-certificates libgl1 libgl1-mesa-dri libx11-6 libxext6 libxcursor1 libxi6 libxrandr2"

# Runs a command quietly; only a failure shows what it said.
quietly() {
  local log; log=$(mktemp)
  if "$@" >"$log" 2>&1; then rm -f "$log"; return; fi
  { grep -E 'error|^E:' "$log" || tail -n 20 "$log"; } | sort -u | head -n 20 >&2
  if grep -q NU1301 "$log"; then echo "What the build takes from the network could not be fetched." >&2; fi
  fail "This failed: $*"
}

# Installs the named Debian packages that this machine lacks. Other systems bring what they are for.
install() {
  command -v apt-get >/dev/null || return 0
  local there missing
  there=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' "$@" 2>/dev/null | sed -n 's/^installed //p' || true)
  missing=$(printf '%s\n' "$@" | grep -vxF "$there" | xargs || true)
  [ -n "$missing" ] || return 0
  [ "$(id -u)" = 0 ] || fail "Some packages are missing. Install them with: sudo apt-get install -y $missing"
  echo "Installing $missing …"
  quietly apt-get update
  DEBIAN_FRONTEND=noninteractive quietly apt-get install -y --no-install-recommends $missing
}

# Runs a command that builds. Two at once would write the same files, so the second waits; systems without flock do without.
alone() {
  mkdir -p artifacts
  {
    if command -v flock >/dev/null && ! flock -n 8; then echo "Waiting for another build …"; flock 8; fi
    "$@" 8>&- # compilers stay in memory, and would hold on to it
  } 8>artifacts/building
}

# Builds a project, or all of a solution, unless nothing has changed since the last time: build PROJECT CONFIGURATION FOLDER…
# The folders hold its sources.
build() {
  local project=$1 configuration=$2; shift 2
  local stamp; stamp=artifacts/built-$(basename "$project" .slnx)-$configuration
  local sources=("$@" ./*.props ./*.slnx global.json)
  # The first source that is newer than a file; folders count too, since a deleted source changes only those.
  newer_than() { find "${sources[@]}" \( -name bin -o -name obj \) -prune -o -newer "$@" -print -quit; }
  is_built() { [ -e "$stamp" ] && [ -z "$(newer_than "$stamp")" ]; }
  build_changes() {
    if is_built; then return; fi
    echo "Building …$([ -e "$stamp" ] || echo " The first time takes a few minutes.")"
    touch "$stamp.begun"
    quietly dotnet build "$project" -c "$configuration" -v q
    # What was saved during the build has to be built next time.
    [ -n "$(newer_than "$stamp.begun" -type f)" ] || touch "$stamp"
  }
  is_built || alone build_changes
}
