import type { FocusEvent } from 'react';

/** For fields that begin with a name to be typed over, such as "New entry". */
export const selectAll = (isNew: boolean) => (event: FocusEvent<HTMLInputElement | HTMLTextAreaElement>) => {
  if (isNew) event.target.select();
};
