/*
 * Checks the catalogue of offerings through its routes: listing, archiving, deleting, refusals and
 * who may see it. Every test starts a sandbox of its own, so the demo offerings 1 to 3 are there
 * and the next one made is number 4.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Contract, Offering } from '#core/records/contract.ts';
import { projectId } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  server = await startSandbox();
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

/**
 * Sends its argument along with the request, and keeps the names in the order of the answer.
 */
const names = async (sent: Readonly<Record<string, unknown>> = {}) =>
  (await mara<{ offerings: Offering[] }>('GET offerings', sent)).offerings.map(({ name }) => name);

it('keeps a catalogue; archived offerings are listed on demand', async () => {
  await mara('POST offerings', { name: ' Audit ', type: 'hourly', rate: '95.50' });
  // The third demo offering is missing here because it is archived.
  expect(await names()).toEqual(['Care plan', 'Discovery workshop', 'Audit']);
  expect(server.records.offerings.at(-1)).toMatchObject({ rate: 95.5, amount: null, status: 'active' });
  await mara('PUT offerings/4', { status: 'archived' });
  expect(await names()).not.toContain('Audit');
  expect(await names({ include_archived: 1 })).toContain('Audit');
  await mara('DELETE offerings/4');
  expect(await names({ include_archived: 1 })).not.toContain('Audit');
});

it.each([
  ['POST offerings', { name: '  ', type: 'hourly' }, 422],
  ['POST offerings', { name: 'Audit', type: 'barter' }, 422],
  ['PUT offerings/1', { name: '' }, 422],
  ['PUT offerings/9', { name: 'Audit' }, 404],
])('refuses %s with %j', async (request, sent, http) => {
  // A refused request resolves with its status under http instead of throwing, so it can be
  // matched like an answer.
  expect(await mara(request, sent)).toMatchObject({ http });
});

it('leaves a contract its price when that of its offering rises, and shows members no prices', async () => {
  // The demo care plan was made of this offering at the same 130 and 1040, so a link that passed
  // on prices would show.
  await mara('PUT offerings/1', { rate: 200, amount: 1600 });
  const { contracts } = await mara<{ contracts: Contract[] }>(`GET projects/${projectId(1)}/contracts`);
  expect(contracts.find((contract) => contract.offering_id === 1)).toMatchObject({ rate: 130, amount: 1040 });
  expect(await (await signIn(server, 4))('GET offerings')).toMatchObject({ http: 403 });
});
