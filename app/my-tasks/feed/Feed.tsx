/*
 * Shows tasks in sections and lets keys and row buttons work on them. The sections are flattened
 * into one order of ids, which the focus moves along and which also gives the count and limits the
 * selection. Keys and buttons share the actions of useFeedActions, the keys acting on the focused
 * task and the buttons on their own. The "today" mode is a worklist with a count and a way to
 * dismiss tasks; otherwise the bulk tools stand on top.
 */
import { type ReactNode, useContext, useMemo, useState } from 'react';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useHasJobBoard } from '#core/tasks/useHasJobBoard.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { FoldingSection } from '../FoldingSection.tsx';
import { BulkTools, type Selection } from './BulkTools.tsx';
import { type FeedActions, pickDay } from './FeedRowActions.tsx';
import { FeedRows } from './FeedRows.tsx';
import { NothingListed } from './NothingListed.tsx';
import { ShortcutBar } from './ShortcutBar.tsx';
import { useFeedActions } from './useFeedActions.ts';
import { rowOf, useFeedFocus } from './useFeedFocus.ts';
import { useFeedKeys } from './useFeedKeys.ts';
import { type FeedMode, useFeedSections } from './useFeedSections.ts';

interface FeedProps {
  readonly mode: FeedMode;
  readonly tasks: readonly Task[];
  readonly projectIds: readonly Project['id'][];
  /** What narrows the feed. */
  readonly tools?: ReactNode;
}

const HELP = 'feed_help_open';

/** Sections of tasks, worked on with single keys or the buttons of the rows. */
export function Feed({ mode, tasks, projectIds, tools }: FeedProps) {
  const store = useContext(StoreContext)!;
  const isWorklist = mode === 'today';
  const sections = useFeedSections(mode, tasks, projectIds);
  // Includes the tasks of folded sections, so the keys can reach those too.
  const order = useMemo(() => sections.flatMap(({ entries }) => entries.map(({ id }) => id)), [sections]);
  const { focusedId, focus, clear, move } = useFeedFocus(order);
  const { actions, fadingIds } = useFeedActions(tasks);
  const hasJobBoard = useHasJobBoard();
  const [selection, setSelection] = useState<Selection>();
  // A selected task that leaves the feed no longer counts, and bulk changes do not touch it.
  // Undefined passes through, as it means that nothing is being selected.
  const selected = useMemo(() => selection && new Set(order.filter((id) => selection.has(id))), [selection, order]);
  // The help is open unless "0" was stored, so also on a first visit.
  const [isHelpOpen, setIsHelpOpen] = useState(() => readStored(HELP) !== '0');

  const open = useSteadyCallback((id: Task['id']) => store.openView('task', id, 'standalone'));
  // Toggles: delete returns false for an id that was not in the set, and then it is added. Works
  // on a copy, since a set changed in place would not cause a render.
  const select = useSteadyCallback((id: Task['id']) => {
    const others = new Set(selected);
    if (!others.delete(id)) others.add(id);
    setSelection(others);
  });
  // Kept as one object so that rows need not be drawn again when the focus moves. Buttons plan
  // with a fade, whereas the keys t and m use the plain plan. Outside the worklist dismiss is
  // absent, which hides the cross.
  const rowActions = useMemo<FeedActions>(
    () => ({
      focus,
      open,
      select,
      plan: actions.planWithFade,
      advance: actions.advance,
      toggleLater: actions.toggleLater,
      ...(isWorklist && { dismiss: actions.dismiss }),
    }),
    [focus, open, select, actions, isWorklist],
  );

  // isHelpOpen still has the old value on the second line, so "0" is stored when the help was
  // open.
  const toggleHelp = () => {
    setIsHelpOpen(!isHelpOpen);
    writeStored(HELP, isHelpOpen ? '0' : '1');
  };

  // Needs no focused task, just a feed that is not empty. The result tells whether the key had
  // anything to act on.
  const always = (act: () => unknown) => () => {
    if (order.length > 0) act();
    return order.length > 0;
  };
  /** A key that is held down acts once. */
  const onFocused = (act: (id: Task['id']) => unknown) => (isRepeated: boolean) => {
    // Without a focused task the key is reported as not used.
    if (focusedId === undefined) return false;
    if (!isRepeated) void act(focusedId);
    // Also true for a repeat that was not acted on, so a held key still counts as used.
    return true;
  };
  // Takes no notice of repeats, so holding j or an arrow keeps moving, unlike the keys made by
  // onFocused.
  const next = always(() => move(1));
  const previous = always(() => move(-1));
  const remove = onFocused(actions.remove);
  // An undefined entry switches its key off: space outside selecting, b without the job board. The
  // key s clicks the calendar button in the focused row, because the calendar belongs to that row.
  useFeedKeys({
    ArrowDown: next,
    j: next,
    ArrowUp: previous,
    k: previous,
    Enter: onFocused(open),
    Escape: onFocused(clear),
    ' ': selected && onFocused(select),
    '?': always(toggleHelp),
    t: onFocused((id) => actions.plan(id, dayIn(0))),
    m: onFocused((id) => actions.plan(id, dayIn(1))),
    s: onFocused((id) => pickDay(rowOf(id))),
    d: onFocused((id) => actions.close(id, 'completed')),
    x: onFocused((id) => actions.close(id, 'closed')),
    h: onFocused((id) => actions.close(id, 'hold')),
    n: onFocused(actions.advanceToNext),
    r: onFocused(actions.review),
    b: hasJobBoard ? onFocused(actions.toggleListing) : undefined,
    Backspace: remove,
    Delete: remove,
  });

  // The count comes from the entries, so a folded section still shows it. isInUse is true for a
  // section that holds the focused task.
  return (
    <div className="feed">
      {isWorklist && (
        <h2 className="mt-4 text-16 font-semibold">
          {order.length === 0 ? 'Nothing to work through' : `${order.length.toLocaleString()} to work through`}
        </h2>
      )}
      {!isWorklist && (
        <BulkTools selected={selected} onChange={setSelection}>
          {tools}
        </BulkTools>
      )}
      {order.length === 0 && <NothingListed mode={mode} />}
      {sections.map(({ id: sectionId, title, tone, entries }) => (
        <FoldingSection
          key={sectionId}
          title={title}
          tone={tone}
          count={entries.length}
          isFixed={isWorklist}
          isInUse={entries.some(({ id }) => id === focusedId)}
        >
          <FeedRows label={title} actions={rowActions} selectedIds={selected} {...{ entries, focusedId, fadingIds }} />
        </FoldingSection>
      ))}
      <ShortcutBar isOpen={isHelpOpen} hasJobBoard={hasJobBoard} onToggle={toggleHelp} />
    </div>
  );
}
