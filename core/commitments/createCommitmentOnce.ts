import { createOnce, keptAsText, type Unanswered } from '../api/createOnce.ts';
import type { Commitment } from '../records/planning.ts';
import { createCommitment, listCommitments, updateCommitment } from '../services/commitments.ts';
import type { AppStore } from '../store/createAppStore.ts';

type NewCommitment = Parameters<typeof createCommitment>[0];

interface Tried {
  readonly fields: NewCommitment;
  /** The latest commitment that was known before. */
  readonly latest: Commitment['id'];
}

/**
 * Creates the commitment that is written in one place once, though the answer to a try may be lost or the page end before
 * it comes, and as it reads at the last try.
 */
export function createCommitmentOnce(store: AppStore, fields: NewCommitment, unanswered: Unanswered<string>) {
  const { openCommitments = [], resolvedCommitments = [] } = store.now();
  const latest = Math.max(0, ...[...openCommitments, ...resolvedCommitments].map(({ id }) => id));
  return create(keptAsText<Tried>(unanswered))({ fields, latest });
}

const create = (unanswered: Unanswered<Tried>) =>
  createOnce(
    ({ fields }: Tried) => createCommitment(fields),
    async ({ fields: sent, latest }, { fields: wanted }) => {
      const answer = await listCommitments();
      if (!answer.success) return answer;
      const commitment = answer.commitments.find(
        ({ id, description }) => id > latest && description === sent.description,
      );
      const isAsWanted =
        commitment?.description === wanted.description && commitment.due_date === (wanted.due_date ?? null);
      return !commitment || isAsWanted
        ? commitment && { success: true, commitment }
        : updateCommitment(commitment.id, wanted);
    },
    unanswered,
  );
