/*
 * Renders the rates pane in a sample project and checks where a typed rate goes: to the service,
 * to the project and back into the field. The setup they share passes a bare mock as
 * `setMemberRate`, so the project's own figures stay at 40, and a rate that was stored shows as
 * 40.00 again. The service answers with success unless a test sets another answer before it types.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ProjectMember } from '#core/records/project.ts';
import { updateProjectUser } from '#core/services/projects.ts';
import { renderInProject } from '#testing/renderInProject.tsx';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { RatesPane } from './RatesPane.tsx';

vi.mock('#core/services/projects.ts');
const update = vi.mocked(updateProjectUser);
// The `void` matters: Vitest runs a function returned from `beforeEach` as a cleanup, and the mock
// is itself a function.
beforeEach(() => void update.mockReset().mockResolvedValue({ success: true }));

/**
 * The pivot id is ten times the person's id, so a mix-up shows: a change for person 1 must go out
 * with id 10.
 */
const member = (id: number, fields: Partial<ProjectMember> = {}): ProjectMember => ({
  ...sampleCompanyUser({ id, name: `Person ${id}` }),
  pivot: { id: id * 10, company_user_id: id, default_user_rate: 40 },
  ...fields,
});

function open() {
  const setMemberRate = vi.fn();
  // Person 2 stands before person 1 so that the sorting shows, and the last two must be left out
  // although all four are assigned.
  const members = [member(2), member(1), member(3, { user_role: 'guest_user' }), member(4, { status: 'inactive' })];
  const app = renderInProject(<RatesPane />, { members, assigned: [1, 2, 3, 4], setMemberRate });
  return { ...app, setMemberRate, field: screen.getByLabelText<HTMLInputElement>('Project rate of Person 1') };
}

test.each([
  ['unchanged', '40.0', [], '40.00'],
  ['a comma', '62,50', [], '62,50'],
  ['letters', 'abc', [], 'abc'],
  ['a rate', ' 62.5 ', [{ id: 10, default_user_rate: 62.5 }], '40.00'],
  ['nothing', ' ', [{ id: 10, default_user_rate: null }], '40.00'],
])('left with %s', async (_, typed, sent, shown) => {
  const { user, field, setMemberRate } = open();
  await user.clear(field);
  await user.type(field, typed);
  await user.tab();
  await waitFor(() => expect(field.value).toBe(shown));
  expect(update.mock.calls.map(([change]) => change)).toEqual(sent);
  expect(setMemberRate.mock.calls).toEqual(sent.map(({ id, default_user_rate }) => [id, default_user_rate]));
  // The hint belongs to input that stays as typed, such as '62,50'. '40.0' is tidied to '40.00',
  // so no hint is expected there.
  expect(screen.queryByText('Enter an amount like 87.50.') !== null).toBe(shown === typed);
});

test('a refused rate gives way to the former one, and the server says why', async () => {
  update.mockResolvedValue({ success: false, status: 422, message: 'That is too much.' });
  const { user, field, setMemberRate } = open();
  await user.clear(field);
  await user.type(field, '999{Enter}');
  await screen.findByText('That is too much.');
  expect([field.value, setMemberRate.mock.calls]).toEqual(['40.00', []]);
});

test('a rate that got no answer stays, and is sent again once the server can be reached', async () => {
  // Just the first call fails, and without a status, unlike the 422 above. The second call gets
  // the success set in `beforeEach`.
  update.mockResolvedValueOnce({ success: false, message: 'No answer.' });
  const { user, field, setMemberRate } = open();
  await user.clear(field);
  await user.type(field, '55{Enter}');
  await screen.findByText('No answer.');
  expect(field.value).toBe('55');
  window.dispatchEvent(new Event('online'));
  await waitFor(() => expect(setMemberRate.mock.calls).toEqual([[10, 55]]));
  expect(field.value).toBe('40.00'); // as the project says, which hasn't changed here
});

test('those who are paid are listed by name; a screen that clients see shows no rate', () => {
  const { store, container, field } = open();
  const names = () => screen.getAllByRole('row').map((row) => /Person \d/.exec(textOnScreen(row))?.[0]);
  // The heading row names nobody, hence the leading undefined.
  expect(names()).toEqual([undefined, 'Person 1', 'Person 2']);
  act(() => store.setItem('presentationMode', 'client'));
  expect(textOnScreen(container)).toContain('•••');
  expect(field.isConnected).toBe(false);
  expect(screen.getByLabelText('Project rate of Person 1').closest('.print-only')).toBeTruthy();
});
