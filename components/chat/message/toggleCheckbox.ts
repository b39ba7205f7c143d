const BOX = /^(?<blanks>\s*)(?<bullet>[-*]\s*)?\[(?<mark>[ xX]?)\](?<rest>.*)$/s;

/**
 * The text of a message with the box on one of its lines ticked or cleared; none when there is no box. The line is the one
 * that stands there in the text that was `seen`, though it may have moved since.
 */
export function toggleCheckbox(text: string, line: number, isTicked: boolean, seen = text): string | undefined {
  const lines = text.split('\n');
  const at = findLine(lines, line, seen.split('\n')[line] ?? '');
  const changed = withBox(lines[at] ?? '', isTicked);
  return changed === undefined ? undefined : lines.with(at, changed).join('\n');
}

/** Whether the box on a line, found in the same way, is ticked; none when there is no box. */
export function isTicked(text: string, line: number, seen = text): boolean | undefined {
  const lines = text.split('\n');
  const mark = BOX.exec(lines[findLine(lines, line, seen.split('\n')[line] ?? '')] ?? '')?.groups!['mark'];
  return mark === undefined ? undefined : mark.trim() !== '';
}

/** -1 when it is gone, or stands there more than once. */
function findLine(lines: readonly string[], line: number, seen: string): number {
  const isSame = (other: string | undefined) => withBox(other ?? '', false) === withBox(seen, false);
  if (isSame(lines[line])) return line;
  const at = lines.findIndex(isSame);
  return at === lines.findLastIndex(isSame) ? at : -1;
}

function withBox(line: string, isTicked: boolean): string | undefined {
  const box = BOX.exec(line)?.groups;
  if (!box) return undefined;
  const bullet = box['bullet'] ? `${box['bullet'].trim()} ` : '';
  return `${box['blanks']}${bullet}${isTicked ? '[x]' : '[ ]'}${box['rest']}`;
}
