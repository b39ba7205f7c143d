/*
 * Plays through the ways in which an invitation, or a sign-in asked for by a command-line tool,
 * can be answered: by somebody new, by somebody with an account elsewhere, by a guest, or in a
 * browser where another person is signed in. Invitations are reached through the links in the
 * sandbox's mails, and a small helper fills in the form. The outcome is read from the page, from
 * the session in localStorage or from the records. Each test has a world of its own, so changed
 * invitations and lost answers do not reach the next.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { projectId } from '#sandbox/demoIds.ts';
import { signIn } from '#sandbox/signIn.ts';
import { openWorld, PASSWORD, sendForm, signIn as signInHere, signInForm, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

/**
 * Takes the newest mail and compares addresses letter by letter, capitals included.
 */
const lastLinkTo = (address: string) => world.sandbox.records.mails.findLast(({ to }) => to === address)!.link!;

/** The only password that they type. */
async function accept(page: Page, name: string) {
  await page.getByLabel('Name:').fill(name);
  // Without exact, a label such as "Confirm Password:" would match as well.
  await page.getByLabel('Password:', { exact: true }).fill(PASSWORD);
  await page.keyboard.press('Enter');
}

test('an invited member joins, chooses how the others see her, and reads the task whose link had brought her', async () => {
  const mara = await signIn(world.sandbox, 1);
  const task = world.sandbox.records.tasks.find(({ project_id }) => project_id === projectId(1))!;
  // Opened while signed out: the address has to be remembered past this window, as the invited
  // member ends up at this task.
  const visitor = await world.open(`/share/task/${task.id}`);
  await signInForm(visitor).waitFor();
  await visitor.close();
  await mara('POST invites/bulk', { invites: [{ email: 'ines@holm.example', project_ids: [projectId(1)] }] });
  const page = await world.open(lastLinkTo('ines@holm.example'));
  const invitation = page.getByLabel('Mara Lindqvist has invited you to company');
  await invitation.waitFor();
  // The token must leave the address, yet the reload below still has to find the invitation.
  expect(page.url()).not.toContain('token');
  await page.reload();
  await invitation.waitFor();
  await accept(page, 'Ines Holm');

  await page.getByRole('heading', { name: 'Welcome to Tallowmere!' }).waitFor();
  await page.getByLabel('Upload Photo').last().setInputFiles('app/public/apple-touch-icon.png');
  await page.getByRole('button', { name: 'Color #' }).click();
  await page.getByRole('button', { name: '#009688', exact: true }).click();
  await page.getByRole('button', { name: 'Complete Setup' }).click();
  await page.getByText('Your profile has been set up').waitFor();
  // Both conditions must hold for one element: it is the title field, and it shows the task of the
  // shared link.
  await page
    .getByRole('textbox', { name: 'Title' })
    .and(page.locator(`text="${task.title}"`))
    .waitFor();

  const { users } = await mara<{ users: { name: string }[] }>('GET load-users');
  // Compared twice: with what Mara is sent about the others, and with the session that Ines's own
  // browser keeps.
  const ines = { name: 'Ines Holm', color: '#009688', image_url: expect.stringMatching(/^\/files\/.+\.png$/) };
  expect(users.at(-1)).toMatchObject(ines);
  const session = await page.evaluate(() => JSON.parse(localStorage.getItem('userData')!));
  expect(session.companyUser).toMatchObject(ines);
  expect(world.complaints).toEqual([]);
});

test('somebody of another company joins with the account they have, and works there, though the answer was lost', async () => {
  const mara = await signIn(world.sandbox, 1);
  // The invitation is made for the company that Mara is in, so she changes to 102 first.
  await mara('POST set-current-company/102');
  await mara('POST invites/bulk', { invites: [{ email: 'user4@demo.test' }] });
  const page = await world.open(lastLinkTo('user4@demo.test'));
  await page.getByLabel('has invited you to company').and(page.locator('[value="Fjord & Fern"]')).waitFor();
  // Two answers get lost, that of accepting and that of changing company; the page has to arrive
  // in the new company nonetheless.
  world.sandbox.steering.loseAnswer('POST accept-invite');
  world.sandbox.steering.loseAnswer('POST set-current-company/<id>');
  await accept(page, 'Theo Okafor');
  await page.waitForURL((url) => url.pathname !== '/accept-invite');
  await page.getByRole('button', { name: 'Timer', exact: true }).click();
  await page.getByRole('button', { name: 'Start New Timer' }).click();
  await page.getByRole('article').getByRole('button', { name: 'Stop timer' }).waitFor();
  expect(await page.getByText("couldn't be moved there").count()).toBe(0);
  // The new timer shows where the work really goes: its worker must be user 4 as a member of
  // company 102.
  const { timers, companyUsers } = world.sandbox.records;
  const worker = companyUsers.find(({ id }) => id === timers.at(-1)!.company_user_id);
  expect(worker).toMatchObject({ user_id: 4, company_id: 102 });
});

