// What is changed shows at once. The server refuses it, or does it and the connection breaks before it can say so.
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { projectId } from '#sandbox/demoIds.ts';
import { moveDown } from '#testing/moveDown.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

/**
 * One world and one page serve the whole file, so whatever a test changes on the server is still
 * there for the next one.
 */
let world: World;
let page: Page;
beforeAll(async () => {
  world = await openWorld();
  page = await world.open('/login');
  await page.setViewportSize({ width: 1440, height: 2000 }); // what it has no room for is drawn later
  await signIn(page);
});
afterAll(() => world.close());

const statuses = () => page.getByRole('button', { name: /^Status: / });
const editor = () => page.getByRole('dialog', { name: 'Project' });
/**
 * Given the page or a part of it, so that the editor's handles can be told from those of the list
 * behind it.
 */
const handlesIn = (place: Page | Locator) => place.getByRole('button', { name: /^Drag to reorder/ });
const blocks = () => page.getByRole('list', { name: 'Time blocks' }).getByRole('button', { name: /^Delete: / });
const namesOf = (buttons: Locator) => buttons.evaluateAll((all) => all.map(({ ariaLabel }) => ariaLabel ?? ''));

interface Kind {
  readonly name: string;
  /** The first project, unless it is somewhere else. */
  readonly address?: string;
  readonly tab?: string;
  readonly request: string;
  /** In place of the server's reason. */
  readonly says?: string;
  /**
   * `change` does one thing as a user would, `shown` reads what the page tells of it, and
   * `changed` works out from the earlier reading what a successful change leaves. `changed` must
   * give exactly what `shown` will read, in the same order.
   */
  readonly change: () => Promise<void>;
  readonly shown: () => Promise<readonly string[]>;
  readonly changed: (before: readonly string[]) => readonly string[];
}
/**
 * Turns [a, b, c] into [b, a, c], which is what moving the first entry down by one gives. It needs
 * at least two names.
 */
const withFirstTwoSwapped = ([first, second, ...others]: readonly string[]) => [second!, first!, ...others];

test.each<Kind>([
  {
    name: "a task's status",
    request: 'PUT tasks/<id>',
    async change() {
      await statuses().nth(1).click(); // after that of a new task
      await page.getByRole('option', { name: 'On Hold' }).click();
    },
    // The first status button belongs to the new task and is cut off, so index 0 here is the
    // button that `change` clicks as nth(1).
    shown: async () => (await statuses().allInnerTexts()).slice(1),
    changed: (before) => before.with(0, 'On Hold'),
  },
  {
    name: 'the order of a backlog',
    request: 'POST tasks/backlog-reorder',
    says: 'Could not save the new order',
    change: () => moveDown(handlesIn(page).first()),
    shown: () => namesOf(handlesIn(page)),
    changed: withFirstTwoSwapped,
  },
  {
    name: 'the default contract',
    tab: 'Contracts',
    request: 'PUT projects/<projectId>/contracts/<id>/set-default',
    change: () => editor().getByRole('button', { name: 'Set as default: Care plan' }).click(),
    shown: () => namesOf(editor().getByRole('button', { name: /^Set as default/ })),
    // The contract loses its button once it is the default, and no other contract is expected to
    // gain one.
    changed: (before) => before.filter((name) => !name.endsWith('Care plan')),
  },
  {
    name: "a link's place",
    tab: 'Resources',
    request: 'PUT project-resources/<id>',
    change: () => moveDown(handlesIn(editor()).first()),
    shown: () => namesOf(handlesIn(editor())),
    changed: withFirstTwoSwapped,
  },
  {
    name: 'a time block',
    address: '/my-tasks',
    request: 'PUT planner/blocks',
    change: () => blocks().first().press('Enter'),
    shown: () => namesOf(blocks()),
    changed: (before) => before.slice(1),
  },
])('$name goes back when it is refused; after a lost answer the next load shows it', async (kind) => {
  // Most kinds leave `address` out and get the first project. `says` stays undefined where the
  // server's own message is to be shown.
  const { address = `/projects?id=${projectId(1)}`, tab, request, says, change, shown, changed } = kind;
  const { steering } = world.sandbox;
  const open = async () => {
    // `&edit=true` continues a query, so a kind with a tab needs an address that already has one.
    await page.goto(tab ? `${address}&edit=true` : address);
    if (tab) await editor().getByRole('tab', { name: tab }).click();
    // The lists fill in after the page has loaded. Read too early, `before` would be empty and the
    // comparisons below would prove nothing.
    await expect.poll(shown).not.toEqual([]);
  };
  await open();
  const before = await shown();
  // The 200 comes with `success: false` in its body, so the page has to judge by the body as well
  // as by the status. Each round ends with the old state on screen, which lets one `before` serve
  // both.
  for (const status of [422, 200]) {
    const message = `Not today, for ${status} reasons.`;
    steering.fail(request, status, { success: false, message });
    await change();
    await page
      .getByText(says ?? message)
      .first()
      .waitFor();
    await expect.poll(shown).toEqual(before);
  }
  steering.loseAnswer(request);
  // The wait starts along with the change, since a request that failed before anyone listened
  // would be missed.
  await Promise.all([page.waitForEvent('requestfailed'), change()]);
  // A new load shows what the server holds and not what the page had assumed, and the server did
  // carry out this change.
  await open();
  await expect.poll(shown).toEqual(changed(before));
});

test('a refusal is told again while its former message fades', async () => {
  await page.goto(`/projects?id=${projectId(1)}`);
  const option = page.getByRole('option', { name: 'Turned-In' });
  const message = page.locator('.tlm-toast', { hasText: 'Not today.' });
  // Two refusals, one for each time the option is chosen below.
  world.sandbox.steering.fail('PUT tasks/<id>', 422, { success: false, message: 'Not today.' }, 2);
  await statuses().nth(1).click();
  await option.click();
  // A handle stays with this very toast, whereas the locator would also find the second one, which
  // has the same text.
  const former = await message.elementHandle();
  await statuses().nth(1).click();
  // The list of statuses is open at this moment. A dispatched event reaches the button without the
  // checks that a real click makes, such as whether something covers it.
  await message.getByRole('button', { name: 'Close' }).dispatchEvent('click');
  await option.click();
  // With the former toast out of sight, a message that is still visible must come from the second
  // refusal.
  await former!.waitForElementState('hidden');
  await message.last().waitFor();
});
