import { type DefaultTreeAdapterTypes, parseFragment } from 'parse5';
import { visibleMarkup } from '../../agent-tools/visibleMarkup.ts';

/** Their text goes on in the line that it stands in. */
const WITHIN_LINES = [
  ...['a', 'abbr', 'b', 'code', 'del', 'em', 'font', 'i', 'ins', 'kbd', 'mark', 'q', 's', 'samp', 'small', 'span'],
  ...['strike', 'strong', 'sub', 'sup', 'u', 'var', 'wbr'],
];

/** What people read of a formatted text, in one line. */
export function visibleText(html: string | null | undefined): string {
  return textOf(parseFragment(visibleMarkup(html ?? '')))
    .replace(/\s+/g, ' ')
    .trim();
}

function textOf(node: DefaultTreeAdapterTypes.Node): string {
  if ('value' in node) return node.value;
  if (!('childNodes' in node)) return '';
  const text = node.childNodes.map(textOf).join('');
  return WITHIN_LINES.includes(node.nodeName) ? text : ` ${text} `;
}
