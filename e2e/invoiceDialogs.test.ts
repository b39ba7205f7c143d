/*
 * Checks two dialogs on a gallery page: the one that finds an invoice to add to, and the one that
 * edits what invoices say of the company. Before each test a page signs in and then goes to the
 * gallery, so the tests start with the dialogs closed. They make requests fail, come late or lose
 * their answers through `steering`, and change records as a colleague would. What counts in the
 * end is both what the dialog shows and what the company's record holds.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { change } from '#sandbox/rows.ts';
import { nameCompaniesAlone } from '#testing/nameCompaniesAlone.ts';
import { fillSignIn, openWorld, type World } from '#testing/world.ts';

let world: World;
let page: Page;
beforeEach(async () => {
  world = await openWorld();
  page = await world.open('/login');
  await fillSignIn(page);
  await page.goto('/gallery/invoice-dialogs');
});
afterEach(() => world.close());

test('an invoice is found after a failed search, and no Enter adds to it', async () => {
  const { steering } = world.sandbox;
  steering.fail('GET invoices', 500);
  await page.getByRole('button', { name: 'Find invoice' }).click();
  const dialog = page.getByRole('dialog', { name: 'Find Invoice' });
  await dialog.getByRole('button', { name: 'Try again' }).click();
  await dialog.getByText('2 matches').waitFor();
  await dialog.getByText('#1001').click();
  // Neither Enter may add: the dialog has to stay open for the searches that follow.
  await dialog.getByRole('textbox', { name: 'Search' }).press('Enter');
  await dialog.getByRole('radio', { name: /#1001/ }).press('Enter');

  // The answer to the first search comes last.
  steering.delay('GET invoices', 1500);
  await dialog.getByRole('textbox', { name: 'Search' }).fill('1007');
  // The third request is the search for 1007, after the failed one and its retry. It must be under
  // way before the next words are typed, or there would be no late answer to test.
  await expect.poll(() => steering.received('GET invoices').length).toBe(3);
  await dialog.getByRole('textbox', { name: 'Search' }).fill('nobody');
  await dialog.getByText('No invoices match these filters.').waitFor();
  // Waits until the delayed answer is there, then looks at the list again: it must not replace the
  // result of the newer search.
  await expect.poll(() => steering.received('GET invoices')[2]!.status).toBe(200);
  await dialog.getByText('No invoices match these filters.').waitFor();
  // #1001 was chosen above but is not among the matches now, so it can't be added.
  expect(await dialog.getByRole('button', { name: 'Add to invoice' }).isDisabled()).toBe(true);

  await dialog.getByRole('textbox', { name: 'Search' }).fill('kestrel');
  await dialog.getByText('1 match').waitFor();
  // Nothing is chosen anew: #1001 can be added again as soon as it is listed.
  await dialog.getByRole('button', { name: 'Add to invoice' }).click();
  await page.getByText('Invoice 1001').waitFor();
  await dialog.waitFor({ state: 'detached' });
});

test('what invoices say of the company is saved without a refused logo, and without overwriting a colleague', async () => {
  const { records, steering } = world.sandbox;
  const company = () => records.companies[0]!;
  const oldLogo = company().logo;
  await page.getByRole('button', { name: 'Edit invoice settings' }).click();
  const dialog = page.getByRole('dialog', { name: 'Edit Invoice' });
  const update = dialog.getByRole('button', { name: 'Update' });
  const logo = dialog.getByRole('img', { name: 'Change the logo' });

  // Name and type claim a PNG while the content is two letters, so the refusal has to come from
  // the content.
  await dialog
    .getByLabel('Choose a logo')
    .setInputFiles({ name: 'notes.png', mimeType: 'image/png', buffer: Buffer.from('no') });
  await page.getByText('This file is no picture that invoices can show.').waitFor();
  expect(await logo.getAttribute('src')).toContain(oldLogo);

  steering.fail('PUT companies/<id>/logo', 422, { message: 'This logo is too large.' });
  await dialog.getByLabel('Choose a logo').setInputFiles('sandbox/files/demo/pin-colours.png');
  await dialog.getByLabel('Phone').fill('(207) 555-0199');
  await update.click();
  await dialog.getByText('This logo is too large.').waitFor();
  expect(await logo.getAttribute('src')).toContain(oldLogo);
  // The refused logo does not hold back the other fields: the phone number is saved, and both
  // picture and record keep the old logo.
  expect(company()).toMatchObject({ logo: oldLogo, phone: '(207) 555-0199' });

  // A colleague changes two fields. The city is edited in the dialog too and raises a conflict;
  // the zip is not, and must outlast the save.
  change(records.companies, company(), { city: 'Westhaven', zip: '04001' });
  await dialog.getByLabel('City').fill('Northhaven');
  await dialog.getByLabel('Choose a logo').setInputFiles('sandbox/files/demo/pin-colours.png');
  await update.click();
  await dialog.getByText('Somebody has changed this to “Westhaven” meanwhile.').waitFor();
  // Pressing Update again after the warning means to overwrite. That answer is lost, and the third
  // press must not take the dialog's own saved city for another conflict.
  steering.loseAnswer('PUT companies/<id>/invoice-settings');
  await update.click();
  await dialog.getByText('The server does not answer.').waitFor();
  await update.click();
  await dialog.waitFor({ state: 'detached' });
  expect(company()).toMatchObject({ city: 'Northhaven', zip: '04001', phone: '(207) 555-0199' });
  expect(company().logo).toMatch(/pin-colours\.png$/);
});

test('of a server that names its companies alone, one changed field of all invoices leaves the others', async () => {
  await nameCompaniesAlone(world.context);
  // A deep copy, so that later changes to the record can't reach what it is compared with.
  const before = structuredClone(world.sandbox.records.companies[0]!);
  await page.getByRole('button', { name: 'Edit invoice settings' }).click();
  const dialog = page.getByRole('dialog', { name: 'Edit Invoice' });
  await dialog.getByLabel('Phone').fill('(207) 555-0199');
  await dialog.getByRole('button', { name: 'Update' }).click();
  await dialog.waitFor({ state: 'detached' });
  expect(world.sandbox.records.companies[0]).toEqual({ ...before, phone: '(207) 555-0199' });
});
