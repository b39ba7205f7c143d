import { type RefObject, useRef, useState } from 'react';
import type { FieldErrors } from './fieldErrors.ts';
import { noticeOf, type Refusal } from './refusal.ts';

/** Sends something. Resolves to why it was refused, else to nothing. */
export type Work = () => Promise<Refusal | void>;

const NO_ERRORS: FieldErrors = {};

/** What a form sends, one thing at a time, and what was wrong with it. `failureText` is said of a refusal without a reason. */
export function useSubmission(form: RefObject<HTMLElement | null>, failureText: string) {
  const isLocked = useRef(false); // at once, while the buttons are still to be drawn so
  const [running, setRunning] = useState<string>();
  const [errors, setErrors] = useState(NO_ERRORS);
  const [notice, setNotice] = useState<string>();

  async function run(button: string, work: Work): Promise<void> {
    if (isLocked.current) return;
    isLocked.current = true;
    setRunning(button);
    setNotice(undefined); // the same again is read out again
    let refusal: Refusal | void;
    try {
      refusal = await work();
    } catch (error) {
      console.error('[Form] Something broke while it was sent:', error);
      refusal = {};
    }
    isLocked.current = false;
    setRunning(undefined);
    setErrors(refusal?.errors ? { ...refusal.errors } : NO_ERRORS); // a new object, since fields show each refusal once
    setNotice(refusal ? noticeOf(refusal, fieldsOf(form.current), failureText) : undefined);
  }

  return {
    /** The button whose work is under way. */
    running,
    run,
    /** By the names of the fields, for a `FieldErrorsContext`. */
    errors,
    /** What else is to be said. */
    notice,
  };
}

function fieldsOf(form: HTMLElement | null): string[] {
  return Array.from(form?.querySelectorAll<HTMLElement>('[data-field]') ?? [], ({ dataset }) => dataset.field!);
}
