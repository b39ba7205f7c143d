import { parseLine, type Piece } from '#core/chat/parseLine.ts';
import { parseInertly } from '#core/lib/html.ts';

/**
 * Marks the tasks and projects that a formatted message names, so that a click can open them. Only in its text: an address
 * or a title may look like a reference, too. What comes back is as unsafe as what went in.
 */
export function markReferences(html: string): string {
  if (!html.includes('[#')) return html;
  const body = parseInertly(html);
  const walker = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  for (const text of texts) {
    if (!text.data.includes('[#') || text.parentElement?.closest('a, code, pre')) continue;
    text.replaceWith(...parseLine(text.data, []).map((piece) => toNode(piece, body.ownerDocument)));
  }
  return body.innerHTML;
}

function toNode(piece: Piece, page: Document): Node | string {
  if (piece.kind === 'mention') return `@${piece.name}`;
  if (piece.kind === 'text' || piece.kind === 'link') return piece.text;
  const mark = page.createElement('span');
  mark.className = `ref-link ${piece.kind}-ref`;
  mark.dataset.refType = piece.kind;
  if (piece.kind === 'task') {
    mark.dataset.refId = piece.id;
    mark.textContent = piece.title ?? `[#${piece.id}]`;
  } else {
    mark.dataset.refAcronym = piece.acronym;
    mark.textContent = `[#${piece.acronym}]`;
  }
  return mark;
}
