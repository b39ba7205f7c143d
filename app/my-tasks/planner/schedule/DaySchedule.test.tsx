/*
 * Drives `DaySchedule` the way a person does, by typing, dragging, dropping and undoing, and then
 * checks which blocks were saved. Most tests use `renderSaved`, whose host feeds each save back as
 * `initialBlocks` and can bring in blocks from another window. The last test leaves out
 * `onPersist`, so the day is kept in localStorage instead. Pointer heights are given in minutes,
 * since the grid has one pixel for each.
 */
import { act, createEvent, fireEvent, screen, within } from '@testing-library/react';
import { type ComponentProps, useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { dayIn } from '#core/lib/time.ts';
import type { TimeBlock } from '#core/records/planning.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { DaySchedule } from './DaySchedule.tsx';

type Props = ComponentProps<typeof DaySchedule>;
const DAY = '2026-11-10';
/**
 * 9:00 to 10:00, on the sample task, whose title "Fix the map" names the block.
 */
const map: TimeBlock = { taskId: 'a1', startMin: 540, endMin: 600 };
/**
 * The id leads to commitment 7 in `given`, which in turn belongs to task a9.
 */
const promise: TimeBlock = { taskId: 'commitment_7', startMin: 660, endMin: 720 };
const given: Props = {
  todayTasks: [sampleTask()],
  commitments: [sampleCommitment({ id: 7, description: 'Call Theo', task_id: 'a9' })],
  projects: [],
  calendarEvents: [],
};

// Schedules kept on the machine would otherwise leak from one test into the next.
beforeEach(() => localStorage.clear());

/** The schedule beside a server that keeps what it is handed. */
function renderSaved(blocks: readonly TimeBlock[], props?: Partial<Props>) {
  // `blocks` is what was last saved from the page. `bring` changes what the page is given but
  // leaves `blocks` alone, so an expectation after it needs another save first.
  const server: { blocks: readonly TimeBlock[]; bring?: (blocks: readonly TimeBlock[]) => void } = { blocks };
  function Host() {
    const [saved, setSaved] = useState(blocks);
    server.bring = setSaved;
    const save = (_date: string, changed: readonly TimeBlock[]) => setSaved((server.blocks = changed));
    return <DaySchedule {...given} {...props} date={DAY} initialBlocks={saved} onPersist={save} />;
  }
  return { ...renderInApp(<Host />), server };
}

/**
 * Patterns begin with ^ because the delete button of a block is named after it too, as in "Delete:
 * Fix the map".
 */
const block = (name: RegExp) => within(screen.getByRole('list', { name: 'Time blocks' })).getByRole('button', { name });

test('the editor names and times a block, and refuses an end before the start', async () => {
  const { user, server } = renderSaved([map]);
  await user.click(block(/^Fix the map/));
  // Replaces the title instead of adding to it: the block has no label yet, so its text is
  // selected on focus.
  await user.keyboard('Clusters');
  // The first is refused, as 510 does not come after the start at 540. The start then moves to
  // 560, and 24:00 sets the end to 1440.
  for (const [field, time] of [
    ['End', '8:30'],
    ['Start', '9:20'],
    ['End', '24:00'],
  ] as const) {
    await user.clear(screen.getByRole('textbox', { name: field }));
    // Tab leaves the field, which is what makes a time with a one-digit hour count.
    await user.type(screen.getByRole('textbox', { name: field }), `${time}{Tab}`);
  }
  expect(screen.getByText('14h 40m')).toBeTruthy();
  expect(server.blocks).toEqual([{ ...map, label: 'Clusters', startMin: 560, endMin: 1440 }]);
});

test('what another window has saved meanwhile stays beside the words that are typed', async () => {
  const { user, server } = renderSaved([map]);
  await user.click(block(/^Fix the map/));
  await user.keyboard('Clu');
  const theirs = { ...promise, label: 'Theirs' };
  act(() => server.bring!([theirs])); // they have deleted this one
  await user.keyboard('sters');
  // The next letters write the open block back behind theirs, although it was missing from what
  // came in.
  expect(server.blocks).toEqual([theirs, { ...map, label: 'Clusters' }]);
});

test('a block that was moved elsewhere while it is open says so, and stays one', async () => {
  const { user, server } = renderSaved([map, promise]);
  await user.click(block(/^Fix the map/));
  await user.keyboard('Clu');
  const moved = { ...map, label: 'Clu', startMin: 900, endMin: 960 };
  act(() => server.bring!([promise, moved]));
  expect(screen.getByRole('status').textContent).toBe('Moved elsewhere meanwhile');
  await user.keyboard('sters');
  // The new times stay and only the label grows; no second block appears at 540.
  expect(server.blocks).toEqual([promise, { ...moved, label: 'Clusters' }]);
});

test('timers start from a block on its task, or on that of its promise', async () => {
  const onStartTimer = vi.fn();
  const onEditCommitment = vi.fn();
  const lead = { taskId: 'lead_3', startMin: 780, endMin: 840 };
  const { user } = renderSaved([map, promise, lead], { onStartTimer, onEditCommitment });
  await user.click(block(/^Fix the map/));
  await user.click(screen.getByRole('button', { name: 'Start Timer' }));
  // The duration is in seconds: 60 minutes give 3600.
  expect(onStartTimer).toHaveBeenLastCalledWith({ taskId: 'a1', projectId: null, title: '', duration: 3600 });
  await user.click(block(/^🤝 Call Theo/));
  await user.click(screen.getByRole('button', { name: 'Start Timer' }));
  expect(onStartTimer).toHaveBeenLastCalledWith(expect.objectContaining({ taskId: 'a9' }));
  // Opened again because starting the timer has closed the editor.
  await user.click(block(/^🤝 Call Theo/));
  await user.click(screen.getByRole('button', { name: 'Edit commitment' }));
  expect(onEditCommitment).toHaveBeenCalledWith('commitment_7');
  await user.click(block(/^Task/));
  // The lead leads to neither a task nor a promise, so there is nothing to time.
  expect(screen.queryByRole('button', { name: 'Start Timer' })).toBeNull();
});

test('the mouse draws a block and moves it; Escape leaves it where it was', async () => {
  const { server } = renderSaved([]);
  // The press must land on the grid element itself, because presses on its children do not draw.
  const grid = screen.getByRole('list', { name: 'Time blocks' }).parentElement!;
  const move = (from: Element, ...minutes: readonly number[]) => {
    const [start, ...others] = minutes;
    fireEvent.pointerDown(from, { button: 0, clientY: start });
    // Moves go to the window, where a drag is followed even when the pointer has left the grid.
    for (const clientY of others) fireEvent.pointerMove(window, { clientY });
  };
  move(grid, 600, 607, 640);
  expect(server.blocks).toEqual([]); // saved once it is let go
  fireEvent.pointerUp(window);
  // The end at 640 lands on the quarter hour, 645.
  const drawn = { taskId: null, label: '', startMin: 600, endMin: 645 };
  expect(server.blocks).toEqual([drawn]);

  move(block(/^Time block/), 610, 700);
  fireEvent.keyDown(window, { key: 'Escape' });
  expect(server.blocks).toEqual([drawn]);
  // The same drag as the one Escape called off, now let go: the block moves by 90 minutes and
  // keeps its length of 45.
  move(block(/^Time block/), 610, 700);
  fireEvent.pointerUp(window);
  expect(server.blocks).toEqual([{ ...drawn, startMin: 690, endMin: 735 }]);
});

test('only entries of the plan can be dropped', () => {
  const { server } = renderSaved([]);
  const grid = screen.getByRole('list', { name: 'Time blocks' }).parentElement!;
  const drop = (type: string) => {
    // The data answers only to the type it was dropped with, so a plain text drop yields an empty
    // id and is ignored.
    const dropped = createEvent.drop(grid, {
      dataTransfer: { getData: (asked: string) => (asked === type ? 'a1' : '') },
    });
    Object.defineProperty(dropped, 'clientY', { value: 1430 });
    fireEvent(grid, dropped);
  };
  drop('text/plain');
  expect(server.blocks).toEqual([]);
  drop('text/taskid');
  // 1430 falls back to 1425, which is 23:45, and the block is cut to the 15 minutes left before
  // midnight.
  expect(server.blocks).toEqual([{ taskId: 'a1', startMin: 1425, endMin: 1440 }]);
});

test('a block that is deleted by mistake comes back once, beside what was done meanwhile; an empty one just goes', async () => {
  // `twin` is equal to `map` in all fields, so deleting one of them must not take the other along.
  const [words, twin] = [{ ...promise, taskId: null, label: 'Ask Theo' }, map];
  const { user, server } = renderSaved([map, twin, words, { taskId: null, startMin: 0, endMin: 60 }]);
  await user.click(screen.getByRole('button', { name: 'Delete: Time block' }));
  // The block has neither a label nor an entry, so no undo is offered.
  expect(screen.queryByRole('button', { name: 'Undo' })).toBeNull();
  await user.click(block(/^Ask Theo/));
  await user.click(screen.getByRole('button', { name: 'Delete' }));
  const moved = { ...map, startMin: 900, endMin: 960 };
  act(() => server.bring!([map, moved]));
  await user.click(await screen.findByRole('button', { name: 'Undo' }));
  // Undo adds the deleted words to the day as it now is, keeping the twin's move that came in
  // meanwhile.
  expect(server.blocks).toEqual([map, moved, words]);

  await user.click(screen.getAllByRole('button', { name: 'Delete: Fix the map' })[0]!);
  act(() => server.bring!([map, moved, words])); // the server has refused
  await user.keyboard('{Control>}z{/Control}');
  // The block is already back when undo runs, so it is not added a second time.
  expect(server.blocks).toEqual([map, moved, words]);
});

test('without a server the day stays on this machine, for a week', async () => {
  const daysAgo = (days: number) => dayIn(-days);
  localStorage.setItem(
    'tallowmere_today_schedule',
    JSON.stringify({ [daysAgo(0)]: [map], [daysAgo(7)]: [promise], [daysAgo(8)]: [promise] }),
  );
  const { user, rerender } = renderInApp(<DaySchedule {...given} />);
  await user.click(screen.getByRole('button', { name: 'Delete: Fix the map' }));
  // Saving drops the day that is 8 days old and keeps the one of 7. Today stays as an empty list.
  expect(JSON.parse(localStorage.getItem('tallowmere_today_schedule')!)).toEqual({
    [daysAgo(0)]: [],
    [daysAgo(7)]: [promise],
  });
  // Another key mounts the schedule anew, so the undo offered before must reach the kept day and
  // not the component that is gone.
  rerender(<DaySchedule {...given} key="opened again" />);
  await user.click(await screen.findByRole('button', { name: 'Undo' }));
  expect(block(/^Fix the map/)).toBeTruthy();
  expect(JSON.parse(localStorage.getItem('tallowmere_today_schedule')!)[daysAgo(0)]).toEqual([map]);

  localStorage.clear(); // another window has signed out
  act(() => void window.dispatchEvent(new StorageEvent('storage', { key: 'tallowmere_today_schedule' })));
  // Hearing of the change must not make the page write its blocks back into the emptied storage.
  expect(localStorage.getItem('tallowmere_today_schedule')).toBeNull();
});
