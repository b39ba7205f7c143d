import { Fragment, Slice, type Node, type ResolvedPos } from '@tiptap/pm/model';

/** Of what is pasted: blank lines separate paragraphs; in a text without any, each line is one. */
export function readPlainText(text: string, place: ResolvedPos): Slice {
  const { schema } = place.doc.type;
  const { paragraph, hardBreak } = schema.nodes;
  const lines = text.replace(/\r\n?/g, '\n').replace(/(?<!\n)\n+$/, '');
  const blankLines = /\n\s*\n/;
  const paragraphs = lines.split(blankLines.test(lines) ? blankLines : '\n').map((words) => {
    const content = words
      .split('\n')
      .flatMap((line) => [hardBreak!.create(), ...(line ? [schema.text(line, place.marks())] : [])]);
    return paragraph!.create(null, content.slice(1));
  });
  return Slice.maxOpen(Fragment.from(paragraphs));
}

/** Of what is copied: a blank line between paragraphs, none in lists and tables. */
export function writePlainText({ content }: Slice): string {
  let text = '';
  content.descendants((node, _position, parent) => {
    if (!node.isTextblock) return;
    const separator = /list|table/.test(parent?.type.name ?? '') ? '\n' : '\n\n';
    text += (text && separator) + node.textBetween(0, node.content.size, undefined, writeLeaf);
  });
  return text;
}

function writeLeaf({ type, attrs }: Node): string {
  if (type.name === 'mention') return `@${attrs.label}`;
  return type.name === 'hardBreak' ? '\n' : '';
}
