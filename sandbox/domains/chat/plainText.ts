import { isFormatted, type WrittenText } from '#core/lib/isFormatted.ts';
import { htmlToText } from '../../decodeHtml.ts';

/** "[#7:The map]" or "[#KES:#1f7a5c:<id>:The map]". Bounded, or a text of openings alone would take minutes. */
const TASK = /\[#(?:[^\]:]{1,40}:#?\w{1,40}:(?=[a-f\d-]{36}:))?[^\]:]{1,40}:([^\]]{1,1000})\]/gi;

/** What a message says: without markup, and tasks by their titles. */
export function plainText(written: WrittenText): string {
  const text = isFormatted(written) ? htmlToText(written.message!) : (written.message ?? '');
  return text.replace(TASK, '$1').replace(/\s+/g, ' ').trim();
}
