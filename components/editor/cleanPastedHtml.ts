import { parseInertly } from '#core/lib/html.ts';
import { settleLineBreaks } from './settleLineBreaks.ts';

// What word processors leave in pasted text: their own rules, and pictures that lie on the writer's disk.
const RUBBISH = 'style, meta, link, title, img[src^="file:" i]';

/** Pasted markup without the rubbish of word processors, whose lists become real ones. */
export function cleanPastedHtml(html: string): string {
  const body = parseInertly(html);
  if (body.querySelector('[data-pm-slice]')) return body.innerHTML; // from an editor like this one
  for (const rubbish of body.querySelectorAll(RUBBISH)) rubbish.remove();
  for (const place of body.querySelectorAll('a[href^="#"]')) place.replaceWith(...place.childNodes);
  for (const mark of body.querySelectorAll('o\\:p')) if (!mark.textContent.trim()) mark.remove();
  buildLists(body);
  settleTables(body);
  settleLineBreaks(body);
  return body.innerHTML;
}

/** A single column is a list of lines, or only lays out a page. Writing goes on below a table. */
function settleTables(body: HTMLElement): void {
  for (const table of body.querySelectorAll('table')) {
    const cells = [...table.rows].flatMap((row) => [...row.cells]);
    if (cells.length > table.rows.length) continue;
    for (const cell of cells) {
      const line = document.createElement('div');
      line.append(...cell.childNodes);
      table.before(line);
    }
    table.remove();
  }
  if (body.lastElementChild?.matches('table')) body.append(document.createElement('p'));
}

interface OpenList {
  readonly level: number;
  readonly list: Element;
}

/** Word writes a list as paragraphs that name their level, each with its bullet or number as text. */
function buildLists(body: HTMLElement): void {
  let open: OpenList[] = [];
  for (const paragraph of body.querySelectorAll('p')) {
    const level = Number(/mso-list:\s*l\d+\s+level(\d+)/.exec(paragraph.getAttribute('style') ?? '')?.[1]);
    if (!level) continue;
    const marker = paragraph.querySelector('[style*="mso-list:ignore" i]');
    const [, number] = /^\(?([\da-z]+)[.)]/i.exec(marker?.textContent.trim() ?? '') ?? [];
    marker?.remove();

    if (paragraph.previousElementSibling !== open[0]?.list) open = [];
    const tag = number === undefined ? 'UL' : 'OL';
    while (open.length > 0 && !goesOn(open.at(-1)!, level, tag)) open.pop();
    let list = open.at(-1)?.level === level ? open.at(-1)!.list : undefined;
    if (!list) {
      list = document.createElement(tag);
      if (/^\d+$/.test(number ?? '')) list.setAttribute('start', number!);
      else if (/^[ai]$/i.test(number ?? '')) list.setAttribute('type', number!);
      const outer = open.at(-1)?.list.lastElementChild;
      if (outer) outer.append(list);
      else paragraph.before(list);
      open.push({ level, list });
    }
    const item = document.createElement('li');
    item.append(paragraph);
    list.append(item);
  }
}

/** Whether an item of that level and kind belongs to the list, or to one inside it. */
function goesOn({ level, list }: OpenList, ofItem: number, tag: string): boolean {
  return level < ofItem || (level === ofItem && list.tagName === tag);
}
