import { type KeyboardEvent, type ReactNode, useContext, useRef, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { type FieldErrors, FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { TextField } from '#ui/forms/TextField.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import type { OpenTask } from '../open/openTask.ts';
import { type TaskData, toTaskData } from '../open/taskData.ts';
import { type AmountName, findAmountErrors } from './amountErrors.ts';

export interface EditedTask {
  readonly taskData: TaskData;
  readonly setTaskData: (changes: Partial<TaskData>) => void;
  /** As the server knows it. */
  readonly saved: Task | undefined;
  /** Saves one field of a task that exists. */
  readonly onAutoUpdate?: OpenTask['handleAutoUpdateTask'];
}

interface SavedFieldProps extends EditedTask {
  readonly name: AmountName | 'branch';
  readonly label: string;
  readonly placeholder: string;
  /** Stands before the label. */
  readonly icon?: ReactNode;
}

/** A field that is saved when it is left, or with Enter, where its text has changed. A refused text stays in it. */
export function SavedField({ name, label, placeholder, taskData, setTaskData, saved, onAutoUpdate }: SavedFieldProps) {
  const ofForm = useContext(FieldErrorsContext);
  const [errors, setErrors] = useState<FieldErrors>();
  const sent = useRef<string>(undefined);
  const value = taskData[name];
  const isAmount = name !== 'branch';

  const save = async () => {
    const text = value.trim();
    const wrong = isAmount ? findAmountErrors({ [name]: text }) : undefined;
    if (wrong) return setErrors(wrong);
    const before = saved && toTaskData(saved)[name];
    const isSame =
      before !== undefined && (isAmount && text && before ? Number(text) === Number(before) : text === before);
    if (isSame) return value !== before && setTaskData({ [name]: before });
    if (!onAutoUpdate || sent.current === text) return;
    sent.current = text;
    const isSaved = await onAutoUpdate(name, text);
    if (sent.current === text) sent.current = undefined;
    setErrors(isSaved ? undefined : { [name]: 'Not saved yet. Press Enter to try again.' });
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Enter' && !event.repeat && !isComposing(event.nativeEvent)) void save();
  };

  return (
    <div role="presentation" onBlur={() => void save()} onKeyDown={onKeyDown}>
      <FieldErrorsContext value={errors ?? ofForm}>
        <TextField
          name={name}
          label={label}
          placeholder={placeholder}
          value={value}
          inputMode={isAmount ? 'decimal' : undefined} // a number field would take "90,10" for 9010
          autoComplete="off"
          onChange={(text) => setTaskData({ [name]: text })}
        />
      </FieldErrorsContext>
    </div>
  );
}
