/*
 * Hides the editor behind a Suspense fallback after something was typed, then shows it again: the
 * text must outlast the end and new beginning of the effects, in strict mode too.
 */
import { act, render, screen } from '@testing-library/react';
import type { Editor } from '@tiptap/core';
import { Fragment, StrictMode, Suspense, use } from 'react';
import { expect, test } from 'vitest';
import LoadedEditor from './LoadedEditor.tsx';

const editor = () => (screen.getByRole('textbox') as HTMLElement & { readonly editor: Editor }).editor;

test.each([
  ['in production', Fragment],
  ['in strict mode, which begins effects anew', StrictMode],
])('what was typed stays when the page is hidden while a part of it loads (%s)', async (_mode, Mode) => {
  let load: (part: string) => void;
  const loading = new Promise<string>((resolve) => (load = resolve));
  const Part = () => use(loading);
  const draw = (withPart: boolean, chatStatus = 1) => (
    <Mode>
      <Suspense fallback="Loading">
        <LoadedEditor value="<p>Hello</p>" chatStatus={chatStatus} />
        {withPart && <Part />}
      </Suspense>
    </Mode>
  );
  const page = render(draw(false));
  act(() => void editor().commands.insertContent(' Sam'));

  await act(async () => page.rerender(draw(true)));
  screen.getByText('Loading');
  await act(async () => load('Part'));
  expect(editor().getHTML()).toBe('<p>Hello Sam</p>');
  // Another `chatStatus` opens `value` afresh, which drops what was typed. So the editor that
  // outlasted the hiding is shown to follow its props still.
  await act(async () => page.rerender(draw(true, 2)));
  expect(editor().getHTML()).toBe('<p>Hello</p>');
});
