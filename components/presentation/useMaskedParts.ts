import type { MoneyKind } from '#core/records/amount.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { PRESENTATION_MASK, usePresentationMode } from './usePresentationMode.ts';

/** The parts of a form with amounts, whose kinds are given by field. Nothing quotes what was typed there while it is hidden. */
export function useMaskedParts<Form>(
  parts: readonly FormPart<Form>[],
  kinds: { readonly [Field in keyof Form]?: MoneyKind },
): readonly FormPart<Form>[] {
  const { isOn, hides } = usePresentationMode();
  if (!isOn) return parts;
  const isHidden = (field: keyof Form) => {
    const kind = kinds[field];
    return kind !== undefined && hides(kind);
  };
  return parts.map((part) => (part.fields.some(isHidden) ? { ...part, words: () => PRESENTATION_MASK } : part));
}
