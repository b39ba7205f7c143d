/*
 * Puts hostile texts into each part of a chat message, and then into names, colours, pictures and
 * time zones, and checks that nothing runs, nothing is fetched from elsewhere and nothing leaves
 * its box. The tests write straight into the sandbox's records and then load the page, which they
 * share, as they share the world. For messages, harmless ones stand between the hostile ones and
 * are compared as pictures, so that anything spilling over them shows. The screens with names are
 * opened one after another, and some of them build on the one before.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { AGENCY, taskId, who } from '#sandbox/demoIds.ts';
import { messageRows, type Line } from '#sandbox/domains/chat/messageRows.ts';
import { HOSTILE_TEXTS as TEXTS } from '#testing/hostileTexts.ts';
import { openWorld, type World } from '#testing/world.ts';

const file = { thumbnail: null, type: null, name: 'A file' };
/** The ways into a conversation. */
const PLACES: Readonly<Record<string, (text: string, at: number) => readonly [message: string, more?: Line[3]]>> = {
  message: (text, at) => [text, { id: `message-${at}` }],
  'formatted message': (text) => [`<p>${text}</p>`],
  // The text itself stands in the message that is quoted; write() adds those with the same ids
  // when this place is chosen.
  quote: (_, at) => ['An answer', { reply_to_id: `message-${at}` }],
  'file name': (text) => ['', { attachments: [{ ...file, url: 'https://files.test/a.pdf', name: text }] }],
  'file address': (text) => [
    '',
    { attachments: ['image/png', 'video/mp4', 'text/plain'].map((type) => ({ ...file, type, url: text })) },
  ],
  reference: (text) => [`[#12:${text}] [#KES:#${text}:${taskId(2)}:${text}]`],
  // Here the text is a key of the object, not a value.
  reaction: (text) => ['A message', { reactions: { [text]: [who.theo] } }],
  change: (text) => [text, { type: 'task_updated' }],
  'sent invoice': (text) => [
    text,
    {
      company_user_id: null,
      metadata: JSON.stringify({ action: 'invoice_sent', subject: text, body: text, invoice_link: text }),
    },
  ],
};

let world: World;
let page: Page;
beforeAll(async () => {
  world = await openWorld();
  page = await world.signIn();
});
afterAll(() => world.close());

/** Opens a place where names are drawn. */
const SCREENS: Readonly<Record<string, () => Promise<unknown>>> = {
  'list of chats': () => page.goto('/home?chat=open'),
  'search results': () => page.getByLabel('Search chats').fill('message'),
  'New Chat dialog': async () => {
    await page.goto('/home?chat=open');
    await page.getByRole('button', { name: 'New chat' }).click();
    for (const person of (await page.getByRole('option').all()).slice(0, 4)) await person.click();
  },
  group: () => page.goto('/home?chat=open&dm=2'),
  'task chat': () => page.goto(`/home?chat=open&chat_type=task&chat_view=task&chat_id=${CHAT.chat_id}`),
  // Needs the message field of the task chat that the entry before has opened; the two entries
  // after this one go on from there.
  people: () => page.getByRole('textbox', { name: /^Message/ }).pressSequentially('@'),
  projects: () => page.getByRole('textbox', { name: /^Message/ }).pressSequentially('\b:'),
  // Enter goes to whatever has the focus, so this works only straight after the projects have been
  // asked for.
  tasks: () => page.keyboard.press('Enter'),
};
/**
 * Without a scheme the address takes that of the page, and its host holds the word that the tests
 * look for among the requests.
 */
const ELSEWHERE = '//elsewhere.test/a.png';
/**
 * The first one ends its declaration and begins another, the next two are pictures where a colour
 * belongs, and the last is a key that every plain object inherits, so a lookup by name finds
 * something.
 */
const COLORS = [`red; background: url(${ELSEWHERE})`, `url(${ELSEWHERE})`, `image-set("${ELSEWHERE}" 1x)`, '__proto__'];

/**
 * SCREENS reads this only when a screen is opened, by which time it is set.
 */
const CHAT = { chat_type: 'task', chat_id: taskId(7) } as const;
/**
 * The number of texts must be a multiple of this, since the test expects exactly TEXTS.length /
 * AFTER_EACH harmless messages.
 */
const AFTER_EACH = 5;

/** The chat with all texts at one place, and some harmless messages between them. */
function write(place: string): void {
  const { records } = world.sandbox;
  // A day older than the answers, so that what is quoted comes before what quotes it.
  const quoted = TEXTS.map((text, at): Line => ['2026-01-04 09:00:00', who.priya, text, { id: `message-${at}` }]);
  const lines = TEXTS.flatMap((text, at): Line[] => {
    const [message, more] = PLACES[place]!(text, at);
    const hostile: Line = ['2026-01-05 09:00:00', who.priya, message, more];
    // Positions 0, 5, 10 and so on get a harmless message in front: 20 texts would give 4 of them.
    return at % AFTER_EACH ? [hostile] : [['2026-01-05 09:00:00', who.theo, 'Harmless'], hostile];
  });
  const rows = messageRows(CHAT, AGENCY, 9000, place === 'quote' ? [...quoted, ...lines] : lines);
  // Replaces only the rows of this chat. The lines of a day share one time, so the index is added
  // to give each row its own.
  records.messages = [
    ...records.messages.filter((row) => row.chat_id !== CHAT.chat_id),
    ...rows.map((row, at) => ({ ...row, timestamp: row.timestamp + at })),
  ];
}

