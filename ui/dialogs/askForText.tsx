import { useState } from 'react';
import { FormField } from '../forms/FormField.tsx';
import type { Refusal } from '../forms/refusal.ts';
import { TextInput } from '../forms/TextInput.tsx';
import { FormDialog } from './FormDialog.tsx';
import { openDialog } from './openDialog.ts';

export interface TextQuestion {
  readonly title: string;
  /** Names the field. */
  readonly label: string;
  /** What stands in the field at first. */
  readonly value?: string;
  /** Saves the text. The dialog stays until that succeeded; a refusal stands in it. */
  readonly save: (text: string) => Promise<Refusal | void>;
}

/** Asks for a line of text. Resolves to it once it is saved ('' for an emptied field), to nothing when the person cancels. */
export async function askForText(question: TextQuestion): Promise<string | undefined> {
  let answer: string | undefined;
  await openDialog((close) => <TextDialog {...question} onSaved={(text) => (answer = text)} close={close} />);
  return answer;
}

interface TextDialogProps extends TextQuestion {
  readonly onSaved: (text: string) => void;
  readonly close: () => void;
}

function TextDialog({ title, label, value = '', save, onSaved, close }: TextDialogProps) {
  const [text, setText] = useState(value);

  async function submit() {
    const refusal = await save(text);
    if (refusal) return refusal;
    onSaved(text);
    close();
  }

  return (
    <FormDialog title={title} className="w-96" isChanged={text !== value} onClose={close} save={submit}>
      <FormField name="text" label={label} value={text}>
        {(control) => (
          <TextInput {...control} value={text} ref={selectAll} onChange={(event) => setText(event.target.value)} />
        )}
      </FormField>
    </FormDialog>
  );
}

/** As `ref`: typing replaces the first text, but not one that was refused. */
function selectAll(field: HTMLInputElement | null): void {
  field?.focus();
  field?.select();
}
