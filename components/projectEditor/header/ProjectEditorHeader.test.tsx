import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInProject } from '#testing/renderInProject.tsx';
import { people } from '#testing/samples/agency.ts';
import { ME } from '#testing/samples/person.ts';
import { sampleProject, sampleResource } from '#testing/samples/project.ts';
import type { OpenProject } from '../openProject.ts';
import { ProjectEditorHeader } from './ProjectEditorHeader.tsx';

const tabs = () => screen.queryAllByRole('tab').map((tab) => tab.textContent);

test.each<[string, Partial<OpenProject>, readonly string[]]>([
  [
    'an owner',
    { counts: { contracts: 2, integrations: 0 }, resources: [sampleResource()] },
    ['Project Details', 'Resources1', 'Settings', 'Contracts2', 'Rates', 'Notifications', 'Integrations'],
  ],
  ['a member', { isOwner: false }, ['Project Details', 'Resources', 'Notifications']],
  [
    'a member on a phone',
    { isOwner: false, isNarrow: true },
    ['Project Details', 'Chat', 'Resources', 'Notifications'],
  ],
  ['somebody in the chat drawer', { embedded: true }, []],
])('%s finds the panes that are for them', (_, project, expected) => {
  renderInProject(<ProjectEditorHeader />, project);
  expect(tabs()).toEqual(expected);
});

const [, theo, ines] = people;
const group = () => ({
  fields: sampleProject({ default_task_owner: theo!.id }),
  assigned: [ME, theo!.id, ines!.id],
  setAssigned: vi.fn(),
  removeMember: vi.fn(),
  leaveProject: vi.fn(),
});

test('an owner takes others out of the project, and leaves it with a press on themselves', async () => {
  const project = group();
  const { user } = renderInProject(<ProjectEditorHeader />, project, { company_users: people });
  await user.click(screen.getByRole('button', { name: 'Remove (owner) Theo Okafor' }));
  expect(project.removeMember.mock.calls).toMatchObject([[{ id: theo!.id, name: 'Theo Okafor' }]]);
  await user.click(screen.getByRole('button', { name: 'Click to leave project' }));
  expect(project.leaveProject).toHaveBeenCalledOnce();
  await user.click(screen.getByRole('button', { name: 'Add people' }));
  await user.click(await screen.findByRole('option', { name: /Priya/ }));
  expect(project.setAssigned).toHaveBeenLastCalledWith([ME, theo!.id, ines!.id, 1004]);
});

test('a member can only leave', () => {
  renderInProject(<ProjectEditorHeader />, { ...group(), isOwner: false }, { company_users: people });
  const pressed = screen.getAllByRole('button').map((button) => button.getAttribute('aria-label'));
  expect(pressed).toEqual(['Click to leave project', 'Open in Projects page', 'Copy project URL', 'Close']);
  expect(screen.getByRole('img', { name: 'Owner: Theo Okafor' })).toBeTruthy();
});
