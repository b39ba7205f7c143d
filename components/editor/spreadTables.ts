/** Makes a line of words of each table row, since the editor has no tables. */
export function spreadTables(body: HTMLElement): void {
  for (const row of body.querySelectorAll('tr, caption')) {
    const line = document.createElement('div');
    const cells = row instanceof HTMLTableRowElement ? row.cells : [row];
    for (const cell of cells) line.append(line.hasChildNodes() ? ' ' : '', ...cell.childNodes);
    row.replaceWith(line);
  }
  for (const frame of body.querySelectorAll('table, thead, tbody, tfoot')) frame.replaceWith(...frame.childNodes);
}
