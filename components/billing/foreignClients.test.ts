import { expect, test } from 'vitest';
import { clients } from '#testing/samples/agency.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { foreignClients } from './foreignClients.ts';

test.each([
  ['its own time', 'c1', 'c1', []],
  ["another client's", 'c1', 'c2', ['Kestrel']],
  ['that of a client for whom it pays', 'c5', 'c4', []],
  ['that of who pays for it', 'c4', 'c5', []],
  ['time for nobody', null, 'c1', []],
])('an invoice takes %s', (_, client_id, to_client_id, names) => {
  const timers = [
    sampleTimer({ client_id, client_name: 'Kestrel' }),
    sampleTimer({ client_id, client_name: 'Kestrel' }),
  ];
  expect(foreignClients(timers, { to_client_id }, clients)).toEqual(names);
});
