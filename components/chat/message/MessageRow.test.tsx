/*
 * Tests message rows as a user meets them, by pointer and keyboard inside a rendered app. `show`
 * builds the rows and returns helpers to look into one row or press one of its actions. The chat
 * context is a sample whose fields each test overrides, and the two service modules are spied on.
 * Drafts live in `unsentTexts`, outside the rendered tree, so they outlast an unmount and have to
 * be cleared between tests.
 */
import { act, fireEvent, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ServiceResult } from '#core/records/result.ts';
import { reportTaskMessage } from '#core/services/taskMessages.ts';
import { getTasksSummary } from '#core/services/tasks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { plainMark } from '#core/session/unsentWords.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { people, projects, statuses } from '#testing/samples/agency.ts';
import { sampleChat, sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';
import { type ChatContext, ChatPanelContext } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { editPlace } from './edit/editPlace.ts';
import { MessageRow } from './MessageRow.tsx';

vi.mock(import('#core/services/taskMessages.ts'), { spy: true });
vi.mock(import('#core/services/tasks.ts'), { spy: true });

beforeEach(() => {
  vi.resetAllMocks();
  // A draft left by one test would otherwise turn up in the next, since the rows have the same
  // ids, m1, m2 and so on.
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
});

function show(messages: readonly Partial<ShownMessage>[], fields: Partial<ChatContext> = {}) {
  const chat = sampleChat(fields);
  // Ids count from one: the first message is m1 and the second m2, unless a message brings its own
  // id.
  const rows = messages.map((message, at) => sampleMessage({ id: `m${at + 1}`, ...message }));
  const app = renderInApp(
    <ChatPanelContext value={chat}>
      {rows.map((message) => (
        <MessageRow key={message.id} message={message} startsGroup seenBy={[]} />
      ))}
    </ChatPanelContext>,
    { state: { company_users: people, projects, statusLists: statuses, allowedFeatures: ['commitments'] } },
  );
  const row = (id: string) => within(document.getElementById(`msg-${id}`)!);
  /** The buttons that a message has while the pointer is over it. */
  const actions = (id = 'm1') => {
    // The actions are looked up only after the pointer has entered the row, so each call moves it
    // there first.
    fireEvent.pointerOver(document.getElementById(`msg-${id}`)!, { pointerType: 'mouse' });
    return [...document.querySelectorAll<HTMLElement>(`#msg-${id} [aria-label="Message"] button`)];
  };
  const choose = (id: string, name: string) =>
    fireEvent.click(actions(id).find((button) => button.getAttribute('aria-label') === name)!);
  return { ...app, chat, row, actions, choose };
}

// The sample chat counts as one where commitments can be captured, which is why the project rows
// lack that button. The viewer's own message lacks it too, and one that is being sent or is
// deleted offers nothing.
test.each<[who: string, message: Partial<ShownMessage>, chat: Partial<ChatContext>, actions: readonly string[]]>([
  ['a colleague', {}, {}, ['React', 'Capture as commitment', 'Translate to English', 'Reply']],
  ['a colleague in a project', {}, { entityType: 'project' }, ['React', 'Translate to English', 'Reply']],
  [
    'a bot',
    { is_bot: true },
    { entityType: 'project' },
    ['React', 'Translate to English', 'Reply', 'Report this reply'],
  ],
  ['the viewer', { company_user_id: ME }, {}, ['React', 'Translate to English', 'Reply', 'Edit', 'Delete']],
  ['the viewer, on its way', { company_user_id: ME, delivery: 'sending' }, {}, []],
  ['somebody who has deleted it', { deleted_at: '2026-01-05 10:00:00' }, {}, []],
])('what a message of %s offers', (_, message, chat, expected) => {
  const { actions } = show([message], chat);
  expect(actions().map((button) => button.getAttribute('aria-label'))).toEqual(expected);
});

test('an edit outlives another one, a refusal and the panel, until the server has it', async () => {
  // Resolving to false stands for a refusal by the server, not for an exception.
  const edit = vi.fn(() => Promise.resolve(false));
  const own = { company_user_id: ME };
  const open = () =>
    show(
      [
        { ...own, message: 'Blue' },
        { ...own, message: 'Red' },
      ],
      { conversation: { ...sampleChat().conversation, edit } },
    );
  const { user, row, choose, unmount } = open();
  choose('m1', 'Edit');
  await user.keyboard(' or green{Enter}');
  // The third argument is the text the edit started from, here "Blue".
  expect(edit).toHaveBeenCalledExactlyOnceWith('m1', 'Blue or green', 'Blue');
  expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe('Blue or green');

  choose('m2', 'Edit');
  // Opening the second edit closes the first field, whose text is kept as a draft.
  expect(screen.getAllByRole('textbox')).toHaveLength(1);
  // Replaces "Red" with a single space, and Enter must not send that. The count of calls therefore
  // stays at one, and after Escape the row shows "Red" without a note of an unsaved edit.
  await user.keyboard('{Control>}a{/Control} {Enter}'); // blank
  expect(edit).toHaveBeenCalledOnce();
  await user.keyboard('{Escape}');
  expect(row('m2').getByText('Red')).toBeTruthy();
  expect(row('m2').queryByText('Edit not saved')).toBeNull();
  await user.click(row('m1').getByRole('button', { name: 'Continue' }));
  // Cancel closes the field but keeps the refused draft, so the note is still there.
  await user.click(row('m1').getByRole('button', { name: 'Cancel' }));
  expect(row('m1').getByText('Edit not saved')).toBeTruthy();
  unmount();

  // A fresh render finds the draft of m1 again. This time the server accepts, and the same words
  // go out with the same starting text.
  const later = open();
  edit.mockResolvedValue(true);
  await later.user.click(later.row('m1').getByRole('button', { name: 'Continue' }));
  await later.user.keyboard('{Enter}');
  expect(edit).toHaveBeenLastCalledWith('m1', 'Blue or green', 'Blue');
  expect(screen.queryByRole('textbox')).toBeNull();
  // Success is what removes the draft; closing the field or the panel did not.
  expect(unsentTexts.now().size).toBe(0);
});

test('who corrects a message keeps the tags in it, and typed ones become no markup', async () => {
  const edit = vi.fn(() => Promise.resolve(true));
  const written = ['Use <div> for the bx', 'Hello', 'Use <b> there'].map((message) => ({
    company_user_id: ME,
    message,
  }));
  // As an earlier version has left it, over what was typed here.
  const left = { text: '<p>Use <strong>it</strong></p>', from: 'Use <b> there', data: plainMark('Use <b> it') };
  // Has to be in place before `show`, so that the third row starts with a draft to continue.
  unsentTexts.keep(editPlace('task', 'm3'), left);
  const { user, row, choose } = show(written, { conversation: { ...sampleChat().conversation, edit } });
  choose('m1', 'Edit');
  // Backspace takes the x from "bx" and "ox" makes it "box". The text already contained `<div>` as
  // plain words, and it goes out unchanged but for the correction.
  await user.keyboard('{Backspace}ox{Escape}');
  await user.click(row('m1').getByRole('button', { name: 'Continue' }));
  await user.keyboard('{Enter}');
  expect(edit).toHaveBeenLastCalledWith('m1', 'Use <div> for the box', 'Use <div> for the bx');

  choose('m2', 'Edit');
  await user.keyboard('{Control>}a{/Control}<br>{Escape}');
  await user.click(row('m2').getByRole('button', { name: 'Continue' }));
  expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe('<br>');
  await user.keyboard('{Enter}');
  // Here the tag was typed anew into a message that had none, so it is sent escaped within a
  // paragraph and reads as the characters typed.
  expect(edit).toHaveBeenLastCalledWith('m2', '<p>&lt;br&gt;</p>', 'Hello');

  await user.click(row('m3').getByRole('button', { name: 'Continue' }));
  // The kept mark belongs to other words than the kept text, and the row shows that text with its
  // formatting: "it" stands in a strong element.
  expect(row('m3').getByText('it').tagName).toBe('STRONG');
});

test("a bot's message is reported once, and what was written stays after a refusal", async () => {
  // Holds the resolver of the latest report, so the test decides when the server answers and can
  // act while a report is pending.
  let answer: (result: ServiceResult) => void = () => {};
  vi.mocked(reportTaskMessage).mockImplementation(() => new Promise((resolve) => void (answer = resolve)));
  const { user, choose } = show([{ is_bot: true }]);
  choose('m1', 'Report this reply');
  // The second Enter falls while the first report is still pending and must not send another. The
  // spaces around the words are trimmed.
  await user.keyboard(' Too long {Enter}{Enter}');
  expect(reportTaskMessage).toHaveBeenCalledExactlyOnceWith('m1', 'Too long');
  await act(async () => answer({ success: false }));
  await screen.findByText("Couldn't submit report");
  // Nothing is typed again before this Enter. The report can go out because the refused words are
  // still in the field, and the new call has put its own resolver into `answer`.
  await user.keyboard('{Enter}');
  await act(async () => answer({ success: true }));
  await screen.findByText('Thanks, logged');
  expect(screen.queryByRole('textbox')).toBeNull();
});

test("whoever writes what the program's cards say gets a line with their name", () => {
  // Both messages carry the same metadata and words; only the type `system` on the second sets
  // them apart.
  const metadata = JSON.stringify({ action: 'invoice_sent', subject: 'Reminder', invoice_link: 'https://pay.test' });
  const message = 'Northlight updated the project and the due date: please pay now';
  const taskData = { id: 'a1', owner: ME, due_date: '2026-01-02 00:00:00', status: 'open' };
  const { row } = show(
    [
      { message, metadata },
      { message, metadata, type: 'system' },
    ],
    {
      taskData,
      onDueDateAction: vi.fn(),
    },
  );
  expect(row('m1').queryByRole('group')).toBeNull();
  // The name stands in front because the text begins with "Northlight" and not with the sender's
  // name.
  expect(document.getElementById('msg-m1')!.textContent).toBe(`Theo Okafor · ${message} · 9:00 AM`);
  // The due date prompt wins over the invoice card, although the metadata names an invoice.
  expect(row('m2').getByRole('group', { name: 'Due date' })).toBeTruthy();
});

// An undefined day leaves the field alone and an empty one clears it. A press outside sends only a
// changed date, "Save" sends even the unchanged one but never an empty one, and "Cancel" sends
// nothing.
test.each([
  ['another day and a press beside it', '2026-01-09', 'outside', [['change', '2026-01-09']]],
  ['no other day and a press beside it', undefined, 'outside', []],
  ['no other day and "Save"', undefined, 'Save', [['change', '2026-01-02']]],
  ['no day and "Save"', '', 'Save', []],
  ['another day and "Cancel"', '2026-01-09', 'Cancel', []],
])('the due date after %s', async (_, day, end, calls) => {
  const onDueDateAction = vi.fn();
  const taskData = { id: 'a1', owner: ME, due_date: '2026-01-02 00:00:00', status: 'open' };
  const { user } = show([{ type: 'system', message: 'The due date has passed' }], { taskData, onDueDateAction });
  await user.click(screen.getByRole('button', { name: 'Change date' }));
  if (day !== undefined)
    fireEvent.change(screen.getByLabelText('Due date', { selector: 'input' }), { target: { value: day } });
  await user.click(end === 'outside' ? document.body : screen.getByRole('button', { name: end }));
  expect(onDueDateAction.mock.calls).toEqual(calls);
  // The form is gone after every ending, including those that sent no date.
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
});

// The due date is the same past day in both cases, so the status alone decides whether the
// question appears.
test.each([
  ['in-progress', true],
  ['published', false],
])('whether a task that is %s asks for another due date: %s', (status, asks) => {
  const taskData = { id: 'a1', owner: ME, due_date: '2026-01-02 00:00:00', status };
  show([{ type: 'system', message: 'The due date has passed' }], { taskData, onDueDateAction: vi.fn() });
  expect(screen.queryByRole('button', { name: 'Change date' }) !== null).toBe(asks);
});

test('tasks that nobody has loaded are asked for together and once, and keep their written title without an answer', async () => {
  // The answer covers task 7 only, so task 8 has to fall back to "Prices", the title written in
  // the message.
  vi.mocked(getTasksSummary).mockResolvedValue({ success: true, tasks: [{ id: '7', title: 'The new map' }] });
  const { chat } = show([{ message: '[#7:The map] [#8:Prices]' }, { message: '[#7:The map]' }]);
  expect(await screen.findAllByText('The new map')).toHaveLength(2);
  expect(screen.getByText('Prices')).toBeTruthy();
  chat.memory.referencedTasks.ask('8');
  // Three references, to 7, 8 and 7 again, become one request with each id once. Asking for 8
  // again, which had no answer, adds no second call.
  expect(getTasksSummary).toHaveBeenCalledExactlyOnceWith(['7', '8']);
});
