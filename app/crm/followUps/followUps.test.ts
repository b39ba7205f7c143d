/*
 * Checks the order in which leads are listed, how rows keep their places while they are aimed at,
 * and what the plan line says. The clock stands still at one moment, since both "can be called
 * now" and "today" depend on it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Lead } from '#core/records/lead.ts';
import { sampleDueStep, sampleLead } from '#testing/samples/lead.ts';
import { gatherFollowUps, sortFollowUps } from './followUps.ts';
import { keepOrder } from './keepOrder.ts';
import { planLine } from './planLine.ts';

// In New York it is 10:00, on the west coast 7:00.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'performance'], now: new Date('2026-11-10T15:00:00Z') }));
afterEach(() => void vi.useRealTimers());

const step = (step_id: number, lead_id: number) => sampleDueStep({ step_id, lead_id });

test('promises come first, then who can be called now, the most steps first; broken promises lead those in hand', () => {
  const leads = [
    sampleLead({ id: 1, cadence_id: 1 }),
    sampleLead({ id: 2 }),
    sampleLead({ id: 3, cadence_id: 1, timezone: 'America/Los_Angeles' }),
    sampleLead({ id: 4, cadence_id: 1 }),
    sampleLead({ id: 5, cadence_id: 1 }),
    sampleLead({ id: 6, next_activity_at: '2026-11-10' }),
    sampleLead({ id: 7, cadence_id: 1 }),
    sampleLead({ id: 8, next_activity_at: '2026-11-09' }),
  ];
  // Lead 9 is missing among the leads, so it is known by its step alone and comes last.
  const due = [step(1, 9), step(1, 3), step(2, 3), step(1, 4), step(1, 5), step(2, 5), step(1, 7)];
  // Lead 6 has its promise for today. Of those who can be called, 5 has two steps and goes before
  // 4 and 7 with one each, which stay as they were given. Lead 3 has two as well, but it is 7:00
  // there.
  const sorted = sortFollowUps(gatherFollowUps(leads, due));
  expect(sorted.map(({ id, steps }) => [id, steps.length])).toEqual([
    [6, 0],
    [5, 2],
    [4, 1],
    [7, 1],
    [3, 2],
    [2, 0],
    [8, 0],
    [1, 0],
    [9, 1],
  ]);
});

test('rows that are aimed at keep their places among themselves, and new ones come last', () => {
  const [one, two, three, four] = [{ id: 1 }, { id: 2 }, { id: 3 }, { id: 4 }];
  // Drawn so far are 1, 2, 3, and the new order is 4, 3, 1: 2 is gone, 1 and 3 stay as they were
  // drawn, and 4 is new.
  expect(keepOrder([one, two, three], [four, three, one])).toEqual([one, three, four]);
});

/**
 * On the day at which the clock stands, hence the tone today; it is named whether steps are due or
 * not.
 */
const meeting = { appointment_at: '2026-11-10 19:30:00' };
test.each<[Partial<Lead>, hasSteps: boolean, string | undefined]>([
  [{ cadence_id: 1 }, true, undefined],
  [{ cadence_id: 1 }, false, 'Nothing left today. (clear)'],
  [{ cadence_id: 1, ...meeting }, true, 'Meeting · Tue, Nov 10 7:30pm (today)'],
  [{ cadence_id: 1, ...meeting }, false, 'Meeting · Tue, Nov 10 7:30pm (today)'],
  [{ next_activity: 'Call the school' }, false, 'Call the school (quiet)'],
  [{ converted_client_id: '7' }, false, 'A client by now. (clear)'],
  [{}, false, 'No next action. (today)'],
])('%j with steps due: %s says "%s"', (fields, hasSteps, said) => {
  const line = planLine(sampleLead(fields), hasSteps);
  // An undefined line passes through as it is, for the case in which the steps say enough.
  expect(line && `${line.text} (${line.tone})`).toBe(said);
});
