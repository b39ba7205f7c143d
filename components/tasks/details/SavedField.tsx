/*
 * Draws one text field of a task and saves it by itself. Typing goes straight into the shared task
 * data, and leaving the field or pressing Enter compares that text with the saved task and sends
 * it if it differs. A wrong amount, or a text that did not get saved, is turned into an error that
 * reaches the TextField through FieldErrorsContext. No error of its own shows while somebody is
 * typing.
 */
import { type KeyboardEvent, type ReactNode, useContext, useMemo, useRef, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { TextField } from '#ui/forms/TextField.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { type AmountName, findAmountErrors, toSentText } from '../open/amountErrors.ts';
import type { OpenTask } from '../open/openTask.ts';
import type { TaskData } from '../open/taskData.ts';

/**
 * What a field needs to edit a task: taskData holds the text as typed, saved holds what it is
 * compared with. Without onAutoUpdate, changes stay in taskData.
 */
export interface EditedTask {
  readonly taskData: TaskData;
  readonly setTaskData: (changes: Partial<TaskData>) => void;
  /** As the server knows it; none while it is still being written. */
  readonly saved: Task | undefined;
  /** Saves one field of a task that exists, and says whether that worked. */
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
export function SavedField({ name, saved, taskData, setTaskData, onAutoUpdate, ...field }: SavedFieldProps) {
  // Errors that a surrounding form provides; they show through whenever this field has none of its
  // own to report.
  const ofForm = useContext(FieldErrorsContext);
  const [isTyping, setIsTyping] = useState(false);
  // A count and not a flag, because a second save can start before the first is answered. With a
  // flag, the first answer would bring up the notice while the other save is still under way.
  const [saving, setSaving] = useState(0);
  // The last text that was refused. Leaving the field again with the same text does not send it
  // again; pressing Enter does.
  const refused = useRef<string>(undefined);
  const value = taskData[name];
  const text = toSentText(name, value.trim());
  const isAmount = name !== 'branch';
  const isMoney = isAmount && name !== 'estimate';
  const wrong = isAmount ? findAmountErrors({ [name]: text })?.[name] : undefined;
  // A missing saved value counts as empty text, so an empty field over null is unchanged. The zero
  // that withCents adds is for display and does not enter this comparison.
  const isUnsaved = saved !== undefined && text !== String(saved[name] ?? '');

  const unsaved = saved?.deleted_at ? 'Not saved' : 'Not saved yet. Press Enter to try again.';
  // A wrong amount takes precedence, and the unsaved notice waits until no save is running.
  const notice = wrong ?? (isUnsaved && saving === 0 ? unsaved : undefined);
  const shown = isTyping ? undefined : notice;
  // Memoized so that the context value keeps its identity while the message stays the same.
  const errors = useMemo(() => (shown ? { [name]: shown } : undefined), [name, shown]);

  const save = async (isAsked: boolean) => {
    setIsTyping(false);
    if (text !== value) setTaskData({ [name]: text });
    // Nothing is sent for a wrong amount, for unchanged text, for a task not yet saved, or for a
    // refused text unless Enter asks for it.
    if (wrong || !isUnsaved || !onAutoUpdate || (text === refused.current && !isAsked)) return;
    setSaving((count) => count + 1);
    refused.current = (await onAutoUpdate(name, text)) ? undefined : text;
    setSaving((count) => count - 1);
  };
  // A held key would send the text repeatedly, and an Enter that confirms an input method's
  // composition is part of typing.
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Enter' && !event.repeat && !isComposing(event.nativeEvent)) void save(true);
  };

  return (
    <div role="presentation" onBlur={() => void save(false)} onKeyDown={onKeyDown}>
      <FieldErrorsContext value={errors ?? ofForm}>
        <TextField
          {...field}
          name={name}
          value={isTyping || !isMoney ? value : withCents(value)}
          inputMode={isAmount ? 'decimal' : undefined} // a number field would take "90,10" for 9010
          autoComplete="off"
          onChange={(typed) => {
            setIsTyping(true);
            setTaskData({ [name]: typed });
          }}
        />
      </FieldErrorsContext>
    </div>
  );
}

/** "87.5" as "87.50". */
const withCents = (typed: string) => (/^\d*\.\d$/.test(typed) ? `${typed}0` : typed);
