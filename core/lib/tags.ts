const ELEMENTS =
  'p|div|span|br|hr|b|i|u|em|strong|a|code|pre|blockquote|ul|ol|li|h[1-6]|img|mark|sup|sub|s|del|ins|table|thead|tbody|tr|td|th';
const REST = '(?:\\s[^<>]*|/)?>';
const TAG = new RegExp(`</?(?:${ELEMENTS})${REST}`, 'i');
const FIRST_TAG = new RegExp(`^\\s*<(?:${ELEMENTS})${REST}`, 'i');

/** Whether a whole tag of formatted text stands anywhere in a text, not just the "<b" of a formula. */
export const holdsTag = (text: string) => TAG.test(text);

/** Whether a text begins with such a tag, as all do that the formatted editor writes. */
export const beginsWithTag = (text: string) => FIRST_TAG.test(text);
