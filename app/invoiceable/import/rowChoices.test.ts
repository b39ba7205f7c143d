/*
 * Checks how choices spread over the rows of a review and outlive a second reading of the file.
 * The cases build rows with `read`, begin a review and pass it through the choosing functions,
 * each of which gives a new review, so `begun` stays as it was for comparison. The later cases
 * hand a chosen review back to `beginReview` with `keepChoices`.
 */
import { expect, test } from 'vitest';
import { beginReview, type Review } from '#components/imports/review/reviewRows.ts';
import { sampleImportRow } from '#testing/samples/importRow.ts';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import type { ImportRow } from './importRow.ts';
import { ONE_OF_SEVERAL } from './read/matchNames.ts';
import { chooseProject, chooseTask, chooseUser, keepChoices, listNames } from './rowChoices.ts';

const ada = sampleCompanyUser({ id: 7, name: 'Ada Byron' });
const [site, shop] = [sampleProject({ id: 'site' }), sampleProject({ id: 'shop' })];
const [map, till] = [
  { id: 'map', title: 'Map' },
  { id: 'till', title: 'Till' },
];

const read = (...rows: readonly Partial<ImportRow>[]) =>
  rows.map((row, at) => ({ id: at + 1, read: sampleImportRow(row) }));
/** Of each row the fields that count. */
const idsOf = ({ rows }: Review<ImportRow>) =>
  rows.map(({ data }) => [data.matchedUser?.id, data.matchedProject?.id, data.matchedTask?.id]);

test('a choice is for all rows of the same name, and for one without a name alone', () => {
  const review = beginReview(
    read({ rawUser: 'J. Doe' }, { rawUser: ' j. doe ' }, { rawUser: ' ' }, {}, { rawUser: 'Jo' }),
  );
  const users = (changed: Review<ImportRow>) => changed.rows.map(({ data }) => data.userConfidence);
  // Case and outer spaces do not count, so the first two rows share a name. A blank name is shared
  // with no other row, not even the next one without a name.
  expect(users(chooseUser(review, review.rows[1]!, ada))).toEqual([1, 1, 0, 0, 0]);
  expect(users(chooseUser(review, review.rows[2]!, ada))).toEqual([0, 0, 1, 0, 0]);
  expect(listNames(review.rows, 'rawUser').map(({ rawName, count }) => [rawName, count])).toEqual([
    ['J. Doe', 2],
    ['Jo', 1],
  ]);
});

test('another project has other tasks; back at the first, a wrong choice has cost nothing', () => {
  const begun = beginReview(
    read({ rawProject: 'Site', matchedProject: site, projectConfidence: 1, matchedTask: map, taskConfidence: 0.8 }),
  );
  const [row] = begun.rows;
  const wrong = chooseProject(begun, row!, shop);
  expect(idsOf(wrong)).toEqual([[undefined, 'shop', undefined]]);
  // The row was read with this project, so its task returns from `read` with the confidence 0.8,
  // not 1.
  expect(chooseProject(wrong, row!, site).rows).toEqual(begun.rows);

  // A task chosen by hand is remembered with its project, so here `till` comes back and not the
  // `map` that was read.
  const byHand = chooseTask(begun, row!, till!);
  expect(chooseProject(chooseProject(byHand, row!, shop), row!, site).rows).toEqual(byHand.rows);
});

const SITE = { rawProject: 'Site', matchedProject: site, projectConfidence: 1 };

// Each row is read with `site` and `map` after `shop` and `till` were chosen. With the task "Plan"
// the choice of `till` lapses, and `map` goes too, as it belongs to `site`. With "Site 2" the
// project choice lapses, and `till` with it, so both are as read.
test.each<[of: string, again: Partial<ImportRow>, ids: readonly unknown[]]>([
  ['the same cells', { rawUser: 'Ad', ...SITE, rawTask: 'Map', matchedTask: map }, [7, 'shop', 'till']],
  ['another name', { rawUser: 'Jo', ...SITE, rawTask: 'Map', matchedTask: map }, [undefined, 'shop', 'till']],
  ['another task', { rawUser: 'Ad', ...SITE, rawTask: 'Plan', matchedTask: map }, [7, 'shop', undefined]],
  [
    'another project',
    { rawUser: 'Ad', rawProject: 'Site 2', matchedProject: site, rawTask: 'Map', matchedTask: map },
    [7, 'site', 'map'],
  ],
])('of what was chosen a row with %s keeps what still fits', (_, again, ids) => {
  const begun = beginReview(read({ rawUser: 'Ad', ...SITE, rawTask: 'Map', matchedTask: map }));
  const [row] = begun.rows;
  const chosen = chooseTask(chooseProject(chooseUser(begun, row!, ada), row!, shop), row!, till!);
  expect(idsOf(beginReview(read(again), chosen, keepChoices))).toEqual([ids]);
});

// The person is the same before and after. Only the confidence, raised to 1, shows that a choice
// was made.
test('whoever confirms one of two people of one name need not do so again', () => {
  const rows = read({ rawUser: 'Ada Byron', matchedUser: ada, userConfidence: ONE_OF_SEVERAL });
  const begun = beginReview(rows);
  const confirmed = chooseUser(begun, begun.rows[0]!, ada);
  expect(beginReview(rows, confirmed, keepChoices).rows).toEqual(confirmed.rows);
});
