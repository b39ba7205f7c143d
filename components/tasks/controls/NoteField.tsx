import { type ComponentProps, useState } from 'react';
import { listedTitle } from '#core/lib/listedTitle.ts';

const LONGEST = 20_000;

interface NoteFieldProps extends ComponentProps<'textarea'> {
  readonly value: string;
}

/** Of an endless note, it shows the beginning until somebody goes there: half a million lines would stop the page. */
export function NoteField({ value, readOnly, onFocus, ...props }: NoteFieldProps) {
  const [isWhole, setIsWhole] = useState(false);
  const shown = isWhole ? value : listedTitle(value, LONGEST);
  return (
    <textarea
      {...props}
      value={shown}
      readOnly={readOnly || shown !== value} // what is dropped into the beginning would be saved without the rest
      onFocus={(event) => {
        setIsWhole(true);
        onFocus?.(event);
      }}
    />
  );
}
