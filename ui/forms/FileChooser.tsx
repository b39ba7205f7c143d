import type { Ref } from 'react';

interface FileChooserProps {
  /** A click on it opens the system's window. */
  readonly ref: Ref<HTMLInputElement>;
  readonly label: string;
  /** All kinds when there is none. */
  readonly accept?: string;
  readonly multiple?: boolean;
  readonly onChoose: (files: readonly File[]) => void;
}

/** Lets people choose files in their system's window. It can't be seen: a button beside it opens it. */
export function FileChooser({ ref, label, accept, multiple = false, onChoose }: FileChooserProps) {
  return (
    <input
      ref={ref}
      type="file"
      aria-label={label}
      accept={accept}
      multiple={multiple}
      hidden
      onChange={({ target }) => {
        onChoose([...(target.files ?? [])]);
        target.value = ''; // so that the same file can be chosen again
      }}
    />
  );
}
