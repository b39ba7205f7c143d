import { drawableText } from '../records/drawableText.ts';

/** Whether two descriptions say the same: blank paragraphs don't count, nor marks that records are read without. */
export const isSameDescription = (one: string | null | undefined, other: string | null | undefined): boolean =>
  withoutBlanks(one) === withoutBlanks(other);

const withoutBlanks = (html: string | null | undefined) =>
  drawableText(html ?? '')
    .replace(/<p>(?:\s|&nbsp;|<br\b[^<>]*>)*<\/p>/gi, '')
    .trim();
