import { isUnreachable } from '../api/isUnanswered.ts';
import { withFewAtOnce } from '../lib/withFewAtOnce.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import type { Task } from '../records/task.ts';

type TaskId = Task['id'];

/** Tasks that stay as they were, and what the server said. */
export type Refusals = ReadonlyMap<TaskId, ServiceFailure>;

interface ManyChange {
  /** Changes several tasks with one request, and gives those that have changed. Without it, each goes alone. */
  readonly together?: (
    ids: readonly TaskId[],
  ) => Promise<ServiceResult<{ readonly changed: { readonly has: (id: TaskId) => boolean } }>>;
  readonly alone: (id: TaskId) => Promise<ServiceResult<object>>;
}

/** How many tasks one request changes: its answer holds them whole, with their descriptions. */
const PART = 200;

/**
 * Changes any number of tasks. What a good answer lacks did not change: it is sent once more, alone, to learn why. Once
 * the server no longer answers, or somebody else has signed in, nothing more is sent.
 */
export async function changeMany(ids: readonly TaskId[], { together, alone }: ManyChange): Promise<Refusals> {
  const refusals = new Map<TaskId, ServiceFailure>();
  let noAnswer: ServiceFailure | undefined;

  const send = async <Answer extends object>(
    concerned: readonly TaskId[],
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
