import { parseInertly } from '../lib/html.ts';
import type { Id } from '../lib/sameId.ts';
import { beginsWithTag } from '../lib/tags.ts';
import { parseLine, type Piece } from './parseLine.ts';

type People = readonly { readonly id: Id; readonly name?: string | null }[];

/**
 * What somebody has typed in a plain field, as the message that is sent and saved. One that begins with a tag would be read
 * as markup, so it becomes paragraphs that show each sign, with its links and mentions as the formatted editor writes them.
 * References stay as they are: they work there as well.
 */
export function typedMessage(typed: string, people: People): string {
  if (!beginsWithTag(typed)) return typed;
  const body = parseInertly('');
  const page = body.ownerDocument;
  for (const lines of visibleBlanks(typed).trimEnd().split('\n\n')) {
    const paragraph = page.createElement('p');
    for (const [at, line] of lines.split('\n').entries()) {
      if (at > 0) paragraph.append(page.createElement('br'));
      paragraph.append(...parseLine(line, people).map((piece) => toNode(piece, people, page)));
    }
    body.append(paragraph);
  }
  return body.innerHTML;
}

/** What was typed, if that is all that a message shows; none for one that only the formatted editor can write. */
export function typedText(message: string, people: People): string | undefined {
  if (!beginsWithTag(message)) return message;
  const body = parseInertly(message);
  for (const end of body.querySelectorAll('br')) end.replaceWith('\n');
  const paragraphs = [...body.children].map(({ textContent }) => textContent);
  const text = paragraphs.join('\n\n').replaceAll('\u00a0', ' ');
  return typedMessage(text, people) === message ? text : undefined;
}

/** Markup shows several blanks as one, and none at the beginning of a line: code would lose its shape. */
const visibleBlanks = (text: string) => text.replaceAll('\t', '    ').replace(/^ | (?= )/gm, '\u00a0');

function toNode(piece: Piece, people: People, page: Document): Node | string {
  switch (piece.kind) {
    case 'text':
      return piece.text;
    case 'link': {
      const link = page.createElement('a');
      link.setAttribute('href', piece.href);
      link.textContent = piece.text;
      return link;
    }
    case 'mention': {
      const person = people.find(({ name }) => name?.toLowerCase() === piece.name.toLowerCase());
      if (!person) return `@${piece.name}`;
      const mention = page.createElement('span');
      mention.className = 'mention';
      Object.assign(mention.dataset, { type: 'mention', id: String(person.id), label: piece.name });
      mention.textContent = `@${piece.name}`;
      return mention;
    }
    case 'task': {
      const { acronym, color, id, title } = piece;
      return `[#${[acronym, color, id, title].filter((part) => part !== undefined).join(':')}]`;
    }
    case 'project':
      return `[#${piece.acronym}]`;
  }
}
