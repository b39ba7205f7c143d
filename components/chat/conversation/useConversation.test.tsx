import { act } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ChatMessage } from '#core/records/chat.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { startSession } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleMessage } from '#testing/samples/chat.ts';
import { ME, sampleUserData } from '#testing/samples/person.ts';
import { type Answer, CHAT_KINDS, type Outgoing, type Page } from './chatKinds.ts';
import { useConversation } from './useConversation.ts';

const LOST: ServiceFailure = { success: false, aborted: true };
const REFUSED: ServiceFailure = { success: false, status: 422, message: 'Not like this.' };

/** What the server has, and what becomes of the next messages that are sent. */
let stored: ChatMessage[];
let troubles: ('refuses' | 'dies' | 'loses the answer')[];
let isDown: boolean;

function pageBefore(end: number): Answer<Page> {
  if (isDown) return LOST;
  const start = Math.max(0, end - 20);
  return {
    success: true,
    messages: stored.slice(start, end),
    older: start > 0 ? () => Promise.resolve(pageBefore(start)) : undefined,
  };
}

function store(message: Outgoing, keepsId: boolean): Answer<{ stored: ChatMessage }> {
  const trouble = isDown ? 'dies' : troubles.shift();
  if (trouble === 'refuses') return REFUSED;
  if (trouble === 'dies') return LOST;
  const known = stored.find(({ id }) => keepsId && id === message.id);
  const made = sampleMessage(stored.length, {
    ...(keepsId && { id: message.id }),
    message: message.text,
    company_user_id: ME,
    room_type: Number(message.room),
    attachments: message.attachments,
  });
  if (!known) stored.push(made);
  return trouble ? LOST : { success: true, stored: known ?? made };
}

beforeEach(() => {
  startSession(sampleUserData());
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
  stored = Array.from({ length: 5 }, (_, number) => sampleMessage(number));
  troubles = [];
  isDown = false;
  for (const kind of Object.values(CHAT_KINDS)) {
    vi.spyOn(kind, 'load').mockImplementation(() => Promise.resolve(pageBefore(stored.length)));
    vi.spyOn(kind, 'send').mockImplementation((_, message) =>
      Promise.resolve(store(message, kind.takesOurIds === true)),
    );
  }
});

async function open(type: keyof typeof CHAT_KINDS) {
  const view = renderHookInApp(() => useConversation(type, 7));
  await vi.waitFor(() => expect(view.result.current.isLoading).toBe(false));
  const texts = () => (view.result.current.messages.get('0') ?? []).slice(5).map(({ message }) => message);
  return { ...view, texts };
}

test('it shows what was said, and each message that is sent once', async () => {
  const { result, texts } = await open('task');
  expect(result.current.messages.get('0')).toHaveLength(5);
  await act(async () => {
    await Promise.all([result.current.send({ text: 'ok' }, 0), result.current.send({ text: 'ok' }, 0)]);
  });
  expect(texts()).toEqual(['ok', 'ok']);
  expect(stored).toHaveLength(7);
  expect(unsentTexts.now().size).toBe(0);
});
