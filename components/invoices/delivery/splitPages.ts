import { findPageBreaks, PAGE } from './findPageBreaks.ts';

/** What isn't cut where a page ends: rows, and what asks for it. */
const PARTS = '.tlm-invoice-tbody > tr, .break-inside-avoid';

/** Takes a copy of an invoice's document apart into its pages, each as high as paper. */
export function splitPages(copy: HTMLElement): readonly HTMLElement[] {
  const room = document.createElement('div');
  room.className = 'tlm-paper is-drawn';
  room.style.cssText = `position: fixed; left: -9999px; top: 0; width: ${PAGE.width}px`;
  room.append(copy);
  document.body.append(room);

  const { top } = copy.getBoundingClientRect();
  const parts = [...copy.querySelectorAll(PARTS)];
  const places = parts.map((part) => {
    const box = part.getBoundingClientRect();
    const row = part.matches('tr') ? (part.matches('.project-group-row') ? 'head' : 'line') : undefined;
    return { top: box.top - top, bottom: box.bottom - top, row } as const;
  });
  const later = findPageBreaks(places)
    .toReversed()
    .map((at) => cutBefore(parts[at]!, copy));
  const pages = [copy, ...later.toReversed()];

  // A line can be longer than a page.
  room.append(...pages);
  const heights = pages.map((page) => Math.ceil(page.offsetHeight / PAGE.height) * PAGE.height);
  for (const [at, page] of pages.entries()) page.style.height = `${heights[at]}px`;
  room.remove();
  return pages;
}

/** Takes all that follows out of the copy, in the elements around it. */
function cutBefore(part: Element, copy: HTMLElement): HTMLElement {
  const range = document.createRange();
  range.setStartBefore(outermost(part, copy));
  range.setEndAfter(copy.lastChild!);
  const page = copy.cloneNode(false) as HTMLElement;
  page.append(range.extractContents());
  page.classList.add('is-continued');
  return page;
}

/** The table that begins with a row goes with it. */
function outermost(part: Element, copy: HTMLElement): Element {
  const parent = part.parentElement!;
  return part.previousElementSibling || parent === copy ? part : outermost(parent, copy);
}
