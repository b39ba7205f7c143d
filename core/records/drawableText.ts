/** As Unicode has it for streams of text (UAX #15). No language needs more than a few. */
export const MOST_MARKS = 30;
/** Shorter texts aren't searched for marks that markup keeps apart: there are too few to stop a page. */
const LONG_TEXT = 10_000;

/** What a browser draws into the letter before it, also with signs in between that nobody sees. */
const MARK = String.raw`[\p{M}\p{Cf}\p{Emoji_Modifier}\u0e33\u0eb3]`;
const PILE = new RegExp(`${MARK}{${MOST_MARKS + 1}}`, 'u');
/** Tags and references stand between marks, but part none of them. */
const MARK_OR_MARKUP = new RegExp(String.raw`${MARK}|<[^<>]*>|&(?:#\w+|[A-Za-z]+);?`, 'gu');
const IS_MARK = new RegExp(`^${MARK}$`, 'u');
/** Names of marks and unseen signs in references. */
const NAMES =
  'DownBreve|tdot|TripleDot|DotDot|shy|zwn?j|lrm|rlm|ZeroWidthSpace|Negative\\w+Space|NoBreak|af|ApplyFunction|it|InvisibleTimes|ic|InvisibleComma';
const NAMED_MARK = new RegExp(`^&(?:${NAMES});?$`);
/** What most texts lack, found in a picture of 5 MB within some milliseconds. */
const MAY_HOLD_MARKS = new RegExp(`[\\u00ad\\u0300-\\u200f\\u2028-\\u202e\\u2060-\\uffff]|&(?:#|${NAMES})`);

/** Nobody writes more of them in one text, and a browser needs the square of their number. */
const MOST_TURNS = 5_000;
const TURN = /[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g;
/** Thai, Lao, Burmese and Khmer have no blanks between words, but between sentences. */
const UNSPACED = /[\u0e00-\u0eff\u1000-\u109f\u1780-\u17ff]+/g;
const LONGEST_SENTENCE = 5_000;

/**
 * The text without what a browser would take minutes to draw, and no page could be used meanwhile: more than 30 marks on a
 * letter, thousands of marks that turn the direction, and a sentence that finds no end.
 */
export function drawableText(text: string): string {
  const limited = mayPile(text) ? limitMarks(text) : text;
  if (text.length <= LONG_TEXT) return limited;
  let turns = 0;
  const turned = limited.replace(TURN, (mark) => (++turns > MOST_TURNS ? '' : mark));
  return hasEndlessSentence(turned) ? turned.replace(UNSPACED, parted) : turned;
}

function hasEndlessSentence(text: string): boolean {
  for (let at = LONGEST_SENTENCE; at < text.length; at += LONGEST_SENTENCE) {
    if (text.charCodeAt(at) >= 0xe00) return true;
  }
  return false;
}

/** With an unseen place for a new line in it. */
function parted(sentence: string): string {
  const count = Math.ceil(sentence.length / LONGEST_SENTENCE);
  const parts = Array.from({ length: count }, (_, at) =>
    sentence.slice(at * LONGEST_SENTENCE, (at + 1) * LONGEST_SENTENCE),
  );
  return parts.join('\u200b');
}

function limitMarks(text: string): string {
  let end = -1;
  let marks = 0;
  return text.replace(MARK_OR_MARKUP, (found, at: number) => {
    if (at !== end) marks = 0;
    end = at + found.length;
    if (found[0] === '<') return found;
    if (found[0] === '&' && !isReferenceToMark(found)) marks = 0;
    else if (++marks > MOST_MARKS) return '';
    return found;
  });
}

/** Runs for each text of each record. One of 31 marks in a row is at one of these places, and none comes before U+0300. */
function mayPile(text: string): boolean {
  for (let at = MOST_MARKS; at < text.length; at += MOST_MARKS + 1) {
    const code = text.charCodeAt(at);
    if (code >= 0x300 || code === 0xad) return PILE.test(text) || isLongMarkup(text);
  }
  return isLongMarkup(text);
}

const isLongMarkup = (text: string) => text.length > LONG_TEXT && MAY_HOLD_MARKS.test(text);

function isReferenceToMark(reference: string): boolean {
  const [, hex, decimal] = /^&#(?:x([\da-f]+)|(\d+))/i.exec(reference) ?? [];
  if (!hex && !decimal) return NAMED_MARK.test(reference);
  const code = hex ? parseInt(hex, 16) : Number(decimal);
  return code <= 0x10ffff && IS_MARK.test(String.fromCodePoint(code));
}

/** The same for all texts of a value that came as JSON. What has no such text stays the same object. */
export function drawableTexts<Value>(value: Value): Value {
  if (typeof value === 'string') return drawableText(value) as Value;
  if (typeof value !== 'object' || value === null) return value;
  let copy: Record<string, unknown> | undefined;
  for (const key in value) {
    const limited = drawableTexts(value[key]);
    if (limited === value[key]) continue;
    copy ??= (Array.isArray(value) ? [...value] : { ...value }) as Record<string, unknown>;
    copy[key] = limited;
  }
  return (copy as Value) ?? value;
}
