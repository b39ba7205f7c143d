import { findPageBreaks, PAGE, type PaperPart } from './findPageBreaks.ts';

/** What isn't cut where a page ends: rows, and what asks for it. */
const WHOLE = '.tlm-invoice-tbody > tr:not(.invoice-gap), .break-inside-avoid';
/** No page ends with a head, nor begins with the last words alone. */
const KEPT = 'thead:has(.invoice-titles) > tr, .invoice-sums, .invoice-payments';
/** Longer ones are cut between their lines of text, or much of a page would stay empty. */
const LONG = PAGE.height / 5;

interface Part extends PaperPart {
  readonly element: Element;
  /** So much of the element stands above. */
  readonly above: number;
}

/** Takes a copy of an invoice's document apart into its pages. */
export function splitPages(copy: HTMLElement): readonly HTMLElement[] {
  const room = sheetOf(copy);
  room.style.cssText = `position: fixed; left: -9999px; top: 0; width: ${PAGE.width}px`;
  document.body.append(room);
  const parts = [...copy.querySelectorAll(WHOLE)].flatMap(partsOf);
  room.remove();

  const starts = findPageBreaks(parts).map((at) => parts[at]!);
  const later = starts.toReversed().map((start) => cutBefore(start, copy));
  return [copy, ...later.toReversed()].map((page, at) => {
    const { above = 0, top = 0 } = starts[at - 1] ?? {};
    const next = starts[at];
    const sheet = sheetOf(page);
    page.style.marginTop = `${-above}px`;
    sheet.style.maxHeight = `${next?.above ? next.top - top : PAGE.height}px`;
    return sheet;
  });
}

function sheetOf(page: HTMLElement): HTMLElement {
  const sheet = document.createElement('div');
  sheet.className = 'tlm-paper is-drawn';
  sheet.append(page);
  return sheet;
}

function partsOf(element: Element): readonly Part[] {
  const { top, bottom } = element.getBoundingClientRect();
  const cuts = bottom - top > LONG ? textTops(element).slice(3, -1) : []; // some lines stay together at either end
  const ends = [...cuts, bottom];
  return [top, ...cuts].map((start, at) => ({
    element,
    above: start - top,
    top: start,
    bottom: ends[at]!,
    isKept: at === cuts.length && element.matches(KEPT),
  }));
}

/** Where the lines of text in an element begin. */
function textTops(element: Element): readonly number[] {
  const range = document.createRange();
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const tops: number[] = [];
  while (texts.nextNode()) {
    range.selectNode(texts.currentNode);
    tops.push(...[...range.getClientRects()].map(({ top }) => top + 2)); // below the tails of the letters above
  }
  // Words of other sizes stand a little higher or lower in the same line.
  return tops.sort((a, b) => a - b).filter((top, at) => at === 0 || top - tops[at - 1]! > 8);
}

/** Takes all that follows out of the copy, in the elements around it. */
function cutBefore({ element, above }: Part, copy: HTMLElement): HTMLElement {
  const part = above > 0 ? (element.cloneNode(true) as Element) : element;
  if (above > 0) element.after(part); // what isn't on a page is hidden there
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
