import { useContext } from 'react';
import { loadOpenCommitments } from '#core/commitments/openCommitments.ts';
import { useHasCommitments } from '#core/commitments/useHasCommitments.ts';
import type { Commitment } from '#core/records/planning.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { type LoadState, useRequest } from '#ui/loading/useRequest.ts';

const NONE: readonly Commitment[] = [];

interface OpenCommitments extends LoadState<readonly Commitment[]> {
  /** What has become of all that the person ever promised, as of the last load. */
  readonly stats?: { readonly done: number; readonly missed: number; readonly total: number } | undefined;
}

/**
 * The open commitments, as the planner and the drawers share them. Loaded when a view opens and whenever somebody comes
 * back to the window. Who keeps track of none has an empty list, and nothing is asked for.
 */
export function useOpenCommitments(): OpenCommitments {
  const store = useContext(StoreContext)!;
  const isOn = useHasCommitments();
  const known = useSelect('openCommitments', (commitments) => commitments);
  const {
    data: answer,
    isLoading,
    failure,
    reload,
  } = useRequest(isOn ? 'open commitments' : undefined, () => loadOpenCommitments(store));
  useRefetchOnReturn(() => void reload(), { minHiddenTime: 0, enabled: isOn });
  const data = isOn ? known : NONE;
  return { data, stats: answer?.stats, isLoading: !data && isLoading, failure: data ? undefined : failure, reload };
}
