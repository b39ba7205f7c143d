const ELEMENTS =
  'p|div|span|br|hr|b|i|u|em|strong|a|code|pre|blockquote|ul|ol|li|h[1-6]|img|mark|sup|sub|s|del|ins|table|thead|tbody|tr|td|th';
const TAG = new RegExp(`</?(?:${ELEMENTS})(?:\\s[^<>]*|/)?>`, 'i');

/** Whether a message was written in the formatted editor: it holds a whole tag, not just a "<b" of a formula. */
export const isHtmlText = (text: string) => TAG.test(text);
