import type { Creative } from '#core/records/lead.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';

/** A text of a creative: as it is typed, until the server has it. */
export function useCreativeField(creative: Creative, field: 'headline' | 'image_url') {
  const stored = creative[field] ?? '';
  const { draft, type, end, endSaved } = useDraft(placeOf('creative', creative.name, field));
  return {
    value: draft ?? stored,
    isTyped: draft !== undefined && draft !== stored,
    type: (text: string) => (text === stored ? end() : type(text, stored)),
    endSaved,
  };
}