test.each(Object.keys(PLACES))('%s: nothing runs, and nothing lies over the messages around it', async (place) => {
  write(place);
  await page.goto(`/home?chat_type=task&chat_view=task&chat_id=${CHAT.chat_id}&chat_room=${AGENCY}`);
  const list = page.getByRole('list', { name: 'Messages', exact: true });
  const harmless = list.getByRole('article').filter({ hasText: /Harmless$/ });
  // The wheel turns whatever lies under the pointer, so the pointer has to be over the list first.
  await list.hover();
  await expect
    .poll(async () => {
      // Scrolls up again at each try, until the oldest messages have been drawn as well.
      await page.mouse.wheel(0, -100_000);
      return harmless.count();
    })
    .toBe(TEXTS.length / AFTER_EACH);
  // Takes the pointer off the messages, as one that is hovered could look different from the
  // others.
  await page.mouse.move(0, 0);

  expect(await page.evaluate(() => 'hasRun' in window)).toBe(false);
  await page.getByRole('textbox', { name: /^Message / }).click({ trial: true }); // fails when something lies over it
  await page.getByRole('dialog').getByRole('button', { name: 'Close', exact: true }).click({ trial: true });
  // Measured on the box around the list: 0 means that no message can be scrolled to the side.
  const tooWide = await list.evaluate(({ parentElement: box }) => box!.scrollWidth - box!.clientWidth);
  expect(tooWide).toBe(0);
  /** Of harmless messages, which look alike wherever they stand. */
  const takePictures = async () => {
    // Equal pictures fall together in the set, so a size of 1 says that all harmless messages look
    // the same.
    const pictures = new Set<string>();
    for (const message of await harmless.all()) {
      await message.evaluate((element) => {
        element.scrollIntoView({ block: 'center' });
        // Between two pixels letters look different; round edges do so wherever they stand.
        element.style.translate = '';
        // Read after the old shift is cleared, since the poll comes back to the same elements.
        const { top } = element.getBoundingClientRect();
        // With a top of 100.4 the shift is 100 - 100.4 = -0.4px, and the message begins at pixel
        // 100.
        element.style.translate = `0 ${Math.round(top) - top}px`;
        element.querySelector<HTMLElement>('.tlm-message-avatar')!.style.visibility = 'hidden';
      });
      pictures.add((await message.screenshot()).toString('base64'));
    }
    return pictures.size;
  };
  await expect.poll(takePictures).toBe(1); // while typefaces come, the messages move
});

test('of an endless table the end is drawn as text, with all its words', async () => {
  const { records } = world.sandbox;
  const table = `<table>${'<tr><td>a</td><td>b</td></tr>'.repeat(20_000)}</table>`;
  const others = records.messages.filter((row) => row.chat_id !== CHAT.chat_id);
  records.messages = [...others, ...messageRows(CHAT, AGENCY, 9000, [['2026-01-05 09:00:00', who.priya, table]])];
  await page.goto(`/home?chat_type=task&chat_view=task&chat_id=${CHAT.chat_id}&chat_room=${AGENCY}`);
  const text = page.getByRole('list', { name: 'Messages', exact: true }).locator('.tlm-rich-text');
  // Blanks are taken out, since only the letters count: each of the 20,000 rows must still give
  // its "ab".
  expect((await text.textContent())!.replace(/\s/g, '')).toBe('ab'.repeat(20_000));
  // The table has 40,000 cells; fewer than a quarter of them may become elements.
  expect(await text.locator('td').count()).toBeLessThan(10_000);
});

test('as names, colours, pictures and time zones, they run nothing, load nothing and stay in their place', async () => {
  const { records } = world.sandbox;
  let at = 0;
  const fields = () => {
    // Each call moves on by one and starts again at the end; the first takes the second text and
    // the second colour.
    const text = TEXTS[++at % TEXTS.length]!;
    return { name: text, title: text, acronym: text, timezone: text, color: COLORS[at % COLORS.length]! };
  };
  records.companyUsers = records.companyUsers.map((row) => ({ ...row, ...fields() }));
  records.users = records.users.map((row) => ({
    ...row,
    name: fields().name,
    image_url: row.id % 2 ? ELSEWHERE : null,
  }));
  records.clients = records.clients.map((row) => ({ ...row, ...fields() }));
  records.companies = records.companies.map((row) => ({ ...row, name: fields().name }));
  records.projects = records.projects.map((row) => ({ ...row, ...fields() }));
  records.tasks = records.tasks.map((row) => ({ ...row, title: fields().title }));
  // A chat without a name keeps none, and uses up no text.
  records.directChats = records.directChats.map((row) => ({ ...row, name: row.name && fields().name }));
  write('message');

  const loaded: string[] = [];
  // Listens before the first screen is opened and gathers over all of them, so the check at the
  // end covers every step.
  page.on('request', (request) => loaded.push(request.url()));
  for (const [name, open] of Object.entries(SCREENS)) {
    await open();
    // A picture asked for late would otherwise be missed.
    await page.waitForLoadState('networkidle');
    expect(await page.evaluate(() => 'hasRun' in window), name).toBe(false);
    const tooWide = await page.locator('.tlm-scrollbar').evaluateAll((boxes) => {
      return boxes.filter((box) => box.scrollWidth > box.clientWidth).map(({ className }) => className);
    });
    expect(tooWide, name).toEqual([]);
    // A trial click checks that the button can be reached, and leaves the screen open for the next
    // entry.
    await page
      .getByRole('button', { name: /^Close/ })
      .last()
      .click({ trial: true });
  }
  expect(loaded.filter((address) => address.includes('elsewhere'))).toEqual([]);
});
