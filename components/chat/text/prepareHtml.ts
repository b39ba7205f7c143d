import { parseLine, type Piece } from '#core/chat/parseLine.ts';
import { linesOfMarkup, parseInertly } from '#core/lib/html.ts';

/** Browsers take a second to lay out so many elements, and do it several times while a chat opens. */
const MOST_ELEMENTS = 10_000;

/**
 * A formatted message as it is read: links tell where they lead, and the tasks and projects that it names are marked, so
 * that a click can open them. The end of an endless one is plain text. What comes back is as unsafe as what went in.
 */
export function prepareHtml(html: string): string {
  const isLong = html.split('<', MOST_ELEMENTS + 1).length > MOST_ELEMENTS;
  if (!isLong && !/\[#|<a\s|data-type/i.test(html)) return html;
  const body = parseInertly(html);
  simplifyEnd(body);
  for (const link of body.querySelectorAll('a[href]')) link.setAttribute('title', link.getAttribute('href')!);
  for (const mention of body.querySelectorAll<HTMLElement>('span[data-type="mention"][data-label]')) {
    if (mention.textContent.startsWith('undefined')) mention.textContent = `@${mention.dataset.label}`;
  }
  markReferences(body);
  return body.innerHTML;
}

function simplifyEnd(body: HTMLElement): void {
  const first = body.querySelectorAll('*')[MOST_ELEMENTS];
  if (!first) return;
  const range = body.ownerDocument.createRange();
  range.setStartBefore(first);
  range.setEnd(body, body.childNodes.length);
  const end = body.ownerDocument.createElement('div');
  end.append(range.extractContents());
  end.innerHTML = linesOfMarkup(end.innerHTML);
  body.append(end);
}

/** Only in texts: an address or a title may look like a reference, too. */
function markReferences(body: HTMLElement): void {
  const walker = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  for (const text of texts) {
    if (!text.data.includes('[#') || text.parentElement?.closest('a, code, pre')) continue;
    text.replaceWith(...parseLine(text.data, []).map((piece) => toNode(piece, body.ownerDocument)));
  }
}

function toNode(piece: Piece, page: Document): Node | string {
  if (piece.kind === 'mention') return `@${piece.name}`;
  if (piece.kind === 'text' || piece.kind === 'link') return piece.text;
  // In formatted texts acronyms are written as projects have them: [#abc] may be anything.
  if (piece.kind === 'project' && piece.acronym !== piece.acronym.toUpperCase()) return `[#${piece.acronym}]`;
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
