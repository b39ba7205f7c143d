import { settings } from '../settings.ts';
import { isHeavyMarkup } from './isHeavyMarkup.ts';
import { withoutPiles } from './withoutPiles.ts';

const ESCAPED: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#039;',
};

/** A text as markup shows it. */
export function escapeHtml(value: unknown): string {
  return String(value ?? '').replace(/[&<>"']/g, (sign) => ESCAPED[sign]!);
}

/** The text of a message or a task's details, without its markup. */
export function stripHtmlTags(html: string | null | undefined): string {
  return html ? parseInertly(html).textContent : '';
}

/** Takes out the inline images that are still uploading; `stripped` is their number. */
export function stripPendingInlineImages(html: string): { readonly html: string; readonly stripped: number } {
  if (!html) return { html, stripped: 0 };
  const body = parseInertly(html);
  const pending = [...body.querySelectorAll('img')].filter(
    (image) => image.getAttribute('src')?.startsWith('blob:') || image.getAttribute('title') === 'loading',
  );
  for (const image of pending) image.remove();
  return { html: pending.length > 0 ? body.innerHTML : html, stripped: pending.length };
}

/** What a message shows or links to: its uploaded images (stored files as relative paths), then its links. */
export function getResourceInfoFromHTML(html: string | null | undefined): string[] {
  if (!html) return [];
  const body = parseInertly(html);
  const storedFiles = `${settings.CHAT_FILES_BASE}/`;
  const images = [...body.querySelectorAll('img[title="loaded"]')]
    .map((image) => image.getAttribute('src') ?? '')
    .map((source) => (source.startsWith(storedFiles) ? source.slice(storedFiles.length) : source));
  const links = [...body.querySelectorAll('a[href]')].map((link) => link.getAttribute('href') ?? '');
  return [...images, ...links].filter(Boolean);
}

/**
 * Parses markup of other people in a document of its own, which loads nothing and runs nothing. The element stands outside
 * that document's page: there its styles would be applied, which our page's policy forbids and reports.
 */
export function parseInertly(html: string): HTMLElement {
  const body = new DOMParser().parseFromString('', 'text/html').createElement('body');
  body.innerHTML = lightMarkup(html); // parsed as the whole document, it would lose its leading spaces
  dissolveForms(body);
  limitMarks(body);
  return body;
}

const WITHOUT_WORDS = /<!--[^]*?(?:-->|$)|<(script|style)\b[^]*?(?:<\/\1[^<>]*>?|$)/gi;
const LINE_END = /<\/?(?:br|div|dt|h\d|li|p|tr)\b[^<>]*>/gi;
const CELL = /<t[dh]\b[^<>]*>/gi;
/** With more of them, browsers take long for the breaks alone. */
const MOST_LINES = 10_000;

/** Markup that can be parsed at once: what would keep the browser busy comes without its tags. */
const lightMarkup = (html: string): string => (isHeavyMarkup(html) ? linesOfMarkup(html) : html);

/** The words of some markup as lines of text, without all other tags. */
export function linesOfMarkup(html: string): string {
  const lines = html
    .replace(WITHOUT_WORDS, '')
    .replace(LINE_END, '\n')
    .replace(CELL, ' ')
    .replace(/<[^<>]*>/g, '')
    .replaceAll('<', '&lt;')
    .split('\n')
    .filter((line) => line.trim());
  return `<div>${lines.join(lines.length > MOST_LINES ? ' ' : '<br>')}</div>`;
}

/** Marks that are written as references, or have tags between them, are in a row only now. */
function limitMarks(body: HTMLElement): void {
  if (withoutPiles(body.textContent) === body.textContent) return;
  const texts = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  let before = '';
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    const limited = withoutPiles(before + text.data).slice(before.length);
    if (limited !== text.data) text.data = limited;
    before = (before + limited).slice(-60); // some marks take two places
  }
}

/** A form's fields are properties of the form: one named "nodeName" hides the `nodeName` that readers of the tree rely on. */
function dissolveForms(body: HTMLElement): void {
  const forms = body.querySelectorAll('form');
  if (forms.length === 0) return;
  for (const field of body.querySelectorAll(':not(form)')) {
    field.removeAttribute('id');
    field.removeAttribute('name');
  }
  for (const form of forms) {
    const block = body.ownerDocument.createElement('div');
    block.append(...form.childNodes);
    if (block.hasChildNodes()) form.replaceWith(block);
    else form.remove();
  }
}
