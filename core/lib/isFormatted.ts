import { type Author, isFromProgram } from './isFromProgram.ts';
import { beginsWithTag, holdsTag } from './tags.ts';

/** A message, or what a quote or an event tells of it. */
export interface WrittenText extends Author {
  readonly message?: string | null;
}

/**
 * Whether a message is markup. What people write is only if it begins with a tag, as all do that editors write: "Use <div>
 * for the box" means that tag. In the program's own lines one may stand anywhere.
 */
export function isFormatted(written: WrittenText): boolean {
  const text = written.message ?? '';
  return isFromProgram(written) ? holdsTag(text) : beginsWithTag(text);
}
