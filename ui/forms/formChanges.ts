import { isEqualObject } from '#core/lib/equality.ts';

/** What people see as one thing in a form, such as a project with its client. */
export interface FormPart<Form> {
  readonly label: string;
  readonly fields: readonly (keyof Form)[];
  /** What was written there. Without it, the text of its only field. */
  readonly words?: (form: Form) => string;
}

/** What somebody has made of a part of a form. */
export interface Change<Form> {
  readonly label: string;
  readonly from: Partial<Form>;
  readonly typed: Partial<Form>;
}

export function changesIn<Form extends object>(
  parts: readonly FormPart<Form>[],
  initial: Form,
  form: Form,
): Change<Form>[] {
  return parts
    .filter(({ fields }) => !isSame(fields, form, initial))
    .map(({ label, fields }) => ({ label, from: pick(initial, fields), typed: pick(form, fields) }));
}

/** What was typed over `initial`, and what was put back since `tries` without an answer: the server may have those. */
export function changesToSave<Form extends object>(
  parts: readonly FormPart<Form>[],
  initial: Form,
  form: Form,
  tries: readonly Partial<Form>[],
): readonly Change<Form>[] {
  const changes = changesIn(parts, initial, form);
  const tried: Form = Object.assign({}, initial, ...tries);
  const putBack = changesIn(parts, tried, form).filter(({ label }) => !changes.some((one) => one.label === label));
  return [...changes, ...putBack];
}

/**
 * Sorts what was once typed into a form by what its record says now: what still fits, and what was typed into a part that
 * has been changed elsewhere since. What the record says by now is in neither. `tries` were sent from here without an
 * answer: what the record has from them, nobody else has changed.
 */
export function sortByAge<Form extends object>(
  parts: readonly FormPart<Form>[],
  changes: readonly Change<Form>[],
  present: Form,
  tries: readonly Partial<Form>[] = [],
): Readonly<Record<'fitting' | 'outdated', readonly Change<Form>[]>> {
  const fieldsOf = (change: Change<Form>) => parts.find(({ label }) => label === change.label)?.fields ?? [];
  const open = changes.filter((change) => !isSame(fieldsOf(change), change.typed, present));
  const isFitting = (change: Change<Form>) =>
    [change.from, ...tries].some((known) => isSame(fieldsOf(change), known, present));
  return { fitting: open.filter(isFitting), outdated: open.filter((change) => !isFitting(change)) };
}

export interface Correction<Form> {
  readonly changes: Partial<Form>;
  /** What somebody else has changed as well since the form was opened. */
  readonly contested: readonly (keyof Form)[];
}

/** What to save of a form, given what the server has by now. `tries` may have reached it though no answer came. */
export function correctionOf<Form extends object>(
  parts: readonly FormPart<Form>[],
  opened: Form,
  form: Form,
  newest: Form,
  tries: readonly Form[],
): Correction<Form> {
  const { fitting, outdated } = sortByAge(parts, changesToSave(parts, opened, form, tries), newest, tries);
  return {
    changes: Object.assign({}, ...fitting.map(({ typed }) => typed)),
    contested: outdated.flatMap(({ typed }) => Object.keys(typed) as (keyof Form)[]),
  };
}

/**
 * An open form, and what it was typed over, once its record says something else. The parts that nobody has touched follow,
 * also those that were put back as they stood; the others keep what stood there, for `sortByAge` as the form is saved.
 */
export function followUntouched<Form extends object>(
  parts: readonly FormPart<Form>[],
  initial: Form,
  form: Form,
  present: Form,
  tries: readonly Partial<Form>[],
): { readonly initial: Form; readonly form: Form } {
  const changes = changesToSave(parts, initial, form, tries);
  return {
    initial: Object.assign({}, present, ...changes.map(({ from }) => from)),
    form: Object.assign({}, present, ...changes.map(({ typed }) => typed)),
  };
}

export function wordsOf<Form>({ fields, words }: FormPart<Form>, form: Form): string {
  if (words) return words(form).trim();
  const text = fields.length === 1 && form[fields[0]!];
  return typeof text === 'string' ? text.trim() : '';
}

function isSame<Form>(fields: readonly (keyof Form)[], one: Partial<Form>, other: Partial<Form>): boolean {
  return fields.every((name) => isEqualObject(one[name], other[name]));
}

function pick<Form extends object>(form: Form, fields: readonly (keyof Form)[]): Partial<Form> {
  const picked: Partial<Form> = {};
  for (const name of fields) picked[name] = form[name];
  return picked;
}
