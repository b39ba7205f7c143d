/*
 * Checks that the demo leads fit together and that their dates hold on whatever day they are
 * built. The first test works out from the steps and the history when the first three leads are
 * next due; the second follows the ids and names between the records.
 */
import { expect, test } from 'vitest';
import { dateOfSequenceDay } from '#core/lib/leads/sequenceDays.ts';
import { daysFrom } from '../../daysFrom.ts';
import { demoLeads } from './demoLeads.ts';
import type { LeadRecords, LeadRow } from './leadRecords.ts';

/** The first step that a lead's history does not settle, leaving out those that depend on an answer. */
function nextStepOn({ cadences, leadActivities }: LeadRecords, lead: LeadRow): string | undefined {
  const done = leadActivities.filter(({ lead_id }) => lead_id === lead.id).map(({ step_id }) => step_id);
  const step = cadences
    .find(({ id }) => id === lead.cadence_id)
    ?.steps.find(({ id, is_fallback, requires_reply }) => !done.includes(id) && !is_fallback && !requires_reply);
  if (!step) return undefined;
  // A step's `day_offset` counts from 0 and sequence days count from 1, so an offset of 3 is day
  // 4.
  return dateOfSequenceDay(lead.cadence_started_on!, step.day_offset + 1);
}

// A Thursday and the weekend after it: sequences count business days.
test.each(['2026-03-12', '2026-03-14', '2026-03-15'])('steps are overdue, due today and coming up on %s', (today) => {
  const records = demoLeads(daysFrom(new Date(`${today}T09:30:00Z`)));
  // Takes the first three leads by position, so their order in demoLeads matters. Lead 1 still has
  // step 3 open from day 2, lead 2 has done nothing on its first day, and lead 3 has only step 5
  // on day 8 left.
  const [overdue, due, upcoming] = records.leads.map((lead) => nextStepOn(records, lead));
  expect(overdue! < today).toBe(true);
  expect(due).toBe(today);
  expect(upcoming! > today).toBe(true);
});

test('the leads stand on all four stages and among the removed, and point to what exists', () => {
  const { leads, leadActivities, leadForms, creatives, callAids, callAidMarks } = demoLeads(daysFrom(new Date()));
  const statuses = leads.map(({ status }) => status);
  expect(new Set(statuses)).toEqual(
    new Set(['prospect', 'lead', 'connected', 'qualified', 'unqualified', 'do_not_contact']),
  );
  // The order counts here too: the unqualified lead has to stand before the one not to be
  // contacted.
  expect(leads.filter(({ removed_at }) => removed_at).map(({ status }) => status)).toEqual([
    'unqualified',
    'do_not_contact',
  ]);
  expect(leadForms[0]!.key).toBe('demo-form');
  expect(leads.filter(({ form_id }) => form_id === leadForms[0]!.id)).not.toHaveLength(0);
  expect(leads.map(({ ad_creative }) => ad_creative)).toContain(creatives[0]!.name);
  const ids = leads.map(({ id }) => id);
  for (const { lead_id } of [...leadActivities, ...callAidMarks]) expect(ids).toContain(lead_id);
  const entries = callAids[0]!.aid.categories.flatMap(({ items }) => items.map(({ id }) => id));
  for (const { entry_id } of callAidMarks) expect(entries).toContain(entry_id);
});
