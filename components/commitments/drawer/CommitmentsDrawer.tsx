/*
 * Draws a composer on top, one focusable area with the open and the resolved commitments, and a
 * line of totals below. Each of the two lists comes from its own hook, while rows and keys share
 * one set of actions bound to the store. The selection belongs to the open list alone: the area
 * holds the keyboard focus and names the selected row through `aria-activedescendant`. The
 * callbacks and drawing functions are kept stable, so that memoized rows can skip renders that do
 * not concern them.
 */
import { Handshake } from 'lucide-react';
import { useCallback, useContext, useMemo, useState } from 'react';
import { useIsOwnCommitment } from '#core/commitments/useIsOwnCommitment.ts';
import { daysUntil } from '#core/lib/time.ts';
import type { Commitment } from '#core/records/planning.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import { DrawerHead } from '#ui/DrawerHead.tsx';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { MoreRows } from '#ui/loading/MoreRows.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { CommitmentInput } from '../composer/CommitmentInput.tsx';
import { useOpenCommitments } from '../useOpenCommitments.ts';
import { useResolvedCommitments } from '../useResolvedCommitments.ts';
import { CommitmentRow, rowId } from './CommitmentRow.tsx';
import { drawerActions } from './drawerActions.ts';
import { ResolvedCommitmentRow } from './ResolvedCommitmentRow.tsx';
import { useSelectedCommitment } from './useSelectedCommitment.ts';

/**
 * Lives outside the component so that the selection hook gets the same empty array on each render
 * while there is no data.
 */
const NONE: readonly Commitment[] = [];

/** What the person has promised, and what has become of it. */
export default function CommitmentsDrawer() {
  const { state, setItem } = useAppContext();
  // The actions need the store itself, not a snapshot of its state. The assertion holds only below
  // a provider of `StoreContext`.
  const store = useContext(StoreContext)!;
  const open = useOpenCommitments();
  const resolved = useResolvedCommitments();
  const today = useToday();
  // The actions share a guard per commitment id that lives as long as this set. Building them on
  // each render would start a new guard each time and give the rows new callbacks.
  const actions = useMemo(() => drawerActions(store), [store]);
  // Kept in state and not in a ref, because the lists take the element as a prop and must render
  // again once it exists.
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  const isOwn = useIsOwnCommitment();
  const { list, selectedId, select, onKeyDown } = useSelectedCommitment(open.data ?? NONE, {
    onDone: actions.finish,
    // The keys work on whichever row is selected, so ownership is checked here. In a row's menu
    // the Delete entry is left out instead.
    onDelete: (commitment) => isOwn(commitment) && actions.remove(commitment),
  });
  // After a click the area takes the focus, so that the arrows, Space and Delete go on from the
  // chosen row. `preventScroll` keeps the page from jumping. `box` is set by then, as the rows are
  // drawn inside it.
  const choose = useSteadyCallback((commitment: Commitment) => {
    select(commitment);
    box!.focus({ preventScroll: true });
  });
  // A new selection makes a new function, yet `isSelected` changes for two rows at most: going
  // from id 1 to id 2 alters just those. A commitment without a due day counts as 0 days away, so
  // it is not overdue, and neither is one due today; yesterday gives -1 and is.
  const drawOpen = useCallback(
    (commitment: Commitment) => (
      <CommitmentRow
        commitment={commitment}
        isOverdue={(daysUntil(commitment.due_date) ?? 0) < 0}
        isSelected={commitment.id === selectedId}
        onSelect={choose}
        onDone={actions.finish}
        onDelete={actions.remove}
        onMissed={actions.miss}
        onPromote={actions.promote}
        onEdit={actions.edit}
      />
    ),
    // oxlint-disable-next-line react/exhaustive-deps -- at midnight more of them are overdue
    [selectedId, choose, actions, today],
  );
  // Resolved rows cannot be selected, so this depends on the actions alone and stays the same
  // function while the store does.
  const drawResolved = useCallback(
    (commitment: Commitment) => (
      <ResolvedCommitmentRow commitment={commitment} onUndone={actions.reopen} onDelete={actions.remove} />
    ),
    [actions],
  );

  const { stats } = open;
  // Both lists must have arrived with no rows. While either has no data its length is undefined,
  // which is not 0, so a list that is still loading does not pass for an empty one.
  const isEmpty = open.data?.length === 0 && resolved.data?.length === 0;
  return (
    <div className="tlm-drawer tlm-scrollbar h-full low:overflow-y-auto">
      <DrawerHead Icon={Handshake} title="Commitments" />
      <div className="relative flex-none border-b border-line px-3 pb-3">
        <CommitmentInput
          place="drawer"
          preFill={state.commitmentPreFill}
          onPreFillApplied={() => setItem('commitmentPreFill', undefined)}
          showShortcutHint
          onCreated={() => void open.reload()}
        />
      </div>
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- the arrow keys lead through the rows */}
      <div
        ref={setBox}
        role="group"
        aria-label="Commitments"
        aria-activedescendant={selectedId === undefined ? undefined : rowId(selectedId)}
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it takes the keys for the selected row
        tabIndex={0}
        className={`tlm-scrollbar min-h-0 flex-1 overflow-y-auto p-2 low:flex-none low:overflow-visible ${selectedId === undefined ? '-outline-offset-2' : 'outline-0'}`}
        onKeyDown={onKeyDown}
      >
        {isEmpty && <div className="tlm-empty">No commitments yet</div>}
        <Loaded request={open} skeleton={<SkeletonRows count={5} height={60} className="gap-2 p-1" />}>
          {(commitments) => (
            <LongList
              handle={list}
              label="Open commitments"
              items={commitments}
              rowHeight={58}
              isMeasured
              gap={2}
              box={box}
            >
              {drawOpen}
            </LongList>
          )}
        </Loaded>
        <Loaded request={resolved} skeleton={null}>
          {(commitments) =>
            commitments.length > 0 && (
              <>
                <h3 className="mx-2 mt-3.5 mb-1.5 flex items-center gap-2.5 text-11 font-normal text-ink-3 after:h-px after:flex-1 after:bg-line">
                  Completed ({commitments.length}
                  {resolved.more && '+'})
                </h3>
                <LongList label="Completed" items={commitments} rowHeight={58} isMeasured gap={2} box={box}>
                  {drawResolved}
                </LongList>
                <MoreRows
                  more={resolved.more}
                  skeleton={<SkeletonRows count={3} height={40} className="gap-2 p-1" />}
                />
              </>
            )
          }
        </Loaded>
      </div>
      {stats && stats.total > 0 && (
        <p className="flex-none border-t border-line px-4 py-2 text-center text-12 text-ink-3">
          {stats.done} done · {stats.missed} missed
        </p>
      )}
    </div>
  );
}
