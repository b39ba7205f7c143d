const TEXTS = 'dt, h1, h2, h3, h4, h5, h6, p, pre';
const BLOCKS = `${TEXTS}, address, article, blockquote, body, dd, div, dl, hr, li, ol, section, table, ul`;

/**
 * Markup and the editor differ in line breaks that no text follows: in markup, one that ends a block can't be seen, and
 * one between two blocks is a blank line.
 */
export function settleLineBreaks(body: HTMLElement): void {
  for (const lineBreak of body.querySelectorAll('br')) {
    const parent = lineBreak.parentElement!;
    const endsBlock = parent.matches(BLOCKS) && isEdge(lineBreak, 'nextSibling');
    if (!endsBlock) continue;
    const isBlankLine = !parent.matches(TEXTS) && isEdge(lineBreak, 'previousSibling');
    if (isBlankLine) lineBreak.before(document.createElement('p'));
    lineBreak.remove();
  }
}

/** Whether there is no text on that side, up to the next block. */
function isEdge(node: Node, side: 'nextSibling' | 'previousSibling'): boolean {
  let beside = node[side];
  while (beside && !(beside instanceof Element) && !beside.textContent?.trim()) beside = beside[side];
  return !beside || (beside instanceof Element && beside.matches(BLOCKS));
}
