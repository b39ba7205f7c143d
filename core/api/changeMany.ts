import type { Id } from '../lib/sameId.ts';
import { withFewAtOnce } from '../lib/withFewAtOnce.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import { isUnreachable } from './isUnanswered.ts';

/** Records that stay as they were, and what the server said. */
export type Refusals<RowId extends Id = string> = ReadonlyMap<RowId, ServiceFailure>;

interface ManyChange<RowId extends Id> {
  /** Changes several records with one request, and gives those that have changed. Without it, each goes alone. */
  readonly together?: (
    ids: readonly RowId[],
  ) => Promise<ServiceResult<{ readonly changed: { readonly has: (id: RowId) => boolean } }>>;
  readonly alone: (id: RowId) => Promise<ServiceResult<object>>;
}

/** How many records one request changes: its answer may hold them whole, with their descriptions. */
const PART = 200;

/**
 * Changes any number of records. What a good answer lacks did not change: it is sent once more, alone, to learn why. Once
 * the server no longer answers, or somebody else has signed in, nothing more is sent.
 */
export async function changeMany<RowId extends Id>(
  ids: readonly RowId[],
  { together, alone }: ManyChange<RowId>,
): Promise<Refusals<RowId>> {
  const refusals = new Map<RowId, ServiceFailure>();
  let noAnswer: ServiceFailure | undefined;

  const send = async <Answer extends object>(
    concerned: readonly RowId[],
    request: () => Promise<ServiceResult<Answer>>,
  ) => {
    const answer = noAnswer ?? (await request());
    if (answer.success) return answer;
    if (isUnreachable(answer) || answer.signedOut) noAnswer = answer;
    for (const id of concerned) refusals.set(id, answer);
    return undefined;
  };

  const lacking = together ? [] : [...ids];
  for (let at = 0; together && at < ids.length; at += PART) {
    const part = ids.slice(at, at + PART);
    const answer = await send(part, () => together(part));
    if (answer) lacking.push(...part.filter((id) => !answer.changed.has(id)));
  }
  await withFewAtOnce(lacking, (id) => send([id], () => alone(id)));
  return refusals;
}
