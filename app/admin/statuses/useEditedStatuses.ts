import { useRef, useState } from 'react';
import { usableStatuses } from '#core/lib/statuses.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getStatusLists, type StatusLists, updateAllStatuses } from '#core/services/statusLists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { beginEdit, type EditedStatuses, takeOver, toSend } from './editedStatuses.ts';

/** The company's workflow with what somebody changes here, until the server has it. */
export function useEditedStatuses() {
  const { setItem } = useAppContext();
  const isAskedAgain = useRef(false);
  const request = useRequest('statuses', (signal) => {
    const force = isAskedAgain.current; // a refusal is kept for a while, too
    isAskedAgain.current = true;
    return getStatusLists({ force, signal });
  });
  const [edited, setEdited] = useState<EditedStatuses>();
  const theirs = request.data?.statuses;
  const [taken, setTaken] = useState<typeof theirs>();
  if (theirs && theirs !== taken) {
    setTaken(theirs);
    setEdited(edited ? takeOver(edited, theirs) : beginEdit(theirs));
  }
  useRefetchOnReturn(() => void request.reload());

  /** Sends the workflow whole, with what others have changed since it was read. As long as that isn't known, nothing is sent. */
  async function save(): Promise<ServiceResult<StatusLists>> {
    const present = await getStatusLists({ force: true });
    if (!present.success) return present;
    const saved = await updateAllStatuses(toSend(takeOver(edited!, present.statuses)));
    if (saved.success) {
      setEdited(beginEdit(saved.statuses));
      request.change(() => saved);
      setItem('statusLists', usableStatuses(saved.statuses));
    }
    return saved;
  }

  /** Such as one of the steps beside `EditedStatuses`. */
  const edit = (step: (now: EditedStatuses) => EditedStatuses) => setEdited((now) => now && step(now));
  return { request, edited, edit, save };
}
