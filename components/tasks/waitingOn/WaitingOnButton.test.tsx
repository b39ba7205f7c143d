/*
 * Covers what the waiting-on button says, whom its form offers, and how setting and clearing reach
 * the store. The wording and the grouping are tested as plain functions, the rest through the
 * rendered button with the service mocked. Each rendered test depends on the answer that
 * `getTaskBlockers` is given beforehand, because the button asks for the current blocker as soon
 * as it is mounted.
 */
import { screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { serverNow } from '#core/lib/time.ts';
import type { TaskBlocker } from '#core/records/task.ts';
import { addTaskBlocker, deleteTaskBlocker, getTaskBlockers } from '#core/services/taskBlockers.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleBlocker } from '#testing/samples/task.ts';
import { describeBlocker } from './describeBlocker.ts';
import { groupWaitingOnPeople } from './groupWaitingOnPeople.ts';
import { WaitingOnButton } from './WaitingOnButton.tsx';

vi.mock('#core/services/taskBlockers.ts');

/**
 * Both ids are the same here, 21 to 23, so a person can be matched by either; a test that needs
 * them to differ overrides one.
 */
const [sam, theo, june] = ['Sam Whitlock', 'Theo Okafor', 'June Park'].map((name, at) =>
  sampleCompanyUser({ id: 21 + at, company_user_id: 21 + at, name }),
);
const blocker = sampleBlocker({
  id: 4,
  blocker_user_id: sam!.id,
  blocker_user: { id: sam!.id, name: 'Sam' },
  note: ' the map ',
  waiting_since: serverNow(),
});
const replied = { reply_received_at: serverNow() };

// Each row lays its fields over `blocker`, which waits since just now with a padded note. The
// label and hint show the note trimmed, and a start in the future reads like one of today, without
// a count of days.
test.each<[Partial<TaskBlocker>, string, string]>([
  [{}, 'Sam', 'Waiting on Sam — the map'],
  [{ waiting_since: '2020-01-01 00:00:00', note: null }, 'Sam · ', 'Waiting on Sam · '],
  [{ waiting_since: '2999-01-01 00:00:00' }, 'Sam', 'Waiting on Sam — the map'],
  [{ blocker_user: null, blocker_label: 'Client', note: null }, 'Client', 'Waiting on Client'],
  [{ blocker_user: null, note: '' }, 'someone', 'Waiting on someone'],
  [replied, 'Sam', 'Waiting on Sam — the map'],
  [{ ...replied, reply_answers_question: false }, 'Sam · replied', 'Sam replied — the map · still waiting?'],
  [{ ...replied, reply_answers_question: true }, 'Sam answered', 'Sam answered — the map · clear?'],
])('%j reads "%s"', (fields, label, hint) => {
  const shown = describeBlocker({ ...blocker, ...fields });
  // The count of days since 2020 grows with the calendar, so it is cut off the end before
  // comparing: "Sam · 2000d" becomes "Sam · ".
  expect([shown.label.replace(/\d+d$/, ''), shown.hint.replace(/\d+d$/, '')]).toEqual([label, hint]);
});

test('everybody is offered once, as close to the task as they are', () => {
  // This copy has id 900 but still `company_user_id` 22. It has to be recognised as Theo, and the
  // result has to hold the company's record of him, not the copy.
  const member = { ...theo!, id: 900 }; // named by the membership
  expect(groupWaitingOnPeople([sam!], [sam!, member], [sam!, theo!, june!, june!])).toEqual({
    'On this task': [sam],
    'In this project': [theo],
    'Everyone else': [june],
  });
});

// Without a factory the mocked module returns undefined, on which the button's first question
// would fail. An empty list stands for a task that waits for nobody.
beforeEach(() => void vi.mocked(getTaskBlockers).mockResolvedValue({ success: true, blockers: [] }));

test('waiting for the client is set and cleared by keyboard; a refusal keeps what was typed', async () => {
  const everybody = [sam!, theo!];
  const { user, store } = renderInApp(
    <WaitingOnButton taskId="a1" taskUsers={[]} projectUsers={[]} companyUsers={everybody} />,
  );
  await user.tab();
  await user.keyboard('{Enter}');
  const set = screen.getByRole<HTMLButtonElement>('button', { name: 'Set' });
  expect(set.disabled).toBe(true);
  await user.tab();
  await user.keyboard('{Enter}'); // the client, then the note

  // The first try fails and the second succeeds. Only Enter is pressed in between, so the second
  // call can carry "the logo" only if the form has kept it.
  vi.mocked(addTaskBlocker).mockResolvedValueOnce({ success: false, status: 500 });
  await user.keyboard('the logo{Enter}');
  expect(await screen.findByText("Couldn't set waiting-on.")).toBeTruthy();
  // The note of this answer is "the map", not the typed one. The store and the button's name
  // further down therefore show that the server's blocker is kept, not the input.
  const ofClient = { ...blocker, blocker_user: null, blocker_label: 'Client' } as const;
  vi.mocked(addTaskBlocker).mockResolvedValueOnce({ success: true, blocker: ofClient });
  await user.keyboard('{Enter}');
  expect(vi.mocked(addTaskBlocker).mock.calls[1]).toEqual(['a1', { note: 'the logo', blocker_label: 'Client' }]);
  expect(store.now().taskBlockers).toEqual({ a1: ofClient });

  vi.mocked(deleteTaskBlocker).mockResolvedValueOnce({ success: true });
  await user.click(screen.getByRole('button', { name: 'Waiting on Client — the map' }));
  await user.click(screen.getByRole('button', { name: 'Clear' }));
  expect(store.now().taskBlockers).toEqual({});
  expect(screen.queryByRole('dialog')).toBeNull();
});

test("the task's own waiting shows, not that of one of its people", async () => {
  // It comes first in the answer and has no note, so taking simply the first blocker would name
  // the button "Waiting on Sam" and fail the test.
  const ofSomebody = { ...blocker, id: 3, assignee_company_user_id: theo!.id, note: null };
  vi.mocked(getTaskBlockers).mockResolvedValue({ success: true, blockers: [ofSomebody, blocker] });
  renderInApp(<WaitingOnButton taskId="a1" taskUsers={[]} projectUsers={[]} companyUsers={[]} />);
  expect(await screen.findByRole('button', { name: 'Waiting on Sam — the map' })).toBeTruthy();
});
