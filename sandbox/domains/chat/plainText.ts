import { isFormatted, type WrittenText } from '#core/lib/isFormatted.ts';
import { htmlToText } from '../../decodeHtml.ts';

/** "[#7:The map]" or "[#KES:#1f7a5c:<id>:The map]". */
const TASK = /\[#(?:[^\]:]+:#?\w+:(?=[a-f\d-]{36}:))?[^\]:]+:([^\]]+)\]/gi;

/** What a message says: without markup, and tasks by their titles. */
export function plainText(written: WrittenText): string {
  const text = isFormatted(written) ? htmlToText(written.message!) : (written.message ?? '');
  return text.replace(TASK, '$1').replace(/\s+/g, ' ').trim();
}
