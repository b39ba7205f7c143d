import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { beginStep } from './beginStep.ts';

/** As `beginStep`, for a step that changes how the person plans with tasks. */
export function beginOwnStep(store: AppStore, ids: readonly Task['id'][]): ReturnType<typeof beginStep> {
  const me = store.now().userData?.companyUser.id;
  return beginStep(store, ids, (row) => sameId(row.company_user_id, me));
}
