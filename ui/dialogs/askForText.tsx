import { useId, useRef, useState, type SyntheticEvent } from 'react';
import { Dialog } from './Dialog.tsx';
import { openDialog } from './openDialog.ts';

export interface TextQuestion {
  readonly title: string;
  /** Names the field. */
  readonly label: string;
  /** What stands in the field at first. */
  readonly value?: string;
  /** What is wrong with a text, if anything; the dialog says so and stays. */
  readonly findFault?: (text: string) => string | undefined;
}

/** Asks for a line of text. Resolves to nothing when the person cancels, and to '' when they empty the field. */
export async function askForText(question: TextQuestion): Promise<string | undefined> {
  let answer: string | undefined;
  await openDialog((close) => <TextDialog {...question} onAnswer={(text) => (answer = text)} close={close} />);
  return answer;
}

interface TextDialogProps extends TextQuestion {
  readonly onAnswer: (text: string) => void;
  readonly close: () => void;
}

function TextDialog({ title, label, value = '', findFault, onAnswer, close }: TextDialogProps) {
  const field = useRef<HTMLInputElement>(null);
  const fieldId = useId();
  const faultId = useId();
  const [text, setText] = useState(value);
  const [fault, setFault] = useState<string>();

  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    const found = findFault?.(text);
    setFault(found);
    if (found) return field.current?.focus();
    onAnswer(text);
    close();
  };

  return (
    <Dialog name={title} initialFocus={field} onClose={close} className="w-96">
      <form className="flex flex-col gap-4 overflow-y-auto px-5 pt-5 pb-4" onSubmit={submit}>
        <h2 className="text-16 font-semibold">{title}</h2>
        <div>
          <label className="input-label" htmlFor={fieldId}>
            {label}
          </label>
          <input
            ref={field}
            id={fieldId}
            className="tlm-form-input"
            value={text}
            aria-invalid={fault !== undefined}
            aria-describedby={faultId}
            onFocus={(event) => event.target.select()}
            onChange={(event) => setText(event.target.value)}
          />
          <span id={faultId} role="alert" className="tlm-hint is-error">
            {fault}
          </span>
        </div>
        <div className="flex justify-end gap-2">
          <button type="button" className="tlm-btn btn-secondary" onClick={close}>
            Cancel
          </button>
          <button type="submit" className="tlm-btn btn-primary">
            Save
          </button>
        </div>
      </form>
    </Dialog>
  );
}
