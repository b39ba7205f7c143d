/** How zip files begin, and workbooks of the old form. */
const STARTS = ['PK\x03\x04', '\xd0\xcf\x11\xe0'];
/** Some tools save a page with a table under the name of the old form. */
const PAGE = /^(?:\xef\xbb\xbf)?\s*<(?:!doctype|html|head|meta|table|\?xml)\b/i;

/** Whether a file is one for spreadsheets, and no plain text. */
export function isWorkbook(bytes: Uint8Array): boolean {
  const start = String.fromCharCode(...bytes.subarray(0, 100));
  return STARTS.some((mark) => start.startsWith(mark)) || PAGE.test(start);
}
