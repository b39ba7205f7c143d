import { DraftNotice } from '../dialogs/DraftNotice.tsx';
import type { KeptField } from './useKeptField.ts';

interface KeptFieldsNoticeProps {
  readonly fields: readonly Pick<KeptField, 'from' | 'draft' | 'forget'>[];
  readonly isBusy?: boolean;
}

/** Says that what was typed into these fields is back, or has been changed elsewhere since. */
export function KeptFieldsNotice({ fields, isBusy = false }: KeptFieldsNoticeProps) {
  const draft = {
    // Also with what no longer fits alone, which the person can then give up.
    isBack: fields.some(
      ({ from, draft: { isBack, outdated } }) => isBack && (from !== undefined || outdated.length > 0),
    ),
    outdated: fields.flatMap(({ draft: { outdated } }) => outdated),
    beginAnew: () => fields.forEach(({ forget }) => forget()),
  };
  if (!draft.isBack && draft.outdated.length === 0) return null;
  return (
    <div className="-mx-6 -mt-3 mb-3">
      <DraftNotice draft={draft} isBusy={isBusy} />
    </div>
  );
}
