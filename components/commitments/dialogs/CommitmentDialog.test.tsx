/*
 * Follows unsent text through an unmount and a new mount of the dialog, and checks when the notice
 * about a change made elsewhere shows.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { CommitmentDialog } from './CommitmentDialog.tsx';

test('what was typed and left is back, and says what has become of the commitment since', async () => {
  const dialog = (description: string) => (
    <CommitmentDialog commitment={sampleCommitment({ description })} onClose={vi.fn()} />
  );
  const { user, unmount } = renderInApp(dialog('Send the plan'));
  const text = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Commitment' });
  await user.type(text(), ' today');
  // The stored text is still the one that typing began from, so there is nothing to tell.
  expect(screen.queryByRole('status')).toBeNull();
  unmount();

  const { rerender } = renderInApp(dialog('Send the map'));
  await waitFor(() => expect(text().value).toBe('Send the plan today'));
  expect(screen.getByRole('status').textContent).toBe('Changed elsewhere since you wrote this: “Send the map”');
  // Once the stored text equals the typed one, both agree and the notice goes.
  rerender(dialog('Send the plan today'));
  expect(screen.queryByRole('status')).toBeNull();
});
