const NUMBER = String.raw`\d+(?:[.,\u00A0\u202F]\d+)*(?:\s?(?:k|m|bn|thousand|million|billion)\b)?`;
const SIGN = String.raw`(?:US\$|[$€£]|USD\s)`;
const CURRENCY = String.raw`\s?(?:[$€£]|USD\b|(?:US )?dollars?\b|cents?\b)`;
/** Without a currency, only thousands and cents tell an amount from a count. */
const UNMARKED = String.raw`(?<![\d.,])(?:\d{1,3}(?:,\d{3})+(?:\.\d+)?|\d+\.\d\d)(?![\d%]|[.,]\d|\s?(?:h|hrs?|hours?|days?)\b)`;

const AMOUNT = new RegExp(
  String.raw`([-−]?${SIGN}\s?[-−]?${NUMBER}(?:\s?[-–]\s?${NUMBER})?|[-−]?(?<!\d[.,\u00A0\u202F]?)${NUMBER}${CURRENCY}|[-−]?${UNMARKED})`,
  'gi',
);

/** A sentence in pieces: plain words at the even places, the amounts of money among them at the odd ones. */
export const splitAmounts = (sentence: string): readonly string[] => sentence.split(AMOUNT);
