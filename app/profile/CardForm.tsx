import { type FormEvent, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { type FieldErrors, FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { focusFault } from '#ui/forms/focusFault.ts';
import { dropHeldEnter } from '#ui/keyboard/dropHeldEnter.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { toastError } from '#ui/toasts/toasts.ts';

interface CardFormProps {
  /** What it saves, for the console. */
  readonly what: string;
  /** It, or another form that must not be sent at the same time, is being sent. */
  readonly isBusy: boolean;
  readonly onBusy: (isBusy: boolean) => void;
  /** Sends what was typed, and tells how that went. Resolves to what is wrong with the fields. */
  readonly save: () => Promise<FieldErrors | void>;
  readonly className?: string;
  readonly children: ReactNode;
}

const NO_ERRORS: FieldErrors = {};

/** A form that stays on its page. What the browser finds wrong with its inputs isn't sent. */
export function CardForm({ what, isBusy, onBusy, save, className = '', children }: CardFormProps) {
  const form = useRef<HTMLFormElement>(null);
  const [isSaving, setIsSaving] = useState(false);
  const [errors, setErrors] = useState(NO_ERRORS);
  useBusyFocus(form, isSaving);
  useLayoutEffect(() => focusFault(form.current!), [errors]);

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (isBusy) return;
    const faults = faultsIn(form.current!);
    if (Object.keys(faults).length > 0) return setErrors(faults);
    setIsSaving(true);
    onBusy(true);
    let found: FieldErrors | void = undefined;
    try {
      found = await save();
    } catch (error) {
      console.error(`Error ${what}:`, error);
      toastError('An error occurred. Please try again.');
    }
    setIsSaving(false);
    onBusy(false);
    setErrors(found ?? NO_ERRORS);
  }

  return (
    <FieldErrorsContext value={errors}>
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- a held Enter would send it again after each answer */}
      <form
        ref={form}
        noValidate
        tabIndex={-1}
        className={`outline-none ${className}`}
        onKeyDown={dropHeldEnter}
        onSubmit={(event) => void submit(event)}
      >
        <div className="contents" inert={isSaving}>
          {children}
        </div>
      </form>
    </FieldErrorsContext>
  );
}

/** By the names of the inputs. */
function faultsIn(form: HTMLFormElement): FieldErrors {
  const faulty = [...form.querySelectorAll('input')].filter(({ name, validity }) => name && !validity.valid);
  return Object.fromEntries(faulty.map((input) => [input.name, input.validationMessage]));
}
