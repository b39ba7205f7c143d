/*
 * Drives the whole profile page through its buttons and fields, with the calls to the server
 * replaced by mocks. Most tests render the page with the shared `session`, act as the person
 * would, and then compare what the mocks were called with; some also read the store to see what
 * was kept. A save of the global profile first asks `loadUsers` who the person is by now, so the
 * set-up before each test has that answer with `own`. What was typed outlives the page, hence the
 * clearing after each test.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AVATAR_COLORS } from '#core/lib/colors.ts';
import { loadUsers, updateCompanyUser, updateGlobalProfile } from '#core/services/members.ts';
import { setFeedReviewCycle } from '#core/services/preferences.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME, sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import ProfilePage from './page.tsx';

// Vitest lifts this above the imports, so the page gets these functions too. A bare `vi.fn()`
// answers undefined, on which a save would break as it reads `success`; the answers come from
// `beforeEach`.
vi.mock('#core/services/members.ts', () => ({
  loadUsers: vi.fn(),
  updateCompanyUser: vi.fn(),
  updateGlobalProfile: vi.fn(),
}));
vi.mock('#core/services/preferences.ts', () => ({ setFeedReviewCycle: vi.fn() }));

const session = sampleUserData({ image_url: '/mara.png', companyUser: { feed_review_cycle_business_days: null } });
/**
 * A save finds the person in the loaded list by the id ME, and writes the result to the members
 * whose `user_id` is theirs, so both have to match the session.
 */
const own = sampleCompanyUser({ ...session.companyUser, id: ME, user_id: 1 });
/**
 * A name given as text has to match in full: "Save" finds the button of the review cycle and not
 * "Save Global Profile". A missing button fails the test here.
 */
const press = (name: string) => screen.getByRole('button', { name });

beforeEach(() => {
  // The reset also drops the answers set before, so the usual ones have to be given after it.
  vi.resetAllMocks();
  vi.mocked(loadUsers).mockResolvedValue({ success: true, users: [own], pending_invites: [] });
  vi.mocked(updateGlobalProfile).mockResolvedValue({ success: true, avatar_url: '/new.png' });
});
afterEach(() => act(async () => clearPersonalState())); // what was typed would be back

test('a picture is changed or taken away with the name; a colour that was chosen meanwhile stays chosen', async () => {
  const { user } = renderInApp(<ProfilePage />, { state: { userData: session } });
  // Chosen but not saved. The two saves below write the person anew to the store, which must not
  // undo this choice.
  await user.click(screen.getByRole('radio', { name: '#4CAF50' }));
  await user.click(press('Remove Photo'));
  screen.getByText('Photo will be removed when you save');
  const photo = new File(['.'], 'me.png', { type: 'image/png' });
  // Picking a file withdraws the removal, so the first request carries the file and no
  // `remove_avatar`.
  await user.upload(document.querySelector<HTMLInputElement>('[type="file"]')!, photo);
  expect(screen.queryByText('Photo will be removed when you save')).toBeNull();
  await user.click(press('Save Global Profile'));
  await screen.findByText('Global profile updated successfully!');
  await user.click(press('Remove Photo'));
  await user.click(press('Save Global Profile'));
  const { name, email } = session;
  // The success message of the first save may still be showing, so this waits for the second call
  // itself. Name and address go along although nobody typed them, because the request replaces
  // both.
  await waitFor(() =>
    expect(vi.mocked(updateGlobalProfile).mock.calls).toEqual([
      [{ name, email }, photo],
      [{ name, email, remove_avatar: true }, undefined],
    ]),
  );
  expect(screen.getByRole<HTMLInputElement>('radio', { name: '#4CAF50' }).checked).toBe(true);
});

test.each([
  ['Full Name', '  ', 'Name is required.'],
  ['Email Address', 'mo', undefined],
])('the field %s refuses "%s"', async (label, text, reason) => {
  const { user } = renderInApp(<ProfilePage />, { state: { userData: session } });
  const field = screen.getByLabelText(label);
  await user.clear(field);
  await user.type(field, text);
  await user.click(press('Save Global Profile'));
  // A row without a reason checks just that the field is marked as invalid.
  if (reason) await screen.findAllByText(reason);
  await waitFor(() => expect(field.getAttribute('aria-invalid')).toBe('true'));
  // Loading the members is the first step of a save, so its absence shows that the form stopped
  // before anything was sent.
  expect(loadUsers).not.toHaveBeenCalled();
});

