/*
 * Follows several people through one browser page: the owner signs up and invites, an invited
 * person joins, then the owner returns, adds a second company and resets the password. Since all
 * share one session, each has to sign out before the next begins. Mails are read on the sandbox's
 * own page, where the order matters: `followMail` must come right after the step that sent the
 * mail wanted. The run ends by expecting no complaints gathered on the way.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openAccountMenu, openWorld, sendForm, signOut, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

/** Leads to the set-up. */
async function leaveGreeting(page: Page) {
  // Escape has to be enough to leave the greeting; the heading shows that the page beneath is
  // ready.
  await page.getByRole('dialog', { name: 'Welcome' }).press('Escape');
  await page.getByRole('heading', { name: 'Set up the way you work.' }).waitFor();
}

/** The newest mail's link. */
async function followMail(page: Page) {
  await page.goto('/mails');
  // The newest mail is listed first, so its link is the first one.
  await page.getByRole('link').first().click();
}

test.each([
  ['a wide screen', { width: 1440, height: 900 }, 'light'],
  ['a phone', { width: 390, height: 844 }, 'dark'],
] as const)('a new customer finds the way from the first page on, on %s', async (_, size, theme) => {
  const page = await world.open('/login');
  await page.setViewportSize(size);
  // Needs a page of the app to be open already, as storage belongs to the origin; the reload
  // applies the theme.
  await page.evaluate((chosen) => localStorage.setItem('theme', chosen), theme);
  await page.reload();

  await page.getByRole('link', { name: 'Create an Account' }).click();
  await sendForm(page, {
    Name: 'Ann Lee',
    Company: 'Lee & Co',
    Email: 'ann@lee.example',
    Password: 'first-1',
    'Confirm Password': 'first-1',
  });
  await leaveGreeting(page);

  // Two people are invited; the first accepts.
  await openAccountMenu(page);
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Import Projects', exact: true }).click();
  await page.getByRole('button', { name: 'Open bulk invite' }).click();
  // A locator is looked up anew at each use, so this one also serves for the company dialog
  // further down.
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox', { name: 'Email' }).fill('ben@lee.example');
  await dialog.getByRole('button', { name: 'Add row' }).click();
  // Each added row has an "Email" of its own, and the last is the new one.
  await dialog.getByRole('textbox', { name: 'Email' }).last().fill('cy@lee.example');
  // The button counts the filled rows: two addresses make "Invite 2".
  await dialog.getByRole('button', { name: 'Invite 2' }).click();
  await dialog.getByText('2 invites sent.').waitFor();
  await dialog.getByRole('button', { name: 'Done' }).click();
  await signOut(page);

  await followMail(page);
  await page.getByLabel('has invited you to company').waitFor();
  await sendForm(page, { 'Name:': 'Cy Young', 'Password:': 'second-2' });
  await page.getByRole('heading', { name: 'Welcome to Tallowmere!' }).waitFor();
  await page.getByRole('button', { name: 'Complete Setup' }).click();
  await leaveGreeting(page);
  await signOut(page);

  // The owner founds a second company, and works there.
  await sendForm(page, { Email: 'ann@lee.example', Password: 'first-1' });
  await page.waitForURL((url) => url.pathname !== '/login'); // loaded afresh, after another person
  await page.getByRole('heading', { name: 'Standup' }).waitFor();
  await openAccountMenu(page);
  await page.getByRole('menuitem', { name: 'My Companies' }).click();
  await page.getByRole('menuitem', { name: 'Create New' }).click();
  await sendForm(page, { Name: 'Lee Films' });
  await page.getByText('New company saved successfully').waitFor();
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await openAccountMenu(page);
  await page.getByRole('menuitem', { name: 'My Companies' }).click();
  // Choosing a company loads the page afresh. The wait has to start before the click, or the load
  // could be over already; without it, the next check could find the old company's heading.
  await Promise.all([page.waitForEvent('load'), page.getByRole('menuitemradio', { name: 'Lee Films' }).click()]);

  await page.getByRole('heading', { name: 'Standup' }).waitFor();
  await page.keyboard.press('Control+k');
  await page.getByRole('search').waitFor();
  await page.keyboard.press('Escape');
  // Only the wide run, 1440, gets here; at 390 the step is left out.
  if (size.width > 640) {
    await page.getByRole('button', { name: 'Presentation mode: Off' }).click();
    await page.getByText('Profit, worker rates and internal cost are hidden.').waitFor();
    await page.getByRole('button', { name: 'Exit' }).click();
  }
  await signOut(page);

  await page.getByRole('button', { name: 'Log In' }).press('Tab');
  // Matches only if the link has the focus, so Tab from "Log In" must lead straight to it.
  await page.getByRole('link', { name: 'Forgot Password ?' }).and(page.locator(':focus')).press('Enter');
  await page.getByRole('heading', { name: 'Forgot Password' }).waitFor(); // the page left has an "Email" too
  await sendForm(page, { Email: 'ann@lee.example' });
  await page.getByText('a mail with a link is on its way').waitFor();
  await followMail(page);
  await sendForm(page, { 'Email address:': 'ann@lee.example', 'Password:': 'third-3', 'Confirm Password:': 'third-3' });
  // Only the password is typed after the reset, so the address has to be filled in already.
  await page.getByLabel('Password', { exact: true }).fill('third-3');
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'Standup' }).waitFor();
  expect(world.complaints).toEqual([]);
});