test("a client's guest joins with the account of another company, and goes on as a guest", async () => {
  const { records } = world.sandbox;
  // Turns the invitations that are already there into ones for an existing account in company 102.
  records.invites = records.invites.map((invite) => ({ ...invite, email: 'user4@demo.test', company_id: 102 }));
  // The mail was sent before that change and its link still names the old address, so the link is
  // changed to match.
  const page = await world.open(lastLinkTo('hugo.birch@demo.test').replace('hugo.birch', 'user4'));
  await page.getByLabel('has invited you to company').and(page.locator('[value="Fjord & Fern"]')).waitFor();
  await accept(page, 'Theo Okafor');
  await page.waitForURL((url) => url.pathname !== '/accept-guest-invite');
  const session = await page.evaluate(() => JSON.parse(localStorage.getItem('userData')!));
  // The account stays the same, user 4, but the role in this company is that of a guest.
  expect(session).toMatchObject({ user_id: 4, role: 'guest_user', companyUser: { company_id: 102 } });
  expect(world.complaints).toEqual([]);
});

test('whose account a stranger had opened chooses a new password, comes back to the invitation, and works in the company', async () => {
  // The address differs from the invited one in its capitals only, and the password is not the one
  // that accept() types.
  const stranger = { name: 'M', email: 'Nora.Vance@demo.test', company: 'Northlight Studio', password: 'secret-1' };
  await (
    await signIn(world.sandbox)
  )('POST register', { ...stranger, confirm_password: stranger.password });
  const page = await world.open(lastLinkTo('nora.vance@demo.test'));
  // Cannot succeed yet, as the account has the stranger's password; the page offers the way to a
  // new one.
  await accept(page, 'Nora Vance');
  await page.getByRole('link', { name: 'Forgot Password ?' }).click();
  await page.getByRole('button', { name: 'Send Password Reset Link' }).click();
  await page.getByText('a mail with a link is on its way').waitFor();

  // The mail for the new password goes to the address as the account spells it, so this finds that
  // mail and not the invitation.
  const mailed = await world.open(lastLinkTo(stranger.email));
  await sendForm(mailed, {
    'Email address:': 'nora.vance@demo.test',
    'Password:': PASSWORD,
    'Confirm Password:': PASSWORD,
  });
  // The invitation is back after the password was changed, and the same form now goes through.
  await accept(mailed, 'Nora Vance');
  await mailed.getByRole('heading', { name: 'Welcome to Tallowmere!' }).waitFor();
  const session = await mailed.evaluate(() => JSON.parse(localStorage.getItem('userData')!));
  expect(session.companyUser.company_id).toBe(101);
});

test('who accepts where a colleague is signed in is told, and loses none of the words typed there unasked', async () => {
  const colleague = await world.open('/login');
  await signInHere(colleague, 4);
  await colleague.getByRole('button', { name: 'Add Task', exact: true }).click();
  // Typed but not added, so these words exist only in the colleague's browser.
  await colleague.getByRole('dialog').getByRole('textbox').first().fill('Ask the ranger');
  const page = await world.open(lastLinkTo('nora.vance@demo.test'));
  await page.getByText('user4@demo.test will be signed out.').waitFor();
  await accept(page, 'Nora Vance');
  await page.getByText('Sign in and delete what somebody else typed?').waitFor();
  // Refuses the sign-in, not the invitation, which the next line shows as accepted.
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByText('Invitation accepted. Sign in to begin.').waitFor();
  // The reload proves that the colleague is still signed in and that the draft has outlived it.
  await colleague.reload();
  await colleague.getByRole('button', { name: 'Add Task', exact: true }).click();
  await colleague.getByText('Ask the ranger').waitFor();
});

test('an invitation that has run out says so and leads on', async () => {
  const { records } = world.sandbox;
  // The age is taken from the record, so the link that was mailed stays as it is and still runs
  // out.
  records.invites = records.invites.map((invite) => ({ ...invite, created_at: '2020-01-01 10:00:00' }));
  const page = await world.open(lastLinkTo('nora.vance@demo.test'));
  await page.getByText('This invitation was used or withdrawn, or has run out.').waitFor();
  await page.getByRole('link', { name: 'Sign In' }).click();
  await page.getByRole('button', { name: 'Log In' }).waitFor();
});

test('a command-line tool is let in from a browser where nobody was signed in', async () => {
  const page = await world.open('/cli-login?state=demo-cli');
  // The request of the tool, with its state in the address, has to survive signing in, after which
  // the device is shown.
  await signInForm(page).getByLabel('Email').fill('user4@demo.test');
  await signInForm(page).getByLabel('Password').fill(PASSWORD);
  await page.keyboard.press('Enter');
  await page.getByText('Device: Terminal on studio-laptop').waitFor();
  await page.getByRole('button', { name: 'Authorize' }).click();
  await page.getByText('CLI authorized').waitFor();
  // Matching against a list of one also proves that no second login was recorded.
  expect(world.sandbox.records.cliLogins).toMatchObject([{ state: 'demo-cli', authorized_by_user_id: 4 }]);
  expect(world.complaints).toEqual([]);
});
