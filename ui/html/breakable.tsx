import { Fragment, type ReactNode } from 'react';
import { breakableParts } from '#core/lib/breakableParts.ts';

/** A stranger's text for a place where it takes several lines: however long, it is laid out at once. */
export function breakable(text: string): ReactNode {
  const parts = breakableParts(text);
  if (parts.length === 1) return text;
  return parts.map((part, at) => (
    <Fragment key={at}>
      {at > 0 && <wbr />}
      {part}
    </Fragment>
  ));
}
