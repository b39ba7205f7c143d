/*
 * Checks how marks in a commitment's text are displayed, and that a click on a task link stays
 * with the link. Names are looked up in the people, clients and projects given as state.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { clients, people, projects } from '#testing/samples/agency.ts';
import { CommitmentText } from './CommitmentText.tsx';

const state = { company_users: people, clients, projects };

// Where the id is known, the current name wins over the one written in the mark; otherwise the
// written one is used. Projects appear as acronyms, so 'Gone Site' becomes 'GS'. A mark with an
// empty label stays plain text.
test.each([
  ['', ''],
  [`Ask @[Old name](${people[1]!.id})`, `Ask @${people[1]!.name}`],
  ['Ask @[Nobody here](9999)', 'Ask @Nobody here'],
  [`For ;[Old name](${clients[0]!.id}) and ;[Gone](c99)`, `For ${clients[0]!.name} and Gone`],
  [`On :[Old name](${projects[0]!.id}) and :[Gone Site](p99)`, `On ${projects[0]!.acronym} and GS`],
  ['By ![friday2pm (Nov 13, 2:00 PM)](2026-11-13 14:00:00)', 'By !Nov 13, 2:00 PM'],
  ['By ![tomorrow (Nov 13)](2026-11-13) or ![later](soon)', 'By !Nov 13 or !later'],
  [':[](p7)', ':[](p7)'],
])('%j is shown as "%s"', (description, shown) => {
  const { container } = renderInApp(<CommitmentText description={description} />, { state });
  expect(container.textContent.trim()).toBe(shown);
});

test('a link opens its task, and the row around it does not notice', async () => {
  const onRow = vi.fn();
  const { user, store } = renderInApp(
    <div role="presentation" onClick={onRow}>
      <CommitmentText description="Finish #[Draw the icons](t1)" />
    </div>,
    { state },
  );
  await user.click(screen.getByRole('button', { name: '#Draw the icons' }));
  expect(store.now().currentView).toMatchObject({ type: 'task', id: 't1', position: 'standalone' });
  // In the drawer the surrounding row selects on click, so a click that got through would also
  // move the selection.
  expect(onRow).not.toHaveBeenCalled();
});
