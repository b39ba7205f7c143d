/** Nobody writes so many tags within each other, nor so many attributes into one. */
const MOST_OPEN = 1000;
/** With so many, a text takes about a second to open in the editor. */
const MOST_ELEMENTS = 25_000;
/** A shorter text has no room for any of these. */
const SHORT = 1000;

const setOf = (names: string): ReadonlySet<string> => new Set(names.split(' '));
const WITHOUT_END = setOf(
  'area base basefont bgsound br col embed frame hr image img input keygen link meta param source track wbr',
);
/** Where a block ends before them, they go on in the next one. */
const FORMATS = setOf('a b big code em font i nobr s small strike strong tt u');
/** Old mails leave out their ends: they also end where the next of their kind begins, or the block around them ends. */
const ITEMS = setOf('p li dd');
const CELLS = setOf('tbody tfoot thead tr td');
/** Of the same kind. */
const SAME: Readonly<Record<string, string>> = { dt: 'dd', th: 'td' };
/** Their beginnings end a paragraph, their ends all items in them. */
const BLOCKS = setOf(
  'address article aside blockquote center details dialog dir div dl fieldset figcaption figure footer form h1 h2 h3 h4 h5 h6 header hgroup listing main menu nav ol pre search section summary ul',
);
/** What stands in them is text, up to their own end. */
const TEXTS = setOf('iframe noembed noframes script style textarea title xmp');

/** A comment or the like, or the beginning of a tag. */
const TOKEN =
  /<(?:!--(?:-?>|[^]*?(?:--!?>|$))|[!?][^>]*|\/(?![a-z])[^>]*|(?<slash>\/?)(?<name>[a-z][^\t\n\f\r />]*))/gi;
