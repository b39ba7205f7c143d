import { useMemo, useRef, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { usableStatuses } from '#core/lib/statuses.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { StatusRow } from '#core/records/task.ts';
import { getStatusLists, type StatusLists, updateAllStatuses } from '#core/services/statusLists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { beginEdit, type EditedStatuses, isChanged, type StatusChanges, takeOver, toSend } from './editedStatuses.ts';

/** As it can be stored. */
type Kept = Omit<EditedStatuses, 'typed'> & {
  readonly typed: readonly (readonly [StatusRow['value'], StatusChanges])[];
};

interface Changes {
  /** None while nothing is changed. */
  readonly kept?: Kept | undefined;
  /** Over which it was changed. */
  readonly base: readonly StatusRow[];
}

/** The titles that the server doesn't have. */
function newTitles({ kept, base }: Changes): string {
  if (!kept) return '';
  const typed = new Map(kept.typed);
  const titles = kept.rows.map(({ value, title }) => typed.get(value)?.title ?? title);
  return titles.filter((title) => !base.some((row) => row.title === title)).join(', ');
}

const PARTS: readonly FormPart<Changes>[] = [{ label: 'Statuses', fields: ['kept', 'base'], words: newTitles }];

/** The company's workflow with what somebody changes here, until the server has it. */
export function useEditedStatuses() {
  const { setItem } = useAppContext();
  const isAskedAgain = useRef(false);
  const request = useRequest('statuses', (signal) => {
    const force = isAskedAgain.current; // a refusal is kept for a while, too
    isAskedAgain.current = true;
    return getStatusLists({ force, signal });
  });
  const theirs = request.data?.statuses;
  const [form, change, draft] = useFormDraft<Changes>('Statuses', theirs && { base: theirs }, { parts: PARTS });
  const kept = form?.kept;
  /** Those that are being edited, also where nothing has been typed yet. */
  const [open, setOpen] = useState<readonly StatusRow['value'][]>([]);
  const edited = useMemo((): EditedStatuses | undefined => {
    if (!theirs) return undefined;
    const { typed = [], ...others } = kept ?? beginEdit(theirs);
    return { ...others, typed: new Map([...open.map((value) => [value, {}] as const), ...typed]) };
  }, [theirs, kept, open]);

  function take(next: EditedStatuses): void {
    const typed = [...next.typed];
    setOpen(typed.map(([value]) => value));
    change({ kept: isChanged(next) ? { ...next, typed } : undefined, base: next.base });
  }
  if (edited && theirs && !isEqualObject(edited.base, theirs)) take(takeOver(edited, theirs));
  useRefetchOnReturn(() => void request.reload());

  function beginAnew(): void {
    setOpen([]);
    draft.beginAnew();
  }

  /** Sends the workflow whole, with what others have changed since it was read. As long as that isn't known, nothing is sent. */
  async function save(): Promise<ServiceResult<StatusLists>> {
    const present = await getStatusLists({ force: true });
    if (!present.success) return present;
    const saved = await updateAllStatuses(toSend(takeOver(edited!, present.statuses)));
    if (saved.success) {
      beginAnew();
      request.change(() => saved);
      setItem('statusLists', usableStatuses(saved.statuses));
    }
    return saved;
  }

  /** Such as one of the steps beside `EditedStatuses`. */
  const edit = useSteadyCallback((step: (now: EditedStatuses) => EditedStatuses) => edited && take(step(edited)));
  return { request, edited, edit, save, draft: { ...draft, beginAnew } };
}
