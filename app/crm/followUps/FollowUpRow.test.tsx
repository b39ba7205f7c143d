/*
 * Checks that a row can be drawn and opened from its due step alone, while the lead itself is not
 * known.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleDueStep } from '#testing/samples/lead.ts';
import { FollowUpRow } from './FollowUpRow.tsx';

test('a lead of which only steps are known opens, also with a channel that only the server knows', async () => {
  const onOpen = vi.fn();
  // @ts-expect-error: no channel that we know
  const step = sampleDueStep({ lead_day: 2, label: '', channel: 'linkedin', time_of_day: null });
  // Without a label the channel's name is read in its place, and without a time of day "today".
  const { user } = renderInApp(<FollowUpRow id={7} lead={undefined} steps={[step]} onOpen={onOpen} />);
  await user.click(
    screen.getByRole('button', { name: /^Nadia Karim\s*Saltmarsh Ceramics\s*linkedin\s*today\s*Day 2$/ }),
  );
  expect(onOpen).toHaveBeenCalledWith(7);
});
