/**
 * The number of a check or a transfer as others may have written it, too: "#10 517" is 10517. Empty for a word such as
 * "ACH", which is no number: it stands with each payment.
 */
export const plainNumber = (typed: string | null): string =>
  /\d/.test(typed ?? '') ? typed!.toLowerCase().replace(/[\s#.-]/g, '') : '';
