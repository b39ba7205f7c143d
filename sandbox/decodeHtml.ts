const SIGNS: Readonly<Record<string, string>> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  nbsp: ' ',
  '#39': "'",
  '#039': "'",
};

/** Text from between tags, with the signs that HTML writes as names. */
export const decodeHtml = (text: string) => text.replace(/&(#?\w+);/g, (name, sign: string) => SIGNS[sign] ?? name);

/** What markup says, on one line. */
export const htmlToText = (html: string) =>
  decodeHtml(html.replace(/<[^<>]*>/g, ' '))
    .replace(/\s+/g, ' ')
    .trim();
