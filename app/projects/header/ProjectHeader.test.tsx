import { screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Project } from '#core/records/project.ts';
import { inviteClientGuest } from '#core/services/clients.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { sampleProject, sampleResource } from '#testing/samples/project.ts';
import InviteProjectGuestModal from './InviteProjectGuestModal.tsx';
import { ProjectHeader } from './ProjectHeader.tsx';

vi.mock('#core/services/clients.ts', () => ({ inviteClientGuest: vi.fn() }));
const invite = vi.mocked(inviteClientGuest);
beforeEach(() => void invite.mockReset());

const noop = () => {};

function openHeader(fields: Partial<Project>, userFilter = '') {
  const project = sampleProject({ default_task_owner: 1002, ...fields });
  const people = [sampleCompanyUser(), sampleCompanyUser({ id: 1003, name: 'Ines Duarte' })];
  const members = people.map((person) => ({
    ...person,
    pivot: { id: person.id, company_user_id: person.id, default_user_rate: null },
  }));
  const onFilter = vi.fn();
  const steps = { hasOthers: true, onEdit: noop, onPrevious: noop, onNext: noop, onInvite: noop };
  const app = renderInApp(
    <ProjectHeader name={project} project={project} isLoading={false} {...{ userFilter, onFilter }} {...steps} />,
    { state: { company_users: people, projectUsers: members, selectedProject: project } },
  );
  return { ...app, onFilter };
}

test('three of the featured files, links and notes are shown; the rest opens at the fourth of them', async () => {
  const files = [1, 2, 3, 4].map((id) => sampleResource({ id, name: `${id}.pdf`, is_featured: id !== 2 }));
  const note = { type: 'note', label: 'Map', body: 'Pins', resource_type: 'project_resource' } as const;
  const resources = [sampleResource({ ...note, id: 1, sort_order: 0, is_featured: true })];
  const { user } = openHeader({ files, resources });
  await user.click(screen.getByRole('button', { name: '1 more' }));
  expect(screen.getByRole('dialog', { name: '4.pdf' })).toBeTruthy();
  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Next' }));
  expect(screen.getByRole('dialog', { name: 'Map' })).toBeTruthy();
});

test.each([
  ['', '1003'],
  ['1003', ''],
])('with the filter "%s" a click on a member sets it to "%s"', async (userFilter, expected) => {
  const { user, onFilter } = openHeader({}, userFilter);
  await user.click(screen.getByRole('button', { name: 'Ines Duarte' }));
  expect(onFilter).toHaveBeenCalledExactlyOnceWith(expected);
});

test.each([
  ['<p> </p><img src="x">', 0],
  ['<p>A map</p>', 1],
])('the description %s is marked %i times', (description, count) => {
  openHeader({ description });
  expect(screen.queryAllByRole('img', { name: 'Has a description' })).toHaveLength(count);
});

const openInvitation = (fields: Partial<Project>) => {
  const onClose = vi.fn();
  const project = sampleProject({ id: 'p1', name: 'Map', ...fields });
  return { onClose, ...renderInApp(<InviteProjectGuestModal isOpen onClose={onClose} project={project} />) };
};

test('a guest is invited to one project; a blank address is refused, and a lost answer makes no second invitation', async () => {
  invite.mockResolvedValueOnce({ success: false }).mockResolvedValueOnce({ success: true });
  const { user, onClose } = openInvitation({
    client_id: 'c1',
    client_name: 'Kestrel Outdoors',
    client_company_id: null,
  });
  const confirm = () => user.click(screen.getByRole('button', { name: 'Confirm' }));
  await confirm();
  expect(screen.getByText('Please enter valid email.')).toBeTruthy();
  await user.type(screen.getByRole('textbox', { name: /Guest Email/ }), 'sam@kestrel.example');
  await confirm();
  const question = screen.getByRole('alertdialog');
  expect(question.textContent).toContain('sam@kestrel.example becomes a guest of Kestrel Outdoors.');
  expect(invite).not.toHaveBeenCalled();
  await user.click(screen.getByRole('button', { name: 'Invite' }));
  expect(screen.getByText('Failed to invite guest.')).toBeTruthy();
  await confirm();
  expect(invite.mock.calls[0]).toEqual([
    'c1',
    { token: expect.any(String), email: 'sam@kestrel.example', access_all: false, projects: ['p1'] },
  ]);
  expect(invite.mock.calls[1]).toEqual(invite.mock.calls[0]);
  expect(onClose).toHaveBeenCalledOnce();
});

test.each([
  ['admin', "use “Add people” in the project's editor", 1],
  ['user', 'an owner can add them', 0],
] as const)('%s who invites a colleague as a guest reads how they come in', async (role, way, count) => {
  const state = {
    userData: sampleUserData({ role }),
    company_users: [sampleCompanyUser()],
  };
  const project = sampleProject({ id: 'p1', client_id: 'c1' });
  const onClose = vi.fn();
  const { user, store } = renderInApp(<InviteProjectGuestModal isOpen onClose={onClose} project={project} />, {
    state,
  });
  await user.type(screen.getByRole('textbox', { name: /Guest Email/ }), 'Theo@example.test');
  expect(screen.getByText(way, { exact: false })).toBeTruthy();
  const leads = screen.queryAllByRole('button', { name: 'Open editor' });
  expect(leads).toHaveLength(count);
  for (const lead of leads) await user.click(lead);
  expect(onClose).toHaveBeenCalledTimes(count);
  expect(store.now().editProjectId).toBe(count ? 'p1' : undefined);
});

test('without a client the dialog says why nobody can be invited', () => {
  openInvitation({});
  expect(screen.getByRole('dialog').textContent).toContain('Guests belong to a client');
  expect(screen.queryByRole('button', { name: 'Confirm' })).toBeNull();
});
