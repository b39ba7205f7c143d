/*
 * Follows one lead through the steps of a cadence and checks that text typed on a step's card
 * survives what happens around it: a lost answer, a reload, a changed script, or a colleague who
 * does the step first. The tests act through the page and then compare with the sandbox's records,
 * which they also change directly to play the part of others. Each test starts with a fresh world
 * and a signed-in page, and opens the lead through openNadia, which loads the page anew when it is
 * called again.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { change } from '#sandbox/rows.ts';
import { signIn as askAs } from '#sandbox/signIn.ts';
import { openWorld, type World } from '#testing/world.ts';

const NADIA = 2;

let world: World;
let page: Page;
beforeEach(async () => {
  world = await openWorld();
  page = await world.signIn();
});
afterEach(() => world.close());

const openNadia = async () => {
  await page.goto('/crm');
  await page
    .getByRole('button', { name: /Saltmarsh Ceramics/ })
    .first()
    .click();
};
/**
 * Locators are looked up at each use, so a card kept in a variable still works after the page has
 * been loaded again.
 */
const stepCard = (name: string) => page.getByRole('region', { name, exact: true }).last();
const press = (card: ReturnType<typeof stepCard>, name: string) =>
  card.getByRole('button', { name, exact: true }).click();

test('what is written for one lead outlives a reload and a new script, and a slip about texts is undone', async () => {
  const { records, steering } = world.sandbox;
  const nadia = () => records.leads.find(({ id }) => id === NADIA)!;
  // Only activities that belong to a step count here; others logged for the lead are left out.
  const history = () => records.leadActivities.filter(({ lead_id, step_id }) => lead_id === NADIA && step_id);
  await openNadia();
  const call = stepCard('First call');
  await call.getByRole('textbox', { name: 'What happened?' }).fill('Only a tone');
  // The answer goes missing and the button is pressed twice. Each could lead to a second entry, so
  // the single row checked below shows that the call is recorded once.
  steering.loseAnswer('POST crm/due/<stepId>/<outcome>');
  await call.getByRole('button', { name: 'No answer' }).dblclick();

  const text = stepCard('Text after a missed call');
  const message = text.getByRole('textbox', { name: 'Message' });
  const note = text.getByRole('textbox', { name: 'What happened?' });
  await note.waitFor();
  expect(history().map(({ outcome, body }) => [outcome, body])).toEqual([['no_answer', 'Only a tone']]);
  // The note went with the first step and must not turn up in the next one.
  expect(await note.inputValue()).toBe('');
  await message.fill('Hi Nadia & Co, call me?');
  await note.fill('At the market until 4');

  // Changes the script of step 2 while a message of one's own is written for it, which leads to
  // the choice between two versions.
  records.cadences = records.cadences.map((cadence) => ({
    ...cadence,
    steps: cadence.steps.map((step) => (step.id === 2 ? { ...step, body: 'Hello {name}!' } : step)),
  }));
  await openNadia();
  const versions = text.getByRole('region', { name: 'Two versions of the script' });
  // The placeholder is filled in already: "Hello {name}!" reads "Hello Nadia Karim!".
  await versions.getByText('Hello Nadia Karim!').waitFor();
  await press(versions, 'Keep mine');
  await versions.waitFor({ state: 'detached' });
  expect(await message.inputValue()).toBe('Hi Nadia & Co, call me?');
  // The ampersand has to be encoded as %26, since a bare one would end the body in the link.
  expect(await text.getByRole('link', { name: 'Text' }).getAttribute('href')).toContain('body=Hi%20Nadia%20%26%20Co');
  await press(text, 'Back to the script');
  await expect.poll(() => message.inputValue()).toBe('Hello Nadia Karim!');
  await page.getByText('Back to the script.', { exact: true }).waitFor(); // which the key undoes
  await page.keyboard.press('Control+z');
  await expect.poll(() => message.inputValue()).toBe('Hi Nadia & Co, call me?');

  const question = page.getByRole('alertdialog', { name: 'Skip this step?' });
  // Cancelling comes first, to show that the question alone changes neither the message nor the
  // number.
  await press(text, "Doesn't take texts");
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(await message.inputValue()).toBe('Hi Nadia & Co, call me?');
  expect(nadia().phone_confirmed_mobile).toBe(true);
  await press(text, "Doesn't take texts");
  await question.getByRole('button', { name: 'Skip' }).click();
  await text.waitFor({ state: 'detached' });
  expect(nadia().phone_confirmed_mobile).toBe(false);
  // The entry joins a fixed sentence with the note typed earlier, so skipping does not lose the
  // note.
  expect(history().at(-1)).toMatchObject({
    outcome: 'skipped',
    body: 'Number does not take texts. At the market until 4',
  });
  await page
    .getByRole('status')
    .filter({ hasText: 'Text steps will be left out' })
    .getByRole('button', { name: 'Undo' })
    .click();
  await expect.poll(() => nadia().phone_confirmed_mobile).toBe(true);
});

test('what was noted for a step stays, though a colleague has done that step meanwhile', async () => {
  const { records } = world.sandbox;
  const colleague = await askAs(world.sandbox, 1);
  // Sends the request straight to the server from another session, so the open page still shows
  // the step as due.
  const doStep = (id: number) =>
    colleague(`POST crm/due/${id}/no_answer`, { lead_id: NADIA, channel: 'call', note: '' });
  const note = (name: string) => stepCard(name).getByRole('textbox', { name: 'What happened?' });
  await openNadia();
  await note('First call').fill('Her sister answers at 5');
  await doStep(1);
  // The step is already done when this is pressed. The page must move on to the next step and
  // still store the note.
  await press(stepCard('First call'), 'Voicemail');
  await note('Text after a missed call').waitFor();
  const bodies = () => records.leadActivities.filter(({ lead_id }) => lead_id === NADIA).map(({ body }) => body);
  expect(bodies()).toContain('Her sister answers at 5');

  await note('Text after a missed call').fill('At the market until 4');
  const message = stepCard('Text after a missed call').getByRole('textbox', { name: 'Message' });
  // Kept before it is overwritten, for the comparison at the end of the test.
  const script = await message.inputValue();
  await message.fill('Shall I come to the market?');
  await doStep(2);
  // Step 2 is over by now, so its card can't hold the note any more. The page offers the note for
  // copying into the log instead.
  await openNadia();
  await page
    .getByRole('status')
    .filter({ hasText: 'a step that is over' })
    .getByRole('button', { name: 'Copy it' })
    .click();
  const log = page.getByRole('form', { name: 'Log what happened' }).getByLabel('What happened?');
  await expect.poll(() => log.inputValue()).toBe('At the market until 4');

  const lead = records.leads.find(({ id }) => id === NADIA)!;
  // The highest id so far marks where the old run ends: activities up to it no longer count, and
  // the lead begins again at the first step.
  const last = Math.max(...records.leadActivities.map(({ id }) => id));
  change(records.leads, lead, { cadence_after: last }); // as in the next run
  await doStep(1);
  await openNadia();
  // Step 2 is due once more, and it must show the script and not the message drafted for it in the
  // run before.
  await expect.poll(() => message.inputValue()).toBe(script);
});
