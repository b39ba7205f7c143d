import type { ContractFormValues } from '#core/records/contractForm.ts';
import { type Change, changesIn } from '#ui/forms/formChanges.ts';
import { formParts } from './formParts.ts';

/** What was typed over the `original`, and what was put back since `tries` without an answer: the server may have those. */
export function changesToSave(
  original: ContractFormValues,
  form: ContractFormValues,
  tries: readonly Partial<ContractFormValues>[],
): readonly Change<ContractFormValues>[] {
  const changes = changesIn(formParts, original, form);
  const tried = Object.assign({ ...original }, ...tries);
  const putBack = changesIn(formParts, tried, form).filter(({ label }) => !changes.some((one) => one.label === label));
  return [...changes, ...putBack];
}
