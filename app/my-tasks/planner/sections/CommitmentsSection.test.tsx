/*
 * Renders the section with a single commitment per case and reads the whole line as one string.
 * The same case then marks it as done and folds the section, so every kind of commitment goes
 * through both clicks.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { dayIn } from '#core/lib/time.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { CommitmentsSection } from './CommitmentsSection.tsx';
/**
 * The expectations treat 1001 as the person using the app: a promise to that id names no other
 * party.
 */
const [mara, theo] = [1001, 1003].map((id) => ({ id, name: `Person ${id}`, color: '', image_url: null }));

// The expected text has no spaces between its parts because `textContent` joins the elements
// directly: client, description, due badge, other party. The buttons hold only icons and add
// nothing. The commitment due in three days shows no due badge at all.
test.each([
  ['an overdue one to a colleague', { due_date: dayIn(-2), made_to: theo! }, 'Call2 days overdue→ Person 1003'],
  ['one of a colleague', { made_by_company_user_id: 1003, made_by: theo!, made_to: mara! }, 'CallOpen← Person 1003'],
  ['one for oneself', { due_date: dayIn(0), made_to: mara! }, 'CallDue today'],
  ['a later one of a client', { due_date: `${dayIn(3)} 09:00:00`, client: { id: 'c', name: 'Birch' } }, 'BirchCall'],
  ['one without a day', {}, 'CallOpen'],
])('%s', async (_, fields, text) => {
  const onDone = vi.fn();
  const { user } = renderInApp(
    <CommitmentsSection
      commitments={[sampleCommitment({ id: 7, description: 'Call', ...fields })]}
      fadingIds={new Set()}
      onDone={onDone}
    />,
  );
  expect(screen.getByRole('listitem').textContent).toBe(text);
  await user.click(screen.getByRole('button', { name: 'Mark as done' }));
  // Exactly one call with the id alone; the click event must not be passed on.
  expect(onDone.mock.calls).toEqual([[7]]);
  await user.click(screen.getByRole('button', { name: 'Commitments (1)' }));
  expect(screen.queryByRole('listitem')).toBeNull();
});
