import { screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import type { MenuProject } from './groupProjects.ts';
import { ProjectPickerButton } from './ProjectPickerButton.tsx';

const PROJECTS: readonly MenuProject[] = ['Apple', 'Birch', 'Cedar'].map((name, at) => ({
  id: `p${at}`,
  name,
  acronym: name.slice(0, 3).toUpperCase(),
  client_id: null,
  client_name: null,
  client_color: null,
}));

function Picker() {
  const [chosen, setChosen] = useState('gone');
  return (
    <>
      <ProjectPickerButton projects={PROJECTS} selectedProjectId={chosen} onSelect={({ id }) => setChosen(id)} />
      <button>Elsewhere</button>
    </>
  );
}

async function openByKey() {
  const { user } = renderInApp(<Picker />);
  const trigger = screen.getByRole('combobox', { name: 'Project' });
  expect(trigger.textContent).toBe('Project');
  await user.tab();
  await user.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement).toBe(screen.getByPlaceholderText('Search projects...')));
  return { user, trigger };
}

test.each([
  ['{Enter}', 'APP'],
  ['{ArrowDown}{ArrowUp}{ArrowUp}{Enter}', 'APP'],
  ['{ArrowDown}{ArrowDown}{ArrowDown}{Enter}', 'CED'],
  ['{ArrowDown}{ArrowDown}r{Enter}', 'BIR'],
])('the keys %s pick %s, close the menu and lead back', async (keys, expected) => {
  const { user, trigger } = await openByKey();
  await user.keyboard(keys);
  expect(trigger.textContent).toBe(expected);
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(document.activeElement).toBe(trigger);
});

test('a search without results picks nothing; the menu stays until its close button or Escape', async () => {
  const { user, trigger } = await openByKey();
  await user.keyboard('zzz{ArrowDown}{Enter}');
  expect(screen.getByRole('status').textContent).toBe('No projects found');
  await user.click(screen.getByText('Elsewhere'));
  await user.click(screen.getByRole('button', { name: 'Close' }));
  expect(screen.queryByRole('dialog')).toBeNull();
  await user.click(trigger);
  await user.keyboard('{Escape}');
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(trigger.textContent).toBe('Project');
});
