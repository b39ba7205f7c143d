/*
 * Presses the mouse on three texts of a small page and counts the callbacks of the hook, which
 * watches the panel and ignores the trigger.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { useRef } from 'react';
import { expect, test, vi } from 'vitest';
import { useClickOutside } from './useClickOutside.ts';

function Dropdown({ onOutside }: { readonly onOutside: () => void }) {
  const panel = useRef<HTMLDivElement>(null);
  const trigger = useRef<HTMLButtonElement>(null);
  useClickOutside(panel, onOutside, trigger);
  // The last paragraph stops the press as it bubbles; its row would count 0 if the hook listened
  // on document without capture.
  return (
    <>
      <button ref={trigger}>Trigger</button>
      <div ref={panel}>
        <p>Inside</p>
      </div>
      <p role="presentation" onMouseDown={(event) => event.stopPropagation()}>
        Elsewhere
      </p>
    </>
  );
}

test.each([
  ['Inside', 0],
  ['Trigger', 0],
  ['Elsewhere', 1],
])('a press on "%s" calls back %i times', (text, times) => {
  const onOutside = vi.fn();
  render(<Dropdown onOutside={onOutside} />);
  fireEvent.mouseDown(screen.getByText(text));
  expect(onOutside).toHaveBeenCalledTimes(times);
});
