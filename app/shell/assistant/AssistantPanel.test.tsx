import { screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { askSupport } from '#core/services/support.ts';
import { createSupportTask, getSupportTickets } from '#core/services/supportTickets.ts';
import { updateTask } from '#core/services/tasks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleSupportTicket } from '#testing/samples/supportTicket.ts';
import { sampleTask } from '#testing/samples/task.ts';
import AssistantPanel from './AssistantPanel.tsx';

vi.mock('#core/services/support.ts', { spy: true });
vi.mock('#core/services/supportTickets.ts', { spy: true });
vi.mock('#core/services/tasks.ts', { spy: true });
const assistant = vi.mocked(askSupport);
const support = vi.mocked(createSupportTask);

beforeEach(() => {
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
  assistant.mockReset().mockResolvedValue({ success: true, answer: 'Yes.' });
  support.mockReset().mockImplementation(async ({ id, subject, detail }) => ({
    success: true,
    ticket: sampleSupportTicket({ id, subject, detail, unread_message_count: 1 }),
  }));
});

const open = (state = {}) => renderInApp(<AssistantPanel isOpen onClose={() => {}} />, { state });
const box = () => screen.getByRole<HTMLTextAreaElement>('textbox');
const button = (name: string | RegExp) => screen.getByRole('button', { name });
const TO_A_PERSON = 'Open a ticket to chat with a human';

test('the assistant is reminded of the last ten messages, and says why it has no answer', async () => {
  const { user } = open();
  for (const question of ['1', '2', '3', '4', '5', '6']) await user.type(box(), `${question}{Enter}`);
  const refusal = { message: 'Too many questions.', suggestTicket: 'Where is my timer?' };
  assistant.mockResolvedValueOnce({ success: false, status: 429, ...refusal });
  await user.type(box(), ' One{Shift>}{Enter}{/Shift}two {Enter}{Enter}');
  expect(assistant).toHaveBeenCalledTimes(7);
  const { question, history } = assistant.mock.lastCall![0];
  expect([question, history.map(({ content }) => content).join(' ')]).toEqual([
    'One\ntwo',
    '2 Yes. 3 Yes. 4 Yes. 5 Yes. 6 Yes.',
  ]);
  screen.getByText('Too many questions.');
  button('Create a ticket: Where is my timer?');
  assistant.mockResolvedValueOnce({ success: false, error: 'No answer' });
  await user.type(box(), 'Still there?{Enter}');
  screen.getByText(/^The assistant is unavailable right now/);
});

test('what was typed for a person outlives "Back" and a refusal, and a suggestion replaces it only when told to', async () => {
  assistant.mockResolvedValue({ success: true, answer: 'A person can.', suggestTicket: 'Move my timer' });
  const { user } = open();
  await user.type(box(), 'Can you move it?{Enter}');
  await user.click(button('Create a ticket: Move my timer'));
  expect(box().value).toBe('Move my timer');
  await user.click(button('Back'));
  await user.click(button(TO_A_PERSON));
  expect(box().value).toBe(''); // nobody typed it

  support.mockResolvedValueOnce({ success: false, status: 422 });
  await user.type(box(), 'It is on the wrong client');
  await user.click(button('Open ticket & send'));
  await screen.findByText(/^Couldn't create the ticket just now/);
  await user.click(button('Create a ticket: Move my timer'));
  await user.click(await screen.findByRole('button', { name: 'Keep it' }));
  expect(box().value).toBe('It is on the wrong client');
  await user.click(button('Back'));
  await user.click(button('Create a ticket: Move my timer'));
  await user.click(await screen.findByRole('button', { name: 'Replace' }));
  expect(box().value).toBe('Move my timer');
});

test('a ticket whose answer was lost exists once, with what was written since', async () => {
  support.mockResolvedValueOnce({ success: false, error: 'No answer' });
  const { user, store } = open({ myTickets: [sampleSupportTicket({ id: 'old' })] });
  await user.click(button(TO_A_PERSON));
  await user.type(box(), 'Help');
  await user.click(button('Open ticket & send'));
  const { id } = support.mock.lastCall![0];
  vi.mocked(getSupportTickets).mockResolvedValue({ success: true, tickets: [sampleSupportTicket({ id })] });
  const correct = vi.mocked(updateTask).mockResolvedValue({ success: true, task: sampleTask() });

  await user.click(button(TO_A_PERSON));
  await user.type(box(), ' me');
  await user.click(button('Open ticket & send'));
  await screen.findByText('Sent — a human will reply');
  expect(support).toHaveBeenCalledTimes(1);
  expect(correct.mock.lastCall![0]).toMatchObject({ id, title: 'Help me' });
  const tickets = store.now().myTickets;
  expect(tickets.map((ticket) => [ticket.id, ticket.unread_message_count])).toEqual([
    ['old', expect.any(Number)],
    [id, 0],
  ]);
  await user.click(button('Back to chat'));
  await user.click(button(TO_A_PERSON));
  expect(box().value).toBe('');
});