const TAG = /<(?<slash>\/?)(?<name>[a-z][^\t\n\f\r />]*)/gi;
const ATTRIBUTE =
  /[\t\n\f\r /]*[^\t\n\f\r />][^\t\n\f\r />=]*(?:[\t\n\f\r ]*=[\t\n\f\r ]*(?:"[^"]*(?:"|$)|'[^']*(?:'|$)|[^\t\n\f\r "'>][^\t\n\f\r >]*)?)?/y;

/**
 * Whether other people's markup would keep a browser busy: its time grows with the square of the tags that are open at once,
 * and formats that were left open are repeated in each block. In doubt a tag counts as open.
 */
export function isHeavyMarkup(html: string): boolean {
  if (html.length < SHORT) return false;
  const token = new RegExp(TOKEN);
  const attribute = new RegExp(ATTRIBUTE);
  const tags = new OpenTags();
  let hasDrawing = false;
  for (let match = token.exec(html); match && !tags.areTooMany; match = token.exec(html)) {
    const name = match.groups!.name?.toLowerCase();
    const isText = TEXTS.has(name!);
    if (hasDrawing && (!name || isText)) {
      // Within a drawing, comments and texts end elsewhere than they do around it.
      tags.startAll(html.slice(match.index));
      break;
    }
    if (!name) {
      tags.elements++;
      continue;
    }

    let attributes = 0;
    attribute.lastIndex = token.lastIndex;
    for (; attribute.test(html); token.lastIndex = attribute.lastIndex) attributes++;
    if (attributes > MOST_OPEN) return true;

    hasDrawing ||= name === 'svg' || name === 'math';
    if (match.groups!.slash) tags.end(name);
    else if (!isText) tags.start(name, html.slice(match.index, token.lastIndex));
    else {
      const end = new RegExp(`</${name}(?=[\\t\\n\\f\\r />])|$`, 'gi');
      end.lastIndex = token.lastIndex;
      end.test(html);
      tags.startAll(html.slice(token.lastIndex, end.lastIndex)); // a text in a wrong place is none: its tags count
      token.lastIndex = end.lastIndex;
    }
  }
  return tags.areTooMany;
}

interface OpenBlock {
  readonly name: string;
  readonly around: OpenBlock | undefined;
  readonly formats: OpenPhrase[];
  isOpen: boolean;
}

interface OpenPhrase {
  readonly written: string;
  around: OpenBlock | undefined;
  isOpen: boolean;
  /** The block around it has ended first. */
  isLeft: boolean;
}

class OpenTags {
  elements = 0;
  private count = 0;
  private block: OpenBlock | undefined;
  private readonly phrases = new Map<string, OpenPhrase[]>();
  /** How many formats the next block repeats: of equal ones, no more than three. */
  private left = 0;
  private readonly equal = new Map<string, number>();

  get areTooMany(): boolean {
    return this.count > MOST_OPEN || this.elements > MOST_ELEMENTS;
  }

  /** Of a text that may be markup. */
  startAll(text: string): void {
    for (const { index, groups } of text.matchAll(TAG)) {
      if (groups!.slash) this.elements++;
      else this.start(groups!.name!.toLowerCase(), String(index));
    }
  }

  start(name: string, written: string): void {
    this.elements++;
    if (WITHOUT_END.has(name)) return;
    if (isPhrase(name)) {
      const phrase = { written, around: this.block, isOpen: true, isLeft: false };
      if (FORMATS.has(name)) this.block?.formats.push(phrase);
      const same = this.phrases.get(name);
      if (same) same.push(phrase);
      else this.phrases.set(name, [phrase]);
    } else {
      const kind = SAME[name] ?? name;
      if (BLOCKS.has(kind) || ITEMS.has(kind)) this.endBlock('p', () => false);
      if (CELLS.has(kind)) this.endBlock(kind, isInCell);
      else if (ITEMS.has(kind)) this.endBlock(kind, () => false);
      this.elements += this.left;
      this.block = { name: kind, around: this.block, formats: [], isOpen: true };
    }
    this.count++;
  }

  /** An end doesn't count where another block within keeps its tag open. */
  end(name: string): void {
    const before = this.count;
    const kind = SAME[name] ?? name;
    if (isPhrase(name)) this.endPhrase(name);
    else if (kind === 'table' || CELLS.has(kind)) this.endBlock(kind, isInCell);
    else this.endBlock(kind, (other) => ITEMS.has(other) && (ITEMS.has(kind) || BLOCKS.has(kind)));
    if (!isPhrase(name)) this.elements += this.left;
    if (this.count === before) this.elements++;
  }

  private endPhrase(name: string): void {
    const phrase = this.phrases.get(name)?.at(-1);
    if (!phrase) return;
    while (phrase.around?.isOpen === false) phrase.around = phrase.around.around;
    let { block } = this;
    while (block && block !== phrase.around && FORMATS.has(name) && ITEMS.has(block.name)) block = block.around;
    if (block !== phrase.around) return;
    this.phrases.get(name)!.pop();
    this.count--;
    phrase.isOpen = false;
    if (phrase.isLeft) this.countLeft(phrase, -1);
  }

  private endBlock(kind: string, isPassed: (other: string) => boolean): void {
    let ended = this.block;
    while (ended && ended.name !== kind && isPassed(ended.name)) ended = ended.around;
    if (ended?.name !== kind) return;
    for (let { block } = this; block !== ended.around; block = block!.around) {
      block!.isOpen = false;
      this.count--;
      for (const format of block!.formats) if (format.isOpen) this.countLeft(format, 1);
    }
    this.block = ended.around;
  }

  private countLeft(format: OpenPhrase, change: 1 | -1): void {
    const before = this.equal.get(format.written) ?? 0;
    this.equal.set(format.written, before + change);
    this.left += Math.min(before + change, 3) - Math.min(before, 3);
    format.isLeft = true;
  }
}

const isPhrase = (name: string) => name === 'span' || FORMATS.has(name);
const isInCell = (name: string) => ITEMS.has(name) || CELLS.has(name);
