import { type ReactNode, useId, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { present } from '#core/lib/clock.ts';
import { dayIn } from '#core/lib/time.ts';
import type { NewLeadActivity } from '#core/services/leads.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { FormDialogContext } from '#ui/dialogs/useFormDialog.ts';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { FieldErrorsContext, useFieldError } from '#ui/forms/fieldErrors.ts';
import { focusFault } from '#ui/forms/focusFault.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { useSubmission, type Work } from '#ui/forms/useSubmission.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { logActivityOnce } from './logActivityOnce.ts';
import type { ActivityChoices, ActivityWords } from './useActivityWords.ts';

interface ActivityFormProps {
  readonly open: OpenLead;
  readonly words: ActivityWords;
  readonly label: string;
  /** Asks for the text. */
  readonly question: string;
  /** Said at the field when there is none. */
  readonly emptyText: string;
  readonly saveLabel: string;
  readonly takesFocus?: boolean;
  readonly toActivity: (text: string, choices: ActivityChoices) => NewLeadActivity;
  readonly onLogged?: () => void;
  readonly className: string;
  /** Places the text field and the button among the others. */
  readonly children: (text: ReactNode, save: ReactNode) => ReactNode;
}

/** Milliseconds between the presses of somebody who doesn't want to wait. */
const IMPATIENT = 1000;

/** Writes something into a lead's history. Words that are refused, or not answered, stay. */
export function ActivityForm({
  open,
  words,
  label,
  question,
  emptyText,
  saveLabel,
  takesFocus,
  toActivity,
  onLogged,
  className,
  children,
}: ActivityFormProps) {
  const { place, choices } = words;
  const form = useRef<HTMLFormElement>(null);
  const loggedAt = useRef(-Infinity);
  const text = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place)?.text ?? '');
  const { running, run, errors } = useSubmission(form, '');
  const isBusy = running !== undefined;
  useBusyFocus(form, isBusy);
  useLayoutEffect(() => focusFault(form.current!), [errors]);

  const log: Work = async () => {
    if (!text.trim()) {
      const isSecondPress = present() - loggedAt.current < IMPATIENT;
      return isSecondPress ? undefined : { errors: { body: emptyText } };
    }
    const isToCome = choices.day > dayIn(0);
    const days = isToCome ? { occurred_at: 'That day is still to come.' } : unfinishedDays(form.current!);
    if (Object.keys(days).length > 0) return { errors: days };
    const answer = await logActivityOnce(open, toActivity(text, choices), unsentTexts.sent(place));
    if (answer.success) {
      loggedAt.current = present();
      words.end(text);
      onLogged?.();
    } else toastFailure(answer, "Couldn't save that");
    void open.reload();
    return answer.success ? undefined : answer;
  };

  return (
    <FormDialogContext value={{ running, run }}>
      <FieldErrorsContext value={errors}>
        <form
          ref={form}
          aria-label={label}
          noValidate
          tabIndex={-1}
          className={`outline-none ${className}`}
          onSubmit={(event) => event.preventDefault()}
        >
          {children(
            <Words question={question} text={text} isFocused={takesFocus} onType={words.type} />,
            <FormAction type="submit" className="btn-secondary" work={log}>
              {saveLabel}
            </FormAction>,
          )}
        </form>
      </FieldErrorsContext>
    </FormDialogContext>
  );
}

interface WordsProps {
  readonly question: string;
  readonly text: string;
  readonly isFocused: boolean | undefined;
  readonly onType: (text: string) => void;
}

function Words({ question, text, isFocused, onType }: WordsProps) {
  const id = useId();
  const error = useFieldError('body', text);
  return (
    <div data-field="body">
      <TextInput
        size="sm"
        aria-label={question}
        aria-invalid={error !== undefined}
        aria-describedby={error && id}
        placeholder={question}
        autoComplete="off"
        isFocused={isFocused}
        value={text}
        onChange={({ target }) => onType(target.value)}
      />
      <FieldError id={id} text={error} />
    </div>
  );
}
