import { PRESENTATION_MASK, usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';

/** The parts of a form about somebody's pay. While pay is hidden, nothing quotes the `amounts` that were typed. */
export function useMaskedParts<Form>(
  parts: readonly FormPart<Form>[],
  amounts: readonly (keyof Form)[],
): readonly FormPart<Form>[] {
  const { hideWorkerRates } = usePresentationMode();
  if (!hideWorkerRates) return parts;
  return parts.map((part) =>
    part.fields.some((field) => amounts.includes(field)) ? { ...part, words: () => PRESENTATION_MASK } : part,
  );
}
