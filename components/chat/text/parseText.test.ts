/*
 * Runs parseText on short lines and on very long texts, and plainTextOf on whole messages. The
 * first table compares the pieces within a line, which `pieces` writes as short strings; the
 * second compares the kind and indent of the line itself. The last test holds parseText to its
 * limits and checks that the remainder comes back as one text.
 */
import { expect, test } from 'vitest';
import { plainTextOf } from '#core/chat/plainTextOf.ts';
import { type Line, parseText } from './parseText.ts';

const TASK = 'a0000000-0000-4000-8000-00000000000F';
/**
 * "Theo" is also the beginning of "Theo Okafor", so the rows show that the longer name wins. The
 * entry without a name must do no harm.
 */
const PEOPLE = [
  { name: 'Theo' },
  { name: 'Theo Okafor' },
  { name: '王伟' },
  { name: "Jean-Luc O'Neil" },
  { name: null },
];

/** "mention:Theo Okafor" and so on; text stands for itself. */
function pieces(line: string): string[] {
  // Fields are joined in the order in which the parser creates them, and empty ones drop out: a
  // task without a title is just "task:12". Only the first line is read, so a row must not contain
  // a line break.
  return parseText(line, PEOPLE)[0]!.pieces.map((piece) => {
    const { kind, ...fields } = piece;
    return kind === 'text' ? piece.text : `${kind}:${Object.values(fields).filter(Boolean).join('|')}`;
  });
}

test.each<[line: string, ...pieces: string[]]>([
  ['See https://example.test/a?b=(c).', 'See ', 'link:https://example.test/a?b=(c|https://example.test/a?b=(c', ').'],
  ['(mara.l+1@example.test)', '(', 'link:mara.l+1@example.test|mailto:mara.l+1@example.test', ')'],
  ['@theo okafor has it', 'mention:theo okafor', ' has it'],
  ['Ask @Theodora now', 'Ask ', 'mention:Theodora', ' now'],
  ["@王伟 and @Jean-Luc O'Neil", 'mention:王伟', ' and ', "mention:Jean-Luc O'Neil"],
  ['<a href="https://example.test/">', '<a href="', 'link:https://example.test/|https://example.test/', '">'],
  ['@Theo https://example.test', 'mention:Theo', ' ', 'link:https://example.test|https://example.test'],
  ['mail@ me', 'mail@ me'],
  [`On [#KES:#1f7a5c:${TASK}:The map]!`, 'On ', `task:${TASK}|The map|KES|#1f7a5c`, '!'],
  [
    '[#12:The map] [#12] [#kes] [#ТН] [#Kestrel-9]',
    'task:12|The map',
    ' ',
    'task:12',
    ' ',
    'project:kes',
    ' ',
    'project:ТН',
    ' [#Kestrel-9]',
  ],
])('%s', (line, ...expected) => {
  expect(pieces(line)).toEqual(expected);
});

test.each<[line: string, kind: Line['kind'], indent: number, rest: string]>([
  ['- [x] done', 'ticked box', 0, 'done'],
  ['[]', 'open box', 0, ''],
  ['  *   [ ]open', 'open box', 2, 'open'],
  [' - item', 'bullet', 1, 'item'],
  ['-5 degrees', 'plain', 0, '-5 degrees'],
  ['[xx] text', 'plain', 0, '[xx] text'],
])('the line "%s" is a %s', (line, kind, indent, rest) => {
  // The break at the end makes a second, empty line, and its "\r" must not stick to the rest of
  // the first.
  const [first, second] = parseText(`${line}\r\n`, []);
  expect(first).toEqual({ kind, indent, pieces: rest ? [{ kind: 'text', text: rest }] : [] });
  expect(second).toEqual({ kind: 'plain', indent: 0, pieces: [] });
});

test('a text that would keep a careless search busy for minutes is read at once', () => {
  const start = performance.now();
  // Most of these begin something that the next repetition interrupts, so a search that starts
  // over at each place would take time that grows with the square of the length.
  for (const part of ['[#1:', '@a ', 'a', 'a@a.', 'http://', '<b ', '1:']) parseText(part.repeat(20_000), PEOPLE);
  expect(performance.now() - start).toBeLessThan(15_000);
});

test('quotes show neither tags nor references, but each sign that somebody typed', () => {
  const said = (message: string, type: 'system' | null = null) => plainTextOf({ message, type, company_user_id: 7 });
  expect(said('<p>One</p><p>two</p>')).toBe('One two');
  expect(said(`@Theo: [#KES:#fff:${TASK}:The map], [#KES]`)).toBe('@Theo: The map, KES');
  // Here the tag is something that a person typed in a sentence, so it stays; in the system
  // message below, tags go although words stand before them.
  expect(said('Use <div> for the box')).toBe('Use <div> for the box');
  expect(said("Mara changed 'detail' to <p>The map</p>", 'system')).toBe("Mara changed 'detail' to The map");
});

test('only the beginning of an endless text is drawn piece by piece, and no letter of it is lost', () => {
  for (const part of ['\n', '[ ] a\n', '@Theo ', 'https://a.test ']) {
    const text = `${part.repeat(150_000)}end`;
    const lines = parseText(text, PEOPLE);
    // Each line costs one and each of its pieces another one, up to 2000. For "[ ] a" that makes
    // 1000 lines with a piece each; the remainder adds one line and one piece, 2002 in all.
    expect(lines.length + lines.flatMap((line) => line.pieces).length).toBeLessThan(2010);
    const last = lines.at(-1)!.pieces.at(-1)!;
    if (last.kind !== 'text') throw new Error(last.kind);
    expect(last.text.length).toBeGreaterThan(100_000);
    // Breaks beyond the 50,000th line have become blanks, so both sides are compared without
    // regard to breaks.
    expect(text.replaceAll('\n', ' ').endsWith(last.text.replaceAll('\n', ' '))).toBe(true);
    expect(last.text.split('\n').length).toBeLessThan(50_001);
  }
});
