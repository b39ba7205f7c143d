/*
 * Loads the sequences and passes on the state of the request, with an empty list until there is an
 * answer.
 */
import type { Cadence } from '#core/records/lead.ts';
import { listCadences } from '#core/services/sequences.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/**
 * One shared array, so that renders without data get the same object.
 */
const NONE: readonly Cadence[] = [];

/** The company's follow-up sequences, for choosing one. */
export function useSequences() {
  const { data, isLoading, failure, reload } = useRequest('sequences', listCadences);
  return { sequences: data?.cadences ?? NONE, isLoading, failure, reload };
}
