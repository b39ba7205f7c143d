/*
 * Shows commitments as a foldable list whose lines can be dragged, marked as done or, where the
 * caller offers it, reported as progressed. The section keeps only its folded state; the list, the
 * fading ids and the handlers come from the parent. Each line looks up project, client and other
 * party itself and leaves out what it can't find. Marking something as done changes nothing here:
 * the line goes when the parent fades it and then passes a list without it.
 */
import { Check, ChevronDown, FastForward } from 'lucide-react';
import { useState } from 'react';
import { useClient } from '#components/clients/useClient.ts';
import { CommitmentText } from '#components/commitments/text/CommitmentText.tsx';
import { useOtherParty } from '#components/commitments/useOtherParty.ts';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { dragTask } from '#components/tasks/row/dragTask.ts';
import { useIsOwnCommitment } from '#core/commitments/useIsOwnCommitment.ts';
import { commitmentPlainText } from '#core/lib/commitmentText.ts';
import { commitmentEntryId } from '#core/planning/resolvePlanItem.ts';
import type { Commitment } from '#core/records/planning.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { dueState } from './dueState.ts';

/**
 * The handlers are taken from the line's own props, so a new one added there reaches each line
 * through `...line` without a change here. Only what differs from line to line is left out.
 */
interface CommitmentsSectionProps extends Omit<CommitmentLineProps, 'commitment' | 'isFading'> {
  readonly commitments: readonly Commitment[];
  /** "c_<id>" of those that are about to go. */
  readonly fadingIds: ReadonlySet<string>;
}

/** Open commitments that can be dragged onto a day. */
export function CommitmentsSection({ commitments, fadingIds, ...line }: CommitmentsSectionProps) {
  // Stands above the early return because hooks have to run on every render. It also means that a
  // folded section is still folded when the list runs empty and fills again while this stays
  // mounted.
  const [isUnfolded, setIsUnfolded] = useState(true);
  // Without commitments the heading goes too, so the count never reads 0.
  if (commitments.length === 0) return null;
  return (
    <section>
      <button
        type="button"
        className="flex min-h-8 items-center gap-1 text-12 font-semibold text-ink-2"
        aria-expanded={isUnfolded}
        onClick={() => setIsUnfolded(!isUnfolded)}
      >
        <ChevronDown className={`tlm-i tlm-i-14 transition-transform ${isUnfolded ? '' : '-rotate-90'}`} />
        Commitments ({commitments.length})
      </button>
      {isUnfolded && (
        <LongList label="Commitments" items={commitments} rowHeight={44} isMeasured>
          {(commitment) => (
            <CommitmentLine commitment={commitment} isFading={fadingIds.has(`c_${commitment.id}`)} {...line} />
          )}
        </LongList>
      )}
    </section>
  );
}

interface CommitmentLineProps {
  readonly commitment: Commitment;
  /**
   * Collapses the line but does not remove it; it stays in the document until the parent drops the
   * commitment from the list.
   */
  readonly isFading: boolean;
  readonly onDone: (id: Commitment['id']) => void;
  /** Asks what was done for it so far. */
  readonly onProgress?: ((id: Commitment['id']) => void) | undefined;
}

/**
 * Shared by both round buttons; each adds its own border and text colour.
 */
const ROUND = 'tlm-target grid size-5 flex-none place-items-center rounded-full border-[1.5px] hover:bg-fill';

/**
 * One commitment. Note the two kinds of key: fading is looked up under "c_<id>", while dragging
 * hands over the entry id that a day plan uses, such as "commitment_4".
 */
function CommitmentLine({ commitment, isFading, onDone, onProgress }: CommitmentLineProps) {
  const { openView } = useAppContext();
  const { id, description, due_date, task, task_id } = commitment;
  // Both lookups run even when the commitment brings its own record, since hooks can't be called
  // conditionally. The record on the commitment wins, and the looked-up one only fills the gap. A
  // client is shown only where there is no project.
  const knownProject = useProject(commitment.project_id);
  const project = commitment.project ?? knownProject;
  const knownClient = useClient(commitment.client_id);
  const client = commitment.client ?? knownClient;
  // Undefined for a day still to come, which leaves the badge out. Without a day it says "Open",
  // and for a day two days ago "2 days overdue".
  const due = dueState(due_date);
  // Nothing for a promise to oneself. Otherwise it holds the person and an arrow: → for a promise
  // made to them, ← for one they made.
  const other = useOtherParty(commitment);
  // The hook returns a test, which is applied at once. Progress is offered only on one's own
  // commitments, and only if the caller passed `onProgress`.
  const isOwn = useIsOwnCommitment()(commitment);
  // The height is animated through the grid row, from 1fr to 0fr, as a height of `auto` would not
  // animate. The inner `min-h-0 overflow-hidden` is needed for this: without it the content would
  // hold the row open.
  return (
    <div
      className={`grid transition-[grid-template-rows,opacity] duration-300 ${isFading ? 'grid-rows-[0fr] opacity-0' : 'grid-rows-[1fr]'}`}
    >
      <div className="min-h-0 overflow-hidden">
        <div
          {...dragTask(commitmentEntryId(id))}
          className="is-card mt-1 flex min-h-10 flex-wrap items-center gap-2 rounded-control border border-line bg-surface px-3 py-2"
        >
          <HoverTooltip text="Mark as done" className="inline-flex">
            <button
              type="button"
              className={`${ROUND} border-[teal] text-[teal]`}
              aria-label="Mark as done"
              onClick={() => onDone(id)}
            >
              <Check className="tlm-i size-3" />
            </button>
          </HoverTooltip>
          {onProgress && isOwn && (
            <HoverTooltip text="Made progress — carry forward" className="inline-flex">
              <button
                type="button"
                className={`${ROUND} border-warning-ink text-warning-ink`}
                aria-label="Made progress"
                onClick={() => onProgress(id)}
              >
                <FastForward className="tlm-i size-3" />
              </button>
            </HoverTooltip>
          )}
          {project ? (
            <ProjectBadge
              project={{ ...project, client_color: project.client_color || project.color }}
              separator=" — "
            />
          ) : (
            client && <span className="tlm-badge max-w-30 flex-none truncate">{client.name}</span>
          )}
          {task && (
            <button
              type="button"
              className="max-w-50 truncate text-12 text-primary-ink hover:underline"
              title={task.title}
              onClick={() => openView('task', task_id ?? task.id, 'standalone')}
            >
              {task.title}
            </button>
          )}
          <span
            className="min-w-0 flex-[1_1_140px] truncate @max-2xl:order-last @max-2xl:basis-full @max-2xl:wrap-anywhere @max-2xl:whitespace-normal"
            title={commitmentPlainText(description)}
          >
            <CommitmentText description={description} />
          </span>
          {due && <span className={`tlm-badge flex-none ${due.tone}`}>{due.text}</span>}
          {other && (
            <span className="max-w-50 flex-none truncate text-12 text-ink-3" title={other.person.name}>
              {other.sign} <bdi>{other.person.name}</bdi>
            </span>
          )}
        </div>
      </div>
    </div>
  );
}
