/*
 * Checks that a message for a step that is no longer due is dropped only after the due steps were
 * asked for anew. The hook gets an empty list in both cases, so the answer of the mocked service
 * alone decides.
 */
import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { newestLead } from '#core/crm/newestLead.ts';
import { listDueSteps } from '#core/services/sequences.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { sampleDueStep, sampleLead } from '#testing/samples/lead.ts';
import { useActivityWords } from '../activity/useActivityWords.ts';
import { writtenIn } from './sequenceRun.ts';
import { useLeftWords } from './useLeftWords.ts';

vi.mock('#core/crm/newestLead.ts');
vi.mock('#core/services/sequences.ts');
// The factory imports inTurn itself, because vi.mock is hoisted above the imports.
vi.mock('#core/session/inOwnTurn.ts', async () => ({ inOwnTurn: (await import('#core/lib/inTurn.ts')).inTurn }));
afterEach(() => act(async () => clearPersonalState()));

test.each([
  ['goes once the step is over', [], 0],
  ['stays where the list is from before the lead was back on its sequence', [sampleDueStep({ step_id: 2 })], 1],
])('a message whose step is missing among those due %s', async (_, due, count) => {
  const lead = sampleLead({ id: 1, cadence_started_on: '2026-11-10' });
  vi.mocked(newestLead).mockResolvedValue({ success: true, lead, activities: [] });
  vi.mocked(listDueSteps).mockResolvedValue({ success: true, due });
  // Start and lead agree, so the message is of this run, and its day is never before the start, so
  // it is of no former one, whatever today is.
  unsentTexts.keep(placeOf('leadMessage', lead.id, 2), { text: 'Hi Bo', data: writtenIn(lead) });
  renderHook(() => useLeftWords(lead, { due: [] }, useActivityWords(lead.id, 'log')));
  await vi.waitFor(() => expect(listDueSteps).toHaveBeenCalled());
  // The service has been called by now, but the removal comes after its answer; without this turn
  // the count could be read too early.
  await act(async () => {});
  expect(unsentTexts.now().size).toBe(count);
});
