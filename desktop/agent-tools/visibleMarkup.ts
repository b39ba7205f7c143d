import { type DefaultTreeAdapterTypes, parseFragment, serialize } from 'parse5';

type Node = DefaultTreeAdapterTypes.ChildNode;

/** Pages show nothing of what is written in them. */
const WITHOUT_TEXT = [
  ...['audio', 'iframe', 'math', 'noembed', 'noframes', 'noscript', 'plaintext', 'script', 'style', 'svg', 'template'],
  ...['title', 'video', 'xmp'],
];
/** All others could hold words that nobody sees. */
const ATTRIBUTES = ['href', 'src'];

/**
 * Of a text that people wrote, what they see when they read it: an agent follows what it reads, so nothing may be for its
 * eyes alone. Left out are comments, hidden elements, and what has to be unfolded first.
 */
export function visibleMarkup(text: string): string {
  if (!/<[a-z/!?]/i.test(text)) return text; // no markup
  const fragment = parseFragment(text);
  leaveVisible(fragment);
  return serialize(fragment);
}

function leaveVisible(parent: DefaultTreeAdapterTypes.ParentNode): void {
  const isFolded = parent.nodeName === 'details';
  const shown = isFolded ? parent.childNodes.filter(({ nodeName }) => nodeName === 'summary') : parent.childNodes;
  parent.childNodes = (isFolded ? shown.slice(0, 1) : shown).filter(isVisible);
  for (const child of parent.childNodes) {
    if (!('attrs' in child)) continue;
    child.attrs = child.attrs.filter(({ name }) => ATTRIBUTES.includes(name));
    leaveVisible(child);
  }
}

function isVisible(node: Node): boolean {
  if (!('attrs' in node)) return node.nodeName === '#text';
  const { hidden, style = '' } = Object.fromEntries(node.attrs.map(({ name, value }) => [name, value]));
  return hidden === undefined && !hides(style) && !WITHOUT_TEXT.includes(node.tagName);
}

function hides(style: string): boolean {
  if (!/\\|\/\*/.test(style)) return /display\s*:\s*(none|table-column)/i.test(style);
  // Escapes and comments can take the words apart. Nobody needs them, so it is enough that both words are there.
  const unescaped = style.replace(/\\([\da-f]{1,6}\s?)?/gi, (_, code?: string) =>
    code ? String.fromCharCode(parseInt(code, 16)) : '',
  );
  return /display.*(none|table-column)/is.test(unescaped);
}
