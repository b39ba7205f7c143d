import { useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { contestedText } from './contestedText.ts';
import { correctionOf, type FormPart, followUntouched, wordsOf } from './formChanges.ts';

/** A record as its form shows it by now; nothing where it is gone, which the server says by itself. */
export type Newest<Form> = ServiceFailure | { readonly success: true; readonly newest: Form | undefined };

interface Correction<Form, Saved extends object> {
  readonly form: Form;
  readonly change: (form: Form) => void;
  readonly load: () => Promise<Newest<Form>>;
  /** Gets the newest form with what was changed here, and that alone for a server that takes parts. */
  readonly send: (form: Form, changes: Partial<Form>) => Promise<ServiceResult<Saved>>;
}

/**
 * For a form that corrects a record: what others have changed since it was opened stays, and is replaced only by who has
 * read it. `stored` is the record as the form opens; `opened` is what the person types over.
 */
export function useCorrection<Form extends object>(parts: readonly FormPart<Form>[], stored: Form) {
  const [opened, setOpened] = useState(stored);
  /** The server may have them though no answer came. */
  const [tries, setTries] = useState<readonly Form[]>([]);

  const theirs = (name: keyof Form, newest: Form) => {
    const part = parts.find(({ fields }) => fields.includes(name));
    return (part && wordsOf(part, newest)) || (newest[name] ? 'another one' : '');
  };
  async function correct<Saved extends object>({
    form,
    change,
    load,
    send,
  }: Correction<Form, Saved>): Promise<ServiceResult<Saved> | ServiceFailure> {
    const loaded = await load();
    if (!loaded.success) return loaded;
    const { newest = opened } = loaded;
    const { changes, contested } = correctionOf(parts, opened, form, newest, tries);
    if (contested.length > 0) {
      change(followUntouched(parts, opened, form, newest, tries).form);
      setOpened(newest); // who saves once more has seen it
      const errors = contested.map((name) => [name, [contestedText(theirs(name, newest))]]);
      return { ...ownRefusal(''), errors: Object.fromEntries(errors) };
    }
    const answer = await send({ ...newest, ...changes }, changes);
    if (!answer.success && isUnanswered(answer)) setTries([...tries, form]);
    return answer;
  }
  /** For a record that somebody else changes while its form is open: gives the form in which what nobody has touched follows. */
  const follow = (form: Form, present: Form): Form => {
    const next = followUntouched(parts, opened, form, present, tries);
    setOpened(next.initial);
    return next.form;
  };
  /** For a form that stays open once it was saved. */
  const reopen = (saved: Form) => {
    setOpened(saved);
    setTries([]);
  };
  return { opened, correct, follow, reopen };
}
