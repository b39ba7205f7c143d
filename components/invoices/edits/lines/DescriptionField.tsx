import type { ReactNode } from 'react';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';

interface DescriptionFieldProps {
  readonly subject: string;
  readonly text: string;
  readonly content: ReactNode;
  /** Where typed words are kept until they are saved. */
  readonly place?: string;
  /** Gets what is typed at each key, and the former text when that is given up. */
  readonly onType?: (text: string) => void;
  readonly save: (text: string, from: string) => Promise<Refusal | void>;
}

/** What was done, to be changed. The field grows with its words. */
export function DescriptionField({ text, save, ...cell }: DescriptionFieldProps) {
  return (
    <EditableCell
      {...cell}
      label="Description"
      value={text}
      text={text}
      read={(typed) => typed.trim()}
      save={save}
      failureText="Couldn't save the description. Try again."
      className="tlm-quiet-input tlm-target text-left"
    >
      {(typed, onText) => (
        <textarea
          className="tlm-quiet-input field-sizing-content min-h-10"
          aria-label="Description"
          value={typed}
          onChange={({ target }) => onText(target.value)}
        />
      )}
    </EditableCell>
  );
}
