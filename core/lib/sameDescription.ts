/** Whether two descriptions say the same: blank paragraphs don't count. */
export const isSameDescription = (one: string | null | undefined, other: string | null | undefined): boolean =>
  withoutBlanks(one) === withoutBlanks(other);

const withoutBlanks = (html: string | null | undefined) =>
  (html ?? '').replace(/<p>(?:\s|&nbsp;|<br\b[^<>]*>)*<\/p>/gi, '').trim();
