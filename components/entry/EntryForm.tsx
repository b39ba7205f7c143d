import { type FormEvent, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { type FieldErrors, FieldErrorsContext, firstMessage } from '#ui/forms/fieldErrors.ts';
import { focusFault } from '#ui/forms/focusFault.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { clearToasts } from '#ui/toasts/toasts.ts';
import { EntryCard, type EntryCardProps } from './EntryCard.tsx';
import { isStorageRefused, STORAGE_REFUSED } from './storageRefused.ts';

interface EntryFormProps extends EntryCardProps {
  /** Text of the button. */
  readonly action: string;
  /** Its text while the form is being sent; none: a spinner. */
  readonly busyAction?: string;
  /**
   * Gets what was typed, field by field. Resolves to what was wrong with it (`{}`: nothing), or to "done" when another
   * page is about to come: until then the form stays locked.
   */
  readonly onSubmit: (typed: (field: string) => string) => Promise<FieldErrors | 'done'>;
  /** What stands under the button. */
  readonly below?: ReactNode;
}

/** An entry page with a form of `EntryField`s. Enter in any of them sends it, once. */
export function EntryForm({ action, busyAction, onSubmit, below, children, ...card }: EntryFormProps) {
  const form = useRef<HTMLFormElement>(null);
  const [errors, setErrors] = useState<FieldErrors>({});
  const [notice, setNotice] = useState<string>();
  const [isBusy, setIsBusy] = useState(false);

  useLayoutEffect(() => focusFault(form.current!), [errors]);

  function show(found: FieldErrors) {
    const fields = form.current?.elements;
    const [, others] = Object.entries(found).find(([name]) => !fields?.namedItem(name)) ?? [];
    setErrors(found);
    setNotice(firstMessage(others));
  }

  async function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    if (isBusy) return;
    const missing = emptyFields(event.currentTarget);
    if (Object.keys(missing).length > 0) return show(missing);
    const typed = new FormData(event.currentTarget);
    let outcome: FieldErrors | 'done' = {};
    setIsBusy(true);
    show({}); // what was wrong before; the same again is then read out again
    clearToasts();
    try {
      outcome = await onSubmit((field) => String(typed.get(field) ?? ''));
    } catch (error) {
      if (!isStorageRefused(error)) throw error;
      outcome = { session: STORAGE_REFUSED };
    } finally {
      if (outcome !== 'done') {
        setIsBusy(false);
        show(outcome);
      }
    }
  }

  return (
    <EntryCard {...card}>
      <form ref={form} className="grid grid-cols-1 gap-5" onSubmit={(event) => void submit(event)} noValidate>
        <FieldErrorsContext value={errors}>{children}</FieldErrorsContext>
        {notice && <FailureNotice>{notice}</FailureNotice>}
        <button className="tlm-btn btn-primary btn-lg" aria-busy={isBusy} aria-label={(isBusy && busyAction) || action}>
          {isBusy ? (busyAction ?? <Spinner />) : action}
        </button>
        {below}
      </form>
    </EntryCard>
  );
}

/** The required fields without a text, with what the browser says of them. */
function emptyFields(form: HTMLFormElement): FieldErrors {
  const empty = [...form.querySelectorAll('input')].filter(({ validity }) => validity.valueMissing);
  return Object.fromEntries(empty.map((field) => [field.name, field.validationMessage]));
}
