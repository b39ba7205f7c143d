const BOX = /^(?<blanks>\s*)(?<bullet>[-*]\s*)?\[[ xX]?\](?<rest>.*)$/s;

/** The text of a message with the box on one of its lines ticked or cleared; none when there is no box. */
export function toggleCheckbox(text: string, line: number, isTicked: boolean): string | undefined {
  const lines = text.split('\n');
  const box = BOX.exec(lines[line] ?? '')?.groups;
  if (!box) return undefined;
  const bullet = box['bullet'] ? `${box['bullet'].trim()} ` : '';
  return lines.with(line, `${box['blanks']}${bullet}${isTicked ? '[x]' : '[ ]'}${box['rest']}`).join('\n');
}