test('a new login address is named before it counts, and needs the password where the server asks for it', async () => {
  const { user, store } = renderInApp(<ProfilePage />, { state: { userData: session } });
  const field = screen.getByLabelText('Email Address');
  await user.clear(field);
  await user.type(field, 'mo@example.test');
  await user.click(press('Save Global Profile'));
  const question = await screen.findByRole('dialog', { name: 'Sign in with another address?' });
  expect(question.textContent).toContain(`mo@example.test takes the place of ${session.email}`);
  // With an empty password Enter must not send; the dialog has to be still there for Cancel.
  await user.keyboard('{Enter}'); // held too long
  await user.click(press('Cancel'));
  expect(loadUsers).not.toHaveBeenCalled();

  const errors = { current_password: ['This is not your password.'] };
  const refusal = { success: false, status: 422, errors } as const;
  // Two refusals, for the empty and the wrong password. The third request falls through to the
  // success set in `beforeEach`.
  vi.mocked(updateGlobalProfile).mockResolvedValueOnce(refusal).mockResolvedValueOnce(refusal);
  await user.click(press('Save Global Profile'));
  // Unlike Enter, the button does send an empty password, for those who have none.
  await user.click(await screen.findByRole('button', { name: 'Use this address' }));
  await screen.findByText('This is not your password.');
  // Typed without a click, so the field must have the focus again after the refusal.
  await user.keyboard('wrong{Enter}');
  await screen.findByText('This is not your password.');
  await user.keyboard('secret-1{Enter}'); // in place of the wrong one
  await screen.findByText('Global profile updated successfully!');
  const { name } = session;
  // The last entry would be "wrongsecret-1" if typing had added to the refused password instead of
  // replacing it.
  expect(vi.mocked(updateGlobalProfile).mock.calls.map(([fields]) => fields)).toEqual([
    { name, email: 'mo@example.test', current_password: '' },
    { name, email: 'mo@example.test', current_password: 'wrong' },
    { name, email: 'mo@example.test', current_password: 'secret-1' },
  ]);
  expect(JSON.stringify(store.now())).not.toContain('secret-1');
});

// In the first row the person is the sole member, so there are free colours to offer. In the
// second each avatar colour is taken, `free` is empty, and `anotherColor` goes round the full list
// instead.
test.each([
  ['a free one', [own]],
  [
    "another one where each is somebody's",
    [own, ...AVATAR_COLORS.map((color, id) => sampleCompanyUser({ id, color }))],
  ],
])('"Generate new color" offers %s at each press, and saves nothing by itself', async (_, company_users) => {
  // Answers with the colour it was sent, so the store ends up with what the form really asked for.
  vi.mocked(updateCompanyUser).mockImplementation(async (_, { color = null }) => ({
    success: true,
    company_user: { ...own, color },
  }));
  const { user, store } = renderInApp(<ProfilePage />, { state: { userData: session, company_users } });
  const color = () => screen.getByLabelText<HTMLInputElement>('Custom:').value;
  const seen = new Set([color()]);
  for (let times = 0; times < 3; times++) {
    await user.click(press('Generate new color'));
    seen.add(color());
  }
  // The colour at the start and three presses make four only if none of them came twice.
  expect(seen.size).toBe(4);
  expect(updateCompanyUser).not.toHaveBeenCalled();
  await user.click(press('Save Company Settings'));
  await screen.findByText('Company settings updated successfully!');
  // A set keeps the order of insertion, so its last entry is the colour offered last, which is the
  // one on screen when saving.
  expect(store.now().company_users[0]?.color).toBe([...seen].at(-1));
});

// Null is a cycle known to be unset, and saving it sends an empty text. Undefined means that the
// session doesn't say, and sending the same for it could wipe a cycle that is stored.
test.each([
  ['blank, it asks for the usual one', null, ''],
  ['unknown, it deletes nothing', undefined, undefined],
])('the review cycle: %s', async (_, cycle, sent) => {
  vi.mocked(setFeedReviewCycle).mockResolvedValue({ success: true, business_days: 63 });
  const userData = sampleUserData({ companyUser: { feed_review_cycle_business_days: cycle } });
  const { user } = renderInApp(<ProfilePage />, { state: { userData } });
  await user.click(press('Save'));
  expect(vi.mocked(setFeedReviewCycle).mock.calls).toEqual(sent === undefined ? [] : [[sent]]);
  // Nobody typed 63: it comes from the answer, which shows that the field takes over what the
  // server settled on.
  if (sent !== undefined) await screen.findByDisplayValue('63');
});
