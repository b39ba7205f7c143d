import DOMPurify, { type Config } from 'dompurify';
import { breakableParts } from '#core/lib/breakableParts.ts';
import { parseInertly } from '#core/lib/html.ts';
import { safeLink } from '#core/lib/links.ts';

/** 'rich': what the editor writes and mails carry. 'plain': line breaks, emphasis and the like. */
export type HtmlKind = 'rich' | 'plain';

const PLAIN = ['b', 'br', 'em', 'i', 'p', 's', 'small', 'span', 'strong', 'u', 'wbr'];
const RICH = [
  ...PLAIN,
  ...['a', 'abbr', 'blockquote', 'code', 'del', 'div', 'figcaption', 'figure', 'hr', 'img', 'ins', 'kbd', 'mark'],
  ...['address', 'article', 'center', 'footer', 'header', 'section'], // without them lines would run together
  ...['h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'pre', 'q', 'samp', 'strike', 'sub', 'sup', 'var'],
  ...['dd', 'details', 'dl', 'dt', 'li', 'ol', 'summary', 'ul'],
  ...['caption', 'table', 'tbody', 'td', 'tfoot', 'th', 'thead', 'tr'],
];
/** No ids or names, which would shadow what scripts look for, and no roles, which would speak for the page. */
const ATTRIBUTES = [
  ...['alt', 'class', 'dir', 'height', 'hidden', 'href', 'lang', 'src', 'style', 'title', 'width'],
  ...['colspan', 'reversed', 'rowspan', 'scope', 'start', 'type', 'value'],
  ...['data-color', 'data-id', 'data-label', 'data-ref-acronym', 'data-ref-id', 'data-ref-type', 'data-type'],
];

/** Many comments before a page's body would take long. */
const FORCE_BODY = true;
const CONFIG: Record<HtmlKind, Config> = {
  rich: { FORCE_BODY, ALLOWED_TAGS: RICH, ALLOWED_ATTR: ATTRIBUTES, ALLOW_ARIA_ATTR: false, ALLOW_DATA_ATTR: false },
  plain: { FORCE_BODY, ALLOWED_TAGS: PLAIN, ALLOWED_ATTR: [] },
};

/** Our other classes could lay an element over the page. */
const CLASSES = ['mention', 'project-ref', 'ref-link', 'task-ref'];

/**
 * Colours of text are left out, as the editor does: written for a white page, they can't be read on a dark one. Of a line
 * under or through text only its kind counts: its width could cover the page.
 */
const STYLES = ['display', 'font-style', 'font-weight', 'text-align', 'text-decoration-line'];
/** All others, and functions that end as one of them, could push a text out of sight. */
const DISPLAYS = ['block', 'inline', 'inline-block', 'none'];
const STYLES_OF: Readonly<Record<string, readonly string[]>> = {
  IMG: ['width', 'height', 'border-radius'],
  MARK: ['background-color'],
};

const purifier = DOMPurify(window);
// An element that holds a comment and a text such as "a <b" would be left out with that text.
purifier.addHook('beforeSanitizeElements', (node) => {
  for (const child of [...node.childNodes]) if (child.nodeType === Node.COMMENT_NODE) child.remove();
});
purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element.hasAttribute('class')) {
    set(element, 'class', CLASSES.filter((name) => element.classList.contains(name)).join(' '));
  }
  if (element.hasAttribute('style')) {
    const { style } = element as HTMLElement;
    if (!DISPLAYS.includes(style.display)) style.removeProperty('display');
    const kept = [...(STYLES_OF[element.tagName] ?? []), ...STYLES].filter((name) => style.getPropertyValue(name));
    set(element, 'style', kept.map((name) => `${name}: ${style.getPropertyValue(name)}`).join('; '));
  }
  if (element.hasAttribute('href')) {
    const address = safeLink(element.getAttribute('href'));
    set(element, 'href', address);
    set(element, 'target', address && '_blank');
    set(element, 'rel', address && 'noopener noreferrer');
  }
  if (element.tagName !== 'IMG') for (const name of ['height', 'width']) element.removeAttribute(name);
});

function set(element: Element, name: string, value: string | undefined): void {
  if (value) element.setAttribute(name, value);
  else element.removeAttribute(name);
}

/** Markup that came from people or servers, without what could run or reach beyond its place. */
export function cleanHtml(html: string | null | undefined, kind: HtmlKind = 'rich'): string {
  // Read first: a form whose fields have misleading names would be left out with all its text.
  const body = parseInertly(html ?? '');
  breakLongTexts(body);
  return purifier.sanitize(body.innerHTML, CONFIG[kind]);
}

function breakLongTexts(body: HTMLElement): void {
  const texts = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  const found: Text[] = [];
  while (texts.nextNode()) found.push(texts.currentNode as Text);
  for (const text of found) {
    const [first, ...others] = breakableParts(text.data);
    if (others.length === 0) continue;
    text.replaceWith(first!, ...others.flatMap((part) => [body.ownerDocument.createElement('wbr'), part]));
  }
}
