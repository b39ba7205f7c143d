/*
 * Fills the words around tasks with hostile texts, looks at the screens that draw them, and then
 * makes sure that huge descriptions and titles can still be opened and replaced. World and page
 * are shared, and the records are changed in place, so each test begins with what the one before
 * has left and overwrites what matters to it. The first test checks for scripts, requests and
 * overflow; the later ones type into the page and read the result from the records.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { taskId, who } from '#sandbox/demoIds.ts';
import { HOSTILE_TEXTS as TEXTS } from '#testing/hostileTexts.ts';
import { openWorld, type World } from '#testing/world.ts';

const ELSEWHERE = '//elsewhere.test/a.png';
const OPEN = taskId(2);

/** 100,000 letters, which take a careless pattern long. */
const LONG = '<p><br'.repeat(17_000);

let world: World;
let page: Page;
beforeAll(async () => {
  world = await openWorld();
  page = await world.signIn();
});
afterAll(() => world.close());

/** Gives every word that people write into tasks, and around them, one of the texts. */
function write(start: number): void {
  const { records } = world.sandbox;
  let at = start;
  // Deals out the texts in turn and begins again after the last, so that neighbouring fields get
  // different ones.
  const next = () => TEXTS[at++ % TEXTS.length]!;
  // The type follows the id: even ones are pictures, odd ones are links.
  const file = (id: number) => ({
    id,
    name: next(),
    filename: next(),
    file_path: next(),
    thumbnail: next(),
    type: id % 2 ? 'link' : 'image/png',
    preview: next(),
    description: next(),
    instructions: next(),
  });
  // The open task gets the long description only when start is 0. Its files, like those of every
  // task, are one picture and one link: 9000 and 9001 for the first task, 9002 and 9003 for the
  // second.
  records.tasks = records.tasks.map((task, index) => ({
    ...task,
    title: next(),
    detail: task.id === OPEN && !start ? LONG : next(),
    note: next(),
    branch: next(),
    pr: next(),
    external_task_url: next(),
    files: [file(9000 + index * 2), file(9001 + index * 2)],
  }));
  records.tags = records.tags.map((tag) => ({ ...tag, title: next() }));
  records.contracts = records.contracts.map((row) => ({ ...row, name: next() }));
  // All blockers are moved to the open task, so that their notes are drawn with it.
  records.taskBlockers = records.taskBlockers.map((row) => ({ ...row, task_id: OPEN, note: next() }));
  records.companyUsers = records.companyUsers.map((row) => (row.id === who.mara ? row : { ...row, name: next() }));
  records.companies = records.companies.map((row) => ({
    ...row,
    statuses: row.statuses.map((status) => ({ ...status, title: next(), color: `red; background: url(${ELSEWHERE})` })),
  }));
}

const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();

/**
 * The order counts: statuses and tags are opened on top of the open task.
 */
const SCREENS: Readonly<Record<string, () => Promise<unknown>>> = {
  'open task': () => page.goto(`/home?task_id=${OPEN}`),
  statuses: () => press(/^Status/),
  tags: async () => {
    // Closes the list of statuses, which would otherwise still be open.
    await page.keyboard.press('Escape');
    await press('Add tag');
  },
  'list of tasks': () => page.goto('/gallery/tasks'),
};

test.each([0, 9])(
  'what people write into tasks runs nothing, loads nothing and stays in its place (%i)',
  async (start) => {
    write(start);
    const loaded: string[] = [];
    // Set before the first screen, so that requests made while it loads are gathered too.
    page.on('request', (request) => loaded.push(request.url()));
    for (const [name, open] of Object.entries(SCREENS)) {
      await open();
      await page.waitForLoadState('networkidle');
      expect(await page.evaluate(() => 'hasRun' in window), name).toBe(false);
      const tooWide = await page
        .locator('html, .tlm-scrollbar')
        .evaluateAll((boxes) => boxes.filter((box) => box.scrollWidth > box.clientWidth).map((box) => box.outerHTML));
      expect(tooWide, name).toEqual([]);
    }
    expect(loaded.filter((address) => address.includes('elsewhere'))).toEqual([]);
  },
);

test.each([
  ['open tags', '<b>'.repeat(150_000)],
  [
    'formats that each paragraph repeats',
    `<div>${Array.from({ length: 100 }, (_, at) => `<b id="${at}">`).join('')}</div>`,
  ],
  ['a paragraph without blanks in Thai', 'ที่นี่'.repeat(60_000)],
])('a description of %s is opened and mended like any other', async (_, markup) => {
  const { records } = world.sandbox;
  // A browser opens unclosed formats again in each paragraph: 100 of them over 20,000 paragraphs
  // would be 2,000,000 elements. Their ids differ, as a parser drops repeats that are exactly
  // alike.
  const detail = `${markup}${'<p>a'.repeat(20_000)}`;
  records.tasks = records.tasks.map((task) => ({ ...task, detail }));
  await page.goto(`/home?task_id=${OPEN}`);
  const section = page.locator('#task-section-details');
  await section.getByRole('textbox').click();
  // Everything is selected first, so that typing replaces the old description instead of adding to
  // it.
  await page.keyboard.press('Control+A');
  await page.keyboard.type('Mended');
  await page.keyboard.press('Control+Enter');
  // The record may be read only once the page has said that it is saved.
  await section.getByText('Saved').waitFor();
  expect(records.tasks.find(({ id }) => id === OPEN)!.detail).toBe('<p>Mended</p>');
});

test('an endless title in Thai, whose lines a browser is slow to find, leaves the planner usable, and is mended', async () => {
  const { records } = world.sandbox;
  // Descriptions are emptied because the tests before left huge ones in every task; here only the
  // title shall be slow.
  records.tasks = records.tasks.map((task) => {
    return { ...task, detail: '', title: task.id === OPEN ? 'ที่นี่'.repeat(100_000) : task.title };
  });
  await page.goto('/my-tasks');
  await page.getByRole('tab', { name: 'All Tasks' }).click();
  // The trial click passes only if the list is drawn and answers within the time allowed.
  await page.locator('[data-task-title]').first().click({ trial: true });

  await page.goto(`/home?task_id=${OPEN}`);
  await page.getByRole('textbox', { name: 'Title' }).click();
  await page.keyboard.press('Control+A');
  await page.keyboard.type('Mended');
  await page.keyboard.press('Enter');
  // Nothing on the page is waited for here, so the record is asked until the new title has
  // arrived.
  await expect.poll(() => records.tasks.find(({ id }) => id === OPEN)!.title).toBe('Mended');
});
