/** What a word of a promise can link to, by the character that begins the link. */
const COMMITMENT_KINDS = {
  '@': 'person',
  ':': 'project',
  ';': 'client',
  '#': 'task',
  '!': 'date',
} as const;

export type CommitmentTrigger = keyof typeof COMMITMENT_KINDS;
type CommitmentKind = (typeof COMMITMENT_KINDS)[CommitmentTrigger];

/** A link of the text: "@[Priya Nair](1002)". */
export interface CommitmentToken {
  readonly trigger: CommitmentTrigger;
  readonly kind: CommitmentKind;
  readonly display: string;
  /** Of the record, or for a date "YYYY-MM-DD" or "YYYY-MM-DD HH:mm:ss". */
  readonly id: string;
}

type CommitmentSegment = string | CommitmentToken;

// The name ends where "](" begins the id. It may hold brackets by themselves. Bounded, since each opening is read on from.
const TOKEN = /([@:;#!])\[((?:(?!\]\()[^\n\r]){1,1000})\]\(([^)]{1,1000})\)/g;

/** The text of a promise in its pieces, in order; none of them is empty. */
export function readCommitment(description: string | null | undefined): readonly CommitmentSegment[] {
  const text = description ?? '';
  const segments: CommitmentSegment[] = [];
  let end = 0;
  for (const { 0: token, 1: sign, 2: display, 3: id, index } of text.matchAll(TOKEN)) {
    const trigger = sign as CommitmentTrigger;
    if (index > end) segments.push(text.slice(end, index));
    segments.push({ trigger, kind: COMMITMENT_KINDS[trigger], display: display!, id: id! });
    end = index + token.length;
  }
  if (end < text.length) segments.push(text.slice(end));
  return segments;
}

/** For titles: links read as what they show. */
export function commitmentPlainText(description: string | null | undefined): string {
  return readCommitment(description)
    .map((segment) => (typeof segment === 'string' ? segment : segment.display))
    .join('')
    .replace(/\s+/g, ' ')
    .trim();
}

/** Writes a link. Brackets in its name would end it. */
export function commitmentToken(trigger: CommitmentTrigger, display: string | null | undefined, id: string | number) {
  return `${trigger}[${(display ?? '').replace(/[[\]()]/g, '')}](${id})`;
}

/** What the first link of a kind leads to. */
export function firstTokenId(description: string | null | undefined, trigger: CommitmentTrigger): string | null {
  for (const segment of readCommitment(description)) {
    if (typeof segment !== 'string' && segment.trigger === trigger) return segment.id;
  }
  return null;
}
