// A new company's first hour, from the sign-up to its first invoice and a colleague.
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openWorld, sendForm, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

/** The cards of the set-up that open a dialog, and what finishes each. */
const STEPS = [
  ['Watch the 2-min tour', 'Got it'],
  ['Import your clients and projects', 'Cancel'],
  ['Turn on the Job Board', 'Use this'],
  ['Connect QuickBooks', 'Done'],
  ['Get your team on Tallowmere', 'Send invitation'],
  ['Tune your notifications', 'Use this'],
  ['Pick a theme', 'Use this'],
] as const;

// The whole way is gone twice, with size and theme changed together: 1440 by 900 in light, 390 by
// 844 in dark.
test.each([
  ['a wide screen', { width: 1440, height: 900 }, 'light'],
  ['a phone', { width: 390, height: 844 }, 'dark'],
] as const)(
  'a newcomer is greeted, writes a first task, sets everything up and sends its invoice, on %s',
  async (_, size, theme) => {
    const { records, steering } = world.sandbox;
    // Local storage belongs to an origin, so a page of the app has to be open before the theme can
    // be written. The reload then lets the app start with it.
    const page = await world.open('/register');
    await page.setViewportSize(size);
    await page.evaluate((chosen) => localStorage.setItem('theme', chosen), theme);
    await page.reload();

    // The answer is lost: the account is there all the same, and nobody types its password again.
    steering.loseAnswer('POST register');
    await sendForm(page, {
      Name: 'Ann Lee',
      Company: 'Lee & Co',
      Email: 'ann@lee.example',
      Password: 'first-1',
      'Confirm Password': 'first-1',
    });
    // Reaching the greeting proves that the lost answer did not stop the sign-up: the form is sent
    // only once here.
    await page.getByRole('dialog', { name: 'Welcome' }).getByRole('button', { name: 'Continue' }).click();
    await page.getByRole('button', { name: "I'll explore on my own" }).click();
    await page.getByRole('heading', { name: 'Set up the way you work.' }).waitFor();

    // The project and its client are made on the way to the first task.
    await page.getByRole('button', { name: 'Add Task', exact: true }).click();
    const newTask = page.getByRole('dialog', { name: 'New Task' });
    await newTask.getByRole('combobox', { name: 'Task Title' }).fill('Send the offer');
    await newTask.getByRole('combobox', { name: 'Project' }).click();
    await page.getByRole('button', { name: 'Add a project' }).click();
    const newProject = page.getByRole('dialog', { name: 'Add Project' });
    const name = newProject.getByRole('textbox', { name: 'Name' });
    await name.and(page.locator(':focus')).waitFor(); // the form opens with the focus there
    await name.fill('Harbour guide');
    await newProject.getByRole('combobox', { name: 'Client' }).click();
    // The newest search field is the last one in the page; others may be open beneath it. Enter on
    // a name typed there has to make the client, as the next wait shows.
    await page.getByPlaceholder('Search').last().fill('Harbour Trust');
    await page.keyboard.press('Enter');
    await newProject.getByRole('combobox', { name: 'Client' }).getByText('Harbour Trust').waitFor();
    await newProject.getByRole('button', { name: 'Create' }).click();
    await newProject.waitFor({ state: 'detached' });
    // The task's form stayed open beneath the project's, and has to have taken up the new project
    // by itself.
    await newTask.getByRole('combobox', { name: 'Project' }).getByText('Harbour guide').waitFor();
    await newTask.getByRole('button', { name: 'Create' }).click();
    await newTask.waitFor({ state: 'detached' });
    // New rows are appended, so the last one is the one just made. Comparing ids below shows that
    // the task hangs on this project and not merely on one of the same name.
    const project = records.projects.at(-1)!;
    expect(project.name).toBe('Harbour guide');
    expect(records.tasks.at(-1)).toMatchObject({ title: 'Send the offer', project_id: project.id });

    // All cards of the set-up, one after another. The banner goes with the last one.
    for (const [index, [card, press]] of STEPS.entries()) {
      // Exact, since a card's name could also be part of another button's.
      await page.getByRole('button', { name: card, exact: true }).click();
      const dialog = page.getByRole('dialog');
      // Only the invitation needs an entry. Its mail to Ben is followed at the end of the test.
      if (press.startsWith('Send')) await dialog.getByLabel(/^Emails/).fill('ben@lee.example');
      await dialog.getByRole('button', { name: press, exact: true }).click();
      // Counted from the index: the first card gives "1 of 8 done", the seventh "7 of 8 done".
      // Waiting for it also keeps the next click from coming before this step is counted.
      await page.getByText(`${index + 1} of 8 done`).waitFor();
    }
    // The eighth step leads to a form instead of a dialog, so it stands outside the loop. The
    // banner must still be there until the master password is set, and go after it.
    await page.getByRole('button', { name: 'Set up the vault', exact: true }).click();
    await page.getByText('Continue setting up Tallowmere.').waitFor();
    await sendForm(page, { 'Master Password': 'Sorrel-Ferry-82', 'Confirm Password': 'Sorrel-Ferry-82' });
    await page.getByText('Continue setting up Tallowmere.').waitFor({ state: 'detached' });

    // The day begins with the task. An hour of it is tracked, and has no rate yet.
    await page.goto('/home');
    await page.getByText('Send the offer').waitFor();
    await page.getByRole('button', { name: 'Timer', exact: true }).click();
    await page.getByRole('button', { name: 'Add Timer' }).click();
    const newTimer = page.getByRole('dialog', { name: 'Add Timer' });
    await newTimer.getByLabel('Hours').fill('1');
    await newTimer.getByRole('combobox', { name: 'Project' }).click();
    await page.getByRole('option', { name: /Harbour guide/ }).click();
    await newTimer.getByRole('button', { name: 'Save' }).click();
    // The hour must be saved before the page is left for the invoices.
    await newTimer.waitFor({ state: 'detached' });

    // The list of last month leads to it, and on to where it can be billed.
    await page.goto('/invoices');
    await page.getByRole('button', { name: 'Create invoices for period' }).click();
    const billing = page.getByRole('dialog', { name: /^Create invoices/ });
    await billing.getByRole('button', { name: 'Next' }).click();
    // The hour was tracked today, outside the period on offer, so it is announced separately and
    // has to be included by hand.
    await billing.getByText('1 timer since').waitFor();
    await billing.getByRole('button', { name: 'Include' }).click();
    // Without a rate the hour can't simply be billed from here; the link leads to the list of
    // timers, where it is selected and made into an invoice.
    await billing.getByRole('link', { name: '1 h without a rate' }).click();
    await page.getByRole('checkbox', { name: /^Select timer/ }).check();
    await page.getByLabel('Bulk action').selectOption('Create Invoice');
    await page.getByRole('button', { name: 'Go' }).click();
    await page.getByRole('button', { name: 'Continue' }).click();
    // Opened by its address in this same page, so the steps below need not follow a new tab.
    // Without the link, `goto` would fail here.
    await page.goto((await page.getByRole('link', { name: /^Invoice #/ }).getAttribute('href'))!);
    const send = page.locator('.tlm-invoice').getByRole('button', { name: 'Send', exact: true });

    // Nobody bills nothing by oversight.
    await send.click();
    await page.getByRole('button', { name: 'Set the rate' }).click();
    await page.getByRole('textbox', { name: /^Rate/ }).fill('80');
    await send.click();
    const letter = page.getByRole('dialog', { name: 'Send Invoice' });
    await letter.getByLabel('Client Email').fill('office@harbour.example');
    await letter.getByRole('button', { name: 'Send', exact: true }).click();
    await page.getByText('Send invoice email successfully.').waitFor();

    // The client and the colleague have machines of their own.
    const mailed = (address: string) => records.mails.findLast(({ to }) => to.includes(address))!.link!;
    // A new context shares no cookies or storage with Ann's, so the links must work without her
    // session. It takes over neither address nor size from hers, so both are given again.
    const elsewhere = await world.context.browser()!.newContext({ baseURL: world.sandbox.url, viewport: size });
    const client = await elsewhere.newPage();
    await client.goto(mailed('office@harbour.example'));
    // One hour at 80 makes $80.00, which shows that the rate set at the last moment reached the
    // client's copy.
    await client.getByText('$80.00').first().waitFor();

    const colleague = await elsewhere.newPage();
    await colleague.goto(mailed('ben@lee.example'));
    await colleague.getByLabel('Ann Lee has invited you to company').waitFor();
    // The labels end in a colon here, unlike those of the registration form.
    await sendForm(colleague, { 'Name:': 'Ben Young', 'Password:': 'second-2' });
    await colleague.getByRole('button', { name: 'Skip for now' }).click();
    await colleague.getByRole('dialog', { name: 'Welcome' }).press('Escape');
    await colleague.getByRole('heading', { name: 'Set up the way you work.' }).waitFor();
    await colleague.goto('/projects');
    // An invited colleague belongs to the company but not to its projects, so Harbour guide must
    // not be listed. The text also has to name the person who invited.
    await colleague.getByText('You are in no project yet. Ask Ann Lee to add you, or add one above.').waitFor();
    // The test opened this context itself, so it closes it as well.
    await elsewhere.close();
  },
);
