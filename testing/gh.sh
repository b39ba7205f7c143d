# Plays GitHub's program for tests. Each pull request is a folder with its fields as files: ~/pulls/<repository>/<number>.
# A merged one has the last commit of its branch in `merged`.
set -e
asked="$1${2:+ $2}"
if [ "$asked" = "$GH_REFUSES" ]; then
  echo "no $asked" >&2
  exit 1
fi
[ "$1" = pr ] || exit 0

repository=$(git remote get-url origin | sed 's/.*:\(.*\)\.git$/\1/')
pulls="$HOME/pulls/$repository"
mkdir -p "$pulls"
shift 2
while [ $# -gt 0 ]; do
  case "$1" in
    --*) eval "${1#--}=\$2"; shift 2 ;; # head, base, json, title or body
    *) pull="$pulls/${1##*/}"; shift ;; # an address or a number
  esac
done
open=
merged=
for of in $(grep -lx -- "$head" "$pulls"/*/head 2>/dev/null); do
  of=${of%/head}
  if [ -f "$of/merged" ]; then merged="$merged${merged:+,}{\"headRefOid\":\"$(cat "$of/merged")\"}"; else open=${of##*/}; fi
done

case "$asked" in
  'pr list')
    if [ "$state" = merged ]; then echo "[$merged]"; exit; fi
    echo "[${open:+{\"url\":\"https://github.com/$repository/pull/$open\",\"number\":$open\}}]"
    ;;
  'pr create')
    if [ -n "$open" ]; then echo "a pull request for branch \"$head\" already exists" >&2; exit 1; fi
    base=${base:-$(git ls-remote --symref origin HEAD | sed -n 's|^ref: refs/heads/\([^[:space:]]*\).*|\1|p')}
    git fetch --quiet origin "$base" "$head"
    if [ -z "$(git rev-list "origin/$base..origin/$head")" ]; then echo "No commits between $base and $head" >&2; exit 1; fi
    number=$(($(ls "$pulls" | wc -l) + 1))
    mkdir "$pulls/$number"
    printf %s "$head" >"$pulls/$number/head"
    printf %s "$base" >"$pulls/$number/base"
    printf %s "$title" >"$pulls/$number/title"
    printf %s "$body" >"$pulls/$number/body"
    echo "https://github.com/$repository/pull/$number"
    ;;
  'pr view') awk '
      BEGIN { printf "{\"body\":\"" }
      { gsub(/[\\"]/, "\\\\&"); printf "%s%s", (NR > 1 ? "\\n" : ""), $0 }
      END { print "\"}" }' "$pull/body" ;;
  'pr edit') printf %s "$body" >"$pull/body" ;;
  'pr comment') printf %s "$body" >>"$pull/comments" ;;
esac

# The program that asked ends before it hears the answer.
if [ "$asked" = "$GH_KILLS_AFTER" ]; then kill -9 "$PPID"; fi
