/*
 * Checks how a chat takes and returns the focus, what Escape closes first, and which way out it
 * offers at each position and window width. A small page opens the chat from a button, as
 * `ChatFrame` remembers the element that had the focus before.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test } from 'vitest';
import type { CurrentView } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { ChatFrame } from './ChatFrame.tsx';

beforeEach(() => {
  // The width decides whether the chat covers the page, so each test starts from a wide window;
  // the last one sets its own before rendering.
  window.innerWidth = 1440;
});

/**
 * Has one field outside the chat and one inside, and a dialog opened from within, so that Escape
 * can be tried at each level.
 */
function Page({ position }: Pick<CurrentView, 'position'>) {
  const [isOpen, setIsOpen] = useState(false);
  const [isAsking, setIsAsking] = useState(false);
  return (
    <>
      <button onClick={() => setIsOpen(true)}>Open</button>
      <input aria-label="Search" />
      {isOpen && (
        <ChatFrame name="Trail map" position={position} head="Trail map" onClose={() => setIsOpen(false)}>
          <textarea aria-label="Message" />
          <button onClick={() => setIsAsking(true)}>Add</button>
          {isAsking && (
            <Dialog name="Add people" onClose={() => setIsAsking(false)}>
              Whom?
            </Dialog>
          )}
        </ChatFrame>
      )}
    </>
  );
}

function open(position: CurrentView['position'] = 'attached') {
  const app = renderInApp(<Page position={position} />, { state: { unreadNumMessages: 12 } });
  const opener = screen.getByText('Open');
  // `fireEvent.click` doesn't move the focus as a real click may, so the opener is focused by
  // hand. Without this the chat would have no button to return to.
  act(() => opener.focus());
  fireEvent.click(opener);
  return { ...app, opener, chat: screen.getByRole('dialog', { name: 'Trail map' }) };
}
/**
 * Sent to whatever has the focus, as a real key press would be, so the focus set before each call
 * matters.
 */
const escape = () => fireEvent.keyDown(document.activeElement!, { key: 'Escape' });

test('Escape leaves a dialog first, then a field, then the chat, and the focus returns to what opened it', () => {
  const { chat, opener } = open();
  expect(document.activeElement).toBe(chat);
  const add = screen.getByText('Add');
  add.focus();
  fireEvent.click(add);
  escape();
  expect(screen.queryByRole('dialog', { name: 'Add people' })).toBeNull();

  // Escape only leaves the field in both cases: from the one outside the focus falls to the body,
  // from the one inside it goes to the chat's own panel.
  for (const [field, next] of [
    ['Search', document.body],
    ['Message', chat],
  ] as const) {
    screen.getByLabelText(field).focus();
    escape();
    expect(document.activeElement).toBe(next);
  }
  // The panel itself has the focus now, with no dialog or field left to leave, so this press
  // closes the chat.
  escape();
  expect(chat.isConnected).toBe(false);
  expect(document.activeElement).toBe(opener);
});

// An attached chat leads back to the list: by the tab beside it at 1440, by the button in its head
// at 390, both reading "Chats" with the 12 unread. A standalone chat has no such way, hence the
// empty name.
test.each([
  ['attached', 1440, 'Chats12', false],
  ['attached', 390, 'Chats12', true],
  ['standalone', 1440, '', false],
  ['standalone', 390, '', true],
] as const)('%s at %i pixels', (position, width, name, isModal) => {
  window.innerWidth = width;
  const { chat } = open(position);
  expect(chat.getAttribute('aria-modal')).toBe(isModal ? 'true' : null);
  // A click inside must not count as one on the shade, which would close the chat.
  fireEvent.click(chat);
  expect(chat.isConnected).toBe(true);
  // The tab is named by its content and the button by its `aria-label`, so the pattern allows for
  // both. "Close chat" matches neither, and is clicked below when there is no way back.
  const back = screen.queryByRole('button', { name: /^(Chats|Back to chat list)/ });
  expect(back?.textContent ?? '').toBe(name);
  fireEvent.click(back ?? screen.getByRole('button', { name: 'Close chat' }));
  expect(chat.isConnected).toBe(false);
});
