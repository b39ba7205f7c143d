/*
 * Renders the live announcement inside a chat's context, then renders it again with other lists of
 * messages to see what text it holds after each one.
 */
import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { sampleChat, sampleMessage } from '#testing/samples/chatPanel.ts';
import { ChatPanelContext } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { NewestMessage } from './NewestMessage.tsx';

test('what others write in an open room is read out once', () => {
  const chat = sampleChat();
  const app = (messages: readonly ShownMessage[]) => (
    <ChatPanelContext value={chat}>
      <NewestMessage messages={messages} />
    </ChatPanelContext>
  );
  // One second ahead, so that these messages count as newer than the moment of the first render.
  const timestamp = Date.now() + 1000;
  const old = sampleMessage({ id: 'old', message: 'Before' });
  const { container, rerender } = render(app([old]));
  const said = (...messages: ShownMessage[]) => {
    rerender(app([old, ...messages]));
    return container.textContent;
  };
  const ready = sampleMessage({ id: 'new', message: '<p>The map is <b>ready</b></p>', timestamp });
  expect(said()).toBe('');
  expect(said(ready)).toBe('Theo Okafor: The map is ready');
  // The id is the same and so is the key, which lets the text kept in state outlive the edit.
  expect(said({ ...ready, message: 'The map is nearly ready' })).toBe('Theo Okafor: The map is ready');
  expect(said(ready, sampleMessage({ id: 'own', company_user_id: chat.viewerId, timestamp }))).toBe('');
});
