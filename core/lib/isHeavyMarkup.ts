/** Tags within each other, or cells beside each other. */
const MOST_OPEN = 1000;
/** With so many, the editor takes some seconds to open. */
const MOST_TAGS = 100_000;
/** A paragraph of so many pieces takes some seconds, too. */
const MOST_IN_BLOCK = 50_000;
/** Drawings have rules of their own, by which more can be open than is counted here. */
const MOST_WITH_DRAWINGS = 20_000;
/** Over all blocks, the squares of how many formats each repeats. */
const MOST_REPEATED = 5_000_000;
/** In one tag, besides what stands in quotes: cleaning takes long with 10,000 attributes. */
const MOST_LETTERS = 20_000;
/** With fewer tags, a text of up to `MOST_LETTERS` holds none of these. */
const FEW_TAGS = 300;

const WITHOUT_END = /^(?:area|base|br|col|embed|hr|img|input|link|meta|param|source|track|wbr)$/;
/** Old mails leave out their ends: they also end where the next of their kind begins. */
const ENDS_WITH_NEXT = /^(?:a|li|p|td|tr)$/;
/** Where a block ends before them, they go on in the next one. */
const FORMAT = /^(?:a|b|big|code|em|font|i|nobr|s|small|strike|strong|tt|u)$/;
/** By size: an end has no effect if something larger is open within. All other tags are smaller than these. */
const SIZES = [
  /^p$/,
  /^(?:li|option)$/,
  /^(?:address|article|aside|blockquote|button|center|d[dlt]|details|dialog|dir|div|fieldset|figcaption|figure|footer|form|h[1-6]|header|hgroup|listing|main|menu|nav|ol|pre|search|section|summary|ul)$/,
  /^t(?:body|d|foot|head|r)$/,
  /^(?:applet|marquee|object|select)$/,
  /^table$/,
  /^template$/,
];
const BLOCK = 2;
const PART_OF_TABLE = 3;
/** Only its own end leads out of it. */
const OBJECT = 4;

const BLANK = String.raw`\t\n\f\r `;
/** Bounded, or a tag with millions of them would be an error. */
const ATTRIBUTES = `(?:[${BLANK}/]+|[^${BLANK}/>][^${BLANK}/>=]*(?:[${BLANK}]*=[${BLANK}]*(?:"[^"]*"?|'[^']*'?|[^${BLANK}>]*))?){0,${MOST_LETTERS + 1}}`;
const TOKEN = new RegExp(
  [
    '<!--(?:-?>|[^]*?(?:--!?>|$))',
    '<(?:[!?]|/(?![a-z]))[^>]*',
    `<(?<text>iframe|noembed|noframes|script|style|textarea|title|xmp)(?=[${BLANK}/>])${ATTRIBUTES}(?<words>[^]*?)(?:</\\k<text>(?=[${BLANK}/>])|$)`,
    `<(?<slash>/?)(?<name>[a-z][^${BLANK}/>]*)${ATTRIBUTES}`,
  ].join('|'),
  'gi',
);

/** Within a drawing, a style may hold tags and open comments. Those around the styles of mails hold none. */
const HIDDEN_TAG = /<(?!!--[^<]*-->)/;

interface OpenTag {
  readonly name: string;
  readonly size: number;
  readonly written: string;
  /** A format whose block has ended. */
  readonly isLeft?: boolean;
}

/** Whether other people's markup would keep a browser busy, which looks through all open tags at each further one. */
export function isHeavyMarkup(html: string): boolean {
  if (html.length <= MOST_LETTERS && html.split('<', FEW_TAGS).length < FEW_TAGS) return false;
  const hasDrawing = /<(?:svg|math)/i.test(html);
  const open: OpenTag[] = [];
  let tags = 0;
  let repeated = 0;
  let columns = 0;
  let pieces = 0;
  for (const { 0: written, groups } of html.matchAll(TOKEN)) {
    const { slash, words } = groups!;
    if (hasDrawing && (HIDDEN_TAG.test(words ?? '') || written.startsWith('<![CDATA['))) return true;
    const letters = groups!.name?.replace(/[A-Z]+/g, (capitals) => capitals.toLowerCase()); // no others, as in browsers
    const name = letters?.replace(/^(?:th|caption)$/, 'td');
    if (!slash && ++tags > (hasDrawing ? MOST_WITH_DRAWINGS : MOST_TAGS)) return true;
    if (!name) continue;
    if (written.length > MOST_LETTERS && written.replace(/"[^"]*"|'[^']*'/g, '').length > MOST_LETTERS) return true;
    if (WITHOUT_END.test(name)) continue;
    const size = SIZES.findIndex((names) => names.test(name));
    if (size === PART_OF_TABLE && !open.some((tag) => tag.name === 'table')) continue;
    if (name === 'tr') columns = 0;
    if (slash || ENDS_WITH_NEXT.test(name)) endLast(name, size, open);
    if (slash) continue;
    if (name === 'td') columns++;
    pieces = size < 0 ? pieces + 1 : 0;
    open.push({ name, size, written });
    if (size >= 0) repeated += open.filter(({ isLeft }) => isLeft).length ** 2;
    if (open.length > MOST_OPEN || columns > MOST_OPEN) return true;
    if (pieces > MOST_IN_BLOCK || repeated > MOST_REPEATED) return true;
  }
  return false;
}

function endLast(name: string, size: number, open: OpenTag[]): void {
  const isFormat = FORMAT.test(name);
  const reach = isFormat ? BLOCK : size;
  const at = open.findLastIndex((tag) => tag.name === name || tag.size > reach || tag.size === OBJECT);
  if (open[at]?.name !== name) return;
  for (const tag of open.splice(at, isFormat ? 1 : Infinity)) {
    if (isFormat || tag.name === 'td') return; // what is left open in a cell ends with it
    const alike = open.filter(({ isLeft, written }) => isLeft && written === tag.written);
    if (FORMAT.test(tag.name) && alike.length < 3) open.push({ ...tag, isLeft: true });
  }
}
