/*
 * Tries what people do with a task from its chat, by requests to a sandbox as different signed-in
 * people: reading rooms, marking them as seen, following, and answering the reminder of a due
 * date. Each test has a server of its own, so what one writes doesn't show in the next. The clock
 * starts at a set time, which makes "tomorrow" a known day.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { TaskDetails } from '#core/services/tasks.ts';
import { testClock } from '../../clock.ts';
import { AGENCY, KESTREL, taskId, who } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
// With void the hook returns nothing; Vitest would take a returned function for a cleanup.
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

it('tells each person which rooms of a task are theirs, and what is new in them', async () => {
  const details = async (user: number) =>
    (await signIn(server, user))<TaskDetails>(`GET tasks/${taskId(7)}/0`, { skip_messages: '1' });
  const mara = await details(1);
  expect(mara).toMatchObject({
    task: { accessible_rooms: expect.arrayContaining([AGENCY, KESTREL]), unread_by_room: { [AGENCY]: 3 } },
    ticket_creator: null,
  });
  expect(mara).not.toHaveProperty('messages');
  expect((await details(6)).task).toMatchObject({ accessible_rooms: [KESTREL], unread_by_room: {}, quiet_by_room: {} });
});

it('marks one room of a task as read and leaves the others unread', async () => {
  const mara = await signIn(server, 1);
  const rooms = async () => (await mara<TaskDetails>(`GET tasks/${taskId(7)}/0`)).task.unread_by_room;
  // Compared with toEqual, so a room that has been read must be missing from the counts, not stand
  // there with 0.
  expect(await rooms()).toEqual({ [AGENCY]: 3, [KESTREL]: 1 });
  await mara(`POST tasks/${taskId(7)}/mark-seen`, { room_type: AGENCY });
  expect(await rooms()).toEqual({ [KESTREL]: 1 });
  // Without a room_type the request covers the rooms that are left.
  await mara(`POST tasks/${taskId(7)}/mark-seen`);
  expect(await rooms()).toEqual({});
});

it('counts a task as new for somebody until they have seen it', async () => {
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  // Theo is put on the task first, so that there is something he has not seen yet.
  await mara('POST tasks-progress', { task_id: taskId(26), assigned_users: [who.theo] });
  const isNew = async () => (await theo<TaskDetails>(`GET tasks/${taskId(26)}/0`)).task.is_unseen;
  expect(await isNew()).toBe(true);
  await theo(`POST tasks/${taskId(26)}/mark-seen`, { room_type: 0 });
  expect(await isNew()).toBe(false);
});

it('lets somebody follow a task, who hears of it from then on', async () => {
  const [june, theo] = [await signIn(server, 9), await signIn(server, 4)];
  const unread = async () => (await june('GET new-chats/unread-counts')).total_unread_messages;
  const say = () => theo('POST new_task_messages', { task_id: taskId(7), message: 'The last pins are in' });
  await june(`POST tasks/${taskId(7)}/mark-seen`); // reading alone is not following
  await say();
  expect(await unread()).toBe(0);
  const { task_users } = await june(`POST tasks/${taskId(7)}/follow`);
  expect(task_users).toContainEqual(expect.objectContaining({ company_user_id: who.june }));
  // Following starts at the last message of each room, so the one that Theo wrote before it
  // doesn't count as unread. The next one does, which takes the count from 0 to 1.
  expect(await unread()).toBe(0);
  await say();
  expect(await unread()).toBe(1);
});

// Each row holds the action, the date sent with it, the date then stored and the line that tells
// of it. Two rows send null because the server finds the date itself: "later" takes the day after
// the clock's 2 March.
it.each([
  ['due-date-picker', '2026-03-09', '2026-03-09 00:00:00', 'Mara Lindqvist set its due date to 2026-03-09'],
  ['due-date-remove', null, '0000-00-00 00:00:00', 'Mara Lindqvist removed its due date'],
  ['due-date-later', null, '2026-03-03 00:00:00', 'Mara Lindqvist set its due date to 2026-03-03'],
])('settles a reminder of the due date by "%s"', async (systemStatus, due_date, expected, message) => {
  const mara = await signIn(server, 1);
  const path = `GET tasks/${taskId(1)}/0`;
  const reminder = expect.objectContaining({ is_due_date: true });
  // The reminder has to be there beforehand, or its absence afterwards would prove nothing.
  expect((await mara(path)).messages).toContainEqual(reminder);
  expect(await mara(`PUT task-system-status/${taskId(1)}`, { systemStatus, due_date })).toMatchObject({ message });
  const after = await mara(path);
  // An array in toMatchObject must agree in length too, so this also shows that the reminder is
  // gone.
  expect(after).toMatchObject({ task: { due_date: expected }, messages: [{ message, type: 'task_updated' }] });
});
