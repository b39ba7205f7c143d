import { defaultTreeAdapter, type DefaultTreeAdapterTypes, html, parseFragment, serialize } from 'parse5';

type Node = DefaultTreeAdapterTypes.ChildNode;

/** Pages show nothing of what is written in them; of a `select`, browsers differ. */
const WITHOUT_TEXT = [
  ...['annotation-xml', 'audio', 'desc', 'foreignobject', 'iframe', 'math', 'mi', 'mn', 'mo', 'ms', 'mtext', 'noembed'],
  ...['noframes', 'noscript', 'plaintext', 'script', 'select', 'selectedcontent', 'style', 'svg', 'template', 'title'],
  ...['video', 'xmp'],
];
/** All others could hold words that nobody sees, and so could addresses that no page opens. */
const ATTRIBUTES = ['href', 'src'];
const OPENED = /^(https?:|mailto:|tel:|\/)/i;
/** Browsers put nothing deeper, and whoever reads it would run out of stack. */
const DEEPEST = 500;

/**
 * Of a text that people wrote, what they see when they read it: an agent follows what it reads, so nothing may be for its
 * eyes alone. Left out are comments, hidden elements, and what has to be unfolded first.
 */
export function visibleMarkup(text: string): string {
  if (!/<[a-z/!?]/i.test(text)) return text; // no markup
  // As the web client reads it before it is shown.
  const shown = parseFragment(defaultTreeAdapter.createElement('body', html.NS.HTML, []), text, {
    scriptingEnabled: false,
  });
  leaveVisible(shown);
  return serialize(shown);
}

function leaveVisible(parent: DefaultTreeAdapterTypes.ParentNode, depth = 0): void {
  if (depth === DEEPEST) parent.childNodes = [];
  const isFolded = parent.nodeName === 'details';
  const shown = isFolded ? parent.childNodes.filter(({ nodeName }) => nodeName === 'summary') : parent.childNodes;
  parent.childNodes = (isFolded ? shown.slice(0, 1) : shown).filter(isVisible);
  for (const child of parent.childNodes) {
    if (!('attrs' in child)) continue;
    child.attrs = child.attrs.filter(({ name, value }) => ATTRIBUTES.includes(name) && OPENED.test(value));
    leaveVisible(child, depth + 1);
  }
}

function isVisible(node: Node): boolean {
  if (!('attrs' in node)) return node.nodeName === '#text';
  const { hidden, style = '' } = Object.fromEntries(node.attrs.map(({ name, value }) => [name, value]));
  return hidden === undefined && !hides(style) && !WITHOUT_TEXT.includes(node.tagName);
}

function hides(style: string): boolean {
  const unescaped = style.replace(/\\([\da-f]{1,6}\s?)?/gi, (_, code?: string) =>
    code ? String.fromCodePoint(Math.min(parseInt(code, 16), 0x10ffff)) : '',
  );
  const declarations = style.includes('/*') ? [unescaped] : unescaped.split(';'); // a comment may hold a semicolon
  return declarations.some((text) => /display/i.test(text) && /none/i.test(text)); // the web client knows no other way
}
