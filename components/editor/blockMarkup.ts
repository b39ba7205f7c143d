import { getHTMLFromFragment } from '@tiptap/core';
import { DOMParser, Fragment, type Node, type Schema } from '@tiptap/pm/model';
import { parseInertly } from '#core/lib/html.ts';
import { BLOCKS, settleLineBreaks, TEXTS } from './settleLineBreaks.ts';

/**
 * Of the blocks of a text. One that was read keeps its own, with the colours and whatever else the editor doesn't know,
 * until it is changed: then it is another object. All others are the same objects as before.
 */
const markup = new WeakMap<Node, string>();

export function writeMarkup(text: Node): string {
  return text.children.map(writeBlock).join('');
}

function writeBlock(block: Node): string {
  const known = markup.get(block);
  if (known !== undefined) return known;
  const html = getHTMLFromFragment(Fragment.from(block), block.type.schema);
  markup.set(block, html);
  return html;
}

export function readMarkup(html: string, schema: Schema): Node {
  const body = parseInertly(html);
  settleLineBreaks(body);
  // All white space counts, unless line breaks show that it only makes the markup easier to read.
  const isSource = body.childElementCount > 0 && html.replace(/<pre.*?(?:<\/pre>|$)/gis, '').includes('\n');
  const options = { preserveWhitespace: !isSource };
  return schema.topNodeType.createAndFill(null, [...readBlocks(body, DOMParser.fromSchema(schema), options)])!;
}

/** Reads each block by itself, and what stands between two of them. */
function* readBlocks(parent: Element, parser: DOMParser, options: object): Generator<Node> {
  const read = (from: number, to: number) => parser.parse(parent, { ...options, from, to }).children;
  let next = 0;
  for (const [at, element] of [...parent.childNodes].entries()) {
    if (!(element instanceof Element && element.matches(BLOCKS))) continue;
    yield* read(next, at).filter(isFilled);
    next = at + 1;
    if (element.matches(`div:has(> :is(${BLOCKS}))`)) {
      yield* readBlocks(element, parser, options);
      continue;
    }
    const blocks = read(at, next);
    if (blocks.length === 1) markup.set(blocks[0]!, element.outerHTML);
    yield* element.matches(TEXTS) ? blocks : blocks.filter(isFilled);
  }
  yield* read(next, parent.childNodes.length).filter(isFilled);
}

function isFilled({ isTextblock, content }: Node): boolean {
  return !isTextblock || content.size > 0;
}
